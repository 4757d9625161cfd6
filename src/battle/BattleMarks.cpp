/*
 * Holds small battle-scene components that act when they are created, reading CommonStatus to
 * decide what is shown. One keeps the map camera off until battleEnd, one writes the opponent text
 * for the battle mode, and two sort objects by whether this client is a spectator. The flags must
 * be set before the objects are created, since only the opponent text can be refreshed later,
 * through updateText. The template at the end fades a red cover in and adds the player's name to
 * its question.
 */
#include "battle/BattleMarks.h"

#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/draw/Animator.h"
#include "model/CharaBox.h"

void BattleCameraScript::created() {
  // The reference is kept so that battleEnd switches the same camera back on. Without a map camera
  // it stays empty and both methods do nothing.
  mapCamera_ = World::find("MapCamera");
  if (mapCamera_) mapCamera_->setActive(false);
}

void BattleCameraScript::battleEnd() {
  if (mapCamera_) mapCamera_->setActive(true);
}

void BattleEnemyPlayerNameScript::updateText() {
  if (!CommonStatus::charaBox) return;
  const auto& all = *CommonStatus::charaBox->battleEnemys;
  // Counts the whole party, not just the reserve: two standing creatures out of three give "残り
  // 2体".
  const auto standing = std::count_if(all.begin(), all.end(), isStanding);
  const std::string rest = "残り " + std::to_string(standing) + "体", name = "対戦相手 ＞＞" + enemyPlayerName + "\n";
  std::string& text = get<Text>()->text;
  // A mode without a case here would leave the previous text standing, so a new mode needs its own
  // entry.
  switch (CommonStatus::battleMode) {
    case CommonStatus::BATTLE_MODE_TAISEN:
      text = name + rest;
      break;
    case CommonStatus::BATTLE_MODE_TESTING:
      text = name + enemyMemberName + "\n" + rest;
      break;
    case CommonStatus::BATTLE_MODE_FIELD_EVENT:
    case CommonStatus::BATTLE_MODE_ONLINE_TAISEN:
      text = rest;
      break;
    case CommonStatus::BATTLE_MODE_YASEI:
    case CommonStatus::BATTLE_MODE_CRISTAL:
      text.clear();
  }
}

void BattleKansenHideScript::created() {
  // The object is moved out of view rather than destroyed, so references to it stay usable.
  if (CommonStatus::onlineFlg && CommonStatus::kansenFlg)
    object().setPosition(object().position() + Vec3{10000, 10000, 0});
}

void BattleKansenOnlyScript::created() {
  // Both flags are needed: kansenFlg left on outside an online battle does not keep the object.
  if (!CommonStatus::onlineFlg || !CommonStatus::kansenFlg) object().destroy();
}

void AkaiheyaScript::created() { text->text += "/" + CommonStatus::getPlayerName(); }

namespace {

const DefineTemplate redRoom("Battle/Effect/Akaiheya", [](GameObject& root) {
  const auto cover = look::anchored(root, "Room", 0, 0, 0, 0);
  root.setSize(root.parent() ? root.parent()->size() : Vec2{900, 1600});
  // The cover is anchored before the root has its size, so it is arranged again once that is set.
  cover->get<Anchor>()->arrange();
  cover->add<Image>()->color = palette::blood.withAlpha(0);
  cover->add<TouchTarget>();
  cover->add<Animator>()->add(
      "fill", Clip(1.6f).tint("", {{0, palette::blood.withAlpha(0)}, {1.6f, Color::rgb(0x5c0a18, 0.96f)}}));
  const auto words =
      look::text(root, "Text", {0, 0, 800, 300}, "あなたは赤い部屋が　好きですか？", look::Type::Title, Align::Center);
  words->color = palette::ink;
  words->outline = 0;
  // The text is assigned after add returns, so created must run later than this line; it appends
  // to the text at once.
  root.add<AkaiheyaScript>()->text = words;
});

}  // namespace
