/*
 * Checks what the player gains or loses by touching pickups: coins, hearts, equipment, size and
 * the star. The fixture enters the map in its constructor, and take() places a pickup right on him
 * and reports whether it disappeared. Results are read from his hearts, the two item slots and the
 * list of held items.
 */
#include "action/blocks/BlockTest.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "core/FieldMenuItems.h"
#include "field/objects/FieldHeartsScript.h"
#include "model/ItemBase.h"

namespace {

class Pickups : public BlockTest {
protected:
  Pickups() {
    enter("Pickups");
    // The list is static, so items from an earlier test would still be held.
    FieldMenuPopupScript::TempItemList.clear();
  }
  /// Returns whether it was taken.
  bool take(const std::string& cell, std::optional<std::vector<std::string>> values = {}) {
    const auto pickup = place(cell, position());
    // Without values the pickup keeps the texts of its template; an empty list replaces them with
    // none.
    if (values) pickup->get<FieldObjStatusScript>()->FreeValues = *values;
    driver.frames(2);
    // The reference turns false when the pickup was consumed. One that was left is removed here so
    // that it cannot act later.
    if (!pickup) return true;
    pickup->destroy();
    return false;
  }
  /// "red slot, yellow slot: held items".
  static std::string equipment() {
    // Keeps what follows the first seven characters, so "Item00041" becomes "41". Both slots must
    // hold an item, because they are dereferenced.
    const auto number = [](const auto& item) { return std::string(item->className).substr(7); };
    std::string text = number(FieldMenuItems::selectItemRed) + " " + number(FieldMenuItems::selectItemYellow) + ":";
    for (const auto& item : FieldMenuPopupScript::TempItemList) text += " " + number(item);
    return text;
  }
};

TEST_F(Pickups, WalkingCollectsACoin) {
  driver.key("right", 14);
  EXPECT_EQ(ActionStage::CoinNum, 1);
}

TEST_F(Pickups, FoodChangesTheHeartsByItsText) {
  FieldHeartsScript& hearts = *player().fhs;
  hearts.maxHp = 4;
  // Each case starts at 2 of 4 hearts. "3" would give 5 and is cut to 4, "To1" sets the value
  // instead of adding, and an unknown or absent text leaves 2. The pickup is consumed every time.
  const std::pair<std::vector<std::string>, int> cases[] = {{{"1"}, 3},   {{"3"}, 4}, {{"-1"}, 1},
                                                            {{"To1"}, 1}, {{"?"}, 2}, {{}, 2}};
  for (const auto& [values, hp] : cases) {
    hearts.hp = 2;
    EXPECT_TRUE(take("Item/いのちのかけら", values));
    EXPECT_EQ(hearts.hp, hp);
  }
}

TEST_F(Pickups, EquipmentIsHeldOnceAndCanBeConfiscated) {
  for (const char* name : {"鉄の剣", "ハンマー", "エンジェルブーツ", "鉄の剣", "ハンマー"})
    take(std::string("Soubi/") + name);
  // Five pickups with two duplicates leave three held items.
  EXPECT_EQ(equipment(), "41 39: 22 39 41");
  // The cases build on each other. Losing 39 brings 22 into the second slot; losing 22 as well
  // leaves 37 there, and 37 then appears in the list too.
  const std::pair<std::vector<std::string>, const char*> cases[] = {{{}, "41 39: 22 39 41"},
                                                                    {{"ハンマー"}, "41 22: 22 41"},
                                                                    {{"鉄の剣"}, "41 37: 41 37"},
                                                                    {{"赤枠をすべて没収"}, "38 37: 37 38"},
                                                                    {{"すべて没収"}, "38 37: 37 38"}};
  for (const auto& [values, expected] : cases) {
    EXPECT_TRUE(take("Soubi/装備没収", values));
    EXPECT_EQ(equipment(), expected);
  }
}

TEST_F(Pickups, MushroomDoublesThePlayerOrAnEnemy) {
  take("Item/父者キノコ");
  const auto enemy = place("Enemy/ぽ", position() + Vec2{6, 0});
  driver.frames(5);
  // Placed just above the enemy and six cells from the player, so that the enemy gets this one.
  place("Item/父者キノコ", enemy->worldPosition().xy() + Vec2{0, 0.8f});
  driver.frames(25);
  EXPECT_NEAR(player().object().scale().x, 2.05f, 0.06f);
  EXPECT_NEAR(enemy->scale().y, 2.05f, 0.06f);
}

TEST_F(Pickups, SecondStarRestartsTheCountWithOneEffect) {
  EXPECT_FALSE(take("Item/スタワー", {{"long"}}));
  take("Item/スタワー", {{"40"}});
  // With the two frames in take(), 32 of the first 40 have passed. Another 32 after the second
  // star would exceed the first count, so he still shines only if it was restarted; 12 more make
  // 44 and end it.
  driver.frames(30);
  take("Item/スタワー", {{"40"}});
  driver.frames(30);
  EXPECT_TRUE(player().fhs->Stawaring);
  EXPECT_EQ(World::findAll("StawerEffect").size(), 1u);
  driver.frames(12);
  EXPECT_FALSE(player().fhs->Stawaring);
  EXPECT_FALSE(World::find("StawerEffect"));
}

}  // namespace
