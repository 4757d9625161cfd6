/*
 * Leads from the command menu to a started turn. The fight button opens the move menu and fills
 * its four buttons; a pressed move button checks its move, stores it on the player's side and
 * starts the turn. Online, the press is reported through battleHooks and the turn is not started
 * here. The back button swaps the two menus again.
 */
#include "battle/BattleMenu.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/look/Palette.h"
#include "core/status/Battle.h"
#include "engine/draw/Text.h"
#include "menu/AudioScript.h"
#include "model/BattleFunc.h"

Ref<BattleMikataScript> BattleSides::mikata() { return World::any<BattleMikataScript>(); }
Ref<BattleEnemyScript> BattleSides::enemy() { return World::any<BattleEnemyScript>(); }

void BattleSides::startTurn(bool mikataActs) {
  // The flags are set before startTurn because the turn runs by them. The enemy's last move is
  // cleared, while the player's has to be stored already, as BattleWazaButtonScript::push does.
  mikata()->mikoudou = mikataActs;
  enemy()->mikoudou = true;
  enemy()->skill = nullptr;
  mikata()->startTurn();
}

void battle::report(BattleCtrl ctrl, int index) {
  // Does nothing offline, so callers can report without checking the mode.
  if (CommonStatus::onlineFlg) battleHooks.setCtrl(ctrl, index);
}

// Fight

void BattleTatakauButtonScript::created() { get<Button>()->listen(this, &BattleTatakauButtonScript::push); }

void BattleTatakauButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_TATAKAU);
  BattleMikataScript& mikata = *BattleSides::mikata();
  mikata.wazaMenu->setActive(true);
  mikata.menu->setActive(false);
  updateWazaMenu(BattleFunc::menuMoves(*mikata.chara));
  // If lastResort returns a move, the player gets no choice: it goes on the first button and is
  // pushed from code. A null result leaves the menu open for a choice.
  const auto only = BattleFunc::lastResort(*mikata.chara);
  if (!only) return;
  const auto first = World::find("Waza0")->get<BattleWazaButtonScript>();
  first->skill = only;
  first->push();
}

void BattleTatakauButtonScript::updateWazaMenu(const std::vector<std::shared_ptr<SkillBase>>& skills) {
  // All four buttons are written each time, so none keeps a move of the previous creature. With
  // two moves, Waza2 and Waza3 receive null and become blank; a fifth move would not appear.
  for (size_t i = 0; i < 4; i++)
    World::find("Waza" + std::to_string(i))
        ->get<BattleWazaButtonScript>()
        ->show(i < skills.size() ? skills[i] : nullptr);
}

// A move

void BattleWazaButtonScript::created() { get<Button>()->listen(this, &BattleWazaButtonScript::push); }

void BattleWazaButtonScript::show(std::shared_ptr<SkillBase> move) {
  skill = std::move(move);
  const std::string name = object().name();
  // The texts are found through the button's own name: Waza2 needs children called Waza2Text and
  // Waza2PPText, so renaming one means renaming all three.
  const auto words = object().child(name + "Text")->get<Text>(), figures = object().child(name + "PPText")->get<Text>();
  words->text = skill ? std::string(skill->name) : "";
  figures->text = skill ? fmt::format("{} 威力{} 命中{} 回数{}/{}", skill->getEleStr(), skill->power, skill->skillPar,
                                      skill->pp, skill->getEnhedPPMax())
                        : "";
  // A used-up move stays readable in duller colours; it is push that refuses it.
  const bool isUsedUp = skill && skill->pp < 1;
  words->color = isUsedUp ? palette::mist : palette::paper;
  figures->color = isUsedUp ? palette::coral : palette::paper;
  get<Image>()->color = skill ? skill->getEleColor() : Color{1, 1, 1, 0.35f};
}

void BattleWazaButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto mikata = BattleSides::mikata();
  // A blank button only answers with a sound. A used-up move also opens a popup on the player's
  // side, and neither case stores a move or starts a turn.
  if (!skill) return AudioScript::startSE_Modoru1();
  if (skill->pp < 1) {
    AudioScript::startSE_Modoru1();
    CommonFunc::createPrefab(mikata->object(), "Battle/PPBusoku");
    return;
  }
  AudioScript::startSE_Submit1();
  mikata->skill = skill;
  get<Image>()->color = Color();
  // Online only the button's index is sent, so it has to match the move's position in the menu.
  if (CommonStatus::onlineFlg)
    battle::report(CTRL_PUSH_WAZA, index);
  else
    exec();
}

// Relies on push having stored the move, and lets both sides act through the default argument.
void BattleWazaButtonScript::exec() { BattleSides::startTurn(); }

void BattleWazaBackButtonScript::created() { get<Button>()->listen(this, &BattleWazaBackButtonScript::push); }

void BattleWazaBackButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  battle::report(CTRL_PUSH_TATAKAU_MODORU);
  AudioScript::startSE_Modoru1();
  BattleMikataScript& mikata = *BattleSides::mikata();
  mikata.wazaMenu->setActive(false);
  mikata.menu->setActive(true);
}
