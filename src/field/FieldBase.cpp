// What every field holds; a map adds its tiles and objects to it.
#include "field/FieldBase.h"

#include "core/behaviours/ScreenEffects.h"
#include "core/look/Look.h"
#include "engine/draw/Canvas.h"
#include "engine/map/HiddenPart.h"
#include "engine/map/TileMap.h"
#include "engine/physics/Collider.h"
#include "field/FieldAyeAtariScript.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/FieldMainScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/objects/ActionParts.h"
#include "field/objects/FieldHeartsScript.h"

namespace {

using fieldBase::addTrigger;

/// Lets the player shine through what hides most of him. It is a child of his picture.
class ShineThrough : public Component {
public:
  void late() override {
    const auto figure = object().parent()->get<SpriteRenderer>();
    const auto picture = get<SpriteRenderer>();
    // Gradually, since each step of his changes what is hidden, and he must not flicker.
    const float part = figure->isEnabled() ? std::clamp((hiddenPart(*figure) - 0.35f) / 0.3f, 0.0f, 1.0f) : 0;
    picture->sprite = part > 0 ? figure->sprite : Sprite();
    picture->color = figure->color.withAlpha(figure->color.a * part * 0.5f);
    picture->flipX = figure->flipX;
  }
};

void buildPlayer(GameObject& player) {
  const auto body = player.add<Body>();
  body->gravityScale = 0;
  body->freezeRotation = true;
  // Small enough that a jump of 0.8 clears a ledge of 0.2, whichever way it goes.
  const auto shape = player.add<PolygonCollider>();
  shape->points = {{-0.28f, -0.35f}, {0.28f, -0.35f}, {0.28f, 0.2f}, {-0.28f, 0.2f}};
  shape->friction = 0;
  player.add<FieldControl>();
  const auto shine = GameObject::make("Shine", chip::addFigure(player, "PlayerImage")->object());
  constexpr int aboveRoofs = 101;
  shine->add<SpriteRenderer>()->order = aboveRoofs;
  shine->add<ShineThrough>();
  const auto foot = addTrigger(player, "PlayerFootAtari", {0.3f, 0.3f}, {0, -0.1f});
  foot->add<FieldPlayerFootAtariScript>();
  foot->add<FieldRider>();
  addTrigger(player, "HeartsAtari", {0.56f, 0.55f}, {0, -0.075f})->add<FieldHeartsScript>();
  addTrigger(player, "AyeAtari", {1, 1})->add<FieldAyeAtariScript>();
}

Ref<GameObject> addCanvas(GameObject& root, const std::string& name, int order) {
  const auto object = GameObject::make(name, root);
  object->setSize(canvas::size());
  object->add<Canvas>()->order = order;
  return object;
}

const DefineTemplate base("FieldBase",
                          [](GameObject& root) { buildPlayer(*GameObject::make("Player", fieldBase::build(root))); });

/// Keeps touches from all that is beneath, and the bottom bar from acting.
void buildBlocker(GameObject& root) {
  root.tag = "MenuNoClick";
  root.setSize(canvas::size());
  root.add<TouchTarget>();
}

const DefineTemplate clearBlocker("FieldCommon/MenuNoClickClearColor", buildBlocker);
const DefineTemplate blocker("FieldCommon/MenuNoClick", buildBlocker);

}  // namespace

Ref<GameObject> fieldBase::build(GameObject& root) {
  const auto main = GameObject::make("MainScript", root);
  main->add<FieldMainScript>();
  main->add(*Components::find("FieldOnlineScript"));
  const auto camera = GameObject::make("MapCamera", root);
  camera->add<Camera>()->background = palette::ink;
  camera->add<FieldCameraScript>();
  camera->add<PostEffect>()->setEnabled(false);
  GameObject::make("Map", root)->add<TileMap>();
  const auto playerBox = GameObject::make("PlayerBox", root);
  for (const char* box : {"NPCBox", "BeamBox", "OBJBox", "EffectBox"}) GameObject::make(box, root);

  const auto canvas = addCanvas(root, "Canvas", 0);
  look::anchored(canvas, "WeatherBoad", 0, 0, 0, 0);
  FieldHeartsScript::addRow(*look::anchored(canvas, "Boad", 0, 0, 0, 0));
  // Outside "Canvas", which a battle hides.
  addCanvas(root, "StrongBoad", 10);
  return playerBox;
}

Ref<GameObject> fieldBase::addTrigger(GameObject& player, const std::string& name, Vec2 size, Vec2 offset) {
  const auto object = GameObject::make(name, player);
  object->add<Body>()->type = BodyType::Kinematic;
  const auto box = object->add<BoxCollider>();
  box->trigger = true;
  box->size = size;
  box->offset = offset;
  return object;
}
