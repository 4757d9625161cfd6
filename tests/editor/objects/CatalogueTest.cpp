/*
 * Checks the catalogue of stage objects as a whole: its written rows, the option sets behind the
 * palette, their stored text form and the spawning of each entry. Options are stored as positions
 * joined by "|", with a text after "^", and the tests follow that form through saving and loading.
 * The palette's entries are shared state that InitCellItemList can rebuild, so tests either
 * rebuild it or work on sets of their own. The last tests spawn the objects themselves and rely on
 * logged errors to show what is broken.
 */
#include <map>

#include "drive/CatalogueJson.h"
#include "drive/LoggedErrors.h"
#include "editor/objects/ObjectTest.h"

namespace {

using StageObjects = ObjectTest;

CellItemSyousai& setOf(const std::string& id) { return *findCellItem(id)->Syousai; }

TEST_F(StageObjects, AreWrittenInOrderWithTheirFields) {
  const auto rows = catalogueJson("stage-objects");
  std::map<std::string, nlohmann::json> byId;
  for (const auto& row : rows) EXPECT_TRUE(byId.emplace(row["dataID"], row).second) << row["dataID"];
  ASSERT_FALSE(rows.empty());
  EXPECT_EQ(rows[0]["dataID"], "1");
  const auto& launcher = byId.at("T1");
  EXPECT_EQ(launcher["prerabName"], "発射台");
  EXPECT_EQ(launcher["maxPutableNum"], 30);
  EXPECT_EQ(launcher["Syousai"]["numOptions"][7]["OptionLabelAndValues"][1]["Label"], "鉄球");
  EXPECT_TRUE(byId.at("BGO1")["setsumei"].is_null());
}

TEST_F(StageObjects, KeepThePaletteSettingsUntilARebuild) {
  const auto block = findCellItem("1");
  const auto placed = block->Syousai->Clone();
  block->Syousai->LoadAction("3");
  InitCellItemList(false);
  // Without a forced rebuild the same entry stays in place, with the changed setting. The clone
  // taken before the change still has position 0.
  EXPECT_EQ(findCellItem("1"), block);
  EXPECT_EQ(placed->SaveAction(), "0");
  InitCellItemList(true);
  EXPECT_EQ(setOf("1").SaveAction(), "0");
  // The old entry outlives the rebuild through the pointer held here and keeps its 3, while the
  // new entry starts at 0.
  EXPECT_EQ(block->Syousai->SaveAction(), "3");
  EXPECT_FALSE(findCellItem("no such id"));
}

TEST_F(StageObjects, ShareSomeOptionsInThePalette) {
  struct Case {
    const char *changed, *stored, *other, *expected;
  };
  // A changed option turns up in the other object where both share it: "7" for the block becomes
  // the pillar's third position. The last case is the opposite, as the 9 of M60 appears nowhere in
  // S3.
  for (const Case& c :
       {Case{"1", "7", "DNG1", "2|0|7"}, Case{"GDCA1", "1|2", "SC", "1|2|1|1|1|27"}, Case{"p", "3", "n0", "3|0|8"},
        Case{"BGO1", "9|2|1", "MJ", "4|30|30|9|1"}, Case{"SA", "0|27", "S3", "1|0|0|0|27|1|1|27"},
        Case{"LGP", "4|1|1", "LGS", "4|9|9"}, Case{"M60", "9", "S3", "1|0|0|0|1|1|1|27"}}) {
    // Each case needs a fresh palette, or shared positions set by the case before would still
    // show.
    InitCellItemList(true);
    setOf(c.changed).LoadAction(c.stored);
    EXPECT_EQ(setOf(c.other).SaveNumOptions(), c.expected) << c.changed;
  }
}

TEST_F(StageObjects, ReadStoredOptionsAsFarAsTheyMakeSense) {
  // Empty pieces are skipped and surplus ones dropped. Reading stops at the first piece that is no
  // number or does not fit an int, and the remaining options keep their defaults, here 2|0|0. A
  // position outside the list, like -2, is read and stored as it is.
  for (const auto& [stored, expected] : {std::pair{"2||0|5|", "2|0|5"},
                                         {"7", "7|0|0"},
                                         {"1|x|3", "1|0|0"},
                                         {"1|2|3|4", "1|2|3"},
                                         {" +1 |-2", "1|-2|0"},
                                         {"99999999999|1", "2|0|0"},
                                         {"", "2|0|0"}}) {
    const auto pillar = settings("DNG1");
    pillar->LoadAction(stored);
    EXPECT_EQ(pillar->SaveAction(), expected) << stored;
  }
}

TEST_F(StageObjects, StoreTextsWithoutSeparators) {
  const auto sign = settings("K"), text = settings("MJ");
  sign->TextInput = "a,b/c";
  text->TextInput = "a|b";
  // Characters that act as separators are swapped for rare ones when saving and swapped back when
  // loading, so a typed "/" or "|" cannot split the stored form.
  EXPECT_EQ(sign->SaveAction(), "a繭b嬴c");
  EXPECT_EQ(text->SaveAction(), "4|30|30|0|0^a灣b");
  sign->LoadAction("藏");
  EXPECT_EQ(sign->TextInput, "^");
  // An object with both options and a text needs the "^" part; without it, loading throws.
  EXPECT_ANY_THROW(text->LoadAction("1|2"));
}

TEST_F(StageObjects, TextsCostTheirLength) {
  for (const auto& [id, cost] : {std::pair{"K", 5}, {"MJ", 75}, {"MJ4", 13}, {"MJ2", 48}, {"MJ3", 20}, {"DNG1", 5}})
    EXPECT_EQ(findCellItem(id)->Cost(&setOf(id)), cost) << id;
}

TEST_F(StageObjects, AllSurviveSaveAndLoad) {
  for (const auto& row : CellItemList()) {
    if (!row->Syousai) continue;
    const auto saved = row->Syousai->Clone(), loaded = row->Syousai->Clone();
    // Moves each option to its next position, wrapping at the end. The other clone was taken
    // before, so it matches afterwards only if loading really set the values.
    for (const auto& option : saved->numOptions) option->SelectIndex = (option->SelectIndex + 1) % option->count();
    if (saved->TextInput) saved->TextInput = "<b>a/b|c^d,e_f</b>\n猫";
    const std::string stored = saved->SaveAction();
    EXPECT_EQ(stored.find('/'), std::string::npos);
    loaded->LoadAction(stored);
    EXPECT_EQ(loaded->TextInput, saved->TextInput) << row->dataID;
    for (int i = 0; i < int(saved->numOptions.size()); i++) EXPECT_EQ(loaded->value(i), saved->value(i)) << row->dataID;
  }
}

// A missing picture, child or component is an error in the log, which fails these two.
TEST_F(StageObjects, AllHaveAnIconOfTheirOwn) {
  enter(hall);
  std::map<std::string, std::string> owners;
  for (const auto& row : CellItemList()) {
    const Sprite icon = row->GetIconSprite();
    ASSERT_TRUE(icon) << row->prerabName;
    // The two sensing texts are presets of one object.
    if (row->isScrollHide || row->dataID == "MJ2") continue;
    // Two entries may share a picture as long as its rotation, red level or scale tells them
    // apart.
    const std::string look =
        fmt::format("{} {} {} {}", icon.name(), row->iconRotate.z, row->iconColor.r, row->iconScale.x);
    EXPECT_TRUE(owners.emplace(look, row->prerabName).second) << row->prerabName << " looks like " << owners[look];
  }
}

TEST_F(StageObjects, AllTakeEachOptionAtBothEnds) {
  enter(hall);
  for (const auto& row : CellItemList()) {
    SCOPED_TRACE(row->prerabName);
    // Starts with the default set and adds two per option, first and last position, each with the
    // other options at their defaults. Three options give 7 sets and 14 objects, as each is
    // spawned for play and for the editor.
    std::vector<std::shared_ptr<CellItemSyousai>> variants = {settings(row->dataID)};
    for (size_t i = 0; row->Syousai && i < row->Syousai->numOptions.size(); i++)
      for (const int position : {0, row->Syousai->numOptions[i]->count() - 1})
        variants.emplace_back(settings(row->dataID))->numOptions[i]->SelectIndex = position;
    std::vector<Ref<GameObject>> objects;
    for (const auto& set : variants)
      for (const bool isEdit : {false, true})
        objects.push_back(spawn(row->dataID, set.get(), {200 + 70.0f * float(objects.size()), -200}, isEdit));
    driver.frames(3);
    // Some objects may have removed themselves within these frames, so the reference is tested
    // first.
    for (const auto& object : objects)
      if (object) object->destroy();
  }
}

TEST_F(StageObjects, AllGoOnAfterAPositionOutsideItsList) {
  enter(hall);
  // These errors are wanted here, so they are announced for the whole test.
  const ExpectedError logged("has no such entry");
  for (const auto& row : CellItemList()) {
    std::vector<Ref<GameObject>> objects;
    // Tries the two positions just outside each list, -1 and the count itself, one option at a
    // time.
    for (size_t i = 0; row->Syousai && i < row->Syousai->numOptions.size(); i++)
      for (const int position : {-1, row->Syousai->numOptions[i]->count()}) {
        const auto set = settings(row->dataID);
        set->numOptions[i]->SelectIndex = position;
        objects.push_back(spawn(row->dataID, set.get(), {200 + 70.0f * float(objects.size()), -200}));
      }
    driver.frames(2);
    for (const auto& object : objects) object->destroy();
  }
}

}  // namespace
