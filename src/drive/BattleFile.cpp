/*
 * Opens a battle straight from a JSON description, without a walk through the field.
 * openBattleFile reads the file and hands one description to openBattle, which builds the parties,
 * fills the bag, fixes the rolls, starts the battle and then applies the described state. The
 * rolls and the party are in place before battle::start, while setBattleState needs the objects of
 * the running battle and comes after it.
 */
#include "drive/BattleFile.h"

#include <fstream>

#include "battle/BattleBaseScript.h"
#include "battle/BattleStage.h"
#include "battle/BattleStart.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Weather.h"
#include "drive/Duel.h"
#include "drive/GameDriver.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"

using nlohmann::json;

namespace {

void fillBag(const json& bag) {
  // Without a bag nothing is touched, and a missing item box isn't created either.
  if (bag.empty()) return;
  if (!CommonStatus::itemBox) {
    // The stone wallet belongs to a player.
    if (CommonStatus::getId().empty()) CommonStatus::saveId(CommonFunc::GenerateRandomStr(16));
    CommonStatus::playerId = CommonStatus::getId();
    CommonStatus::itemBox = std::make_shared<ItemBox>();
  }
  // The counts are added to what the box already holds; a box left from an earlier battle is not
  // emptied.
  for (const auto& [name, count] : bag.items()) {
    const auto item = ItemBase::create(name, count.get<int64_t>());
    if (!item) throw DriveError("the catalogue has no " + name);
    CommonStatus::itemBox->addItem(*item);
  }
}

void fixRolls(const json& rolls) {
  std::map<Roll, int> fixed;
  // The position in rollNames is the value of the Roll: a number given for the third name is
  // stored under Roll(2). Names missing in the description stay out of the map.
  for (size_t i = 0; i < std::size(rollNames); i++)
    if (const auto found = rolls.find(rollNames[i]); found != rolls.end()) fixed[Roll(i)] = found->get<int>();
  // The map is captured by value, because the hook outlives this function. It returns an empty
  // optional for a roll that isn't fixed. Each opened battle replaces the hook, so the fixed rolls
  // of an earlier one don't linger.
  modelHooks.roll = [fixed](Roll kind, bool) {
    const auto found = fixed.find(kind);
    return found == fixed.end() ? std::optional<int>() : found->second;
  };
}

}  // namespace

void openBattleFile(GameDriver& driver, const std::string& file) {
  std::ifstream in(file);
  if (!in) throw DriveError("the file " + file + " can't be read");
  const json description = json::parse(in);
  // A file may hold one description or an array of them; of an array, the first is used, and an
  // empty array makes at() throw.
  openBattle(driver, description.is_array() ? description.at(0) : description);
}

void openBattle(GameDriver& driver, const json& description) {
  const auto box = duelParties(description);
  fillBag(description.value("bag", json::object()));
  fixRolls(description.value("rolls", json::object()));
  CommonStatus::charaBox = box;
  box->boukenMember = box->battleMember;
  CommonFunc::setFPS(CommonStatus::getFPS());
  CommonStatus::applyWeatherMode();
  const auto mode = CommonStatus::BattleMode(description.value("mode", int(CommonStatus::BATTLE_MODE_TAISEN)));
  // Only the music depends on this; the mode itself goes to the battle as it is.
  const bool isWild = mode == CommonStatus::BATTLE_MODE_YASEI;
  battle::start({.mode = mode,
                 .enemies = *box->battleEnemys,
                 .music = isWild ? AudioScript::startBGM_Taisen : AudioScript::startBGM_Taisen2,
                 .scenery = BattleStageScript::scenery,
                 .canFlee = !CommonStatus::battleYaseiNigerarenai});
  // One frame must pass before "BattleBox" is looked up and the state is set, since both need the
  // battle's objects.
  driver.frames(1);
  CommonStatus::battleBox = World::find("BattleBox");
  setBattleState(description);
  for (const auto& side : World::all<BattleBaseScript>())
    if (side->chara) side->updateNameText();  // nobody stands on the side of a beaten party
  driver.untilScene("Battle", 1);
}
