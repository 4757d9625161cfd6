/*
 * Builds random stage records and lets them run for a moment, to show that the game bears whatever
 * a record contains. Stranger makes a record from a seed, with a chosen percentage of nonsense
 * among the values. The fixture opens it in the editor, starts a test play and presses some keys.
 * A record that can't be built must be refused with a message, and one that can must leave the
 * player at a finite place and the world at a limited size. The last test packs triggers densely
 * instead of randomly.
 */
#include <random>

#include "core/CommonFunc.h"
#include "drive/LoggedErrors.h"
#include "editor/StageTest.h"

namespace {

/// Makes the records that a hostile client might upload.
class Stranger {
public:
  explicit Stranger(int seed) : random_(unsigned(seed)) {}

  /// Any rows in a heap around the start, with any options. `oddness` is the percentage of values that are nonsense.
  StageData record(int oddness) {
    oddness_ = oddness;
    StageData record = compileStage("");
    // The three lists belong together by index and must grow together. The start is put in by hand
    // and stays sound, so a record has 81 entries.
    std::vector<std::string> ids = {"S"}, positions = {"0,0"}, details = {""};
    for (int i = 0; i < 80; i++) {
      const CellItem& row = *CellItemList().at(size_t(below(int(CellItemList().size()))));
      ids.push_back(orOdd(row.dataID));
      // The places go from -6 to 6 and from -5 to 3. These 117 cells for 80 things make it likely
      // that some share a cell, also with the start at 0,0.
      positions.push_back(fmt::format("{},{}", below(13) - 6, below(9) - 5));
      details.push_back(row.Syousai ? detailOf(*row.Syousai) : orOdd(""));
    }
    record.id_data = text::join(ids, "/");
    record.pos_data = text::join(positions, "/");
    record.detail_data = text::join(details, "/");
    // From here on the odd values don't depend on `oddness`. Strange texts, camera distances and
    // numbers of lives also occur in records whose options are all valid.
    record.stage_name = record.stage_setsumei = oddText();
    record.stage_chara_type = std::to_string(1 + below(22));
    record.stage_soubi_type = std::to_string(below(7) - 1);
    record.stage_bg_type = std::to_string(below(28) - 1);
    record.stage_bgm_type = of({"12", "0", "-7", "2147483647"});
    record.camera_distance = of({"-15", "-80", "0", "3", "1e30", "-1e30"});
    record.life_num = below(2) ? INT_MAX : INT_MIN;
    record.life_max_num = below(2) ? INT_MAX : -1;
    return record;
  }

private:
  // `end` must be greater than 0. The result goes from 0 to end - 1.
  int below(int end) { return int(random_() % unsigned(end)); }
  std::string of(const std::vector<std::string>& choices) { return choices.at(size_t(below(int(choices.size())))); }
  // below(100) gives 0 to 99, so an oddness of 15 replaces the value for 0 to 14, and an oddness
  // of 0 replaces none.
  std::string orOdd(const std::string& sound) {
    if (below(100) >= oddness_) return sound;
    return of({"", "-1", "999", "2147483647", "-2147483648", "99999999999", "NaN", "1e39", "0|0|0|0|0|0", "あ"});
  }
  // The last text is a single zero character. It needs the constructor with a length, as a plain
  // literal would end before it.
  std::string oddText() {
    return of({"", "<size=1000>大</size>", "<size=1e9><b>x", "</color><color=#zz>", "{{[page]}}{{", "😀\n\n\t",
               std::string(300, '<'), "%s{}", std::string(1, '\0')});
  }
  std::string detailOf(const CellItemSyousai& set) {
    std::vector<std::string> options;
    for (const auto& option : set.numOptions) {
      // Half of the time this takes any choice, otherwise the first or the last. With five
      // choices, 0 and 4 so come up with 35 percent each and the others with 10, which favours the
      // limits.
      const int last = option->count() - 1;
      options.push_back(orOdd(std::to_string(below(2) ? below(last + 1) : last * below(2))));
    }
    const std::string numbers = text::join(options, "|");
    if (!set.TextInput) return numbers;
    // The numbers are joined by | and the text follows after ^, as in 2|0^text. Without numbers
    // the ^ is left out too.
    return (options.empty() ? "" : numbers + "^") + CommonFunc::ConvertToDataBaseStr(oddText());
  }

  std::mt19937 random_;
  int oddness_ = 0;
};

/// --gtest_random_seed=N tries other records.
class StageFuzzTest : public StageTest {
protected:
  void run(int seed, int oddness) {
    SCOPED_TRACE(seed);
    // The factor keeps the ranges apart: the seeds used below stay under 120, and the next random
    // seed starts 1000 further on.
    const StageData record = Stranger(seed + 1000 * GTEST_FLAG_GET(random_seed)).record(oddness);
    openStage(driver, record, CustomMapMode::Edit);
    // If the loading screen is still there, the stage could not be built. The message then has to
    // be shown at once, and there is nothing to play.
    if (World::find("NowLoading")) return driver.untilText("ステージが構築できませんでした", 1);
    stage().CleanReload(CustomMapMode::TestPlayCursorPos);
    driver.frames(15);
    for (const char* key : {"z", "x", "right", "left"}) driver.key(key, 15);
    // One sum covers both coordinates: if one is infinite or NaN, the sum isn't finite either, as
    // even infinity minus infinity gives NaN.
    EXPECT_TRUE(std::isfinite(position().x + position().y));
    EXPECT_LT(World::count(), 5000u);
  }
};

TEST_F(StageFuzzTest, AnyHeapOfObjectsWithValidOptionsRunsWithoutAnError) {
  for (int seed = 0; seed < 20; seed++) run(seed, 0);
}

TEST_F(StageFuzzTest, NonsenseInTheOptionsStopsOnlyItsBinder) {
  // It is held during the whole loop, because the odd options log errors in the course of the
  // runs.
  const ExpectedError stopped("options");
  for (int seed = 100; seed < 120; seed++) run(seed, 15);
}

TEST_F(StageFuzzTest, ThePlayerStillTouchesThingsAmongHundredsOfOverlappingTriggers) {
  std::string lines = "t LGP";
  // Each option of the trigger is set to its last choice. The labels are asked for, so the test
  // follows when choices are added.
  for (const auto& option : findCellItem("LGP")->Syousai->numOptions)
    lines += fmt::format(" {}={}", option->Label, option->labels().back());
  // 20 rows of 30 make 600 triggers above the floor. The coin in column 2 and the goal in column 5
  // must still notice him as he walks by.
  Rows rows(20, std::string(30, 't'));
  rows.insert(rows.end(), {"S.o..G", "######"});
  play(rows, lines);
  driver.key("right", 40);
  EXPECT_EQ(Stage::CoinNum, 1);
  EXPECT_TRUE(World::find("FieldCustomGoalPopup"));
}

}  // namespace
