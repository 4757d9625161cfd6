/*
 * Runs the opponent's side of a battle on top of the shared base script. started() hides parts of
 * the field's UI and picks the first enemy, and initChara() then prepares it. In wild battles the
 * side also keeps the species records: found when a creature appears, collected when it is
 * defeated. The collected record read at the start decides whether the name gets a star.
 */
#include "battle/BattleEnemyScript.h"

#include "battle/BattleErrors.h"
#include "battle/BattleMarks.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "engine/Numbers.h"
#include "engine/draw/Text.h"
#include "model/CharaBox.h"
#include "online/ZukanFunc.h"

static constexpr BattleWords words = {
    "てきの", "の　", "は　たおれた！", "は　たおれた！", "の経験値　を手に入れた！", "", "を　ドロップした！"};

namespace {

bool isWild() { return CommonStatus::battleMode == CommonStatus::BATTLE_MODE_YASEI; }

/// Moves a part off screen or back.
void shift(const Ref<GameObject>& part, float by) { part->setPosition(part->position() + Vec3{by, 0, 0}); }

}  // namespace

BattleEnemyScript::BattleEnemyScript() : BattleBaseScript(words) {}

void BattleEnemyScript::created() {
  enemyBoad = World::find("EnemyBoad");
  // isWild() is tested first, so other modes never draw a number and never show the tinted
  // variant.
  isIrochigai = isWild() && random::range(0, 8192) == 0;
}

void BattleEnemyScript::started() {
  findParts("Enemy");
  if (CommonStatus::fieldOnlineFlg)
    for (const char* name : {"Hearts", "BoukenSubMenu"})
      if (const auto part = World::find(name)) {
        // The part is moved, not disabled, and remembered, so destroyed() can move exactly these
        // parts back: x 120 becomes -9880 and later 120 again.
        shift(part, -10000);
        hiddenParts_.push_back(part);
      }
  if (!CommonStatus::charaBox) return;
  for (const auto& one : *CommonStatus::charaBox->battleEnemys)
    if (one && one->memberIndex == 0) {
      // Only the enemy with index 0 starts the battle; if there is none, initChara() is not called
      // here.
      chara = one;
      return initChara();
    }
}

void BattleEnemyScript::destroyed() {
  for (const auto& part : hiddenParts_)
    if (part) shift(part, 10000);
}

void BattleEnemyScript::initChara() {
  if (isWild()) {
    // A failed write is only recorded, so the creature is still set up for the battle.
    battle::trySave([&] { ZukanFunc::write(*chara, ZukanFunc::KEY_FOUND_CHARAS); });
    // Read before the base class continues, so that a name written from then on can carry the
    // star.
    toubatsuZumiFlg = ZukanFunc::exists(*chara, ZukanFunc::KEY_COLLECTED_CHARAS);
  }
  BattleBaseScript::initChara();
}

void BattleEnemyScript::createImage() {
  BattleBaseScript::createImage();
  if (!isIrochigai) return;
  // The picture must already exist below this object, hence the base call first.
  if (const auto picture = object().getBelow<Image>()) picture->color = {0.45f, 0.55f, 1, 1};
  battle::trySave([] { CommonFunc::GetSyoutou("Syougou00504"); });
}

void BattleEnemyScript::updateNameText() {
  BattleBaseScript::updateNameText();
  if (toubatsuZumiFlg) nameText->text += "　★";
}

void BattleEnemyScript::recordDefeat() {
  if (const auto banner = World::find("TaisenAite")) banner->get<BattleEnemyPlayerNameScript>()->updateText();
  if (!isWild()) return;
  battle::trySave([&] {
    // write() decides whether the notification appears; if it throws, trySave() ends the step and
    // none is shown.
    if (ZukanFunc::write(*chara, ZukanFunc::KEY_COLLECTED_CHARAS)) CommonFunc::ViewZukanNotification(chara->name);
  });
}
