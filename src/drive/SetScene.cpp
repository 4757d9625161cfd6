/*
 * Brings the game from any state, even before its start-up, to a wanted field, party, item or
 * flag, and offers this as script commands. The ways into a field meet in `openField`, which fills
 * an empty party, loads the scene and lets frames pass until the transition is over. The party
 * exists twice, as the live list that `party` returns and as the saved slots that `saveParty`
 * writes, and a change has to reach both.
 */
#include "drive/SetScene.h"

#include <fstream>

#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "drive/Command.h"
#include "drive/WorldJson.h"
#include "engine/Numbers.h"
#include "engine/map/MapFile.h"
#include "engine/physics/Physics.h"
#include "field/FieldCameraArea.h"
#include "field/FieldTransitions.h"
#include "field/objects/FieldHeartsScript.h"
#include "model/CharaBox.h"
#include "model/ItemBase.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"
#include "screens/party/PartySlots.h"

// Returns at once when both boxes are loaded, so each shortcut can call it first at no cost.
// Otherwise it loads the first scene and gives the game a frame at a time, closing a popup
// wherever one appears, since an open one could hold up the way to `AudioInit`.
void passStartUp(GameDriver& driver) {
  if (CommonStatus::charaBox && CommonStatus::itemBox) return;
  Scenes::load("RezodeInit");
  // It may tell first what an interrupted purchase has brought.
  for (int left = GameDriver::patience; Scenes::active() != "AudioInit" && left > 0; left--) {
    driver.frames(1);
    if (World::find("TojiruPopupButton")) driver.press("TojiruPopupButton");
  }
  driver.untilScene("AudioInit", 1);
}

namespace {

constexpr size_t partySize = PartySlots::count;

/// Without empty places.
CharaList& party() {
  // This is the live list, so callers change the party through it. When it is empty it is filled
  // again from the saved slots, which means that clearing it alone doesn't last.
  CharaList& members = *CommonStatus::charaBox->boukenMember;
  std::erase(members, nullptr);
  if (!members.empty()) return members;
  for (int slot = 0; slot < PartySlots::count; slot++)
    if (const auto chara = PartySlots::adventure().load(slot)) members.push_back(chara);
  return members;
}

// Writes every slot, also those beyond the members: with two members, slots 0 and 1 get them and
// the rest get null. Otherwise a creature that has left would come back from its old slot.
void saveParty(const CharaList& members) {
  for (size_t slot = 0; slot < partySize; slot++)
    PartySlots::adventure().save(int(slot), slot < members.size() ? members[slot] : nullptr);
}

// The party is filled before the scene loads, from the first creatures owned if neither the live
// list nor the slots have one. Without `place` the player stays where the scene puts him.
void openField(GameDriver& driver, const std::string& scene, std::optional<Vec2> place = {}) {
  if (CharaList& members = party(); members.empty()) {
    const CharaList& all = CommonStatus::charaBox->charas;
    members.assign(all.begin(), all.begin() + long(std::min(all.size(), partySize)));
    saveParty(members);
  }
  if (!Scenes::exists(scene)) throw DriveError("there is no scene " + scene);
  SceneChanger::loadScene(scene);
  driver.frames(2);
  // The game lets nobody begin on a trap, but a script may want to.
  if (const auto player = World::find("Player"); player && place) player->setWorldPosition(*place);
  // Ends after `patience` frames even if the transition is still running, and goes on without an
  // error.
  for (int left = GameDriver::patience; isFieldTransition() && left > 0; left--) driver.frames(1);
  // Contacts count from the second tick on.
  driver.frames(2);
}

/// The middles of all cells on which nothing solid stands.
std::vector<Vec2> freeCells() {
  // The tested box is 0.8 wide and leaves 0.1 free on each side of the cell, so a solid that only
  // reaches the cell's edge doesn't block it.
  constexpr float half = 0.4f;
  const auto player = World::find("Player");
  std::vector<Vec2> cells;
  for (const auto& area : World::all<FieldCameraArea>()) {
    const Rect bounds = area->bounds();
    // Middles lie at half units: an area from 2 to 5 gives 2.5, 3.5 and 4.5. A cell within two
    // overlapping areas is listed twice.
    for (float y = std::floor(bounds.bottom) + 0.5f; y < bounds.top; y++)
      for (float x = std::floor(bounds.left) + 0.5f; x < bounds.right; x++) {
        const Box cell{{x - half, y - half}, {x + half, y + half}};
        const auto solids = Physics::obstacles(cell, *player);
        // A negative gap means that the two shapes overlap; mere contact has a gap of 0 and leaves
        // the cell free.
        const auto isHere = [&](const Convex& solid) { return gap(Convex::box(cell.low, cell.high), solid) < 0; };
        if (std::ranges::none_of(solids, isHere)) cells.push_back({x, y});
      }
  }
  return cells;
}

void enterAnyField(GameDriver& driver) {
  const auto scenes = worldScenes();
  const std::string& scene = scenes[size_t(random::range(0, int(scenes.size())))];
  // The scene is entered twice. `freeCells` needs the loaded player, areas and solids, so the
  // first entry is at an entrance and the second at the cell that was drawn. If the game has gone
  // to another scene meanwhile, or no cell is free, the first entry stands.
  enterFieldAt(driver, scene, 0);
  if (Scenes::active() != scene) return;
  if (const auto cells = freeCells(); !cells.empty())
    enterField(driver, scene, cells[size_t(random::range(0, int(cells.size())))]);
}

const DefineCommand fieldCommand("field", [](Script& s, Words& w) {
  if (!w.more()) return enterSavedField(s.driver());
  const std::string scene = w.text("a scene");
  if (scene == "any") return enterAnyField(s.driver());
  // `enterFieldAt` reads the map before `openField` gets to its own check, so an unknown name is
  // turned down here.
  if (!Scenes::exists(scene)) throw DriveError("there is no scene " + scene);
  w.more() ? enterField(s.driver(), scene, w.point()) : enterFieldAt(s.driver(), scene, 0);
});

/// A map that is not among the assets, until the process ends.
const DefineCommand mapCommand("map", [](Script&, Words& w) {
  // A list doesn't move its elements as it grows, so each map stays where it was built. The setup
  // for a restart doesn't include them, so a script has to give `map` again afterwards.
  static std::list<SuppliedMap> supplied;
  const std::string scene = w.text("a scene"), file = w.text("a file");
  std::ifstream in(file);
  if (!in) throw DriveError("the file " + file + " can't be read");
  supplied.emplace_back(scene, std::string(std::istreambuf_iterator<char>(in), {}));
});

const DefineCommand nearCommand("near", [](Script&, Words& w) {
  const Vec2 expected = w.point();
  const auto player = World::find("Player");
  if (!player) throw DriveError("there is no player in scene " + Scenes::active());
  const Vec2 place = player->worldPosition().xy();
  // The straight distance counts: for 3, 4 a player at 3.3, 4.3 is about 0.42 away and passes, one
  // at 3.4, 4.4 is about 0.57 away and fails.
  if ((place - expected).length() > 0.5f) throw DriveError(fmt::format("the player is at {}, {}", place.x, place.y));
});

const DefineCommand heartsCommand("hearts", [](Script&, Words& w) {
  const int expected = w.count("N", 1);
  const auto player = World::find("Player");
  if (!player) throw DriveError("there is no player in scene " + Scenes::active());
  const int left = player->getBelow<FieldHeartsScript>()->hp;
  if (left < expected) throw DriveError(fmt::format("the player has {} hearts left", left));
});

const DefineCommand giveCommand("give", [](Script& s, Words& w) {
  // Taken in a statement of its own, because C++ leaves open in which order arguments are
  // evaluated, and the words must be read from left to right.
  const std::string item = w.text("an item");
  giveItem(s.driver(), item, w.count("N", 1));
});

const DefineCommand stonesCommand("stones", [](Script& s, Words& w) {
  passStartUp(s.driver());
  CommonStatus::itemBox->loadIshiNumForShopTypeKakin(int(w.number("a count")));
  // The button is pressed last, after the result text has come and `Syorityu` has gone.
  s.driver().untilText("個増えました");
  s.driver().untilGone("Syorityu");
  s.driver().press("TojiruPopupButton");
});

const DefineCommand joinCommand("join", [](Script& s, Words& w) {
  const std::string creature = w.text("a creature");
  const int level = w.count("LV", 1);
  if (w.more()) {
    if (w.text("the word alone") != "alone") throw DriveError("it reads: join CREATURE LV [alone]");
    passStartUp(s.driver());
    // Both copies are emptied. With the slots left as they were, the `party` call in `joinParty`
    // would load the old members again.
    party().clear();
    saveParty({});
  }
  joinParty(s.driver(), creature, level);
});

const DefineCommand flagCommand("flag", [](Script& s, Words& w) {
  const std::string code = w.text("a code");
  setFlag(s.driver(), code, int(w.number("a group")));
});

}  // namespace

void enterField(GameDriver& driver, const std::string& scene, Vec2 place) {
  if (!Scenes::exists(scene)) throw DriveError("there is no scene " + scene);
  passStartUp(driver);
  // The position is stored before the scene loads, and `openField` gets the same place to set the
  // player on it once more.
  CommonStatus::setFieldAndMapPotision(scene, place.x, place.y, 0);
  openField(driver, scene, place);
}

void enterFieldAt(GameDriver& driver, const std::string& scene, int entrance) {
  passStartUp(driver);
  const auto entrances = MapFile::read(scene).entrances;
  // Counted round: with three entrances, number 4 is the one at index 1.
  if (!entrances.empty()) return enterField(driver, scene, entrances[size_t(entrance) % entrances.size()].place);
  CommonStatus::resetFieldAndMapPotision();
  openField(driver, scene);
}

void enterSavedField(GameDriver& driver) {
  passStartUp(driver);
  openField(driver, SceneChanger::savedField());
}

void giveItem(GameDriver& driver, const std::string& className, int64_t count) {
  passStartUp(driver);
  const auto item = ItemBase::create(className, count);
  if (!item) throw DriveError("the catalogue has no " + className);
  CommonStatus::itemBox->addItem(*item);
}

// Makes a new creature at the level and puts it in the place of the owned one of that class, in
// the party as well as among all creatures. Nothing of the old one's state is carried over here.
void joinParty(GameDriver& driver, const std::string& className, int64_t level) {
  passStartUp(driver);
  const auto chara = CharaBase::create(className, level);
  if (!chara) throw DriveError("the catalogue has no " + className);
  CharaList& members = party();
  const auto before = PartySlots::findOwned(className);
  const auto place = std::ranges::find(members, before);
  // Only a creature that needs a new place can find the party full; one that is in it already is
  // exchanged even then. The check comes before the new creature is put anywhere.
  if (place == members.end() && members.size() == partySize) throw DriveError("the party is full");
  if (place == members.end())
    members.push_back(chara);
  else
    *place = chara;
  chara->isMine = true;
  // The owned list has to hold the same object as the party, or the two would go on with different
  // creatures.
  std::ranges::replace(CommonStatus::charaBox->charas, before, chara);
  CommonStatus::charaBox->updateCharaData(chara);
  saveParty(members);
}

void setFlag(GameDriver& driver, const std::string& code, int group) {
  passStartUp(driver);
  CommonStatus::saveEventFlg({.flgCode = code, .saveGroup = group, .isFlg = true, .saveInfo = {}}, true);
}
