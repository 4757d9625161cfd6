// Coins, keys, food and equipment.
#include "action/blocks/BlockParts.h"
#include "action/blocks/Movers.h"
#include "action/gimmicks/ContactScripts.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/ObjectParts.h"

using namespace blockParts;

namespace {

using Kind = FieldObjStatusScript::ItemType;

/// Behind the blocks that may hide it.
constexpr int pickupOrder = -1;

// Common base of the pickups: a picture, a trigger box somewhat smaller than it, and the kind by
// which `pickups::bind` picks the handlers. Returns the component so that the caller can add
// `FreeValues`.
FieldObjStatusScript& pickup(GameObject& root, Kind kind, const std::string& pictureName) {
  picture(root, pictureName, pickupOrder)->size = {1, 1};
  objectParts::triggerBox(root, {0.8f, 0.8f});
  status(root).tempItemType = kind;
  return status(root);
}

// The picture is looked up by the object's own name, so renaming such a pickup needs a picture of
// the new name.
FieldObjStatusScript& itemPickup(GameObject& root, Kind kind) {
  return pickup(root, kind, "Item/その他/" + root.name());
}

/// Something solid within the trigger: the pickup lies on the ground, and enemies run into it.
void addCore(GameObject& root, float bottom = -0.5f) {
  // The box reaches from `bottom` up to the object's centre: -0.5 gives a height of 0.5 around
  // -0.25, and the star's -0.05 a height of 0.05 around -0.025.
  objectParts::solidBox(root, {0.3f, -bottom})->offset.y = bottom / 2;
  // Widens the trigger that `pickup` made, which is the first box, while the core just added is
  // the last. So `pickup` has to run before this function.
  root.get<BoxCollider>()->size = {1, 1.3f};
  root.getAll<BoxCollider>().back()->friction = 0.4f;
  root.add<ActionFieldItemScript>()->foss = status(root);
}

void buildCoin(GameObject& root) {
  pickup(root, Kind::Coin, art("coin"));
  // `takeByPlayer` sets this effect off before it destroys the coin.
  root.add<ActionFieldOnDestroyScript>()->createOnDestroyPrefab = "CustomMap/Effect/Sparkle";
}

/// Hops out of an item block and is gone.
void buildCollectedCoin(GameObject& root) {
  constexpr float seconds = 0.4f;
  const auto coin = picture(*GameObject::make("Image", root), art("coin"), effectOrder, 1);
  root.add<ActionFieldAutoStartObjScript>()->CoinNum = 1;
  eachFrame(root, [&root, coin, part = 0.0f]() mutable {
    part += Time::delta() / seconds;
    // A parabola over `part` from 0 to 1: it is 1.5 high at one half, peaks at about 1.56 and ends
    // 1 above the start. As `part` grows by elapsed time, the hop takes 0.4 seconds at any frame
    // rate.
    coin->object().setPosition({0, part * (5 - 4 * part)});
    if (part < 1) return;
    // Created outside the coin, which is destroyed right afterwards and would take a child with
    // it.
    if (const auto sparkle = Templates::create("CustomMap/Effect/Sparkle"))
      sparkle->setPosition(coin->object().worldPosition());
    root.destroy();
  });
}

void buildSparkle(GameObject& root) {
  const auto image = picture(root, art("sparkle"), effectOrder, 4);
  image->get<SpriteAnimeScript>()->NonLoop = true;
  // Removes itself, so whoever creates a sparkle can forget about it.
  after(root, 0.35, [&root] { root.destroy(); });
}

// Sets the team only. `shine` adds the damage, scales the picture and destroys the effect when the
// star's time is over.
void buildStarEffect(GameObject& root) {
  childPicture(root, "Image", art("aura"), effectOrder)->color.a = 0.8f;
  objectParts::triggerBox(root, {1.5f, 1.5f});
  root.add<FieldDamageScript>()->team = FieldDamageScript::TEAM_MIKATA;
}

void defineFood() {
  const std::pair<const char*, const char*> foods[] = {
      {"いのちのかけら", "1"},  {"モララチョコ", "2"},     {"プレミアムモララチョコ", "3"}, {"タビコーラ", "4"},
      {"非常食", "5"},          {"食べごたえキノコ", "6"}, {"エネルギータンク", "9999"},    {"毒薬", "-1"},
      {"テトロドキシン", "-3"}, {"退化の霞", "To1"}};
  // `heal` reads these texts: numbers are added to the hearts, so "-1" takes one away, and "To1"
  // sets them to 1. The builder runs after the table is gone, but what it captures points to a
  // string literal, which lives on.
  for (const auto& [name, amount] : foods)
    defineCell(std::string("Item/") + name,
               [text = amount](GameObject& root) { itemPickup(root, Kind::Heal).FreeValues = {text}; });
  defineCell("Item/父者キノコ", [](GameObject& root) {
    itemPickup(root, Kind::Kinoko);
    falling(root, 0.2f);
    addCore(root);
  });
  defineCell("Item/スタワー", [](GameObject& root) {
    // `takeStar` reads the text as 500 ticks. The picture is named here because it doesn't follow
    // the object's name.
    pickup(root, Kind::Stawar, art("invincible")).FreeValues = {"500"};
    addCore(root, -0.05f);  // so flat that a jumping player has the star before his head meets it
  });
}

void defineEquipment() {
  const std::pair<const char*, Kind> equipment[] = {{"フリーズロッド", Kind::FreezeRod},
                                                    {"メルトロッド", Kind::MeltRod},
                                                    {"プラズマロッド", Kind::PlasmaRod},
                                                    {"リバウンドバブル", Kind::Bubble},
                                                    {"冥界のブーメラン", Kind::Boomerang},
                                                    {"鉄の剣", Kind::IronSword},
                                                    {"ウィップ", Kind::Wip},
                                                    {"ハンマー", Kind::Hammer},
                                                    {"スタティックロッド", Kind::StaticRod},
                                                    {"ディメンションロッド", Kind::DimensionRod},
                                                    {"マグネロッド", Kind::MagneRod},
                                                    {"宇宙手鞠", Kind::UtyuTemari},
                                                    {"ノーマルジャンプ", Kind::NormalJump},
                                                    {"エンジェルブーツ", Kind::AngelBoots},
                                                    {"ダッシュブーツ", Kind::DashBoots},
                                                    {"ゴムブーツ", Kind::GomBoots}};
  // The kind is captured by value, since the builder outlives this local table.
  for (const auto& entry : equipment)
    defineCell(std::string("Soubi/") + entry.first, [kind = entry.second](GameObject& root) {
      itemPickup(root, kind);
      childPicture(root, "Halo", art("halo"), behind);
    });
  // What gets confiscated is read from `FreeValues`, which this builder leaves unset.
  defineCell("Soubi/装備没収", [](GameObject& root) { pickup(root, Kind::SoubiDelete, icon(root.name())); });
}

// The value itself is of no use; its initialiser registers the templates as the program loads.
const bool defined = [] {
  Templates::define("CustomMap/Effect/Sparkle", buildSparkle);
  Templates::define("CustomMap/Effect/StawerEffect", buildStarEffect);
  defineCell("Coin/モララコイン", buildCoin);
  defineCell("Coin/モララコイン_自動取得", buildCollectedCoin);
  defineCell("Coin/モララコイン_落下", [](GameObject& root) {
    // Comes first, so that `addCore` finds the coin's trigger box.
    buildCoin(root);
    falling(root, 0.1f);
    addCore(root);
  });
  // The first element spells out its type, from which that of the braced ones is deduced.
  for (const auto& key :
       {std::pair{"Key/カギ赤", Kind::RedKey}, {"Key/カギ青", Kind::BlueKey}, {"Key/カギ黄", Kind::YellowKey}})
    defineCell(key.first, [kind = key.second](GameObject& root) { pickup(root, kind, icon(root.name())); });
  defineFood();
  defineEquipment();
  return true;
}();

}  // namespace
