#include "versus/Install.h"

#include "community/friends/TimelineFriendPopupScript.h"
#include "versus/duel/VersusBattle.h"
#include "versus/members/MemberTaisenMemberSelectPopupScript.h"

void installVersus() {
  TimelineFriendPopupScript::openPicker = MemberTaisenMemberSelectPopupScript::openFrom;
  VersusBattle::install();
}
