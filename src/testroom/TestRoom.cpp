/*
 * Defines the templates the test room is put together from, each a name paired with a function
 * that fills a root object. The base gets the map, four named boxes, the camera and the HUD, and
 * its main component sets 60 frames per second and starts the music. The player, talker, figure
 * and gate are built by their own classes, while the platform is assembled here.
 */
#include "engine/map/TileMap.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "testroom/RoomCamera.h"
#include "testroom/RoomHud.h"
#include "testroom/RoomPlayer.h"
#include "testroom/RoomTalker.h"
#include "testroom/RoomThings.h"

namespace {

class RoomMain : public Component {
public:
  void created() override { Time::setFps(60); }
  void started() override { sound::Music::play("MainMenuBGM"); }
};

const DefineTemplate base("TestRoom/Base", [](GameObject& root) {
  root.add<RoomMain>();
  GameObject::make("Map", root)->add<TileMap>();
  for (const char* box : {"NPCBox", "BeamBox", "OBJBox", "EffectBox"}) GameObject::make(box, root);
  RoomCamera::build(root);
  RoomHud::build(root);
});

const DefineTemplate player("TestRoom/Player", [](GameObject& root) { RoomPlayer::build(root); });
const DefineTemplate talker("TestRoom/Talker", [](GameObject& root) { RoomTalker::build(root); });
const DefineTemplate figure("TestRoom/Figure", [](GameObject& root) { RoomFigure::build(root); });
const DefineTemplate gate("TestRoom/Gate", [](GameObject& root) { RoomGate::build(root); });

const DefineTemplate platform("TestRoom/Platform", [](GameObject& root) {
  // Half 0 sits at x = -0.5 and half 1 at x = 0.5, so the pair is centred on the root. The
  // collider's width of 2 belongs to this layout and has to change with it.
  for (const int half : {0, 1}) {
    const auto picture = GameObject::make("Half", root)->add<SpriteRenderer>();
    picture->sprite = sprites::get("Tiles/Works/moving-platform", half);
    picture->object().setPosition({float(half) - 0.5f, 0});
  }
  const auto call = GameObject::make("Call", root)->add<TextMesh>();
  call->outline = 0.06f;
  call->order = 60;
  call->object().setPosition({0.4f, 1.5f});
  root.add<Body>()->type = BodyType::Kinematic;
  const auto shape = root.add<BoxCollider>();
  shape->trigger = true;
  shape->size = {2, 1};
  root.add<RoomPlatform>();
});

}  // namespace
