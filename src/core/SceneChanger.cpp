/*
 * Moves the game between scenes and keeps the player's place in step. The ways to change scene all
 * end in `loadScene`, which leaves the field's room and cleans memory first; they differ in what
 * they save before it. Two scripts at the end offer scene changes to scene objects and keep an
 * object alive across scenes.
 */
#include "core/SceneChanger.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/SavedPlace.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "core/status/Story.h"

// True only after `nextField` has led from one field to another; every other load clears it.
static bool isFromField = false;

static bool isInField() { return Scenes::active().starts_with("Field"); }

void savePlaceOnField() {
  if (isInField()) saveFieldAndPlace(Scenes::active());
}

bool cameFromField() { return isFromField; }

namespace SceneChanger {
namespace {

void placePlayer(float x, float y, int direct) {
  CommonStatus::playerX = x;
  CommonStatus::playerY = y;
  CommonStatus::playerDirect = direct;
}

}  // namespace

void goScene(const std::string& sceneName) {
  savePlaceOnField();
  loadScene(sceneName);
}

void goScene(const std::string& sceneName, std::function<void()> changedAct) {
  // The watcher belongs to the process, so it outlives the scene being left. It returns true to
  // keep waiting, and once the new scene is active it runs the action and stops with false.
  eachFrame(Owner::process(), [sceneName, changedAct = std::move(changedAct)] {
    if (Scenes::active() != sceneName) return true;
    changedAct();
    return false;
  });
  goScene(sceneName);
}

void goSceneAsBackable(const std::string& sceneName) { goSceneAsBackable(sceneName, Scenes::active()); }

void goSceneAsBackable(const std::string& sceneName, const std::string& backSceneName) {
  // Only one scene to go back to is remembered, so a second backable change replaces the first.
  CommonStatus::backSceneName = backSceneName;
  goScene(sceneName);
}

void backScene() { goScene(CommonStatus::backSceneName); }

void goSceneNoPositionSave(const std::string& sceneName) {
  const bool isMainStory = CommonStatus::getStoryMode() == CommonStatus::StoryMode::Bouken;
  // Outside the main story, a request for "Bouken" leads to "Hosyu"; other names pass unchanged.
  loadScene(sceneName == "Bouken" && !isMainStory ? "Hosyu" : sceneName);
}

void nextField(const std::string& nextFieldSceneName, float nextX, float nextY, int direct) {
  // Asked before loading, while the scene being left is still the active one.
  const bool isPassedOn = isInField();
  if (isPassedOn) {
    // The place is set before the save, which is given only the field's name.
    placePlayer(nextX, nextY, direct);
    saveFieldAndPlace(nextFieldSceneName);
  }
  loadScene(nextFieldSceneName);
  // Has to come after `loadScene`, which clears the flag.
  isFromField = isPassedOn;
}

void warpSameField(float nextX, float nextY, int direct) {
  placePlayer(nextX, nextY, direct);
  // No scene is loaded here, so the player's scripts are told to take up the new place themselves.
  if (const auto player = World::find("Player"))
    for (const auto& script : player->components()) script->call("warpPosition");
  CommonFunc::createPrefab(World::find("Boad"), "FieldChange/FieldStartAnime");
}

std::string savedField() {
  const std::string name = CommonStatus::loadLastFieldName();
  const bool isField = name.starts_with("Field") || name.starts_with("Cris");
  // A last field of another kind, or one that no longer exists, is reset first; the name is then
  // read again, so the caller gets the reset one.
  if (!isField || !Scenes::exists(name)) CommonStatus::resetFieldAndMapPotision();
  return CommonStatus::loadLastFieldName();
}

void loadScene(const std::string& sceneName) {
  isFromField = false;
  coreHooks.leaveFieldRoom();
  CommonFunc::cleanMemory();
  Scenes::load(sceneName);
}

void reloadSence() { goScene(std::string(Scenes::active())); }

void addScene(const std::string& sceneName) { Scenes::add(sceneName); }
void unloadSceneAsync(const std::string& sceneName) { Scenes::unload(sceneName); }

}  // namespace SceneChanger

static const Register<SceneChangeScript> sceneChange;
static const Register<DontDestroyScript> dontDestroy;

void SceneChangeScript::describe(Description& d) {
  d.field("nextScene", &SceneChangeScript::nextScene);
  d.operation("goNextScene", &SceneChangeScript::goNextScene);
  d.operation("goNextSceneAsBackable", &SceneChangeScript::goNextSceneAsBackable);
  d.operation("goBackScene", &SceneChangeScript::goBackScene);
}

// Keeps the object across scenes under a marked name: "Music" becomes "Music_DontDestroyOnLoad".
// If one of that name exists already, then without `only` the newcomer stays an ordinary object of
// its scene. With `only`, one of the two goes: the newcomer by default, or the older one if
// `alreadyObjDelete` is set, after which the newcomer takes over the name.
void DontDestroyScript::started() {
  const std::string keptName = object().name() + "_DontDestroyOnLoad";
  if (const auto older = World::find(keptName)) {
    if (!only) return;
    if (!alreadyObjDelete) return object().destroy();
    older->destroy();
  }
  object().setName(keptName);
  object().surviveScenes();
}

void DontDestroyScript::describe(Description& d) {
  d.field("only", &DontDestroyScript::only);
  d.field("alreadyObjDelete", &DontDestroyScript::alreadyObjDelete);
}
