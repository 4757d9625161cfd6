// The stages that come with the service: assets/stages, their records in assets/seeds, and the runs in runs/.
#include <fstream>

#include "action/music/Notes.h"
#include "drive/Command.h"
#include "editor/StageRecord.h"
#include "editor/StageTest.h"
#include "editor/edit/StageEditor.h"
#include "engine/Json.h"
#include "engine/Resources.h"

namespace {

using nlohmann::json;

// The set merges files that differ only in their extension and sorts the names, since a directory
// is read in no fixed order. The names become the parameters of the tests below.
std::vector<std::string> stageNames() {
  std::set<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(resources::root() / "stages"))
    names.insert(file.path().stem().string());
  return {names.begin(), names.end()};
}

StageData sourceOf(const std::string& name) { return readStageFile(resources::root() / "stages" / (name + ".stage")); }

// The last two arguments of parse let it throw on broken JSON and skip comments. A stage without
// an entry throws too, with its name, so that it can't be passed over.
json seedOf(const std::string& name) {
  for (const json& entry : json::parse(resources::read(resources::root() / "seeds/stages.json"), nullptr, true, true))
    if (entry.at("record") == name) return entry;
  throw std::runtime_error("seeds/stages.json has no entry for " + name);
}

// Only what an author decides is compared. Fields such as the id of the stage are left out, and a
// new field has to be added here before a difference in it is noticed.
auto authoredPartOf(const StageData& s) {
  return std::tuple(s.stage_name, s.stage_setsumei, s.kind, s.stage_chara_type, s.stage_soubi_type, s.life_num,
                    s.life_max_num, s.stage_bg_type, s.stage_bgm_type, s.camera_distance, s.id_data, s.pos_data,
                    s.detail_data);
}

class SeededRun : public testing::TestWithParam<std::string> {};
class SeededStages : public StageTest {};

}  // namespace

// Publishing asks the same of a player.
TEST_P(SeededRun, ReachesTheGoalWithEveryCoin) {
  // The path is relative, so the tests have to be started in the folder that contains tests/. A
  // stage without a file of its own in runs/ fails here.
  std::ifstream run("tests/editor/runs/" + GetParam() + ".txt");
  ASSERT_TRUE(run);
  std::ostringstream printed;
  Script script(printed);
  // Empty lines and remarks are dropped here, because run() is given one command at a time. A
  // command that fails throws and so ends the test.
  for (std::string line; std::getline(run, line);)
    if (!line.empty() && line[0] != '#') script.run(line);

  using Stage = FieldCustomMainScript;
  EXPECT_TRUE(World::find("FieldCustomGoalPopup"));
  // Three numbers must agree: the coins collected, the coins in the stage and the coins that its
  // seed entry states.
  EXPECT_EQ(Stage::CoinNum, Stage::CoinMaxNum);
  EXPECT_EQ(seedOf(GetParam()).at("coins").get<int>(), Stage::CoinMaxNum);
  // The counts are static and outlive the test. This comes after the checks, which still need
  // them.
  Stage::endReset();
}
// The file name becomes a part of the test's name, and GoogleTest takes only letters, digits and
// underscores there.
INSTANTIATE_TEST_SUITE_P(Stages, SeededRun, testing::ValuesIn(stageNames()),
                         [](const auto& stage) { return stage.param; });

TEST_F(SeededStages, TheServiceHoldsWhatTheSourcesSay) {
  passStartUp(driver);
  for (const std::string& name : stageNames()) {
    const StageData source = sourceOf(name);
    // The stage is opened by its id, so the record comes from the service and not from the file.
    // Its name on the screen shows that it has arrived and can be compared with the source.
    stageEntry::play(source.stage_id);
    driver.untilText(source.stage_name, 100);
    EXPECT_TRUE(authoredPartOf(*detail().StageData) == authoredPartOf(source))
        << name << " needs a new record: see assets/stages.md";
  }
}

TEST_F(SeededStages, CouldBeMadeInTheEditorAndUseEveryCategoryAndGenre) {
  std::set<ScrollItemType> categories;
  std::set<StageKind> genres;
  for (const std::string& name : stageNames()) {
    SCOPED_TRACE(name);
    CustomMapDetail stage(CustomMapMode::Edit);
    // A result that converts to false means that the record was read.
    ASSERT_FALSE(stageRecord::read(sourceOf(name), stage));
    EXPECT_LE(stage.totalCost, 5000);
    // Cutting a text to 20 changes nothing only if it is no longer than that.
    for (const std::string& words : {stage.StageName, stage.StageSetsumei}) EXPECT_EQ(text::first(words, 20), words);
    genres.insert(stage.Kind);

    // Each thing is compared with those already found at its place, so each pair is checked once:
    // three things at one place make 0 + 1 + 2 = 3 checks.
    std::map<std::pair<float, float>, std::vector<CellItem::Layer>> layersAt;
    for (const auto& cell : stage.CustomCellList) {
      categories.insert(cell->cellItem->scrollItemType);
      auto& layers = layersAt[{cell->Position.x, cell->Position.y}];
      for (const CellItem::Layer layer : layers)
        EXPECT_TRUE(StageEditor::checkLayer(layer, cell->cellItem->layer))
            << "at " << cell->Position.x << " " << cell->Position.y;
      layers.push_back(cell->cellItem->layer);
    }
  }
  for (const auto& row : CellItemList()) EXPECT_TRUE(categories.contains(row->scrollItemType)) << row->prerabName;
  // This counts on the genres being numbered from 0 without a gap and on Ongaku being the last. A
  // genre added after it would not be missed here.
  EXPECT_EQ(genres.size(), size_t(StageKind::Ongaku) + 1);
}

TEST_F(SeededStages, TheFestivalTunePlaysEveryNoteOnceThePlayerIsOnTheStep) {
  openStage(driver, sourceOf("Festival"), CustomMapMode::Play);
  std::set<const ActionFieldOnpuScript*> sounded;
  // A note is yellow only for a while, so it looks after each single frame. The set keeps a note
  // once, however many frames it sounds.
  const auto listen = [&](int frames) {
    for (; frames > 0; frames--) {
      driver.frames(1);
      for (const auto& note : World::all<ActionFieldOnpuScript>())
        if (note->currentSenhu && note->sprite->color.b < 0.1f) sounded.insert(note.get());  // yellow while it sounds
    }
  };
  // Nothing may sound before he stands on the step. The key then brings him there, and the second
  // round is long enough for the whole tune.
  listen(200);
  EXPECT_TRUE(sounded.empty());
  driver.key("right", 24);
  listen(850);
  EXPECT_GT(sounded.size(), 100u);
  EXPECT_EQ(sounded.size(), World::all<ActionFieldOnpuScript>().size());
}
