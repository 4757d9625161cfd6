// From the laboratory to the Moon: the first flight, with slow shots and wide gaps.
#include "minigame/stages/Stage.h"

namespace shooter {
namespace {

using Sound = TaviShotInstancePrefabScript::BeamSEType;

// The enemies come first and are then used by several waves, so a change to one of them, such as
// the scout, is felt in waves far apart.
std::vector<Wave> waves() {
  const Enemy scout{"scout", 2, 100};
  // Fires from 50 to 200, which fits the "Snipers" path: there it hangs at one place from 60 to
  // 200 and then leaves. Move the window when that halt moves.
  const Enemy sniper{"scout-red", 7, 150, 0.8f, {{.beam = "Aimed", .every = 70, .from = 50, .window = 150}}};
  const Enemy meteor{"meteor", 14, 80, 1};
  // Its window ends at 70 + 240 = 310, the moment the satellites leave the place they have held
  // since 80.
  const Enemy satellite{
      "satellite", 30, 300, 1, {{.speed = 0.1f, .every = 70, .from = 70, .window = 240, .ways = 3, .spread = 24}}};
  // Two guns with different tasks: a wide, slow fan of seven, 6 * 22 = 132 degrees across, and
  // aimed bursts of three, as a window of 30 holds three periods of 10.
  const Enemy carrier{
      "carrier",
      240,
      2000,
      1.7f,
      {{.beam = "BigOrb", .speed = 0.08f, .every = 100, .from = 100, .window = 700, .ways = 7, .spread = 22},
       {.beam = "Aimed", .every = 10, .from = 140, .window = 30, .pause = 10}}};
  // The second flight of scouts flies the first one's path with x reversed, so edit both to keep
  // them alike. The meteors come from two sides in turn: both flights have a gap of 120 and the
  // second starts at 60, so they are due at 0, 60, 120, 180. The shift of 2.2 takes the first
  // flight's start from x -7 to -7 + 5 * 2.2 = 4. The carrier's path ends at 940, inside the
  // wave's 960, so it flies off even if it isn't beaten.
  return {
      {"Scouts",
       900,
       {{.enemy = scout, .path = {{0, -5, 48}, {90, -4, 36}, {170, 3, 32}, {260, 10, 38}}, .count = 6, .gap = 16},
        {.enemy = scout,
         .path = {{0, 5, 48}, {90, 4, 36}, {170, -3, 32}, {260, -10, 38}},
         .from = 220,
         .count = 6,
         .gap = 16},
        {.enemy = scout,
         .path = {{0, 1, 48}, {330, 1, 7}},
         .from = 620,
         .count = 4,
         .gap = 14,
         .shift = {1.8f, 0},
         .isPaired = true}},
       {{380, {".....=#PP#=.....", "......####......"}}}},
      {"Snipers",
       840,
       {{.enemy = sniper,
         .path = {{0, 6, 48}, {60, 6, 40}, {200, 6, 40}, {290, 11, 45}},
         .count = 3,
         .gap = 110,
         .shift = {-2, -1},
         .isPaired = true},
        {.enemy = scout,
         .path = {{0, -10, 41}, {70, -2, 38}, {120, 2, 33}, {160, -2, 31}, {200, -3, 36}, {300, 10, 42}},
         .from = 480,
         .count = 9,
         .gap = 14}}},
      {"Meteors",
       960,
       {{.enemy = meteor, .path = {{0, -7, 49}, {420, 2, 6}}, .count = 6, .gap = 120, .shift = {2.2f, 0}},
        {.enemy = meteor, .path = {{0, 7, 49}, {340, -1, 6}}, .from = 60, .count = 6, .gap = 120, .shift = {-2.4f, 0}}},
       {{100,
         {"..#=#...........", ".##L##.......*..", "..###.......*.*.", ".............*..", "................",
          "..........##=...", "..*......##P##..", ".*.*......###..."}}}},
      {"Satellites",
       900,
       {{.enemy = satellite, .path = {{0, 4.5f, 49}, {80, 4.5f, 40}, {310, 4.5f, 40}, {420, 11, 43}}, .isPaired = true},
        {.enemy = satellite, .path = {{0, 0, 49}, {80, 0, 38}, {310, 0, 38}, {420, 0, 49}}, .from = 280},
        {.enemy = scout,
         .path = {{0, 10, 30}, {90, 4, 36}, {180, -3, 41}, {260, -10, 42}},
         .from = 480,
         .count = 6,
         .gap = 22,
         .isPaired = true}}},
      {"Debris",
       960,
       {{.enemy = sniper, .path = {{0, -10, 42}, {300, 10, 40}}, .from = 380, .count = 4, .gap = 90}},
       {{0,
         {"####==####==####", "#B##..****..##L#", "####........####", "##......**....##", "#......####....#",
          "......##==##....", "..**..######..*.", "................", "###=###..###=###", "#######..#######"}}}},
      {.name = "Carrier",
       .time = 960,
       .flights = {{.enemy = carrier,
                    .path = {{0, 0, 50}, {110, 0, 40}, {300, -4, 39}, {550, 4, 39}, {800, 0, 41}, {940, 0, 51}}}},
       .endsWhenBeaten = true},
      {"Escort",
       1140,
       {{.enemy = scout,
         .path = {{0, 7, 48}, {80, 2, 40}, {160, 6, 33}, {240, 2, 26}, {380, 6, 7}},
         .count = 8,
         .gap = 18,
         .isPaired = true},
        {.enemy = sniper,
         .path = {{0, 2, 48}, {70, 3, 39}, {160, 3, 39}, {260, 10, 35}},
         .from = 300,
         .count = 3,
         .gap = 60,
         .isPaired = true}},
       {{560, {"...L...PP...L...", "..===.====.===..", ".*...*....*...*."}}}},
  };
}

// The second paw starts 25 after the first, half the period of 50, so the paws shoot in turn.
// "Mallet" has an empty offset, which is zero, whereas the mouth and the mochi sit below the
// middle.
Boss rabbit() {
  // The two middle fans of the hopping pattern mirror each other about 180: 130 to 270 turns into
  // 90 to 230. The six blows start at 0.5 and come 0.9 apart, so the last falls at 0.5 + 5 * 0.9 =
  // 5, two before the pattern's 7 are over. The rings step by 20 and the second is turned by 10,
  // half a step, which puts its shots in the gaps of the first. They stop at 340 and 350 because a
  // full turn further would double the first shot.
  return {.name = "メカウサギ",
          .picture = "rabbit",
          .hp = 1500,
          .point = 10000,
          .size = {6, 3.6f},
          .spawners = {{"Mouth", "Orb", {0, -2}, Sound::Beam1},
                       {"Mochi", "BigOrb", {0, -1}, Sound::Bubble},
                       {"Mallet", "Blast", {}, Sound::Scratch1, 1}},
          .batteries = {{"Paws",
                         {{.beam = "Aimed", .every = 50, .at = {-3, -2}},
                          {.beam = "Aimed", .every = 50, .from = 25, .at = {3, -2}}}}},
          .patterns = {
              // Hops from side to side, with a fan at each landing.
              Pattern(7)
                  .moves({{-2, 1.5f}, {-4, 0}, {0, 1.5f}, {4, 0}, {2, 1.5f}})
                  .fan(0.2f, "Mouth", 120, 240, 20)
                  .fan(2.3f, "Mouth", 130, 270, 14)
                  .fan(4.7f, "Mouth", 90, 230, 14)
                  .fan(6.6f, "Mouth", 110, 250, 20),
              // Pounds the place where the ship is.
              Pattern(7)
                  .moves({{0, -2}, {0, 0}, {0, -2}})
                  .repeats(0.5f, 6, 0.9f, "PlayerPopsitionShot", "Mallet")
                  .uses("Paws", 3, 6),
              // Rings whose gaps alternate.
              Pattern(6.5f)
                  .fan(0.5f, "Mochi", 0, 340, 20)
                  .fan(1.7f, "Mochi", 10, 350, 20)
                  .fan(2.9f, "Mochi", 0, 340, 20)
                  .fan(4.1f, "Mochi", 10, 350, 20),
          }};
}

// Held in a constant that nothing else in the file uses: constructing it is what ties the scene
// name to the lambda. Keep it although it looks idle.
const DefineScene scene("TaviShotStage00001", [] {
  // Earth and moon share the slowest speed, 0.004, and a repeat of 200, so they keep their
  // distance of 42 - 9 = 33 and come round far less often than the asteroids with their 64. The
  // streaks, at 0.3, pass fastest and give the sense of speed.
  build({.number = 1,
         .title = "STAGE 1　ムーン",
         .bgmIndex = 8,
         .nextScene = "Field00023",
         .blocks = "rock",
         .scenery = {{"Space/nebula", 0.008f},
                     {.picture = "Space/earth", .speed = 0.004f, .places = {{-4, 9}}, .repeat = 200},
                     {.picture = "Space/moon", .speed = 0.004f, .places = {{3.5f, 42}}, .repeat = 200},
                     {.picture = "Space/asteroid",
                      .speed = 0.03f,
                      .places = {{-6.5f, 24}, {6, 6}, {2, 38}, {-2, 55}, {7.5f, 47}},
                      .repeat = 64},
                     {.picture = "Space/streak",
                      .speed = 0.3f,
                      .places = {{-7, 3}, {-3, 21}, {1, 40}, {4.5f, 12}, {7, 31}},
                      .alpha = 0.5f}},
         .waves = waves(),
         .boss = rabbit()});
});

}  // namespace
}  // namespace shooter
