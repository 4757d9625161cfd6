/*
 * Works the editor's three settings popups, for a tile, for the stage and for the editor itself,
 * by pressing buttons and typing into fields. What was entered is then checked in the placed
 * object's stored options, in the stage's detail data or in CommonStatus. Tile changes also pass
 * the stage's cost limit, so several tests set totalCostMax before they open the popup.
 */
#include "EditTest.h"

#include "core/status/Settings.h"

namespace {

class EditSettings : public EditTest {
protected:
  static std::string optionsAt(float x) { return editor().cellsAt({x, 0}).at(0)->ClonedSyousai->SaveAction(); }
};

TEST_F(EditSettings, APlacedObjectKeepsItsOwnUntilTheyAreCopied) {
  edit({"##"});
  const Ref<GameObject> before = spawned("1");
  driver.press("TileReSettingButton");
  choose("Option1", "ダンジョングリーン");
  driver.press("OKButton");
  EXPECT_FALSE(before) << "it is spawned anew";
  put("1", 2, 0);

  editor().setRedButton("C");
  driver.press("TileReSettingButton");
  driver.press("CopyButton");
  EXPECT_EQ(takeMessage(), "設定をコピーしました（ ・∀・）");
  driver.press("OKButton");
  moveTo(3, 0);
  driver.press("RedButton");
  // Cells 0 to 3 in turn: changed to 2, left at 0, placed with the palette's own 0, and placed
  // after the copy with 2.
  EXPECT_EQ(optionsAt(0) + optionsAt(1) + optionsAt(2) + optionsAt(3), "2002");
}

TEST_F(EditSettings, ALongerTextMustFitTheBudget) {
  edit({"k"}, "k K text=\"0123456789\"");
  // The sign costs 5 plus one for each character: 10 characters make 15, and 14 would make 19, one
  // too many.
  detail().totalCostMax = 18;
  driver.press("TileReSettingButton");
  driver.type("TextInput", "0123456789abcd");
  driver.press("OKButton");
  EXPECT_TRUE(takeMessage().starts_with("容量を超えました"));
  EXPECT_EQ(detail().totalCost, 15);
  // Thirteen characters make exactly 18, which still fits. They are counted as characters, since
  // the last three take several bytes each.
  driver.type("TextInput", "0123456789あいう");
  driver.press("OKButton");
  EXPECT_EQ(detail().totalCost, 18);
  driver.press("YellowButton");
  EXPECT_EQ(detail().totalCost, 0);
}

TEST_F(EditSettings, ThePopupClosesInAStageThatIsOverItsBudget) {
  edit({"##"});
  detail().totalCostMax = 1;
  driver.press("TileReSettingButton");
  driver.press("OKButton");
  EXPECT_FALSE(World::find("TileSettingPopup"));
}

TEST_F(EditSettings, APositionOutsideItsListShowsTheFirstEntry) {
  edit({".S"});
  // Only the palette entry gets this position. The cursor is on an empty cell, so the popup shows
  // the palette's settings and has no button to copy from.
  findCellItem("1")->Syousai->LoadAction("99");
  driver.press("TileSettingButton");
  EXPECT_EQ(driver.text("Option1"), "ノーマル");
  EXPECT_FALSE(World::find("CopyButton"));
}

TEST_F(EditSettings, TheStageTakesCleanTextsAndKeepsValuesThatAreNotOffered) {
  edit({"S"}, "background 10\nmusic 5");
  driver.press("StageSettingButton");
  EXPECT_EQ(driver.text("BG"), "単色・空");
  EXPECT_EQ(driver.text("CameraDistance"), "-15");
  driver.type("StageName", "あいうえおかきくけこさしすせそたちつてとなにぬねの");
  driver.type("Setsumei", "a,b/c");
  choose("SousaChara", "ギコ");
  choose("CameraDistance", "-15.5");
  choose("Kind", "ネタ");
  // The first 20 of the 25 characters typed are kept.
  EXPECT_EQ(detail().StageName, "あいうえおかきくけこさしすせそたちつてと");
  EXPECT_EQ(detail().StageSetsumei, "abc");
  EXPECT_EQ(detail()._PlayerChipType, PlayerChipType::GIKO);
  EXPECT_EQ(detail().CameraDistance, -15.5f);
  EXPECT_EQ(detail().Kind, StageKind::Neta);
  // The popup showed another background for the stored one, yet changing other fields must not
  // write that shown entry back.
  EXPECT_EQ(detail().BGType, BGType::Tower1);
  EXPECT_EQ(detail().StageBgmType, 5);

  choose("BG", "単色・夕");
  EXPECT_EQ(detail().BGType, BGType::Orange);
  EXPECT_TRUE(stage().bgBox->child("単色"));
}

TEST_F(EditSettings, TheEditorsNumbersFallBackToTheirDefaults) {
  const struct {
    const char *field, *typed, *shown;
    // A reference, so that each check reads the setting as it is after typing. The cases build on
    // one another: "x" is no number and leaves the 100 stored by the case before it.
    const int& setting;
    int stored;
  } cases[] = {{"MoveValue", "100", "100", CommonStatus::EditorMoveValue, 100},
               {"MoveValue", "x", "x", CommonStatus::EditorMoveValue, 100},
               {"MoveValue", "0", "10", CommonStatus::EditorMoveValue, 10},
               {"PreviewValue", "-8", "8", CommonStatus::EditorPreviewValue, -8},
               {"PreviewValue", "0", "0", CommonStatus::EditorPreviewValue, 0},
               {"PreviewValue", "101", "16", CommonStatus::EditorPreviewValue, -16},
               {"PreviewTempo", "260", "260", CommonStatus::EditorPreviewTempo, 260},
               {"PreviewTempo", "300", "120", CommonStatus::EditorPreviewTempo, 120}};
  edit({"S"});
  driver.press("EditorSettingButton");
  for (const auto& [field, typed, shown, setting, stored] : cases) {
    driver.type(field, typed);
    EXPECT_EQ(driver.text(field), shown) << typed;
    EXPECT_EQ(setting, stored) << typed;
  }
}

}  // namespace
