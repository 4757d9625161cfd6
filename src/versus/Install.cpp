/*
 * Connects the party editor, the friend list popup and the arena battle by filling static hooks,
 * so installVersus() has to run before one of them is used.
 */
#include "versus/Install.h"

#include "community/friends/TimelineFriendPopupScript.h"
#include "menu/ScreenKit.h"
#include "screens/party/MemberSelectScript.h"
#include "versus/duel/VersusBattle.h"
#include "versus/members/MemberTaisenMemberSelectPopupScript.h"

namespace {

void openRegistered(MemberSelectScript& editor) {
  const auto owners = screens::openPopup("MemberTaisen/MemberTaisenSelectPopup")->get<TimelineFriendPopupScript>();
  owners->type = TimelineFriendPopupScript::TYPE_BOUKEN_LOAD;
  owners->mss = &editor;
  // The list is filled last, after the popup knows its type and the editor it serves.
  owners->updateList();
}

}  // namespace

void installVersus() {
  MemberSelectScript::openRegistered = openRegistered;
  TimelineFriendPopupScript::openPicker = MemberTaisenMemberSelectPopupScript::openFrom;
  VersusBattle::install();
}
