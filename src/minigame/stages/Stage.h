#pragma once

#include "engine/draw/Clip.h"
#include "minigame/TaviShotBossPtnScript.h"
#include "minigame/stages/Parts.h"

/// A stage of the shooter as data; Moon.cpp is an example. Pictures are named below assets/art/Shooter/, times are
/// frames, and x counts from the middle of the screen, whose edges are at ±8.4; y runs from 17 up to 47.
namespace shooter {

/// A layer of the scenery. Nearer ones come later and scroll faster.
struct Backdrop {
  const char* picture;
  float speed;  // units a frame
  /// Where the picture stands, from the screen's foot; none: it is tiled.
  std::vector<Vec2> places{};
  float repeat = 48;  // units after which the places come again
  float alpha = 1;
};

struct Enemy {
  const char* picture;
  int hp, point;
  float radius = 0.8f;
  std::vector<Gun> guns{};
};

/// Enemies that fly the same path one after the other.
struct Flight {
  Enemy enemy;
  Path path;
  int from = 0;
  int count = 1, gap = 0;
  Vec2 shift{};           // of each against the one before
  bool isPaired = false;  // each has a twin on the mirrored path
};

/// Tiles that drift down the screen, 16 to a row, the top row first. "#" and "=" are blocks; "L", "P" and "B" hold
/// life, power and a bomb; "*" is a coin.
struct Wall {
  int from;
  std::vector<std::string> rows;
};

struct Wave {
  const char* name;
  int time;  // until the next one
  std::vector<Flight> flights;
  std::vector<Wall> walls{};
  bool endsWhenBeaten = false;
};

/// One attack of a boss; times are seconds. It begins and ends at the boss's resting place.
class Pattern {
public:
  explicit Pattern(float seconds);
  /// Places at equal steps of time, from the resting place.
  Pattern& moves(const std::vector<Vec2>& places);
  /// A fan from a spawner; with a span in frames it sweeps.
  Pattern& fan(float time, const std::string& spawner, float from, float to, float step, int span = 0);
  /// An operation of `TaviShotBossPtnScript`, so many times.
  Pattern& repeats(float time, int count, float gap, const std::string& operation, const std::string& option);
  /// Switches a part of the boss on for a time.
  Pattern& uses(const std::string& part, float from, float to);
  /// A laser of the boss, after a second of warning.
  Pattern& fires(const std::string& laser, float from, float to);

  Clip clip;
};

struct Boss {
  struct Spawner {
    const char *name, *beam;
    Vec2 at;
    TaviShotInstancePrefabScript::BeamSEType sound;
    float soundDelay = 0;
  };
  struct Battery {
    const char* name;
    std::vector<Gun> guns;
  };
  struct Laser {
    const char* name;
    std::vector<Vec2> muzzles;
  };
  struct Rotor {
    const char* picture;
    float speed;  // degrees a frame
  };

  const char *name, *picture;
  int hp, point;
  Vec2 size;
  std::vector<Rotor> rotors{};  // behind the picture
  std::vector<Spawner> spawners{};
  std::vector<Battery> batteries{};
  std::vector<Laser> lasers{};
  std::vector<Pattern> patterns{};
};

struct Stage {
  int number;  // in the rankings
  const char* title;
  int bgmIndex;
  /// False keeps the stage's music for the boss.
  bool hasBossMusic = true;
  const char* nextScene;
  int shipHp = 20, shipPower = 1;
  /// A title for a clear with so much HP left.
  const char* titleClassName = "";
  int titleHp = 0;
  const char* blocks;  // "rock" means "Blocks/rock" and "Blocks/rock2"
  std::vector<Backdrop> scenery;
  std::vector<Wave> waves;
  Boss boss;
};

/// Builds the whole scene.
void build(const Stage& stage);

}  // namespace shooter
