/*
 * Decides what a beaten enemy leaves and builds the chests it can leave. A class name leads
 * through find() to a table, whose draw() first rolls whether anything drops and then picks one
 * entry by weight, giving a template path. The second half defines a template under each of these
 * paths, so a path in a table has to match one in `pickUps` exactly. The templates are defined
 * during static initialisation, the tables on the first call of all().
 */
#include "field/objects/FieldDropBase.h"

#include "engine/Numbers.h"
#include "field/FieldTakarabakoScript.h"
#include "field/objects/ObjectParts.h"
#include "model/ItemBase.h"

const std::vector<FieldDropBase>& FieldDropBase::all() {
  static const std::vector<FieldDropBase> tables{
      {"FieldDrop00001",
       "覗き花",
       10,
       {{"DropItem/Common/宝箱_グリーンマテリアル", 400},
        {"DropItem/Common/宝箱_ブラックマテリアル", 100},
        {"DropItem/Rare/宝箱_覗きの目玉", 1}}},
      {"FieldDrop00002",
       "裏アヒャ",
       10,
       {{"DropItem/Common/宝箱_イエローマテリアル", 400},
        {"DropItem/Common/宝箱_ピンクマテリアル", 100},
        {"DropItem/Rare/宝箱_裏アヒャナイフ", 1}}},
      {"FieldDrop00003",
       "裏オワタ",
       5,
       {{"DropItem/Common/宝箱_レッドマテリアル", 400},
        {"DropItem/Common/宝箱_ブラックマテリアル", 100},
        {"DropItem/Rare/宝箱_裏オワタ砲", 1}}},
      {"FieldDrop00004",
       "マジックソーダ",
       7,
       {{"DropItem/Common/宝箱_ブルーマテリアル", 80},
        {"DropItem/Common/宝箱_パープルマテリアル", 20},
        {"DropItem/Rare/宝箱_マジックソーダ", 1}}},
      {"FieldDrop00005",
       "メルトジェル",
       10,
       {{"DropItem/Common/宝箱_ブルーマテリアル", 80},
        {"DropItem/Common/宝箱_パープルマテリアル", 20},
        {"DropItem/Rare/宝箱_メルトジェル", 1}}},
      {"FieldDrop00006",
       "地面タナシン顔",
       5,
       {{"DropItem/Common/宝箱_無", 1000}, {"DropItem/Rare/宝箱_tanasinnの鈴", 1}}},
      {"FieldDrop00007",
       "シャーベットソーダ",
       7,
       {{"DropItem/Common/宝箱_ブルーマテリアル", 80},
        {"DropItem/Common/宝箱_ホワイトマテリアル", 20},
        {"DropItem/Rare/宝箱_アルカリシャーベット", 1}}},
      {"FieldDrop00008",
       "幼生さいたま",
       7,
       {{"DropItem/Common/宝箱_レッドマテリアル", 20}, {"DropItem/Rare/宝箱_太陽のもと", 1}}},
      {"FieldDrop00009", "ボスさいたま", 100, {{"DropItem/Field00006_u/宝箱_パワーブレスレット", 1}}},
      {"FieldDrop00010",
       "裏モララー",
       7,
       {{"DropItem/Common/宝箱_レッドマテリアル", 80},
        {"DropItem/Common/宝箱_ブラックマテリアル", 20},
        {"DropItem/Rare/宝箱_裏モララーの心臓", 1}}},
  };
  return tables;
}

const FieldDropBase* FieldDropBase::find(const std::string& className) {
  const auto found = std::ranges::find(all(), className, &FieldDropBase::className);
  // Points into the static vector, so the result stays valid and must not be deleted. Null means
  // that no table has this class name.
  return found == all().end() ? nullptr : &*found;
}

std::string FieldDropBase::draw() const {
  // With a dropPar of 10, a roll of 9 goes on to the weights and a roll of 10 drops nothing.
  if (random::range(0, 100) >= dropPar) return "";
  int total = 0;
  for (const Entry& entry : entries) total += entry.weight;
  int index = random::range(0, total);
  for (const Entry& entry : entries) {
    // Each entry takes its weight off the index, and the one that brings it below zero wins. With
    // weights 400, 100 and 1 the total is 501; an index of 450 becomes 50, then -50, which picks
    // the second entry. Weights are relative, so they need not add up to any fixed sum.
    index -= entry.weight;
    if (index < 0) return entry.path;
  }
  return "";
}

namespace {

struct PickUp {
  const char *path, *itemClassName;
};
constexpr PickUp pickUps[] = {
    {"DropItem/Common/宝箱_イエローマテリアル", "Item10003"},
    {"DropItem/Common/宝箱_グリーンマテリアル", "Item10002"},
    {"DropItem/Common/宝箱_パープルマテリアル", "Item10008"},
    {"DropItem/Common/宝箱_ピンクマテリアル", "Item10005"},
    {"DropItem/Common/宝箱_ブラックマテリアル", "Item10007"},
    {"DropItem/Common/宝箱_ブルーマテリアル", "Item10004"},
    {"DropItem/Common/宝箱_ホワイトマテリアル", "Item10006"},
    {"DropItem/Common/宝箱_レッドマテリアル", "Item10001"},
    {"DropItem/Common/宝箱_無", "Item10144"},
    {"DropItem/Field00006_u/宝箱_パワーブレスレット", "Item00015"},
    {"DropItem/Rare/宝箱_tanasinnの鈴", "Item01192"},
    {"DropItem/Rare/宝箱_アルカリシャーベット", "Item10168"},
    {"DropItem/Rare/宝箱_マジックソーダ", "Item10160"},
    {"DropItem/Rare/宝箱_メルトジェル", "Item10161"},
    {"DropItem/Rare/宝箱_太陽のもと", "Item10132"},
    {"DropItem/Rare/宝箱_裏アヒャナイフ", "Item01167"},
    {"DropItem/Rare/宝箱_裏オワタ砲", "Item01168"},
    {"DropItem/Rare/宝箱_裏モララーの心臓", "Item01221"},
    {"DropItem/Rare/宝箱_覗きの目玉", "Item01169"},
};

/// A chest that looks like its item and goes when it is taken.
void buildPickUp(GameObject& root, const std::string& itemClassName) {
  // This item is made only to ask for its picture; the chest gets the class name instead.
  const auto image = objectParts::standing(root, "Image", ItemBase::create(itemClassName, 1)->getImagePath());
  image->object().setPosition({0, 0.2f});
  objectParts::solidBox(root, {0.6f, 0.6f});
  const auto chest = root.add<FieldTakarabakoScript>();
  chest->itemClassName = itemClassName;
  chest->endDeleteFlg = true;
}

// The variable exists so that its initialiser runs the loop. The lambdas may keep references to
// the entries because `pickUps` has static storage.
const bool pickUpsDefined = [] {
  for (const PickUp& pickUp : pickUps)
    Templates::define(pickUp.path, [&pickUp](GameObject& root) { buildPickUp(root, pickUp.itemClassName); });
  return true;
}();

// The enemy's drop() adds this below each pick-up it creates.
const DefineTemplate base("DropItem/Common/宝箱底", [](GameObject& root) {
  objectParts::lying(root, "BaseImage", "FieldObjects/drop-base")->object().setPosition({0, -0.3f});
});

}  // namespace
