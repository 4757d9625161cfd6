/*
 * Builds the scene of a stage from its data. build() first settles which layers collide, then
 * makes the scripts, camera, borders, scenery and ship, and at last the HUD and the waves.
 * BackdropRenderer scrolls a picture that is either tiled or set at places, and CameraMount fits
 * the camera to the height of the canvas. The bomb's shock wave looks up "Player" and "MapCamera"
 * by these names, so they must stay.
 */
#include "minigame/stages/Stage.h"

#include "core/look/Palette.h"
#include "engine/draw/Canvas.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "minigame/TaviShotCamera.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotControl.h"
#include "minigame/TaviShotMainScript.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Hud.h"
#include "minigame/stages/Waves.h"

namespace shooter {
namespace {

/// The lowest that the tallest screen shows.
constexpr float sceneryFoot = 5;

class BackdropRenderer : public Renderer {
public:
  void show(const Backdrop& backdrop) {
    backdrop_ = backdrop;
    sprite_ = sprites::get(std::string("Shooter/") + backdrop.picture);
    order = Scenery;
  }

  // The wrap can't be seen, as the copies lie just one repeat apart. show() has to come first,
  // because a tiled layer takes its repeat from the sprite.
  void frame() override { scrolled_ = std::fmod(scrolled_ + backdrop_.speed, repeat()); }
  Rect area() const override { return {-2, sceneryFoot, 22, view.top + 2}; }

  void draw(Painter& painter) override {
    const Rect seen = painter.seen();
    const Vec2 size = sprite_.size();
    if (backdrop_.places.empty()) {
      // Two columns meet at middleX. With a picture 8 wide and a left edge at 1.5625, the first
      // column starts two widths left of the middle, at -6, and covers that edge.
      for (float x = middleX - std::ceil((middleX - seen.left) / size.x) * size.x; x < seen.right; x += size.x)
        drawColumn(painter, seen, {x + size.x / 2, 0});
    }
    for (const Vec2 place : backdrop_.places) drawColumn(painter, seen, {middleX + place.x, view.bottom + place.y});
  }

private:
  float repeat() const { return backdrop_.places.empty() ? sprite_.size().y : backdrop_.repeat; }

  /// The picture at a place and at all its repeats in sight.
  void drawColumn(Painter& painter, const Rect& seen, Vec2 place) const {
    const Vec2 size = sprite_.size();
    // Whole screen pixels, so that fine patterns don't shimmer.
    float y = place.y - std::round(scrolled_ * 32) / 32;
    // Moves to the lowest copy whose top edge is not below the view. With a height of 4, a repeat
    // of 48 and a foot at 17, a picture at 10 has its top at 12, so it goes up to 58 and comes in
    // again from above.
    y -= std::floor((y + size.y / 2 - seen.bottom) / repeat()) * repeat();
    for (; y - size.y / 2 < seen.top; y += repeat())
      painter.sprite(sprite_, Rect::around({place.x, y}, size), {Color().withAlpha(backdrop_.alpha)});
  }

  Backdrop backdrop_{};
  Sprite sprite_;
  float scrolled_ = 0;
};

/// Keeps the top of the view in place, so that a tall screen has its extra room under the thumbs.
class CameraMount : public Component {
public:
  void created() override { late(); }
  void late() override {
    // Half the view is 15. At the least canvas height the camera stands at 32, the middle of the
    // view, and on a canvas a quarter taller at 28.25. From about 26 units away, an angle of 30
    // degrees spans those 15 units.
    const float half = view.height() / 2;
    object().setPosition(
        {middleX, view.top - half * canvas::size().y / canvas::minHeight, -half / std::tan(radians(30))});
  }
};

void addCamera() {
  const auto mount = GameObject::make("CameraMount");
  mount->add<CameraMount>();
  const auto camera = GameObject::make("MapCamera", mount);
  camera->add<Camera>()->background = palette::ink;
  camera->add<TaviShotCamera>();
}

/// Removes the beams that leave the screen or reach the status bar, so that no enemy is shot before it is seen.
void addBorders() {
  const Rect inside{view.left - 0.8f, sceneryFoot + 2, view.right + 0.8f, view.top - 2.5f};
  // The upper and lower strips reach 2 units past the sides, which closes the corners.
  const Rect borders[] = {{inside.left - 2, inside.bottom, inside.left, inside.top},
                          {inside.right, inside.bottom, inside.right + 2, inside.top},
                          {inside.left - 2, inside.top, inside.right + 2, inside.top + 2},
                          {inside.left - 2, inside.bottom - 2, inside.right + 2, inside.bottom}};
  for (const Rect& area : borders) {
    const auto border = GameObject::make("Border");
    border->setPosition(area.middle());
    addTrigger(*border, area.size());
    border->add<TaviShotWallScript>();
  }
}

/// What each level of power adds.
void addPowers(TaviShotPlayerScript& ship) {
  // An angle of 90 is left, so guns lean outwards: a lean of 7 gives 7 at a negative x and -7 at a
  // positive one. The levels are stored in the order of the calls below.
  const auto level = [&](const char* beam, int every, std::initializer_list<float> places, float lean) {
    const auto part = ship.powers.emplace_back(GameObject::make("Power", ship.object()));
    for (const float x : places)
      addGun(*part, {.beam = beam, .speed = 0.6f, .every = every, .angle = x < 0 ? lean : -lean, .at = {x, 0.6f}},
             TaviShotCommon::TEAM_TYPE_MIKATA);
    return part;
  };
  level("Bolt", 8, {-0.3f, 0.3f}, 0);
  level("Dart", 16, {-0.7f, 0.7f}, 7);
  const auto pods = level("Bolt", 16, {-1.4f, 1.4f}, 0);
  for (const float x : {-1.4f, 1.4f}) addPicture(*pods, "Pod", "Ships/pod", Ship, {x, -0.2f});
  level("Dart", 16, {-1.4f, 1.4f}, 16);
  level("Wave", 20, {0}, 0)->getBelow<TaviShotBeamBox>()->damage = 2;
}

Ref<GameObject> addShip(const Stage& stage) {
  const auto object = GameObject::make("Player");
  object->setPosition({middleX, 24});
  const auto body = object->add<Body>();
  body->gravityScale = 0;
  body->drag = 1000;  // a wall pushes the ship but gives it no momentum
  body->freezeRotation = true;
  // Only the cockpit can be hit.
  const auto cockpit = object->add<CircleCollider>();
  // No trigger, unlike the circles of shots and enemies: the ship has to be solid for a wall to
  // push it.
  cockpit->radius = 0.22f;
  cockpit->friction = 0;
  addPicture(*object, "Picture", "Ships/ship", Ship, {0, -0.2f});
  const auto ship = object->add<TaviShotPlayerScript>();
  ship->hp = ship->maxHp = stage.shipHp;
  ship->power = stage.shipPower;
  addPowers(*ship);
  return object;
}

}  // namespace

void build(const Stage& stage) {
  // The ship's shots ignore each other, the enemy's shots and the bomb. The bomb and the enemy's
  // shots still meet, or it could not wipe them out.
  for (const int other : {ShipShotLayer, EnemyShotLayer, BombLayer}) Physics::setCollide(ShipShotLayer, other, false);
  Physics::setCollide(EnemyShotLayer, EnemyShotLayer, false);

  const auto script = GameObject::make("Script");
  script->add<TaviShotMainScript>()->bgmIndex = stage.bgmIndex;
  script->add<TaviShotTimeScaleManager>();
  addCamera();
  addBorders();
  for (const Backdrop& backdrop : stage.scenery) GameObject::make("Backdrop")->add<BackdropRenderer>()->show(backdrop);
  for (const char* box : {"EffectBox", "BombBox"}) GameObject::make(box);

  const auto control = script->add<TaviShotControl>();
  // The control has its ship before addHud gets it, and the HUD exists before the waves, as
  // addWaves passes it on to the boss.
  control->controlTarget = addShip(stage);
  addWaves(stage, addHud(*control));
}

}  // namespace shooter
