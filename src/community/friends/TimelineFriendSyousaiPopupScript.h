#pragma once

#include "community/friends/TimelineFriendSinseiPopupScript.h"

/// "Timeline/TimelineFriendSyousaiPopup": another player's profile, with the actions that fit where it was opened.
class TimelineFriendSyousaiPopupScript : public OrvithMonoBehaviour {
public:
  enum class SetupType { Sinsei, Syounin, FriendLead, StageProfile };

  /// The lists behind it, which are reloaded after a change.
  Ref<TimelineFriendPopupScript> friendScript;
  Ref<TimelineFriendSinseiPopupScript> sinseiScript;
  Ref<TimelineFriendSyouninPopupScript> syouninScript;
  Ref<Text> nameText, profileText, IconNameText;
  Ref<Image> iconImage;
  Ref<GameObject> sinseiButton, syouninButton, kyakkaButton, sakujoButton, replyButton, stageFindButton;

  /// Creates the popup and sets it up.
  static Ref<TimelineFriendSyousaiPopupScript> open(const FriendData& data, SetupType type,
                                                    const Ref<TimelineFriendPopupScript>& friendScript = {});
  void Setup(const FriendData& shown, SetupType type);

  void pushSinseiButton();
  void pushSyouninButton();
  void pushKyakkaButton();
  void pushSakujoButton();
  void pushReplyButton();
  void pushStageFindButton();
  void pushCloseButton() { timeline::closeWithSound(object()); }

private:
  struct Change {
    const char *question, *mode, *status, *done, *refused;
  };
  void confirm(const Change& change);
  void send(const Change& change);
  void reloadListsAndClose();

  FriendData data;
};
