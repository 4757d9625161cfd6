#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "minigame/TaviShotBeamScript.h"
#include "minigame/TaviShotDamageScript.h"

/// What the stages and templates of the shooter are built from.
namespace shooter {

/// The part of the world that a 9:16 screen shows, at two screen pixels to a pixel of art on 540 by 960. A taller
/// screen shows more below it.
inline constexpr Rect view{1.5625f, 17, 18.4375f, 47};
inline constexpr float middleX = 10;
/// Where the ship can fly: clear of the buttons.
inline constexpr Rect airspace{2.3f, 22, 17.7f, 43};

/// Drawing order.
enum Order { Scenery = -10, Walls = 1, Items, ShipShots, Enemies, Ship, Effects, EnemyShots };

/// Physics layers. Shots pass through each other without a contact, and a bomb spares the ship's own.
enum Layer { ShipShotLayer = 28, EnemyShotLayer, BombLayer };

/// A child with a picture of assets/art/Shooter/, such as "Ships/ship"; several frames play in a loop. A tint of 0.5 is
/// its plain colour, so that a hit can brighten it.
Ref<SpriteRenderer> addPicture(GameObject& parent, const std::string& name, const std::string& picture, int order,
                               Vec2 at = {});
void addTrigger(GameObject& object, float radius);
void addTrigger(GameObject& object, Vec2 size);
Ref<TaviShotDamageScript> addEnemyDamage(GameObject& object, int damage);
/// Turns an object for ever, in degrees a frame.
void spin(GameObject& object, float speed);

/// One or more emitters that fire together. Times are frames.
struct Gun {
  const char* beam = "Orb";
  float speed = 0.13f;
  int every = 60;
  int from = 0;    // delay before the first window
  int window = 0;  // 0: endless
  int pause = 0;   // between windows; 0: there is only one
  int ways = 1;
  float spread = 0;   // degrees between the ways
  float angle = 180;  // 0 is up, 90 left; beams that aim ignore it
  Vec2 at{};
  int damage = 1;
};
/// Returns the emitters, which are children of `parent`.
std::vector<Ref<TaviShotBeamBox>> addGun(GameObject& parent, const Gun& gun, int team);

/// A place at a time; x counts from the middle of the screen.
struct Waypoint {
  int frame;
  float x, y;
};
using Path = std::vector<Waypoint>;

/// Moves its object along a curve through the waypoints, and destroys it at the end.
class FollowsPath : public Component {
public:
  Path path;

  Vec2 placeAt(int frame) const;
  void created() override { object().setPosition(placeAt(0)); }
  void tick() override;

private:
  int frame_ = 0;
};

}  // namespace shooter
