// Back to the laboratory, over the sea. It is the only way home, so it is gentle.
#include "minigame/stages/Stage.h"

namespace shooter {
namespace {

using Sound = TaviShotInstancePrefabScript::BeamSEType;

// Builds the list afresh at each call, in playing order. A wave gives its name, its time, its
// flights and then, where it has them, rows of blocks with the moment they begin. The first number
// of a path point is a moment counted from 0 and must rise from point to point; the other two are
// a place.
std::vector<Wave> waves() {
  const Enemy bird{"bird", 2, 100};
  // The window of 36 holds three periods of 12, so the needles come as one short burst soon after
  // the plane appears.
  const Enemy plane{"plane", 8, 200, 0.9f, {{.beam = "Needle", .speed = 0.22f, .every = 12, .from = 50, .window = 36}}};
  // Six ways at 60 degrees make 6 * 60 = 360, a whole ring. Change ways and spread together, or
  // the ring gets a hole or an overlap.
  const Enemy balloon{
      "balloon",
      22,
      250,
      0.9f,
      {{.beam = "BigOrb", .speed = 0.07f, .every = 150, .from = 110, .window = 200, .ways = 6, .spread = 60}}};
  // A window of 24 with a shot due after 8 gives bursts of three, parted by the pause of 20.
  const Enemy thunder{
      "thunder", 45, 400, 1.1f, {{.beam = "Aimed", .speed = 0.14f, .every = 8, .from = 70, .window = 24, .pause = 20}}};
  // The two guns mirror each other: they sit at x -1.4 and 1.4, and 160 and 200 lie 20 to either
  // side of 180. They also take turns, since 140 is half a period of 60 after 110: one is due at
  // 110, 170, 230, the other at 140, 200, 260.
  const Enemy airship{"airship",
                      280,
                      2000,
                      1.7f,
                      {{.speed = 0.11f,
                        .every = 60,
                        .from = 110,
                        .window = 680,
                        .ways = 3,
                        .spread = 18,
                        .angle = 160,
                        .at = {-1.4f, -0.5f}},
                       {.speed = 0.11f,
                        .every = 60,
                        .from = 140,
                        .window = 680,
                        .ways = 3,
                        .spread = 18,
                        .angle = 200,
                        .at = {1.4f, -0.5f}}}};
  // Rows of blocks are 16 characters wide; keep that when editing. A shift moves the next enemy's
  // path: the five paired geese run at x 0.9, 2.4, 3.9, 5.4 and 6.9. In the storm, thunder starts
  // at 0 and 380 from one side and at 190 from the other, so one comes after each 190. "Airship"
  // names its members because it skips the blocks to reach endsWhenBeaten, and C++ doesn't let
  // positional and named members mix in one list.
  return {
      {"Geese",
       840,
       {{.enemy = bird,
         .path = {{0, 0.9f, 48}, {380, 0.9f, 7}},
         .count = 5,
         .gap = 12,
         .shift = {1.5f, 0},
         .isPaired = true},
        {.enemy = bird, .path = {{0, -7, 48}, {300, 10, 24}}, .from = 240, .count = 7, .gap = 16},
        {.enemy = bird, .path = {{0, 7, 48}, {300, -10, 24}}, .from = 480, .count = 7, .gap = 16}},
       {{330, {"......=P==......", "....**####**...."}}}},
      {"Balloons",
       960,
       {{.enemy = balloon,
         .path = {{0, -5, 48.5f}, {160, -4, 40}, {320, -6, 33}, {480, -4, 25}, {760, -6, 6}},
         .count = 4,
         .gap = 150,
         .shift = {3.4f, 0}}},
       {{420, {".#=#........#=#.", ".#L#..*..*..#P#.", ".###...**...###."}}}},
      {"Squadron",
       840,
       {{.enemy = plane,
         .path = {{0, 7, 48}, {60, 6.5f, 41}, {110, 6.5f, 39}, {260, 7, 7}},
         .count = 5,
         .gap = 60,
         .shift = {-1.4f, 0},
         .isPaired = true},
        {.enemy = plane, .path = {{0, -10, 42}, {220, 10, 41}}, .from = 440, .count = 5, .gap = 35}}},
      {"Hail",
       960,
       {{.enemy = bird,
         .path = {{0, 10, 40}, {80, 3, 35}, {150, 0, 39}, {230, 4, 49}},
         .from = 480,
         .count = 7,
         .gap = 20,
         .isPaired = true}},
       {{0,
         {"#..#..#BB#..#..#", ".##.##.==.##.##.", "................", "*..*..*..*..*..*", "................",
          "##..##..##..##..", "##..#L..##..=#..", "................", "..##..##..##..##", "..#=..##..P#..##"}}}},
      {"Storm",
       900,
       {{.enemy = thunder, .path = {{0, -11, 42}, {120, -4, 41}, {300, 3, 40}, {460, 11, 42}}, .count = 2, .gap = 380},
        {.enemy = thunder, .path = {{0, 11, 38}, {120, 4, 37}, {300, -3, 38}, {460, -11, 37}}, .from = 190},
        {.enemy = bird,
         .path = {{0, 0, 48}, {90, 4, 38}, {180, -4, 30}, {360, 3, 7}},
         .from = 300,
         .count = 10,
         .gap = 14}}},
      {.name = "Airship",
       .time = 960,
       .flights = {{.enemy = airship,
                    .path = {{0, 3, 51}, {130, 3, 40}, {400, -3, 38}, {660, 3, 39}, {820, 0, 41}, {950, 0, 52}}}},
       .endsWhenBeaten = true},
      {"Coast",
       1200,
       {{.enemy = plane,
         .path = {{0, 1.2f, 48}, {330, 1.2f, 7}},
         .count = 3,
         .gap = 20,
         .shift = {2.4f, 0},
         .isPaired = true},
        {.enemy = balloon, .path = {{0, 5, 48.5f}, {640, 5, 6}}, .from = 240, .isPaired = true},
        {.enemy = bird, .path = {{0, -10, 34}, {110, 0, 41}, {220, 10, 34}}, .from = 420, .count = 9, .gap = 16}},
       {{620, {"..L..=....=..L..", ".###.#*PP*#.###."}}}},
  };
}

// Patterns refer to spawners, batteries and lasers by their name strings, which the compiler can't
// check, so rename both ends together. The inner needles of "Rain" start 13 after the outer ones,
// half their period of 26, so the two pairs alternate. The lasers are placed from the boss: with
// it at x -1.5 the lane runs from -4.5 to 1.5. The fan from 157 gives 157, 172, 187, 202, about
// midway between the 150, 165, 180, 195 of the fans around it.
Boss manta() {
  return {.name = "ストームマンタ",
          .picture = "manta",
          .hp = 1900,
          .point = 10000,
          .size = {7.4f, 2.8f},
          .spawners = {{"Mouth", "BigOrb", {0, -2}, Sound::Bubble}, {"Thunder", "Blast", {}, Sound::Scratch3, 1}},
          .batteries = {{"Rain",
                         {{.beam = "Needle", .speed = 0.18f, .every = 26, .at = {-4, 0}},
                          {.beam = "Needle", .speed = 0.18f, .every = 26, .at = {4, 0}},
                          {.beam = "Needle", .speed = 0.18f, .every = 26, .from = 13, .at = {-1.4f, -2}},
                          {.beam = "Needle", .speed = 0.18f, .every = 26, .from = 13, .at = {1.4f, -2}}}}},
          .lasers = {{"Wings", {{-3, -0.8f}, {3, -0.8f}}}},
          .patterns = {
              // Glides to and fro, raining.
              Pattern(7).moves({{-3.5f, 0}, {3.5f, 0}}).uses("Rain", 0.4f, 6),
              // Shuts the ship in between two lasers and fires into the lane.
              Pattern(8)
                  .moves({{0, 0}, {-1.5f, 0}, {1.5f, 0}})
                  .fires("Wings", 1.4f, 7)
                  .fan(2, "Mouth", 150, 210, 15)
                  .fan(3.5f, "Mouth", 157, 203, 15)
                  .fan(5, "Mouth", 150, 210, 15),
              // Lightning strikes all over.
              Pattern(7)
                  .moves({{0, 1.5f}, {0, 1.5f}})
                  .repeats(0.4f, 14, 0.35f, "RandomPopsitionShotAllField", "Thunder")
                  .repeats(1, 3, 1.8f, "PlayerPopsitionShot", "Thunder"),
          }};
}

// A static object, set up in no fixed order against those of other source files. The waves and the
// boss are therefore made inside the lambda, when it runs, and not beside it. The digits of the
// scene's name aren't the stage number: this one ends in 0 and is stage 3.
const DefineScene scene("TaviShotStage00000", [] {
  // The sea, the islands and the islets share the speed 0.02, so the land stays put on the water;
  // change the three together. Where a repeat is given, the places stay below it, such as 66 under
  // 72.
  build(
      {.number = 3,
       .title = "STAGE 3　モララ研究所",
       .bgmIndex = 8,
       .nextScene = "Field00022",
       .shipHp = 25,
       .blocks = "ice",
       .scenery =
           {{"Sky/sea", 0.02f},
            {.picture = "Sky/island", .speed = 0.02f, .places = {{-5, 20}, {6, 42}, {-1, 66}}, .repeat = 72},
            {.picture = "Sky/islet",
             .speed = 0.02f,
             .places = {{4, 9}, {0.5f, 27}, {-6, 48}, {6.5f, 60}, {-3, 2}},
             .repeat = 72},
            {.picture = "Sky/puff", .speed = 0.05f, .places = {{-3, 4}, {5, 19}, {-6, 31}, {2, 41}}, .alpha = 0.55f},
            {.picture = "Sky/cloud", .speed = 0.12f, .places = {{-8.5f, 12}, {8.5f, 40}}, .repeat = 58, .alpha = 0.7f}},
       .waves = waves(),
       .boss = manta()});
});

}  // namespace
}  // namespace shooter
