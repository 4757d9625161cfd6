#pragma once

#include "community/friends/FriendData.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

class TimelineMainScript;

/// The list of friends: "Timeline/TimelineFriendPopup", and "MemberTaisen/MemberTaisenSelectPopup", which asks whose
/// registered parties to list. The opener sets the fields and calls `updateList`.
class TimelineFriendPopupScript : public OrvithMonoBehaviour {
public:
  static constexpr int TYPE_TIMELINE = 0, TYPE_TAISEN_SELECT = 1, TYPE_BOUKEN_LOAD = 2, TYPE_FIELD = 3;

  int type = TYPE_TIMELINE;
  Ref<TimelineMainScript> tlms;
  /// The member battle popup, which is shown again when this one goes, and the party editor to fill.
  Ref<Component> mtps, mss;
  Ref<GameObject> list;
  Ref<InputField> searchNameInput;

  /// Opens the picker of registered parties, which lies in a higher layer. It shows this popup again when it closes.
  static inline std::function<void(TimelineFriendPopupScript&, int koukaiType, const std::string& select_player_id)>
      openPicker;

  void updateList();
  void pushFriendSearchButton();
  void pushFriendSinseiButton();
  void pushFriendSyouninButton();
  void pushTaisenMySelectButton() { pickParty(0); }
  void pushTaisenFirendSelectButton(const std::string& playerId) { pickParty(1, playerId); }
  void pushTaisenWorldSelectButton() { pickParty(2); }
  void pushTaisenFavSelectButton() { pickParty(3); }
  void pushCloseButton();

  void destroyed() override;

private:
  void show(const std::vector<FriendData>& friends);
  void pushFriendSyousaiButton(const FriendData& data);
  void pickParty(int koukaiType, const std::string& playerId = "");
};
