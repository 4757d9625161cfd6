/*
 * Runs the player's side of the battle. created prepares the battle data, started finds the
 * scene's parts and sends out the first standing creature, and startTurn hands over to the turn
 * object that both sides share. closeMenus and kouoduSentaku form a pair: the first takes input
 * away for the turn, the second gives it back. updateExp animates the experience bar over many
 * calls.
 */
#include "battle/BattleMikataScript.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMessageScript.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "engine/Log.h"
#include "menu/AudioScript.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"

static constexpr BattleWords words = {"",
                                      " の  ",
                                      " は　たおれた！",
                                      "は　たおれた！",
                                      " の　経験値を手に入れた！",
                                      "を　ドロップした！",
                                      "　をドロップした！"};

BattleMikataScript::BattleMikataScript() : BattleBaseScript(words) {}

void BattleMikataScript::created() {
  togijoCnt = {};
  CommonStatus::onlineFlg = CommonStatus::isOnlineTaisen();
  if (CommonStatus::charaBox) BattleFunc::battleInit();
}

void BattleMikataScript::started() {
  findParts("Mikata");
  // The turn is built from both sides, so battleTargetScript must already be set here.
  turn.emplace(*this, *battleTargetScript);
  hpText = World::find("MikataHpText")->get<Text>();
  expSlider = World::find("MikataExpBar")->parent()->get<Slider>();
  menu = World::any<BattleMenuScript>()->object();
  wazaMenu = World::find("WazaMenu");
  wazaBackButton = World::find("WazaBackButton");
  irekaeButton = World::find("IrekaeButton");
  wazaMenu->setActive(false);
  BattleNoClickScript::noClick = false;
  // Without party data chara stays unset, so the menu is hidden to keep a turn from being started.
  if (!CommonStatus::charaBox) {
    menu->setActive(false);
    return log::error("キャラが読み込まれていません。Initシーンから始めてください。");
  }
  const CharaList& member = *CommonStatus::charaBox->battleMember;
  const auto fit = std::find_if(member.begin(), member.end(), isStanding);
  // With nobody standing the battle ends before initChara, which needs a creature.
  if (fit == member.end()) return battleEnd();
  chara = *fit;
  initChara();
}

void BattleMikataScript::showHp(int64_t hp) {
  BattleBaseScript::showHp(hp);
  hpText->text = std::to_string(hp) + " / " + std::to_string(chara->maxHp);
}

// The turn

void BattleMikataScript::startTurn() {
  // The menus close first, so that no further command is given while the turn runs.
  closeMenus();
  guard([this] {
    turn->start();
    goOn();
  });
}

void BattleMikataScript::kouoduSentaku() {
  messageScript->active(false);
  BattleNoClickScript::setNoClick(false);
  wazaBackButton->setActive(true);
  wazaMenu->setActive(false);
  menu->setActive(true);
  if (chara->hp < 1) irekaeButton->get<BattleIrekaeButtonScript>()->open(true);
}

void BattleMikataScript::closeMenus() {
  BattleNoClickScript::setNoClick(true);
  menu->setActive(false);
  wazaBackButton->setActive(false);
  wazaMenu->setActive(false);
}

// Experience

void BattleMikataScript::initExp() {
  expSlider->setValue(CommonFunc::getValueForBar(chara->exp, chara->getNextExp()));
  beforeExp_ = chara->exp;
}

// Has to be called repeatedly until it returns true. It changes only the bar and never writes
// chara->exp. At LV_MAX it finishes at once, without sound or movement.
bool BattleMikataScript::updateExp() {
  if (chara->lv >= CharaBase::LV_MAX) return true;
  const int64_t gain = enemy().chara->getEnemyExp(), next = chara->getNextExp();
  // The exchange lets this block run on the first call only. The counter starts at minus the gain
  // and climbs to 0.
  if (!std::exchange(expUpdating_, true)) {
    AudioScript::startSE_GuiinUp1();
    beforeExp_ = chara->exp;
    expAnimeValue_ = -gain;
  }
  if (expAnimeValue_ < 0) {
    // Each step is at least 1, so the counter always gets to 0. From 20 points with a gain of 30
    // and steps of 1, the bar shows 21, 22 and so on up to 50; min stops a larger step from
    // overshooting.
    expAnimeValue_ += std::max<int64_t>(next / CommonFunc::castTime(100), 1);
    const int64_t shown = beforeExp_ + gain + std::min<int64_t>(expAnimeValue_, 0);
    // Reaching the next level ends the climb early: from 80 with a gain of 50 and 100 needed, it
    // stops at 100 instead of going on to 130.
    if (shown >= next) expAnimeValue_ = 0;
    expSlider->setValue(CommonFunc::getValueForBar(shown, next));
    return false;
  }
  AudioScript::stopSE();
  expUpdating_ = false;
  const bool isFull = beforeExp_ + gain >= next;
  if (isFull) AudioScript::startSE_RapaFanfare1();
  // In that case 130 is at least 100, so the fanfare plays and the bar is emptied for the new
  // level.
  expSlider->setValue(isFull ? 0 : CommonFunc::getValueForBar(beforeExp_ + gain, next));
  beforeExp_ = chara->exp;
  return true;
}
