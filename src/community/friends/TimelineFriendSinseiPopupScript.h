#pragma once

#include "community/friends/TimelineFriendPopupScript.h"
#include "community/timeline/TimelineKit.h"

/// "Timeline/TimelineFriendSinseiPopup": the players whom the player may ask to be friends.
class TimelineFriendSinseiPopupScript : public OrvithMonoBehaviour {
public:
  Ref<TimelineFriendPopupScript> friendScript;
  Ref<GameObject> list;
  Ref<InputField> searchNameInput;
  Ref<Text> pageText;

  /// The public ids of the other players on this field; live play, a higher layer, knows them.
  static inline std::function<std::vector<std::string>()> nearbyPlayers = [] { return std::vector<std::string>(); };

  void updateList();
  void pushFriendSearchButton();
  void pushPrevPageButton() { turnPage(-1); }
  void pushNextPageButton() { turnPage(1); }
  void pushCloseButton() { timeline::closeWithSound(object()); }

  void started() override;
  void frame() override { cooldown_.frame(); }

private:
  void show(const std::vector<FriendData>& players);
  void turnPage(int step);

  /// Empty for the service's own choice, "Near" or "S" for a search.
  std::string mode_;
  timeline::RowWindow window_;
  timeline::Cooldown cooldown_;
};

/// "Timeline/TimelineFriendSyouninPopup": the players who have asked the player.
class TimelineFriendSyouninPopupScript : public OrvithMonoBehaviour {
public:
  Ref<TimelineFriendPopupScript> friendScript;
  Ref<GameObject> list;

  void updateList();
  void pushCloseButton() { timeline::closeWithSound(object()); }

  void started() override;

private:
  void show(const std::vector<FriendData>& players);
};
