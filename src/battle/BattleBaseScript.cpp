#include "battle/BattleBaseScript.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleErrors.h"
#include "battle/BattleHooks.h"
#include "battle/BattleMessageScript.h"
#include "battle/BattleMikataScript.h"
#include "battle/BattleMotions.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Log.h"
#include "menu/AudioScript.h"
#include "model/BattleFunc.h"
#include "model/ModelHooks.h"

const Color BattleBaseScript::hpBarImageColor_Green = CommonFunc::getFloatColorFor255(59, 195, 33),
            BattleBaseScript::hpBarImageColor_Yellow = CommonFunc::getFloatColorFor255(231, 244, 11),
            BattleBaseScript::hpBarImageColor_Red = CommonFunc::getFloatColorFor255(240, 18, 18);

BattleMikataScript& BattleBaseScript::mikata() {
  return dynamic_cast<BattleMikataScript&>(isMikata() ? *this : *battleTargetScript);
}
BattleEnemyScript& BattleBaseScript::enemy() {
  return dynamic_cast<BattleEnemyScript&>(isMikata() ? *battleTargetScript : *this);
}

void BattleBaseScript::findParts(const std::string& side) {
  hpBar = World::find(side + "HPBar");
  hpBarImage = hpBar->get<Image>();
  hpSlider = hpBar->parent()->get<Slider>();
  nameText = World::find(side + "NameText")->get<Text>();
  imageBoad = World::find(side + "ImageBoad");
  messageScript = World::any<BattleMessageScript>();
  if (isMikata())
    battleTargetScript = World::any<BattleEnemyScript>();
  else
    battleTargetScript = World::any<BattleMikataScript>();

  const auto limit = [](BattleMotion& motion, int frames) { motion.time = CommonFunc::castTime(frames); };
  aliMesMotion_.time = 60;  // not scaled to the frame rate
  limit(attackWait_, 40);
  limit(targetDamageMotion_, 10);
  for (BattleMotion* motion :
       {&targetEffMsgMotion_, &myEffMsgMotion_, &targetDeathAnimeMotion_, &myDeathAnimeMotion_, &expMsgMotion_})
    limit(*motion, 60);
  for (BattleMotion* motion : {&targetDeathMsgMotion_, &myDeathMsgMotion_}) limit(*motion, 30);
  limit(expAnimeMotionBuf_, 40);
  for (BattleMotion* motion : {&levelupMsgMotion_, &dropItemAnimeFlg_}) limit(*motion, 100);
}

void BattleBaseScript::message(const std::string& text) { messageScript->messageInput(text); }

void BattleBaseScript::play(const std::string& state, float from) {
  get<Animator>()->play(isMikata() ? state : state + "E", from);
}

// The creature on the stage

void BattleBaseScript::initChara() {
  replaceImage();
  updateNameText();
  initHp();
  initExp();
  play("Idle");
}

void BattleBaseScript::replaceImage() {
  CommonFunc::DestroyChildren(object());
  createImage();
}

void BattleBaseScript::createImage() {
  const auto image = Templates::create(chara->getImagePath(), object());
  if (!image) return;
  image->setName(isMikata() ? "CharaImage" : "EnemyImage");
  battle::standOnFeet(*image, chara->ele);
}

void BattleBaseScript::updateNameText() { nameText->text = chara->getRecordStatusText(); }

void BattleBaseScript::popIn() {
  if (beforeCharaName_ == chara->name) return;
  beforeCharaName_ = chara->name;
  if (!imageBoad) return;
  AudioScript::startSE_Purun();
  imageBoad->setScale({0, 0, 1});
  imageBoad->get<Animator>()->play("TemochiCharaRecordAnim", 0);
}

void BattleBaseScript::initHp() {
  showHp(chara->hp);
  beforeHp_ = chara->hp;
}

void BattleBaseScript::showHp(int64_t hp) {
  hpSlider->setValue(CommonFunc::getValueForBar(hp, chara->maxHp));
  updateHpColor();
}

void BattleBaseScript::updateHpColor() {
  const float value = hpSlider->value();
  hpBarImage->color = value >= 0.5f    ? hpBarImageColor_Green
                      : value >= 0.25f ? hpBarImageColor_Yellow
                                       : hpBarImageColor_Red;
}

bool BattleBaseScript::updateHp() {
  if (!std::exchange(hpUpdating_, true)) hpAnimeValue_ = beforeHp_ - chara->hp;
  if (hpAnimeValue_ == 0) {
    hpUpdating_ = false;
    if (chara->hp < 1) death = true;
    initHp();
    return true;
  }
  const int64_t step = std::max<int64_t>(chara->maxHp / CommonFunc::castTime(100), 1);
  hpAnimeValue_ -= std::clamp(hpAnimeValue_, -step, step);
  showHp(chara->hp + hpAnimeValue_);
  return false;
}

// What it does

namespace {

struct Ailment {
  const char *text, *title;
  bool holds;  // stops the creature from acting; the others only cost HP
};
/// By the numbers of `Ail`. Those without a text never keep a creature from acting.
constexpr Ailment ailments[] = {{nullptr, nullptr, false},
                                {"は　足が痺れたようだ！", "Syougou00302", true},
                                {"は　毒に蝕まれている！", "Syougou00303", false},
                                {"は　寄生されている！！", "Syougou00304", false},
                                {"は　石化してうごけない！", "Syougou00305", true},
                                {"は　呪われている！", "Syougou00306", false},
                                {nullptr, nullptr, false},
                                {"は　火傷が痛そうだ！", "Syougou00307", false},
                                {"は　凍傷が痛そうだ！", "Syougou00308", false},
                                {"は　うつろな目をしている…", "Syougou00309", true},
                                {"は　閉じ込められている！", "Syougou00310", true},
                                {"は　混乱している！", "Syougou00311", false}};

const Ailment& ailmentOf(const CharaBase& chara) {
  return ailments[chara.ail >= 0 && chara.ail < int(std::size(ailments)) ? chara.ail : 0];
}

}  // namespace

void BattleBaseScript::startAttack() {
  if (skill->itemFlg)
    return proceed(CommonStatus::getPlayerName() + "は　" + std::string(skill->itemName) + "をつかった！");
  const std::string name = words_.mark + std::string(chara->name);
  if (chara->handou) return hold(name + "は　反動で動けない！", "Syougou00301");
  const Ailment& ailment = ailmentOf(*chara);
  if (ailment.text && !chara->ailCheck()) return hold(name + ailment.text, ailment.title);
  proceed(name + "の　" + std::string(skill->name) + "！");
}

void BattleBaseScript::proceed(const std::string& text) {
  message(text);
  attackWait_.start();
  play("Ready", 0);
}

void BattleBaseScript::hold(const std::string& text, const char* title) {
  message(text);
  aliMesMotion_.start();
  play("Suffer");
  if (isMikata() && chara->isMine) CommonFunc::GetSyoutou(title);
}

void BattleBaseScript::updateAttack() {
  if (aliMesMotion_.ends()) endAilment();
  if (dokuHpMotion_ && updateHp()) endAilmentPain();
  if (attackWait_.ends()) skillMotion_ = true;
  if (skillMotion_) updateSkill();
  if (targetDamageMotion_.ends()) {
    targetHpMotion_ = true;
    battle::settle(battleTargetScript->object());
    battleTargetScript->play("Idle");
  }
  if (targetHpMotion_ && battleTargetScript->updateHp() && updateHp()) endTargetHp();
  if (myHpMotion_ && updateHp() && battleTargetScript->updateHp()) endMyHp();
  if (targetEffMsgMotion_.ends()) endTargetEffect();
  if (myEffMsgMotion_.ends()) attackEndMotion_ = true;
  if (std::exchange(attackEndMotion_, false)) {
    if (!battleTargetScript->death) return endAction();
    endAttack();
  }
  if (targetDeathMsgMotion_.ends()) {
    targetDeathAnimeMotion_.isOn = true;
    battle::fall(battleTargetScript->object());
  }
  if (myDeathMsgMotion_.ends()) {
    myDeathAnimeMotion_.isOn = true;
    battle::fall(object());
  }
  if (targetDeathAnimeMotion_.ends()) endTargetDeath();
  if (myDeathAnimeMotion_.ends()) endMyDeath();
  if (expAnimeMotionBuf_.ends()) expAnimeMotion_ = true;
  if (expAnimeMotion_ && mikata().updateExp()) endExpBar();
  if (expMsgMotion_.ends()) endExpMessage();
  if (levelupMsgMotion_.ends() && !drop(words_.dropsAtLevelup, false)) turnEnd();
  if (dropItemAnimeFlg_.ends()) turnEnd();
}

void BattleBaseScript::endAilment() {
  play("Idle");
  if (std::exchange(chara->handou, false) || ailmentOf(*chara).holds)
    attackEndMotion_ = true;
  else
    dokuHpMotion_ = true;
}

void BattleBaseScript::endAilmentPain() {
  dokuHpMotion_ = false;
  const std::string name = words_.mark + std::string(chara->name);
  if (chara->hp >= 1) return proceed(name + words_.actsAfterPain + std::string(skill->name) + "！");
  myDeathMsgMotion_.isOn = true;
  message(name + words_.fallsByItself);
  if (isMikata()) togijoCnt.mikataDeathCnt++;
}

void BattleBaseScript::updateSkill() {
  if (skill->skillType == SKILL_TYPE_DAMAGE) play(battle::motionOf(*skill));
  if (skill->skillTimeCnt == 0) battle::showCasting(*this);
  if (skill->skillTimeCnt++ < skill->getSkillTime()) return;
  skill->skillMotionInit();
  skillMotion_ = false;
  battle::settle(object());
  play("Idle");
  execSkill();
  battle::trySave([&] { mikata().chara->saveHp(); });
  mikata().updateNameText();
  enemy().updateNameText();
}

void BattleBaseScript::execSkill() {
  // A move may switch the active creature.
  const auto move = skill;
  const auto me = chara, target = battleTargetScript->chara;
  if (move->skillType == SKILL_TYPE_RECOVER) {
    move->recover(*me, *target);
    if (move->meityuFlg) battle::showRecovery(*this);
    myHpMotion_ = true;
  } else if (move->exec(*me, *target)) {
    battleTargetScript->play("Damage", 0);
    battle::showHit(*battleTargetScript, *move);
    targetDamageMotion_.isOn = true;
    move->execHpMotionAfterCustom(*this, *me, *target);
  } else {
    targetHpMotion_ = true;
    if (move->meityuFlg) battle::showChange(*this, *move);
  }
}

void BattleBaseScript::endTargetHp() {
  targetHpMotion_ = false;
  if (skill->effect(*chara, *battleTargetScript->chara)) {
    targetEffMsgMotion_.isOn = true;
    message(skill->effectMsg);
  } else {
    myHpMotion_ = true;
  }
  mikata().updateNameText();
  enemy().updateNameText();
}

void BattleBaseScript::endMyHp() {
  myHpMotion_ = myEffMsgMotion_.isOn = false;
  mikata().initChara();
  enemy().initChara();
  attackEndMotion_ = true;
}

void BattleBaseScript::endTargetEffect() {
  if (skill->effectForMe(*chara, *battleTargetScript->chara)) {
    myEffMsgMotion_.isOn = true;
    message(skill->effectMsgForMe);
  } else {
    attackEndMotion_ = true;
  }
  mikata().updateNameText();
  enemy().updateNameText();
}

void BattleBaseScript::endAttack() {
  targetDeathMsgMotion_.isOn = true;
  message(battleTargetScript->words_.mark + std::string(battleTargetScript->chara->name) + words_.targetFalls);
  if (!isMikata()) togijoCnt.mikataDeathCnt++;
}

void BattleBaseScript::endAction() { CommonStatus::onlineFlg ? battleHooks.actionEnded(*this) : turnEnd(); }

void BattleBaseScript::endTargetDeath() { isMikata() && !CommonStatus::onlineFlg ? enemyFell() : endAction(); }

void BattleBaseScript::endMyDeath() {
  if (CommonStatus::onlineFlg) return endAction();
  if (!isMikata()) return enemyFell();
  // Nobody acts before the replacement is chosen.
  enemy().motionStop = true;
  enemy().mikoudou = false;
  turnEnd();
}

// Experience and drops go to the player's active creature, whoever landed the last hit

/// Saves the creature with the gain added, but keeps its level and experience in memory.
static void saveWithExp(CharaBase& chara, int64_t gain) {
  const auto before = std::tuple(chara.lv, chara.exp, chara.hp);
  const bool levelsUp = chara.addExp(gain);
  battle::trySave([&] { chara.save(); });
  std::tie(chara.lv, chara.exp, chara.hp) = before;
  if (levelsUp) chara.enhNoHp();
}

void BattleBaseScript::enemyFell() {
  const int64_t gain = enemy().chara->getEnemyExp();
  // The message announces the gain seconds before the bar has filled and it is added.
  if (gain > 0) saveWithExp(*mikata().chara, gain);
  expAnimeMotionBuf_.isOn = true;
  message(std::to_string(gain) + words_.getsExp);
}

void BattleBaseScript::endExpBar() {
  expAnimeMotion_ = false;
  expMsgMotion_.isOn = true;
  if (mikata().expSlider->value() == 0) expMsgMotion_.cnt = expMsgMotion_.time;
}

void BattleBaseScript::endExpMessage() {
  CharaBase& winner = *mikata().chara;
  if (winner.addExp(enemy().chara->getEnemyExp())) {
    levelupMsgMotion_.isOn = true;
    mikata().initChara();
    battle::showLevelup(mikata());
    message(std::string(winner.name) + (isMikata() ? " " : "") + "は　レベルアップした！");
  } else if (!drop(words_.drops, isMikata())) {
    turnEnd();
  }
}

bool BattleBaseScript::drop(const char* words, bool showsBox) {
  if (CommonStatus::battleMode != CommonStatus::BATTLE_MODE_YASEI) return false;
  const CharaBase& fallen = *enemy().chara;
  dropItem = enemy().chara->dropItemCheck();
  if (!dropItem) return false;
  dropItemAnimeFlg_.start();
  AudioScript::startSE_PikoponPiano();
  if (showsBox)
    if (const auto box = Templates::create("Battle/DropItem/DropItemBox", enemy().enemyBoad))
      box->getBelow<Image>()->sprite = CommonFunc::getSprite(dropItem->getImagePath());
  if (*words) message(std::string(fallen.name) + "は　" + std::string(dropItem->name) + words);
  return true;
}

// The frame

void BattleBaseScript::frame() {
  if (!CommonStatus::battleFlg || !CommonStatus::charaBox) return;
  guard([this] {
    if (!chara || !battleTargetScript->chara) throw std::runtime_error("nobody stands on one of the sides");
    popIn();
    if (battleStop) return log::info("battleStop");
    if (isMikata()) {
      chara->taisenGraphicBox = World::find("MikataFluctBoad");
      battleTargetScript->chara->taisenGraphicBox = World::find("EnemyFluctBoad");
      if (CommonStatus::onlineFlg) battleHooks.onlineStep();
      if (!CommonStatus::battleFlg) return;
    } else if (enemy().motionStop) {
      return;
    }
    updateAttack();
  });
}

void BattleBaseScript::guard(const std::function<void()>& step) {
  try {
    battle::trySave(step);
  } catch (const std::exception& error) {
    battle::recordError(error);
    battleEnd();
  }
}
