/*
 * Lets the player travel between the warp gates he has found. Stepping on a gate records its id,
 * stops his control and opens the popup as soon as the field allows it. The popup lists the
 * recorded gates page by page, with a cutout of the world map for each, and remembers which one is
 * chosen. To warp, it makes a door on the player and gives it the target scene and place, so the
 * change of field takes the same way as at other doors; cancelling gives control back.
 */
#include "field/menu/WarpPopupScript.h"

#include "core/CommonFunc.h"
#include "core/status/Story.h"
#include "engine/map/MapFile.h"
#include "engine/physics/Contact.h"
#include "engine/ui/Region.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/FieldTransitions.h"
#include "field/GoFieldScript.h"
#include "field/menu/WorldMap.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"

namespace {

// Gates are written and read under this key, so another name would lose those already found.
constexpr const char* foundKey = "foundWarpGateIds";
constexpr const char* backWorldGate = "WarpGate10100";
// Also the number of rows that the list has room for.
constexpr size_t rowLength = 4;
constexpr Vec2 entrySize{194, 234}, viewSize{174, 130};
constexpr float gap = 10;
/// The player arrives so far below the gate, clear of its trigger.
constexpr float arrivalDrop = 0.6f;

const Register<FieldWarpGateScript> registered;

const DefineTemplate gate("Field/WarpGate", [](GameObject& root) {
  objectParts::lying(root, "Image", "FieldObjects/warp-gate");
  objectParts::lying(root, "Whirl", "FieldObjects/warp-whirl", 10)->object().setPosition({0, 1.0f / 16});
  objectParts::standing(root, "Sparks", "FieldObjects/warp-sparks", 8)->object().setPosition({0, 0.6f});
  objectParts::triggerBox(root, {0.8f, 0.6f});
  root.add<FieldWarpGateScript>();
});

/// A door that is made on the player, so that his foot enters it at once.
const DefineTemplate warpDoor("Warp/WarpTemplete", [](GameObject& root) {
  objectParts::triggerBox(root, {1, 1});
  root.add<GoFieldScript>();
});

const DefineTemplate record("Warp/WarpRecord", [](GameObject& root) {
  // Four entries of 194 with three gaps of 10 make 806, which fits the list's width of 820.
  root.setSize({rowLength * (entrySize.x + gap) - gap, entrySize.y});
  const auto stack = root.add<Stack>();
  stack->isAcross = true;
  stack->fits = false;
  stack->spacing = gap;
});

const DefineTemplate entry("Warp/WarpSS", [](GameObject& root) {
  look::asPlate(root, entrySize);
  root.add<Button>()->listen(root.add<WarpSSScript>().get(), &WarpSSScript::push);
  const auto view = look::group(root, "View", {0, 42, viewSize.x, viewSize.y});
  view->add<ClipsDrawing>();
  view->add<Tint>();
  const Vec2 mapSize = worldMap::size * look::pixel;
  look::group(view, "Map", {0, 0, mapSize.x, mapSize.y})->add<Image>()->sprite = sprites::get(worldMap::picture);
  const auto title = look::text(root, "Title", {0, -66, 178, 80}, "", look::Type::Small, Align::Center);
  title->color = palette::paper;
  title->wraps = false;
});

const DefineTemplate popup("Warp/WarpPopup", [](GameObject& root) {
  const auto script = root.add<WarpPopupScript>();
  const auto window = look::popup(root, "WarpWindow", {0, -10, 880, 1460}, "ワープ");
  script->selectSSTitle =
      look::text(window, "SelectSSTitle", {0, 615, 780, 70}, "", look::Type::Heading, Align::Center);
  script->list = look::group(window, "WarpList", {0, 70, 820, rowLength * (entrySize.y + gap)});
  const auto rows = script->list->add<Stack>();
  rows->fits = false;
  rows->spacing = gap;
  const auto pager = look::pager(window, {0, -485});
  pager.left->listen(script.get(), &WarpPopupScript::pushLeftButton);
  pager.right->listen(script.get(), &WarpPopupScript::pushRightButton);
  script->pageText = pager.text;
  look::button(window, "WarpButton", {-200, -625, 380, 110}, "ワープする", look::Skin::Primary)
      ->listen(script.get(), &WarpPopupScript::pushWarpButton);
  screens::backButton(window, "CancelButton", {200, -625, 380, 110}, "やめる")
      ->listen(script.get(), &WarpPopupScript::pushCancelButton);
});

/// Shows the gate's surroundings on the world map; the back world has them in the colours of dusk.
void showPlace(GameObject& entry, const std::string& placeName, bool isBackWorld) {
  const worldMap::Place* place = worldMap::findPlace(placeName);
  // A name that the world map doesn't know leaves the cutout at the map's middle.
  if (!place) return;
  const auto map = entry.child("View/Map");
  // Aims halfway up the landmark, rounded down to a whole pixel of the picture: a height of 7
  // gives 3.
  const Vec2 middle = (place->foot + Vec2{0, std::floor(place->height / 2)}) * look::pixel;
  // The map moves against the place, but only so far that it still fills the view. A map 1000 wide
  // has (1000 - 174) / 2 = 413 to either side, so a place at 450 is shown with the map at -413.
  const Vec2 room = (map->size() - viewSize) / 2;
  map->setPosition({-std::clamp(middle.x, -room.x, room.x), -std::clamp(middle.y, -room.y, room.y)});
  if (isBackWorld) map->get<Image>()->color = {1, 0.55f, 0.6f};
}

/// Sorted. Ids come from saves and backups: one without a row, or whose field is not built, gets no entry.
std::vector<std::string> reachableGates(const json& gates) {
  std::vector<std::string> ids = CollectFunc::getList(foundKey, SG_WARP_GATE_DATA);
  // No door leads to the back world any more.
  if (CommonStatus::isIchisanHome() && std::ranges::find(ids, backWorldGate) == ids.end()) ids.push_back(backWorldGate);
  // The row is tested first, because the scene can be read only from a row that exists.
  std::erase_if(ids, [&](const auto& id) { return !gates.contains(id) || !MapFile::exists(gates[id].at("scene")); });
  // The list then doesn't depend on the order in which the gates were found.
  std::ranges::sort(ids);
  return ids;
}

}  // namespace

void FieldWarpGateScript::started() { triggerBufTime = CommonFunc::castTime(triggerBufTime); }

// Stops at the limit, so that the count doesn't grow for as long as the field is open.
void FieldWarpGateScript::frame() { triggerBufTimeCnt = std::min(triggerBufTimeCnt + 1, triggerBufTime); }

void FieldWarpGateScript::contactEnter(const Contact& contact) {
  // A foot that enters before the count is full is ignored altogether: nothing is waiting then, so
  // staying on the gate doesn't open it either, and he has to step off and on again.
  if (triggerBufTimeCnt < triggerBufTime || contact.object().name() != "PlayerFootAtari") return;
  // The gate counts as found even if its popup can't open yet or he cancels it.
  CollectFunc::write(warpGateId, foundKey, SG_WARP_GATE_DATA);
  isWaiting_ = !isFieldTransition();
  // Called directly, so that the popup can open with this very contact.
  contactStay(contact);
}

/// A current may have carried him here behind the menu.
void FieldWarpGateScript::contactStay(const Contact& contact) {
  if (!isWaiting_ || contact.object().name() != "PlayerFootAtari") return;
  const auto player = FieldControl::find();
  // As long as something else holds the field, the gate keeps waiting and tries again with the
  // next report of the contact.
  if (!fieldCanBegin()) return player->await();
  // Cleared before the popup opens, so that one step onto the gate opens only one.
  isWaiting_ = false;
  player->setControlStop(true);
  AudioScript::startSE_denshiketteion1();
  screens::openPopup("Warp/WarpPopup");
}

void FieldWarpGateScript::describe(Description& d) {
  // pushWarpButton searches the target's map file for this name, so it must stay the same in both
  // places.
  d.field("warpGateId", &FieldWarpGateScript::warpGateId);
  d.field("triggerBufTime", &FieldWarpGateScript::triggerBufTime);
}

void WarpSSScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect2();
  // The index counts within the page shown, not among all gates.
  wps->select(index);
}

void WarpPopupScript::started() { updateList(); }

// Builds the page anew, and so also serves after a turn of the page. Entries and their scripts are
// replaced together, so that an index fits both.
void WarpPopupScript::updateList() {
  CommonFunc::DestroyChildren(list);
  warpSSs.clear();
  const json gates = json::parse(mapText("warps.json").value());
  const std::vector<std::string> ids = reachableGates(gates);
  pages.fit(ids.size());
  Ref<GameObject> row;
  for (const std::string& id : pages.shown(ids)) {
    // A new row begins at the entries 0, 4, 8 and so on, so the first entry always finds one.
    if (warpSSs.size() % rowLength == 0) row = CommonFunc::createPrefab(list, "Warp/WarpRecord");
    const auto entry = CommonFunc::createPrefab(row, "Warp/WarpSS");
    entry->setName(id);
    const auto script = entry->get<WarpSSScript>();
    script->saveGateId = id;
    script->titleName = gates[id].at("title");
    script->fieldName = gates[id].at("scene");
    script->index = int(warpSSs.size());
    script->wps = this;
    screens::textOf(*entry, "Title")->text = script->titleName;
    // A scene whose name ends in "_u" counts as the back world.
    showPlace(*entry, gates[id].at("place"), script->fieldName.ends_with("_u"));
    warpSSs.push_back(script);
  }
  Layout::arrangeBelow(*list);
  // An index from the page before would point at another gate, so the choice is dropped.
  select(-1);
  pageText->text = pages.text();
}

// -1 stands for no choice: the heading then asks for one and all pictures are dark.
void WarpPopupScript::select(int index) {
  selectIndex = index;
  selectSSTitle->text = index < 0 ? "行きたい場所を選択してね" : warpSSs.at(size_t(index))->titleName;
  for (const auto& entry : warpSSs) {
    const bool isChosen = entry->index == index;
    entry->get<look::Plate>()->isChosen = isChosen;
    // Only the picture darkens, so that the names stay readable.
    entry->object().child("View")->get<Tint>()->color = isChosen ? Color() : Color{0.4f, 0.4f, 0.4f};
  }
}

void WarpPopupScript::turnPage(int step) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect1();
  pages.turn(step);
  updateList();
}

void WarpPopupScript::pushWarpButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (selectIndex < 0) {
    TojiruPopupScript::create("ワープポイントを選択してください");
    return;
  }
  const WarpSSScript& target = *warpSSs.at(size_t(selectIndex));
  // The gate's place is read from the map it stands in, so moving it there needs no change in the
  // list of warps.
  const Vec2 gatePlace = MapFile::read(target.fieldName).placeOf("warpGateId", target.saveGateId).value();
  object().destroy();
  const auto door = CommonFunc::createPrefab(World::find("Player"), "Warp/WarpTemplete")->get<GoFieldScript>();
  door->nextSceneName = target.fieldName;
  door->nextX = gatePlace.x;
  // A gate at y = 12 lets him arrive at 11.4.
  door->nextY = gatePlace.y - arrivalDrop;
  door->direct = direction::down;
  door->audioSE = 1;
  AudioScript::stopAnySE();
  AudioScript::updateNowBGMVolume();
}

void WarpPopupScript::pushCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Undoes the stop that the gate made when it opened the popup.
  FieldControl::find()->setControlStop(false);
  object().destroy();
}
