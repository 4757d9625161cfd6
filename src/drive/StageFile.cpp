/*
 * Reads a stage record from source or JSON, and either opens it in the game or writes it out as
 * JSON. Both commands go through `readStageFile`, so they take the same kinds of file; only
 * `stage` needs a running game.
 */
#include "drive/StageFile.h"

#include <fstream>

#include "drive/Command.h"
#include "drive/SetScene.h"
#include "editor/StageEntry.h"
#include "editor/StageSource.h"
#include "engine/Resources.h"
#include "engine/net/Records.h"

namespace {

CustomMapMode modeOf(const std::string& word) {
  if (word == "play") return CustomMapMode::Play;
  if (word == "test") return CustomMapMode::TestPlay;
  if (word == "edit") return CustomMapMode::Edit;
  throw DriveError("expected play, test or edit, not " + word);
}

/// Without the fields that only the service fills.
void writeRecord(const StageData& record, const std::string& file) {
  nlohmann::ordered_json object;
  forEachField(record, [&]<class T>(std::string_view key, const T& field) {
    // A field at its default is left out, except `kind`, which is written even then.
    if (field != T() || key == "kind") object[std::string(key)] = field;
  });
  if (!(std::ofstream(file) << object.dump(2) << '\n')) throw DriveError("can't write " + file);
}

const DefineCommand stageCommand("stage", [](Script& s, Words& w) {
  // The file is read before `s.driver()` is asked for, so a bad one fails without starting the
  // game.
  const StageData record = readStageFile(w.text("a file"));
  openStage(s.driver(), record, modeOf(w.more() ? w.text("a mode") : "play"));
});

const DefineCommand recordCommand("stage-record", [](Script&, Words& w) {
  const StageData record = readStageFile(w.text("a source"));
  writeRecord(record, w.text("a file"));
});

}  // namespace

StageData readStageFile(const std::filesystem::path& file) {
  // Whatever fails in reading, compiling or parsing becomes a `DriveError` that names the file. An
  // empty list ends here too, because `at(0)` throws.
  try {
    const std::string text = resources::read(file);
    if (file.extension() == ".stage") return compileStage(text);
    const auto parsed = nlohmann::json::parse(text);
    return records::one<StageData>(parsed.is_array() ? parsed.at(0) : parsed);
  } catch (const std::exception& error) {
    throw DriveError(file.string() + ": " + error.what());
  }
}

void openStage(GameDriver& driver, const StageData& record, CustomMapMode mode) {
  passStartUp(driver);
  stageEntry::open(record, mode);
  // One scene reads the record, and the next runs it.
  driver.frames(3);
}
