/*
 * Stage text goes through compileStage into a StageData record, and stageRecord::read turns that
 * record into the objects and settings of a CustomMapDetail, which stageRecord::write turns back.
 * The object strings run in parallel: the n-th entries of ids, positions and details belong to one
 * object, and a slash parts the entries. Most tests overwrite a few fields of a valid record and
 * check what read keeps or which label it returns, where nullopt means success. The last tests
 * stay closer to the text and check grid placement, option names and the line number in an error.
 */
#include "editor/StageRecord.h"

#include <gtest/gtest.h>

#include "editor/StageSource.h"
#include "editor/objects/CellItem.h"
#include "engine/Strings.h"

namespace {

// The settings come from an empty source, which read accepts, so a test that uses this sees the
// effect of the three object strings alone.
StageData recordOf(const std::string& ids, const std::string& positions, const std::string& details) {
  StageData record = compileStage("");
  record.id_data = ids;
  record.pos_data = positions;
  record.detail_data = details;
  return record;
}

// The element may hold slashes itself: "E1/E3" 40 times gives 80 entries. An empty element gives
// only the separators, count - 1 of them.
std::string repeated(const std::string& element, int count) {
  return text::join(std::vector<std::string>(size_t(count), element), "/");
}

std::string rowOfCells(int count) {
  std::vector<std::string> positions;
  for (int x = 0; x < count; x++) positions.push_back(std::to_string(x) + ",0");
  return text::join(positions, "/");
}

TEST(StageRecord, WritesTheObjectStringsAndTheThumbnail) {
  const StageData record = compileStage("camera -10.5\nat -2 0 S\nat 5 3 G\nat 0 -1 1\nat 2 3 C\nat 2 4 C");
  EXPECT_EQ(record.id_data, "S/G/1/C/C");
  EXPECT_EQ(record.pos_data, "-2,0/5,3/0,-1/2,3/2,4");
  EXPECT_EQ(record.detail_data, "//0//");
  // Thumbnail positions count from the S at (-2,0): the 1 at (0,-1) becomes 2,-1 and the C at
  // (2,3) becomes 4,3. The G and the upper C are in the record but not in the thumbnail.
  EXPECT_EQ(record.thumbnail_id_data, "S,1,C");
  EXPECT_EQ(record.thumbnail_pos_data, "0,0/2,-1/4,3");
  EXPECT_EQ(record.camera_distance, "-10.5");
}

TEST(StageRecord, ReadsBackWhatItWrote) {
  const StageData record = compileStage(
      "id A\nname 名 前\nabout 説明\ncharacter 17\nequipment 2\nlife 4 9\nbackground 13\nmusic 7\ncamera -22.5\nkind "
      "6\n"
      "at 0 0 S + MJ text=\"a/b|c^d\"\nat 1 0 K text=\"1,2\\n3\"\nat -998 998 1 色=ダンジョンブルー");
  CustomMapDetail detail(CustomMapMode::Edit);
  ASSERT_EQ(stageRecord::read(record, detail), std::nullopt);
  EXPECT_TRUE(stageRecord::write(detail).fields() == record.fields());
  EXPECT_EQ(detail.findCell("MJ")->ClonedSyousai->TextInput, "a/b|c^d");
  // A comma would part two values of one object, so it is stored as another character. The third
  // entry is still the K although the text of the MJ before it holds a slash, so that slash cannot
  // be stored as it is.
  EXPECT_EQ(text::split(record.detail_data, '/').at(2), "1繭2\n3");

  const int cost = detail.totalCost;
  stageRecord::read(record, detail);
  EXPECT_EQ(detail.CustomCellList.size(), 4u) << "a second read replaces the objects";
  EXPECT_EQ(detail.totalCost, cost);
}

TEST(StageRecord, ShortOptionsAreThoseOfThePreviousObject) {
  CustomMapDetail detail(CustomMapMode::Edit);
  stageRecord::read(recordOf("1/1", "0,0/1,0", "3/"), detail);
  // The second detail is empty, so the object takes over the 3 of the first, and writing spells it
  // out for both.
  EXPECT_EQ(stageRecord::write(detail).detail_data, "3/3");
}

TEST(StageRecord, LeavesOutObjectsThatTheEditorCannotPut) {
  // Leaving an object out is no error, so read must still return nullopt. An unknown id even
  // excuses its unreadable position, as "nothing" at "bad" shows. The later rows exceed a limit:
  // one S of five stays, 50 of 80 enemies, and two of 500 blocks in one cell, while 500 coins in
  // one cell all stay.
  const struct {
    std::string ids, positions, details;
    size_t kept;
  } cases[] = {
      {"", "", "", 0},
      {"S/nothing/G", "0,0/bad/1,0", "", 2},
      {repeated("S", 5), rowOfCells(5), "", 1},
      {repeated("E1/E3", 40), rowOfCells(80), repeated("0", 80), 50},
      {repeated("1", 500), repeated("0,0", 500), repeated("0", 500), 2},
      {repeated("o", 500), repeated("0,0", 500), repeated("", 500), 500},
  };
  for (const auto& [ids, positions, details, kept] : cases) {
    CustomMapDetail detail(CustomMapMode::Play);
    EXPECT_EQ(stageRecord::read(recordOf(ids, positions, details), detail), std::nullopt) << ids;
    EXPECT_EQ(detail.CustomCellList.size(), kept) << ids;
  }
}

TEST(StageRecord, NamesTheLastBrokenSection) {
  using Field = std::string StageData::*;
  // Each case breaks a valid record of two objects. One position for two ids is an error, and so
  // are a fraction, a lone coordinate and a huge number. Where both the positions and the music
  // are broken, the music is named, because the later section wins.
  const struct {
    std::vector<std::pair<Field, std::string>> changes;
    const char* label;
  } cases[] = {
      {{{&StageData::pos_data, "0,0"}}, "セルデータ"},
      {{{&StageData::pos_data, "0,0/1.5,0"}}, "セルデータ"},
      {{{&StageData::pos_data, "0,0/1"}}, "セルデータ"},
      {{{&StageData::pos_data, "0,0/2000000000,0"}}, "セルデータ"},
      {{{&StageData::detail_data, ""}}, "セルデータ"},
      {{{&StageData::id_data, repeated("x", 200'000)}}, "セルデータ"},
      {{{&StageData::id_data, "S/K"}, {&StageData::detail_data, "/" + std::string(20'000, 'a')}}, "セルデータ"},
      {{{&StageData::stage_bg_type, ""}}, "BG"},
      {{{&StageData::stage_bgm_type, "x"}, {&StageData::pos_data, ""}}, "BGM"},
      {{{&StageData::stage_chara_type, "99"}}, "プレイヤーチップタイプ"},
      {{{&StageData::stage_soubi_type, "1.5"}}, "装備タイプ"},
      {{{&StageData::camera_distance, "NaN"}}, "カメラ距離設定"},
      {{{&StageData::camera_distance, "-1e99"}}, "カメラ距離設定"},
  };
  for (const auto& [changes, label] : cases) {
    StageData record = recordOf("S/1", "0,0/0,-1", "/0");
    for (const auto& [field, value] : changes) record.*field = value;
    CustomMapDetail detail(CustomMapMode::Play);
    // The value is cut to 30 characters because one case is hundreds of thousands of characters
    // long.
    EXPECT_EQ(stageRecord::read(record, detail), label) << changes[0].second.substr(0, 30);
  }
}

TEST(StageSource, PlacesGridsByTheirLowerLeftLetter) {
  // The numbers after "grid" are the cell of the lower left letter, so ".r" lies at y = 5 with its
  // r at x = -1 + 1 = 0, and "S." lies at y = 6. The lower row is placed first. A grid without
  // numbers begins at (0,0).
  const StageData record = compileStage("r 1 色=ダンジョンレッド + C  // two in one\ngrid -1 5\nS.\n.r\n\ngrid\nG");
  EXPECT_EQ(record.id_data, "1/C/S/G");
  EXPECT_EQ(record.pos_data, "0,5/0,5/-1,6/0,0");
  EXPECT_EQ(record.detail_data, "1///");
}

TEST(StageSource, NamesOptionsWhoseLabelsHoldAnEqualsSign) {
  // The quoted label has an equals sign of its own, so the value 100 follows the last one.
  const StageData record = compileStage("at 0 0 T1 \"生存時間 (0 = 無限)=100\" 発射力=9");
  CustomMapDetail detail(CustomMapMode::Edit);
  ASSERT_EQ(stageRecord::read(record, detail), std::nullopt);
  const auto& options = detail.findCell("T1")->ClonedSyousai->numOptions;
  // These are positions in the list of choices and not the values: the value 9 is choice 8,
  // counted from zero.
  EXPECT_EQ(options.at(4)->SelectIndex, 1);
  EXPECT_EQ(options.at(2)->SelectIndex, 8);
}

TEST(StageSource, NamesTheLineOfAMistake) {
  for (const char* mistake : {"a nothing", "a 1 形=丸", "a 1 色=虹", "life 3", "weather 1", "grid\nS?"}) {
    try {
      compileStage(std::string("name x\n") + mistake);
      ADD_FAILURE() << mistake;
    } catch (const std::runtime_error& error) {
      EXPECT_TRUE(std::string(error.what()).starts_with(mistake[0] == 'g' ? "line 3" : "line 2")) << error.what();
    }
  }
}

}  // namespace
