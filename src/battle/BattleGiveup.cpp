/*
 * Lets the player give up a battle through a command button and a confirmation popup. Both take
 * their wording from one table, chosen by battle mode and by whether a wild battle allows escape.
 * Confirming takes the battle flag, saves the party, reports the press and then leaves by the
 * route of the mode, much as battleEnd() does for a battle fought to its end.
 */
#include "battle/BattleGiveup.h"

#include "battle/BattleErrors.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "battle/FieldBattle.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "model/CharaBox.h"

namespace {

// The label goes on the command button, the question into the popup.
struct Way {
  const char *label, *question;
};
/// Indexed by battle mode; the last entry is a wild battle without escape.
constexpr Way ways[] = {{"こうさん", "負けを認めて闘技場を出ますか？"},
                        {"にげる", "戦闘から逃げますか？"},
                        {"こうさん", "負けを認めますか？"},
                        {"こうさん", "対戦をやめますか？"},
                        {"やめる", "テスティングをやめますか？"},
                        {"だんねん", "タワーを降りますか？"},
                        {"こうさん", "出撃画面に戻りますか？"}};

bool isTrapped() {
  return CommonStatus::battleMode == CommonStatus::BATTLE_MODE_YASEI && CommonStatus::battleYaseiNigerarenai;
}
// The table is indexed directly, so modes must stay within 0 to 5 and in table order. Entry 6 is
// reached only by a trapped wild battle; a new mode needs its entry before that one, and the 6
// here must move along.
const Way& way() { return ways[isTrapped() ? 6 : CommonStatus::battleMode]; }

}  // namespace

void BattleGiveupButtonScript::created() {
  object().child("Text")->get<Text>()->text = way().label;
  get<Button>()->listen(this, &BattleGiveupButtonScript::push);
}

void BattleGiveupButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_GIVE_UP);
  CommonFunc::createPrefab(World::find("Boad"), "Battle/GiveupPopup");
}

void GiveupPopupButtonScript::created() {
  const auto window = object().child("GiveupPopupBG");
  window->child("GiveupPopupText")->get<Text>()->text = way().question;
  window->child("GiveupYesButton")->get<Button>()->listen(this, &GiveupPopupButtonScript::yes);
  window->child("GiveupNoButton")->get<Button>()->listen(this, &GiveupPopupButtonScript::no);
}

void GiveupPopupButtonScript::no() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_GIVE_UP_NO);
  object().destroy();
}

void GiveupPopupButtonScript::yes() {
  // The touch check comes first, so a rejected press leaves battleFlg untouched. If the battle has
  // ended while the popup was open, the flag is already false and nothing happens.
  if (!CommonFunc::singleTouchCheck() || !std::exchange(CommonStatus::battleFlg, false)) return;
  battle::saveMembers();
  battle::report(CTRL_PUSH_GIVE_UP_YES);
  CharaBox& box = *CommonStatus::charaBox;
  if (CommonStatus::battleMode == CommonStatus::BATTLE_MODE_ONLINE_TAISEN) {
    // True tells the online side that the player gave up; battleEnd() passes false.
    battleHooks.battleEnded(true);
    box.initStatusOnlineMember();
    return battle::backFieldScene();
  }
  box.initStatusBoukenMember();
  switch (CommonStatus::battleMode) {
    case CommonStatus::BATTLE_MODE_TAISEN:
      // Without this the flag would still hold the result of an earlier arena battle.
      togijoWin = false;
      return SceneChanger::goScene("TogijoResult");
    case CommonStatus::BATTLE_MODE_TESTING:
      return SceneChanger::goScene("TogijoTesting");
    case CommonStatus::BATTLE_MODE_CRISTAL:
      return battleHooks.EndTower();
    case CommonStatus::BATTLE_MODE_YASEI:
      // A wild battle with escape simply returns to the field. A trapped one falls through and is
      // treated as a defeat, like a field event.
      if (!isTrapped()) return battle::backFieldScene();
      [[fallthrough]];
    default:
      // Dropping the continuation keeps the event from going on after a defeat.
      CommonStatus::eventEndAct = nullptr;
      battle::leaveBeaten("負けを認めて　引きあげた…");
  }
}

// Registers the popup under the name push() creates. The button names must match those that
// created() looks up.
static const DefineTemplate popup("Battle/GiveupPopup", [](GameObject& root) {
  look::dialog(
      root, "GiveupPopup",
      {{"GiveupYesButton", "はい", look::Skin::Danger}, {"GiveupNoButton", "いいえ", look::Skin::Quiet, true}});
  root.add<GiveupPopupButtonScript>();
});
