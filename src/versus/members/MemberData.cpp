/*
 * Turns a registered party into the forms that other screens use: a `PartyString`, a quoted name
 * for dialogs and a popup of its creatures.
 */
#include "versus/members/MemberData.h"

#include "core/CommonFunc.h"
#include "screens/party/MemberPopupScript.h"

PartyString MemberData::party() const {
  return {chara_class_names,
          chara_lvs,
          chara_hoseis,
          chara_rep_skills,
          chara_mochimonos,
          item_class_names,
          item_hoseis,
          "",
          ""};
}

std::string MemberData::quotedName() const { return "「" + CommonFunc::clearWordForName(member_name) + "」"; }

void MemberData::inspect(GameObject& opener) const {
  const auto popup = MemberPopupScript::open(MemberPopupScript::MODE_TESTING_TAISEN,
                                             std::make_shared<CharaList>(CharaBox::CreateUnmineMember(*this)));
  // The opener may be destroyed while the popup is open, so it is shown again only if it still
  // exists.
  popup->onDestoryAct = [hidden = Ref(&opener)] {
    if (hidden) hidden->setActive(true);
  };
  opener.setActive(false);
}
