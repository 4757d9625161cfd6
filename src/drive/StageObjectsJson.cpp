/*
 * Turns the catalogue rows into ordered JSON, nested as the rows are: a row holds its `Syousai`,
 * that holds options, and an option holds its choices. Keys come out in the order in which they
 * are written here. Absent parts become null, save for two lists of an option that are left out
 * when empty.
 */
#include "drive/StageObjectsJson.h"

#include "editor/objects/CellRows.h"

using nlohmann::ordered_json;

namespace {

ordered_json textOrNull(const std::string& text) { return text.empty() ? ordered_json() : ordered_json(text); }

// Becomes a list: the library makes an object of braces only where each element is a pair that
// begins with a string.
ordered_json vector(Vec3 v) { return {v.x, v.y, v.z}; }

ordered_json describe(const CellItemSyousaiOption& option) {
  ordered_json entry = {{"Label", option.Label}};
  // The key first appears with the first choice, as `push_back` turns the new null value into a
  // list; an option without choices has no such key.
  for (const auto& choice : option.OptionLabelAndValues)
    entry["OptionLabelAndValues"].push_back({{"Label", choice.Label}, {"Value", choice.Value}});
  if (!option.Indexes.empty()) entry["Indexes"] = option.Indexes;
  entry["SelectIndex"] = option.SelectIndex;
  return entry;
}

ordered_json describe(const CellItemSyousai& set) {
  // Begins as a list, so that a set without options gives `[]` and not null.
  ordered_json options = ordered_json::array();
  for (const auto& option : set.numOptions) options.push_back(describe(*option));
  return {{"number", set.number},
          {"TextName", textOrNull(set.TextName)},
          {"TextInput", set.TextInput ? ordered_json(*set.TextInput) : ordered_json()},
          {"numOptions", options}};
}

ordered_json describe(const CellItem& row) {
  return {{"dataID", row.dataID},
          {"prerabName", row.prerabName},
          {"cost", row.cost},
          {"costIsTextLength", row.costIsTextLength},
          {"setsumei", textOrNull(row.setsumei)},
          {"coinNum", row.coinNum},
          {"isScrollHide", row.isScrollHide},
          {"layer", nameOf(row.layer)},
          {"scrollItemType", nameOf(row.scrollItemType)},
          {"minPutableNum", row.minPutableNum},
          {"maxPutableNum", row.maxPutableNum},
          {"iconColor", {row.iconColor.r, row.iconColor.g, row.iconColor.b, row.iconColor.a}},
          {"iconRotate", vector(row.iconRotate)},
          {"iconScale", vector(row.iconScale)},
          {"OverrideSpritePath", textOrNull(row.OverrideSpritePath)},
          {"Syousai", row.Syousai ? describe(*row.Syousai) : ordered_json()}};
}

}  // namespace

ordered_json stageObjectsJson() {
  ordered_json list = ordered_json::array();
  for (const CellItem& row : cellRows::all()) list.push_back(describe(row));
  return list;
}
