// The shooter's beams, items, bomb and explosions.
#include "core/behaviours/LifetimeScripts.h"
#include "core/look/Palette.h"
#include "engine/Numbers.h"
#include "engine/draw/Animator.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/physics/Collider.h"
#include "menu/AudioScript.h"
#include "minigame/TaviShotCamera.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Parts.h"

namespace shooter {
namespace {

// Beams

enum class Flies { Straight, Aimed, Homing, Tossed };

// Each row becomes one template, put together by buildBeam. The name completes "TaviShot/Beam/",
// and the beam of a Gun, such as "Orb", is one of these names, so a renamed row has to be renamed
// in the guns too.
struct BeamKind {
  const char *name, *picture;
  float radius;
  /// For spawners; an emitter brings its own.
  float speed = 0;
  Flies flies = Flies::Straight;
  bool isShips = false;
};

// The colour tells how a shot flies: pink and blue straight, orange at the ship, green after it.
constexpr BeamKind beams[] = {
    {.name = "Bolt", .picture = "bolt", .radius = 0.3f, .isShips = true},
    {.name = "Dart", .picture = "dart", .radius = 0.25f, .isShips = true},
    {.name = "Wave", .picture = "wave", .radius = 0.6f, .isShips = true},
    {"Orb", "orb", 0.18f, 0.12f},
    {"BigOrb", "big-orb", 0.36f, 0.085f},
    {"Needle", "needle", 0.14f, 0.19f},
    {"Aimed", "aimed", 0.18f, 0.16f, Flies::Aimed},
    {"Homing", "homing", 0.28f, 0.06f, Flies::Homing},
    {"Ember", "ember", 0.26f, 0, Flies::Tossed},
};

void buildBeam(GameObject& root, const BeamKind& kind) {
  root.layer = kind.isShips ? ShipShotLayer : EnemyShotLayer;
  addPicture(root, "Picture", std::string("Shots/") + kind.picture, kind.isShips ? ShipShots : EnemyShots);
  addTrigger(root, kind.radius);
  // Starting values, for the ship's beams as well; the emitters of addGun carry a team and a
  // damage of their own.
  addEnemyDamage(root, 1)->damageAfterDelete = true;
  const auto beam = root.add<TaviShotBeamScript>();
  beam->spdY = beam->toPlayerSpd = kind.speed;
  // A homing shot gets less than half the life of the others: it keeps turning after the ship and
  // might not reach a border.
  beam->destroyTime = kind.flies == Flies::Homing ? 260 : 600;
  beam->isDirectToPlayer = kind.flies == Flies::Aimed;
  beam->isMoveToPlayer = kind.flies == Flies::Homing;
  if (kind.flies != Flies::Tossed) return;
  // An ember's row has the speed 0. Gravity and a force given once move it, which takes a Body;
  // the other kinds do without one.
  const auto body = root.add<Body>();
  body->gravityScale = 0.45f;
  body->drag = 0.35f;
  beam->addForceOnce = beam->throughWall = true;
  beam->forceRandom = 220;
}

// Runs during static initialisation, just to register the templates. Each lambda keeps a reference
// to its row and is called later, so the rows must live as long as the program; a local list would
// leave the references dangling.
const bool areBeamsDefined = [] {
  for (const BeamKind& kind : beams)
    Templates::define(std::string("TaviShot/Beam/") + kind.name, [&kind](GameObject& root) { buildBeam(root, kind); });
  return true;
}();

// The animation plays once and then only hides the picture. The object stays, so each user has to
// see to its removal. The lookup below relies on the picture having several frames.
Ref<SpriteRenderer> addExplosion(GameObject& parent, const std::string& name) {
  const auto picture = addPicture(parent, name, "Shots/explosion", Effects);
  const auto animation = picture->get<SpriteAnimation>();
  animation->framesPerSecond = 20;
  animation->loops = false;
  animation->hidesAtEnd = true;
  return picture;
}

/// Marks a place for a second, then explodes there.
const DefineTemplate blast("TaviShot/Beam/Blast", [](GameObject& root) {
  addPicture(root, "Warning", "Shots/target", EnemyShots);
  GameObject& fire = addExplosion(root, "Fire")->object();
  fire.layer = EnemyShotLayer;
  addTrigger(fire, 1.1f);
  addEnemyDamage(fire, 2);
  // Off from the start, so that the trigger hurts nobody during the warning; the clip below
  // switches it on after a second.
  fire.setActive(false);
  // Ends the blast before its clip of 2 seconds is over: at 60 frames a second, the fire has 20
  // frames left after the warning.
  root.add<TaviShotBeamScript>()->destroyTime = 80;
  root.add<Animator>()->add(
      "Blast",
      Clip(2).show("Warning", {{0, true, Ease::Jump}, {1, false}}).show("Fire", {{0, false, Ease::Jump}, {1, true}}));
});

// Explosions

/// One unit and a half wide: a tile's is shown as it is, an actor's twice as large.
const DefineTemplate explosion("TaviShot/Effect/爆発", [](GameObject& root) {
  addExplosion(root, "Picture")->size = {1.5f, 1.5f};
  root.add<DestoryTimeLimit>()->time = 24;
});

// Takes a Ref by value, because a coroutine keeps its parameters across the waits. Six bursts come
// without a delay and 30 more two frames apart; with the rest at the end that makes about 90
// frames. Bursts that have played stay hidden until the root takes them along.
Routine explodeAllOver(Ref<GameObject> root) {
  for (int i = 0; i < 36; i++) {
    GameObject& burst = addExplosion(*root, "Burst")->object();
    burst.setPosition({random::range(-3.5f, 3.5f), random::range(-2.5f, 2.5f)});
    // Nine of the 36 bursts are twice as large, and only these make a sound, so that the sounds
    // don't pile up.
    if (i % 4 == 0) {
      burst.setScale({2, 2, 1});
      AudioScript::startSE_Bakuhatsu1();
    }
    co_await frames(i < 6 ? 0 : 2);
  }
  co_await frames(30);
  root->destroy();
}

const DefineTemplate bossExplosion("TaviShot/Effect/BossExplosion",
                                   [](GameObject& root) { run(root, explodeAllOver(root)); });

// Items

void buildItem(GameObject& root, const char* picture, int type, int value) {
  addPicture(root, "Picture", picture, Items);
  // Much wider than the ship's cockpit of 0.22, so that an item is easy to catch: the two touch at
  // a distance of 1.32.
  addTrigger(root, 1.1f);
  const auto item = root.add<TaviShotItemScript>();
  item->itemType = type;
  item->value = value;
}

const DefineTemplate life("TaviShot/Item/LifeItem",
                          [](GameObject& root) { buildItem(root, "Shots/life", TaviShotItemScript::ITEM_TYPE_HP, 3); });
const DefineTemplate power("TaviShot/Item/PowerItem", [](GameObject& root) {
  buildItem(root, "Shots/power", TaviShotItemScript::ITEM_TYPE_POWER, 1);
});
const DefineTemplate spareBomb("TaviShot/Item/BombItem", [](GameObject& root) {
  buildItem(root, "Shots/bomb", TaviShotItemScript::ITEM_TYPE_BOMB, 1);
});
const DefineTemplate coin("TaviShot/Item/ScoreItem", [](GameObject& root) {
  buildItem(root, "Shots/coin", TaviShotItemScript::ITEM_TYPE_SCORE, 100);
});

// The bomb

/// A shock wave that spreads from the ship, and its picture.
class ShockWave : public Renderer {
public:
  void started() override {
    // The place is taken once, so the wave spreads from where the ship was and doesn't follow it.
    // The ship and the camera must both exist by now.
    object().setWorldPosition(World::find("Player")->worldPosition());
    World::find("MapCamera")->get<TaviShotCamera>()->Shake(0.12f, 20);
    AudioScript::startSE_Sindou();
  }

  void tick() override {
    // The collider grows with the picture, so what the wave seems to touch is what it hits. From 1
    // in steps of 0.45 it passes the reach of 24 in the 52nd tick.
    get<CircleCollider>()->radius = radius_ += 0.45f;
    if (radius_ > reach) object().destroy();
  }

  Rect area() const override { return Rect::around({}, {2 * radius_, 2 * radius_}); }

  void draw(Painter& painter) override {
    // Opaque for the first half of the reach, then fading: 0.5 at a radius of 18, 0 at 24.
    const float alpha = std::min(1.f, 2 * (1 - radius_ / reach));
    // The first four rings join without gaps, each starting where the one before ends: 0, 0.25,
    // 0.75 and 1.75 behind the front, a tail of 3.25 in all. The fifth runs apart, at 55 percent
    // of the radius.
    ring(painter, radius_, 0.25f, palette::white.withAlpha(alpha));
    ring(painter, radius_ - 0.25f, 0.5f, palette::ice.withAlpha(0.8f * alpha));
    ring(painter, radius_ - 0.75f, 1, palette::sky.withAlpha(0.5f * alpha));
    ring(painter, radius_ - 1.75f, 1.5f, palette::sea.withAlpha(0.25f * alpha));
    ring(painter, radius_ * 0.55f, 0.2f, palette::butter.withAlpha(0.8f * alpha));
  }

private:
  static void ring(Painter& painter, float outer, float width, Color color) {
    // While the wave is small, the rear rings have not left the centre yet; others are cut off
    // there, so that no inner radius is negative.
    if (outer <= 0) return;
    const float inner = std::max(outer - width, 0.f);
    const auto way = [](int angle) { return Vec2{std::cos(radians(float(angle))), std::sin(radians(float(angle)))}; };
    for (int angle = 0; angle < 360; angle += 6) {
      const Vec2 from = way(angle), to = way(angle + 6);
      painter.shape({from * inner, from * outer, to * outer, to * inner}, color);
    }
  }

  static constexpr float reach = 24;
  float radius_ = 1;
};

/// Hurts each enemy once, breaks walls and wipes out the enemy's shots.
const DefineTemplate bomb("TaviShot/Bomb/Bomb", [](GameObject& root) {
  root.layer = BombLayer;
  // The same radius as the one ShockWave starts from. Its tick() looks for this collider and can't
  // do without it.
  addTrigger(root, 1.f);
  root.add<ShockWave>()->order = Effects;
  root.add<TaviShotWallScript>();
  const auto carrier = root.add<TaviShotDamageScript>();
  carrier->teamType = TaviShotCommon::TEAM_TYPE_MIKATA;
  carrier->damage = 80;
  // The growing circle overlaps an enemy for many ticks, and without this the 80 could count more
  // than once.
  carrier->onceDamage = true;
});

}  // namespace
}  // namespace shooter
