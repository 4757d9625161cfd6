/*
 * Plays the steps of a battle turn one after the other without blocking. goOn() asks the shared
 * BattleTurn for the next step and hands it to the side it belongs to, where show() starts
 * messages, motions and bars and leaves a condition and a continuation through until() or wait().
 * frame() tests the condition and runs the continuation, which as a rule leads back to goOn(),
 * until a step from Choice on ends the turn. The turn belongs to the player's side, and the sides
 * reach each other through `battleTargetScript`, so findParts() has to come first.
 */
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
}

void BattleBaseScript::message(const std::string& text) { messageScript->messageInput(text); }

std::string BattleBaseScript::who() const {
  // A mark of two wide letters and a name of 13 take 6 + 39 = 45 bytes; that passes 42 while the
  // name alone fits, so it moves to a second row. A name of 15 letters fits no row and stays
  // behind the mark.
  constexpr size_t row = 14 * 3;  // wide letters of three bytes
  const std::string mark = words_.mark, name(chara->name);
  return mark + (mark.size() + name.size() > row && name.size() <= row ? "\n" : "") + name;
}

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
  battle::standOnFeet(*image, chara->getImageEle());
}

void BattleBaseScript::updateNameText() { nameText->text = chara->getRecordStatusText(); }

void BattleBaseScript::popIn() {
  // frame() calls this again and again, so the name shown last decides whether a new creature has
  // entered.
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
  // The colour is read back from the slider, so the value must be set first.
  hpSlider->setValue(CommonFunc::getValueForBar(hp, chara->maxHp));
  updateHpColor();
}

void BattleBaseScript::updateHpColor() {
  const float value = hpSlider->value();
  hpBarImage->color = value >= 0.5f    ? hpBarImageColor_Green
                      : value >= 0.25f ? hpBarImageColor_Yellow
                                       : hpBarImageColor_Red;
}

// `hpAnimeValue_` is the part of the change that the bar has yet to show, positive after damage
// and negative after healing. The first call takes it, and it shrinks to 0. If the step is 5, a
// fall from 200 to 150 shows 195 first, reaches 150 on the tenth call and returns true on the
// eleventh.
bool BattleBaseScript::updateHp() {
  if (!std::exchange(hpUpdating_, true)) hpAnimeValue_ = beforeHp_ - chara->hp;
  if (hpAnimeValue_ == 0) {
    hpUpdating_ = false;
    initHp();
    return true;
  }
  // At least 1: for a small maximum the division gives 0, and the bar would never settle.
  const int64_t step = std::max<int64_t>(chara->maxHp / CommonFunc::castTime(100), 1);
  // Clamping to both signs serves loss and gain alike, and the last step lands exactly on 0.
  hpAnimeValue_ -= std::clamp(hpAnimeValue_, -step, step);
  showHp(chara->hp + hpAnimeValue_);
  return false;
}

// The steps of an action

BattleTurn& BattleBaseScript::turn() { return *mikata().turn; }

void BattleBaseScript::goOn() {
  std::optional<BattleStep> step;
  battle::trySave([&] { step = turn().next(); });
  // A turn that couldn't save something is cut short.
  if (!step) return endTurn(BattleStep::Choice);
  // Relies on the order of the enum: steps to be shown stand before Choice, the ends of a turn
  // from it on.
  if (*step >= BattleStep::Choice) return endTurn(*step);
  (&turn().user() == this ? *this : *battleTargetScript).show(*step);
}

void BattleBaseScript::endTurn(BattleStep step) {
  if (CommonStatus::onlineFlg) return battleHooks.turnEnded(step != BattleStep::Choice);
  if (step == BattleStep::Choice) return mikata().kouoduSentaku();
  step == BattleStep::Won ? enemy().battleEnd() : mikata().battleEnd();
}

// Each side has a single slot, and a second call replaces what is still waiting. What must follow
// something else has to be started inside its `then`.
void BattleBaseScript::until(std::function<bool()> over, std::function<void()> then) {
  isOver_ = std::move(over);
  then_ = std::move(then);
}

void BattleBaseScript::wait(int frames, std::function<void()> then) {
  until([frames]() mutable { return frames-- < 1; }, std::move(then));
}

void BattleBaseScript::untilHpSettles(BattleBaseScript& first, BattleBaseScript& second, std::function<void()> then) {
  // The second bar starts only when the first has settled. From then on the first answers true at
  // once, since its `beforeHp_` equals its HP.
  until([&first, &second] { return first.updateHp() && second.updateHp(); }, std::move(then));
}

void BattleBaseScript::show(BattleStep step) {
  // Remembered by each side for itself; the wording of a move after pain and of a drop after a
  // level gained depends on it.
  const BattleStep before = std::exchange(shown_, step);
  const auto next = [this] { goOn(); };
  switch (step) {
    case BattleStep::Held:
    case BattleStep::Hurt:
      return showAilment(step);
    case BattleStep::Begins:
      return showMove(before == BattleStep::Hurt);
    case BattleStep::Hits:
    case BattleStep::HasNoDamage:
    case BattleStep::Recovers:
      return showResult(step);
    case BattleStep::TargetAiled:
    case BattleStep::UserAiled:
      message(step == BattleStep::TargetAiled ? skill->effectMsg : skill->effectMsgForMe);
      mikata().updateNameText();
      enemy().updateNameText();
      return wait(CommonFunc::castTime(60), next);
    case BattleStep::Settled:
      mikata().initChara();
      enemy().initChara();
      return goOn();
    case BattleStep::Falls:
      return showFall();
    case BattleStep::Exp:
      return showExp();
    case BattleStep::LevelUp:
      return showLevelup();
    case BattleStep::Drop:
      return showDrop(before == BattleStep::LevelUp);
    case BattleStep::Leaves:
      enemy().recordDefeat();
      return goOn();
    // goOn() keeps the steps from Choice on away from here. A new step needs a case that leads
    // back to goOn(), or the turn stands still.
    default:
      return;
  }
}

namespace {

struct Ailment {
  const char *text, *title;
};
/// By the numbers of `Ail`. Those without a text never keep a creature from acting.
constexpr Ailment ailments[] = {{nullptr, nullptr},
                                {"は　足が痺れたようだ！", "Syougou00302"},
                                {"は　毒に蝕まれている！", "Syougou00303"},
                                {"は　寄生されている！！", "Syougou00304"},
                                {"は　石化してうごけない！", "Syougou00305"},
                                {"は　呪われている！", "Syougou00306"},
                                {nullptr, nullptr},
                                {"は　火傷が痛そうだ！", "Syougou00307"},
                                {"は　凍傷が痛そうだ！", "Syougou00308"},
                                {"は　うつろな目をしている…", "Syougou00309"},
                                {"は　閉じ込められている！", "Syougou00310"},
                                {"は　混乱している！", "Syougou00311"}};

}  // namespace

void BattleBaseScript::showAilment(BattleStep step) {
  // `handou` goes before any ailment. Otherwise the number must be one with a text, as a null text
  // can't be joined to the name.
  const Ailment ailment =
      chara->handou ? Ailment{"は　反動で動けない！", "Syougou00301"} : ailments[size_t(chara->ail)];
  message(who() + ailment.text);
  play("Suffer");
  if (isMikata() && chara->isMine) battle::trySave([&] { CommonFunc::GetSyoutou(ailment.title); });
  // Not scaled to the frame rate.
  wait(60, [this, step] {
    play("Idle");
    // Held goes on at once; after Hurt the bar has to run down first.
    if (step == BattleStep::Held) return goOn();
    until([this] { return updateHp(); }, [this] { goOn(); });
  });
}

void BattleBaseScript::showMove(bool afterPain) {
  if (skill->itemFlg)
    message(CommonStatus::getPlayerName() + "は　" + std::string(skill->itemName) + "をつかった！");
  else
    message(who() + (afterPain ? words_.actsAfterPain : "の　") + std::string(skill->name) + "！");
  play("Ready", 0);
  // Runs once a frame. The casting appears when the count is 0, and a skill time of 30 ends on run
  // 31, as the count is compared before it grows.
  const auto moves = [this] {
    if (skill->skillType == SKILL_TYPE_DAMAGE) play(battle::motionOf(*skill));
    if (skill->skillTimeCnt == 0) battle::showCasting(*this);
    return skill->skillTimeCnt++ >= skill->getSkillTime();
  };
  wait(CommonFunc::castTime(40), [this, moves] {
    until(moves, [this] {
      skill->skillMotionInit();
      battle::settle(object());
      play("Idle");
      goOn();
    });
  });
}

void BattleBaseScript::showResult(BattleStep step) {
  BattleBaseScript& target = *battleTargetScript;
  const auto next = [this] { goOn(); };
  // The side passed first moves its bar first: here the target, after a recovery the user.
  const auto settle = [this, &target, next] { untilHpSettles(target, *this, next); };
  if (step == BattleStep::Recovers) {
    if (skill->meityuFlg) battle::showRecovery(*this);
    untilHpSettles(*this, target, next);
  } else if (step == BattleStep::Hits) {
    target.play("Damage", 0);
    battle::showHit(target, *skill);
    wait(CommonFunc::castTime(10), [&target, settle] {
      battle::settle(target.object());
      target.play("Idle");
      settle();
    });
  } else {
    if (skill->meityuFlg) battle::showChange(*this, *skill);
    settle();
  }
  // Runs in the frame in which the step begins, while the bars still have to move; they only
  // follow HP that already stands.
  battle::trySave([&] { mikata().chara->saveHp(); });
  mikata().updateNameText();
  enemy().updateNameText();
}

void BattleBaseScript::showFall() {
  const Ref<BattleBaseScript> side = &turn().fallen() == this ? Ref(this) : battleTargetScript;
  message(side->who() + (side.get() == this ? words_.fallsByItself : words_.targetFalls));
  wait(CommonFunc::castTime(30), [this, side] {
    battle::fall(side->object());
    wait(CommonFunc::castTime(60), [this] { goOn(); });
  });
}

/// Saves the creature with the gain added, but keeps its level and experience in memory.
static void saveWithExp(CharaBase& chara, int64_t gain) {
  // addExp() works on the creature itself, so the old values are noted, the raised ones saved and
  // the old ones put back for the bar to climb from. Name and picture are restored last, so that
  // none of the calls in between changes how the creature looks.
  const auto before = std::tuple(chara.lv, chara.exp, chara.hp);
  const auto disguise = std::tuple(chara.name, chara.baseName, chara.imagePathName, chara.imagePathBaseName);
  const bool levelsUp = chara.addExp(gain);
  battle::trySave([&] { chara.save(); });
  std::tie(chara.lv, chara.exp, chara.hp) = before;
  if (levelsUp) chara.enhNoHp();
  std::tie(chara.name, chara.baseName, chara.imagePathName, chara.imagePathBaseName) = disguise;
}

void BattleBaseScript::showExp() {
  const int64_t gain = enemy().chara->getEnemyExp();
  // The message announces the gain seconds before the bar has filled and it is added.
  if (gain > 0) saveWithExp(*mikata().chara, gain);
  message(std::to_string(gain) + words_.getsExp);
  wait(CommonFunc::castTime(40), [this] {
    until([this] { return mikata().updateExp(); },
          [this] {
            // A slider at 0 counts as a bar that has just run full, and the next step then follows
            // without the pause.
            const bool isFull = mikata().expSlider->value() == 0;
            wait(isFull ? 0 : CommonFunc::castTime(60), [this] { goOn(); });
          });
  });
}

void BattleBaseScript::showLevelup() {
  mikata().initChara();
  battle::showLevelup(mikata());
  message(std::string(mikata().chara->name) + (isMikata() ? " " : "") + "は　レベルアップした！");
  wait(CommonFunc::castTime(100), [this] { goOn(); });
}

void BattleBaseScript::showDrop(bool afterLevelup) {
  const ItemBase& item = turn().drop();
  AudioScript::startSE_PikoponPiano();
  Ref<GameObject> box;
  // `box` stays empty on the enemy's side, after a level gained and when nothing could be created,
  // so its uses below test for that.
  if (isMikata() && !afterLevelup) box = Templates::create("Battle/DropItem/DropItemBox", enemy().enemyBoad);
  if (box) box->getBelow<Image>()->sprite = CommonFunc::getSprite(item.getImagePath());
  const char* const words = afterLevelup ? words_.dropsAtLevelup : words_.drops;
  if (*words) message(std::string(enemy().chara->name) + "は　" + std::string(item.name) + words);
  wait(CommonFunc::castTime(100), [this, box] {
    if (box) box->destroy();  // the next opponent stands there
    goOn();
  });
}

// The frame

void BattleBaseScript::frame() {
  if (!CommonStatus::battleFlg || !CommonStatus::charaBox) return;
  guard([this] {
    // guard() turns this into a recorded error and the end of the battle.
    if (!chara || !battleTargetScript->chara) throw std::runtime_error("nobody stands on one of the sides");
    popIn();
    if (battleStop) return log::info("battleStop");
    if (isMikata()) {
      chara->taisenGraphicBox = World::find("MikataFluctBoad");
      battleTargetScript->chara->taisenGraphicBox = World::find("EnemyFluctBoad");
      if (CommonStatus::onlineFlg) battleHooks.onlineStep();
      // The online step may have ended the battle.
      if (!CommonStatus::battleFlg) return;
    }
    // A loop, so that what a continuation begins is tested in the same frame and a chain of steps
    // without any duration costs no extra frames.
    while (isOver_ && isOver_()) {
      // Both slots are emptied before the call, because the continuation fills them again through
      // until(). Clearing them afterwards would wipe out the next step.
      isOver_ = nullptr;
      std::exchange(then_, nullptr)();
    }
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
