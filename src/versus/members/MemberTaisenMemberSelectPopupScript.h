#pragma once

#include "menu/ListKit.h"
#include "versus/members/MemberTaisenPopupScript.h"

class TimelineFriendPopupScript;

/// "MemberTaisen/MemberTaisenMemberSelectPopup": lists registered parties of one kind. The choice fills a side of the
/// member battle, or goes to `SelectButtonAct`. The opener sets the fields and calls `updateList`.
class MemberTaisenMemberSelectPopupScript : public OrvithMonoBehaviour {
public:
  enum { KOUKAI_TYPE_MY, KOUKAI_TYPE_FIREND, KOUKAI_TYPE_WORLD, KOUKAI_TYPE_FAV };

  static Ref<MemberTaisenMemberSelectPopupScript> open(int koukaiType, const Ref<MemberSelectScript>& mss);
  /// For the party buttons of the friend list; loads the list too.
  static void openFrom(TimelineFriendPopupScript& friends, int koukaiType, const std::string& select_player_id);

  int koukaiType = KOUKAI_TYPE_MY;
  /// The public id of the friend whose parties are listed.
  std::string select_player_id;
  /// The popups that are hidden behind this one, and shown again when it goes.
  Ref<TimelineFriendPopupScript> tfps;
  Ref<MemberTaisenPopupScript> mtps;
  Ref<MemberSelectScript> mss;
  std::function<void(const MemberData&)> SelectButtonAct;

  Ref<Text> setsumeiText;
  Ref<Dropdown> dataTypeDropdown;
  Ref<lists::RecyclingList> list;

  void updateList();
  void pushCloseButton();

  void destroyed() override;

private:
  void selectSuccess(const std::vector<MemberData>& parties);
  void fillRecord(GameObject& row, const MemberData& data);
  void inspect(const MemberData& data) { data.inspect(object()); }
  void showDescription(const MemberData& data);
  void choose(const MemberData& data);
  void askToLoad(const MemberData& data);
  void closeAfterChoice();
  void askToDelete(const MemberData& data);
  void askToToggleFavourite(const MemberData& data);
  void showFavouriteReply(const std::string& res, bool adds);

  bool inited = false;
};
