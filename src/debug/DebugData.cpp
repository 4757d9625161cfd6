/*
 * Changes the player's data in bulk for tests: creatures, items, the encounter book, warp gates,
 * chests, event flags and day records. Creatures and items go into the boxes of CommonStatus,
 * which must exist before the functions that use them are called; the rest goes through the save
 * classes. Catalogue entries are named by number ranges, which classNames turns into class names.
 * Two functions also read their own output back and log it: the encounter file export and the load
 * test.
 */
#include "debug/DebugData.h"

#include <fstream>

#include "catalogue/encounters/EncountIndex.h"
#include "catalogue/encounters/Encounters.h"
#include "core/SavedValue.h"
#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Json.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"
#include "online/ZukanFunc.h"
#include "save/CollectFunc.h"
#include "save/SaveDataBase.h"

namespace DebugData {
namespace {

constexpr SavedValue<bool> tutorialFinished{"tutorial_bouken1", false, SG_SUB_DATA};

// Both ends belong to the range, so {21, 21} stands for one number.
struct Range {
  int first, last;
};

// Pads each number with zeros to five digits: "Item" with {3, 5} gives Item00003, Item00004 and
// Item00005. The names keep the order of the ranges.
std::vector<std::string> classNames(const char* family, std::initializer_list<Range> ranges) {
  std::vector<std::string> names;
  for (const Range& range : ranges)
    for (int number = range.first; number <= range.last; number++)
      names.push_back(fmt::format("{}{:05}", family, number));
  return names;
}

void addItem(const std::string& className, int64_t count) {
  CommonStatus::itemBox->addItem(*ItemBase::create(className, count));
}

void addItems(int64_t count, std::initializer_list<Range> ranges) {
  for (const std::string& className : classNames("Item", ranges)) addItem(className, count);
}

void addChara(const std::string& className, int64_t level, int64_t bonus) {
  CommonStatus::charaBox->addCharaData(CharaBase::create(className, level, bonus));
}

}  // namespace

void CreateEncountFileData() { CreateEncountFileData(resources::root()); }

void CreateEncountFileData(const std::filesystem::path& folder) {
  auto entries = nlohmann::json::array();
  for (const auto& entry : EncountIndex::get().entries)
    entries.push_back({{"chara", entry.chara}, {"fields", entry.fields}});
  const auto path = folder / "JsonData" / "EncountData.json";
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file;
  // Set before open, so that a failure to open, write or close the file throws instead of passing
  // unnoticed.
  file.exceptions(std::ios::failbit | std::ios::badbit);
  file.open(path, std::ios::binary);
  file << nlohmann::json{{"epds", entries}}.dump();
  // Closing writes out what is still buffered; the read below would otherwise find a file that is
  // cut short.
  file.close();

  const auto written = nlohmann::json::parse(resources::read(path));
  // Logs one line for each pair of creature and field, so a creature with three fields gives three
  // lines.
  for (const auto& entry : written.at("epds"))
    for (const auto& field : entry.at("fields"))
      log::info("{} {}", entry.at("chara").get<std::string>(), field.get<std::string>());
}

void sureRyokuUp(int val) { CommonStatus::saveSureRyoku(val); }
void tutorialReset() { tutorialFinished.save(false); }
void tutorialFinish() { tutorialFinished.save(true); }
void syuseiPlayerId(const std::string& id) { SavedValue<std::string>{"ID", "", SG_COMMON}.save(id); }
void debugRes(const std::string& res) { log::info("{}", res); }

void charaDelete(const std::string& charaClassName) {
  std::erase_if(CommonStatus::charaBox->charas, [&](const auto& chara) { return chara->className == charaClassName; });
}

void debugCreateChara() {
  addChara("Chara00116", 10, 0);
  addChara("Chara00211", 20, 1);
  addChara("Chara00301", 30, 2);
}

void createAllChara() {
  // The gaps are left out on purpose of the list: 302, 394, 410 and 457 get no creature. The six
  // ranges together give 494 names, each added at level 1.
  for (const std::string& className :
       classNames("Chara", {{1, 301}, {303, 393}, {395, 409}, {411, 456}, {458, 469}, {10001, 10029}}))
    addChara(className, 1, 0);
}

void charaHoseiReset() {
  for (const auto& chara : CommonStatus::charaBox->charas) {
    // Only creatures in the loaded box are reached, and each one saves its own value after the
    // change.
    chara->hosei = 0;
    chara->saveHosei();
  }
}

void createAllItem() {
  addItems(100, {{3, 19}, {21, 21}, {25, 25}, {29, 30}, {50, 66}, {71, 71}});
  addItems(1, {{101, 113}});
  addItems(100, {{501, 510}});
  addItems(1, {{1001, 1019}, {1021, 1021}, {1023, 1025}, {1027, 1027}, {1029, 1201}});
  addItems(1, {{1204, 1216}, {1219, 1219}, {1221, 1221}, {1246, 1250}, {1261, 1261}});
  addItems(100, {{10001, 10008}, {10101, 10172}});
  // These two names don't fit the pattern of family and five digits, so classNames can't produce
  // them.
  addItem("Item10201ErrorTest", 1);
  addItem("Item10201DebugTest", 1);
  addItems(1, {{10201, 10272}});
}

void customItem() { addItem("Item00006", 12); }

void itemNumAndHoseiReset() {
  for (const auto& item : CommonStatus::itemBox->items) {
    item->num = 1;
    item->hosei = 0;
    // Both values are set before enh() and saveNum(), so that these calls work with the new ones.
    item->enh();
    item->saveNum();
  }
}

void clearZukanData() { ZukanFunc::clear(); }

void completeZukanData() {
  // Starts from an empty book, so that it holds just what the tables below yield.
  ZukanFunc::clear();
  for (const std::string& className : classNames("FieldEncount", {{1, 174}})) {
    const auto table = FieldEncountBase::create(className);
    for (size_t i = 0; i < table->encountCharas.size(); i++) {
      // createEnemy takes the position in the table, not a class name. A creature that stands in
      // several tables is written once for each place.
      const auto chara = table->createEnemy(int(i));
      ZukanFunc::write(*chara, ZukanFunc::KEY_FOUND_CHARAS);
      ZukanFunc::write(*chara, ZukanFunc::KEY_COLLECTED_CHARAS);
    }
  }
}

void completeWarpGate() {
  const json gates = json::parse(resources::read(resources::root() / "maps" / "warps.json"));
  std::vector<std::string> ids;
  // Gates of the practice field are left out of the list. A gate without a "scene" entry makes
  // at() throw before anything is saved.
  for (const auto& [id, gate] : gates.items())
    if (gate.at("scene") != "FieldPractice") ids.push_back(id);
  const std::string all = text::join(ids, ",");
  log::info("{}", all);
  // Writes the whole list as one string joined by commas, under the same key that
  // eventCodeFlgAllClear empties.
  CollectFunc::writeAll(all, "foundWarpGateIds", SG_WARP_GATE_DATA);
}

void clearTakarabakoFlg() {
  constexpr int chests = 600010;
  // The group is emptied before the save call, so that the chests' flags are already gone when it
  // runs.
  SaveManager::store(chests).Clear();
  SaveManager::saveExecForEvent(chests);
}

void resetEventFlg() { CommonStatus::eventCodeFlgAllClear(); }

void resetDayEvent() {
  CommonStatus::dayReset();
  // Stores yesterday as the day of the last present: on 2026-03-01 it saves "2026/02/28".
  SavedValue<std::string>{"lastDate_Present", "", SG_TIME_MEMORY}.save(DateFunc::Now.plusDays(-1).text("yyyy/MM/dd"));
}

void createHukasiken() {
  log::info("Application.persistentDataPath {}", CommonStatus::getDataPath());
  std::vector<std::string> names;
  for (int i = 0; i < 1000; i++) {
    names.push_back(fmt::format("Chara00001_{}", i));
    // Each of the 1000 creatures gets four keys of its own; number 7 with skill 2 saves
    // "Skill00002" under "testCharaData7skill2". The list of names adds one more key, which makes
    // 4001.
    for (int skill = 1; skill <= 4; skill++)
      SaveManager::secureSave(fmt::format("testCharaData{}skill{}", i, skill), fmt::format("Skill{:05}", skill),
                              SG_CHARABOX);
  }
  constexpr SavedValue<std::string> list{"testCharaData", "", SG_CHARABOX};
  list.save(text::join(names, ","));
  log::info("charaClassNamesStr :{}", list.load());
  // The names are taken from the saved string, not from the loop above, so the logged count is
  // 1000 only if the list came back whole.
  names = text::split(list.load(), ',');
  for (const std::string& name : names) log::info("charaClassName :{}", name);
  log::info("loopCnt: {}", names.size());
}

}  // namespace DebugData
