/*
 * Keeps the table of objects that can be placed and answers what a row costs, how it moves and
 * which icon it has. `InitCellItemList` fills the list and the index by id from the same rows, and
 * `findCellItem` does so on first use. Motion and icon are read from the prefab when first asked
 * for and then kept in the row.
 */
#include "editor/objects/CellItem.h"

#include <map>
#include <unordered_map>

#include "action/gimmicks/BodyDrivers.h"
#include "editor/objects/CellRows.h"
#include "engine/Strings.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Body.h"

namespace {

std::vector<std::shared_ptr<CellItem>> rows;
std::unordered_map<std::string, std::shared_ptr<CellItem>> rowsById;

void append(CellItem row) {
  // A missing prefab is just logged; the row still joins the list, so `motion` and `GetIconSprite`
  // have to cope with it.
  if (!Templates::exists(row.getPrefabPath())) log::warning("プレハブが見つからん path={}", row.getPrefabPath());
  rows.push_back(std::make_shared<CellItem>(std::move(row)));
  // `emplace` keeps the first row of an id. A later duplicate appears in the list but cannot be
  // found by id.
  rowsById.emplace(rows.back()->dataID, rows.back());
}

}  // namespace

std::string nameOf(ScrollItemType type) {
  using enum ScrollItemType;
  // A new enum value needs an entry here, as `at` throws for one without a name.
  static const std::map<ScrollItemType, std::string> names = {
      {All, "All"},       {Dungeon, "Dungeon"}, {Cave, "Cave"},   {Desert, "Desert"}, {Snow, "Snow"},
      {Planet, "Planet"}, {Remains, "Remains"}, {Sound, "Sound"}, {Switch, "Switch"}, {Move, "Move"},
      {Water, "Water"},   {Special, "Special"}, {Pipe, "Pipe"},   {Key, "Key"},       {Electric, "Electric"},
      {Metal, "Metal"},   {Dai, "Dai"},         {Hari, "Hari"},   {Obj, "Obj"},       {Taru, "Taru"},
      {Coin, "Coin"},     {Soubi, "Soubi"},     {Enemy, "Enemy"}, {Item, "Item"},     {Trap, "Trap"},
      {Word, "Word"},     {Point, "Point"},     {Event, "Event"}, {BGObj, "BGObj"},   {Warp, "Warp"},
      {Simple, "Simple"}};
  return names.at(type);
}

std::string nameOf(CellItem::Layer layer) {
  using enum CellItem::Layer;
  static const std::map<CellItem::Layer, std::string> names = {{OnlyCellOne, "OnlyCellOne"},
                                                               {Sen, "Sen"},
                                                               {Dai, "Dai"},
                                                               {Taru, "Taru"},
                                                               {Element, "Element"},
                                                               {Item, "Item"},
                                                               {HiddenItemBlock, "HiddenItemBlock"},
                                                               {Pipe, "Pipe"},
                                                               {Water, "Water"},
                                                               {WaterObj, "WaterObj"},
                                                               {Note, "Note"},
                                                               {Senhu, "Senhu"},
                                                               {SaiseiSen, "SaiseiSen"},
                                                               {LoopNote, "LoopNote"},
                                                               {TempoNote, "TempoNote"},
                                                               {LineControl, "LineControl"},
                                                               {BGObj, "BGObj"}};
  return names.at(layer);
}

std::string CellItem::getPrefabPath() const { return "CustomMap/Cell/" + getPrefabFolderName() + "/" + prerabName; }

int CellItem::Cost(const CellItemSyousai* syousai) const {
  // With a base cost of 10, a text of 25 characters costs 35 if the row counts text. Without
  // settings or text the base cost stands.
  if (!costIsTextLength || !syousai || !syousai->TextInput) return cost;
  return cost + text::length(*syousai->TextInput);
}

// Looks through the prefab once and keeps the answer, including the "neither" of a missing prefab.
// One dynamic body that is not pinned is enough to make the object loose.
const CellItem::Motion& CellItem::motion() const {
  if (knownMotion) return *knownMotion;
  const auto prefab = Templates::example(getPrefabPath());
  if (!prefab) return knownMotion.emplace(false, false);
  const auto isLoose = [](const Ref<Body>& body) { return body->type == BodyType::Dynamic && !body->isPinned(); };
  return knownMotion.emplace(std::ranges::any_of(prefab->getAllBelow<Body>(), isLoose),
                             bool(prefab->getBelow<AddRotateForceScript>()));
}

// An override path goes before the prefab's pictures, and those on an object called "Mark" are
// passed over. An empty result is not kept, so the next call searches again.
Sprite CellItem::GetIconSprite() const {
  if (iconSprite) return iconSprite;
  if (!OverrideSpritePath.empty()) return iconSprite = sprites::get(OverrideSpritePath);
  if (const auto prefab = Templates::example(getPrefabPath()))
    for (const auto& renderer : prefab->getAllBelow<SpriteRenderer>())
      if (renderer->object().name() != "Mark") return iconSprite = renderer->sprite;
  return {};
}

std::vector<CellItem> cellRows::all() {
  const OptionSets sets = makeOptionSets();
  std::vector<CellItem> result;
  // This order is that of the list, and it also decides which row wins if two parts use the same
  // id.
  for (const auto part : {blockRows, gimmickRows, partRows})
    for (CellItem& row : part(sets)) result.push_back(std::move(row));
  return result;
}

const std::vector<std::shared_ptr<CellItem>>& CellItemList() { return rows; }

// Without `isListClear` a filled list is left alone. A rebuild makes new rows: pointers taken
// earlier stay valid but refer to the old ones, and settings changed in those do not carry over.
void InitCellItemList(bool isListClear) {
  if (!rows.empty() && !isListClear) return;
  rows.clear();
  rowsById.clear();
  for (CellItem& row : cellRows::all()) append(std::move(row));
}

std::shared_ptr<CellItem> findCellItem(const std::string& dataID) {
  // Fills the table if it is still empty, so a lookup needs no setup; `CellItemList` does not do
  // this.
  InitCellItemList(false);
  const auto found = rowsById.find(dataID);
  return found == rowsById.end() ? nullptr : found->second;
}
