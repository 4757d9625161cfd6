/*
 * Turns the stage in memory into a record of strings and back. write() puts ids, positions and
 * option values into parallel lists joined by "/", so entry i of each list belongs to the same
 * object, and read() splits them relying on that order. Reading goes section by section: a helper
 * throws on bad input, and read() turns that into the section's label and goes on with the next
 * one.
 */
#include "editor/StageRecord.h"

#include "core/status/Version.h"
#include "editor/objects/CellItem.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace {

// Well above what the editor can make: its budget ends at 7000, and a range move carries objects a few thousand cells.
constexpr int mostCost = 10000, farthestCell = 10000;
constexpr size_t mostObjects = 10000, longestDetails = 1 << 20;
// Of the layers that don't stack. The editor puts only one.
constexpr int mostOfALayerInACell = 2;

int integerOf(const std::string& text) {
  const auto number = numbers::readInt(text);
  if (!number) throw std::runtime_error("not a whole number: " + text::first(text, 20));
  return *number;
}

std::string pairOf(Vec3 position) {
  // Adding 0 turns a negative zero into the plain one.
  return numbers::text(position.x + 0.0f) + "," + numbers::text(position.y + 0.0f);
}

// "3,-2" becomes {3, -2}. With the comma missing, at(1) throws, which read() reports like a bad
// number.
Vec2 positionOf(const std::string& pair) {
  const auto halves = text::split(pair, ',');
  const Vec2 position{float(integerOf(halves.at(0))), float(integerOf(halves.at(1)))};
  // The limit itself still passes: 10000 is accepted on either axis, 10001 is not.
  if (std::max(std::abs(position.x), std::abs(position.y)) > farthestCell) throw std::runtime_error("too far out");
  return position;
}

/// Counts the objects against the limits that the editor has for one kind or one cell. Stacked ones are all kept.
class Limits {
public:
  // All limits are checked before anything is counted, so a refused object uses up no room. In a
  // layer that doesn't stack, the third object of a cell is the first one refused.
  bool admit(const CellItem& row, Vec2 position) {
    int& ofRow = ofRow_[&row];
    // Floats work as an exact key here because positionOf() makes them from whole numbers.
    int& inCell = inCell_[{position.x, position.y, row.layer}];
    if (ofRow == row.maxPutableNum || (row.isHeavy() && heavy_ == CellItem::mostHeavy)) return false;
    if (inCell == mostOfALayerInACell && !CellItem::stacks(row.layer)) return false;
    ofRow++;
    inCell++;
    heavy_ += row.isHeavy();
    return true;
  }

private:
  std::map<const CellItem*, int> ofRow_;
  std::map<std::tuple<float, float, CellItem::Layer>, int> inCell_;
  int heavy_ = 0;
};

void readCells(const StageData& record, CustomMapDetail& detail) {
  // N objects are joined by N - 1 slashes: 10000 objects have 9999 and pass, 10001 have 10000 and
  // throw. The test comes before the split, so an oversized record is never cut into strings.
  if (size_t(std::ranges::count(record.id_data, '/')) >= mostObjects || record.detail_data.size() > longestDetails)
    throw std::runtime_error("far larger than the editor allows");
  const auto ids = text::split(record.id_data, '/'), positions = text::split(record.pos_data, '/'),
             details = text::split(record.detail_data, '/');
  Limits limits;
  int leftOut = 0;
  for (size_t i = 0; i < ids.size(); i++) {
    const auto row = findCellItem(ids[i]);
    // Skipped before its position and details are looked at, so a bad position of an unknown row
    // doesn't break the section.
    if (!row) {
      log::info("cellItemが見つかりませんでした(´・ω・｀)");
      continue;
    }
    const Vec2 position = positionOf(positions.at(i));
    // This comes before admit(), so an object that is then left out still leaves its values in the
    // row's own set.
    if (row->Syousai) row->Syousai->LoadAction(details.at(i));
    if (limits.admit(*row, position))
      detail.addCell(row, row->Syousai, position);
    else
      leftOut++;
  }
  if (leftOut > 0) log::warning("{} objects of the stage are beyond the editor's limits", leftOut);
  // The cells are already in the detail at this point; the caller learns that they are unusable
  // from the label that read() returns.
  if (detail.totalCost > mostCost) throw std::runtime_error("far costlier than the editor allows");
}

PlayerChipType characterOf(const std::string& text) {
  const auto chip = PlayerChipType(integerOf(text));
  if (chip < PlayerChipType::TAVI || chip > PlayerChipType::HAGE) throw std::runtime_error("no such character");
  return chip;
}

float distanceOf(const std::string& text) {
  const auto distance = numbers::readFloat(text);
  if (!distance || !std::isfinite(*distance)) throw std::runtime_error("not a finite number");
  return *distance;
}

}  // namespace

StageData stageRecord::write(const CustomMapDetail& detail) {
  StageData record;
  record.stage_id = detail.StageID;
  record.stage_name = detail.StageName;
  record.stage_setsumei = detail.StageSetsumei;
  record.stage_chara_type = std::to_string(int(detail._PlayerChipType));
  record.stage_soubi_type = std::to_string(int(detail.SoubiType));
  record.life_num = detail.Life;
  record.life_max_num = detail.LifeMax;
  record.stage_bg_type = std::to_string(int(detail.BGType));
  record.stage_bgm_type = std::to_string(detail.StageBgmType);
  record.camera_distance = numbers::text(detail.CameraDistance);
  record.stage_version = CommonStatus::custom_stage_version;
  record.kind = int(detail.Kind);

  // The origin of the thumbnail. Without a start, offsets are counted from Vec3().
  const CustomCell* start = detail.findCell("S");
  std::vector<std::string> ids, positions, details, nearIds, nearPositions;
  for (const auto& cell : detail.CustomCellList) {
    ids.push_back(cell->cellItem->dataID);
    positions.push_back(pairOf(cell->Position));
    // An object without options still adds an empty entry, which keeps the lists in step: three
    // objects whose second has no options give "a//b".
    details.push_back(cell->ClonedSyousai ? cell->ClonedSyousai->SaveAction() : "");
    const Vec3 offset = cell->Position - (start ? start->Position : Vec3());
    // With the start at (10, 2), an object at (14, 5) has the offset (4, 3) and is kept, while one
    // at (15, 5) is left out of the thumbnail. It stays in the main lists either way.
    if (std::abs(offset.x) > ThumbnailWitdh || std::abs(offset.y) > ThumbnailHeight) continue;
    nearIds.push_back(ids.back());
    nearPositions.push_back(pairOf(offset));
  }
  record.id_data = text::join(ids, "/");
  record.pos_data = text::join(positions, "/");
  record.detail_data = text::join(details, "/");
  // Positions hold a comma themselves, so they are joined by "/", while the thumbnail's ids are
  // joined by ",".
  record.thumbnail_id_data = text::join(nearIds, ",");
  record.thumbnail_pos_data = text::join(nearPositions, "/");
  return record;
}

std::optional<std::string> stageRecord::read(const StageData& record, CustomMapDetail& detail) {
  std::optional<std::string> broken;
  // Runs one step and keeps its exception from stopping the others. A later label replaces an
  // earlier one: if both the background and the camera distance are broken, the camera's is
  // returned.
  const auto section = [&broken](const char* label, const std::function<void()>& readIt) {
    try {
      readIt();
    } catch (const std::exception& error) {
      log::warning("the stage's {} can't be read: {}", label, error.what());
      broken = label;
    }
  };
  detail.StageData = record;
  // Emptied together with the cost, since readCells() adds to both. If it throws halfway, the
  // cells added so far stay in the list.
  detail.CustomCellList.clear();
  detail.totalCost = 0;
  section("セルデータ", [&] { readCells(record, detail); });
  detail.StageID = record.stage_id;
  detail.StageName = record.stage_name;
  detail.StageSetsumei = record.stage_setsumei;
  section("BG", [&] { detail.BGType = BGType(integerOf(record.stage_bg_type)); });
  detail.Kind = StageKind(record.kind);
  section("BGM", [&] { detail.StageBgmType = integerOf(record.stage_bgm_type); });
  section("プレイヤーチップタイプ", [&] { detail._PlayerChipType = characterOf(record.stage_chara_type); });
  section("装備タイプ", [&] { detail.SoubiType = SoubiType(integerOf(record.stage_soubi_type)); });
  detail.Life = record.life_num;
  detail.LifeMax = record.life_max_num;
  section("カメラ距離設定", [&] { detail.CameraDistance = distanceOf(record.camera_distance); });
  return broken;
}
