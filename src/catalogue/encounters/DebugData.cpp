/*
 * Turns the encounter tables round: from "which creatures does a field have" to "which fields does
 * a creature have". buildIndex walks the tables, collects captions for each creature class and
 * then lists the creatures in the order of their numbers. GetEncountFieldNames answers from a copy
 * that is built once and kept, while CreateEncountFileData builds a fresh one, writes it as JSON,
 * reads the file back and logs what it found there.
 */
#include "catalogue/encounters/DebugData.h"

#include <fstream>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace DebugData {
namespace {

/// The rows numbered from `first` on, up to the first gap.
template <class Row>
std::vector<const Row*> numberedRows(const char* prefix, int first, int last) {
  std::vector<const Row*> rows;
  for (int number = first; number <= last; number++) {
    // The number is padded to five digits, so 1 with the prefix Chara looks up Chara00001.
    const Row* row = catalogue::findRow<Row>(fmt::format("{}{:05}", prefix, number));
    // A missing number ends the list, and rows behind the gap are not found.
    if (!row) break;
    rows.push_back(row);
  }
  return rows;
}

EncountFileData buildIndex() {
  // The keys are views of the names in the rows and hold no text of their own; the map is gone
  // when the function returns.
  std::map<std::string_view, std::vector<std::string>> fieldsOf;
  // Starts at 1, which leaves FieldEncount00000 out.
  for (const EncountRow* table : numberedRows<EncountRow>("FieldEncount", 1, 999)) {
    if (table->fieldName.find("クリスタルタワー") != std::string_view::npos) continue;
    for (const EncountGroup& group : table->charas) {
      auto& fields = fieldsOf[group.charaClassName];
      // Several tables can share a caption, as the two called さんぽみち do. A creature in both gets it
      // once, at the place where it was first seen.
      if (std::find(fields.begin(), fields.end(), table->fieldName) == fields.end()) fields.push_back(table->fieldName);
    }
  }
  EncountFileData index;
  // Two separate ranges, because a gap ends a range: the numbers from 10001 on would never be
  // reached by counting up from 1.
  for (const auto& [first, last] : {std::pair(1, 999), std::pair(10001, 10099)})
    for (const CharaRow* chara : numberedRows<CharaRow>("Chara", first, last))
      if (const auto found = fieldsOf.find(chara->className); found != fieldsOf.end())
        index.epds.push_back({chara->className, found->second});
  return index;
}

}  // namespace

const std::vector<std::string>& GetEncountFieldNames(std::string_view charaClassName) {
  // Built at the first call and kept until the program ends, which is why references into it can
  // be handed out.
  static const EncountFileData encountFileData = buildIndex();
  // The function returns a reference, so the empty answer needs an object that outlives the call.
  static const std::vector<std::string> none;
  for (const auto& entry : encountFileData.epds)
    if (entry.chara == charaClassName) return entry.fields;
  return none;
}

void CreateEncountFileData() { CreateEncountFileData(engine::resources::root()); }

void CreateEncountFileData(const std::filesystem::path& folder) {
  // Starts as an array, so that an index without entries is written as an empty list and not as
  // null.
  auto entries = nlohmann::json::array();
  for (const auto& entry : buildIndex().epds) entries.push_back({{"chara", entry.chara}, {"fields", entry.fields}});
  const auto path = folder / (std::string(EncountJsonPath) + ".json");
  // Creates the JsonData folder if it isn't there yet; an existing one is no error.
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file;
  // Set before open, so that a file that can't be opened throws too, not just a failed write.
  file.exceptions(std::ios::failbit | std::ios::badbit);
  file.open(path, std::ios::binary);
  file << nlohmann::json{{"epds", entries}}.dump();
  // Closing flushes what is still buffered. It has to happen before the file is read back, and a
  // failure in it throws here instead of being lost in the destructor.
  file.close();

  const auto written = nlohmann::json::parse(engine::resources::read(path));
  for (const auto& entry : written.at("epds"))
    for (const auto& field : entry.at("fields"))
      engine::log::info("{} {}", entry.at("chara").get<std::string>(), field.get<std::string>());
}

}  // namespace DebugData
