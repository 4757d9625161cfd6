/*
 * Sends the player from a door to another place, or from a button to a screen. A door makes a
 * closing transition and fills in its destination, which the transition reads only once the screen
 * is covered. A button changes the scene directly.
 */
#include "field/GoFieldScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "engine/physics/Collider.h"
#include "field/FieldTransitions.h"
#include "menu/AudioScript.h"

static const Register<GoFieldScript> registeredDoor;
static const Register<GoSceneButtonScript> registeredButton;

static const DefineTemplate door("Field/Door", [](GameObject& root) {
  const auto box = root.add<BoxCollider>();
  box->trigger = true;
  box->size = {0.8f, 0.8f};
  root.add<GoFieldScript>();
});

// The first two kinds don't go by nextSceneName: one stays in this field, the other looks its
// scene up in goNextScene().
bool GoFieldScript::isOpen() const { return noSave || nextPositionIsSavePoint || Scenes::exists(nextSceneName); }

void GoFieldScript::started() {
  if (isOpen()) return;
  // Without the trigger flag the shapes become solid, which makes the closed door a wall.
  for (const auto& shape : object().getAll<Collider>()) shape->trigger = false;
}

void GoFieldScript::goNextScene() {
  if (!isOpen()) return;
  if (audioSE == 1) AudioScript::startSE_PowerUp();
  const auto made = CommonFunc::createPrefab(World::find("Boad"), "FieldChange/FieldChangeAnime");
  made->setName("fieldChangeAnime");
  FieldChangeAnimeScript& change = *made->get<FieldChangeAnimeScript>();
  change.nextSceneName = nextSceneName;
  change.nextX = nextX;
  change.nextY = nextY;
  change.direct = direct;
  change.sameField = noSave;
  change.noSaveFieldName = noSaveFieldName;
  if (!nextPositionIsSavePoint) return;
  // Replaces the destination set above. The scene's name comes first because the position is
  // looked up by it.
  change.nextSceneName = SceneChanger::savedField();
  const Vec3 saved = CommonStatus::loadMapPositionVector(change.nextSceneName, 0, 0, 0);
  change.nextX = saved.x;
  change.nextY = saved.y;
  change.direct = CommonStatus::loadMapDirect();
}

void GoFieldScript::describe(Description& d) {
  d.field("nextSceneName", &GoFieldScript::nextSceneName);
  d.field("nextX", &GoFieldScript::nextX);
  d.field("nextY", &GoFieldScript::nextY);
  d.field("direct", &GoFieldScript::direct);
  d.field("noSave", &GoFieldScript::noSave);
  d.field("noSaveFieldName", &GoFieldScript::noSaveFieldName);
  d.field("nextPositionIsSavePoint", &GoFieldScript::nextPositionIsSavePoint);
  d.field("audioSE", &GoFieldScript::audioSE);
}

void GoSceneButtonScript::push() {
  // The touch check decides whether this push counts; without it the scene stays.
  if (CommonFunc::singleTouchCheck()) SceneChanger::goScene(sceneName);
}

void GoSceneButtonScript::describe(Description& d) {
  d.field("sceneName", &GoSceneButtonScript::sceneName);
  d.operation("push", &GoSceneButtonScript::push);
}
