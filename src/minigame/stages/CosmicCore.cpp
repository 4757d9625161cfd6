// The story's last battle, inside the machine that controls the world.
#include "minigame/stages/Stage.h"

namespace shooter {
namespace {

using Sound = TaviShotInstancePrefabScript::BeamSEType;

// The waves in order of appearance. Their times add up to 840 + 840 + 1020 + 900 + 960 + 1260 =
// 5820 frames, or 97 seconds at 60 a second; beating the wardens early shortens that.
std::vector<Wave> waves() {
  // The one enemy here without a gun.
  const Enemy shard{"shard", 3, 150, 0.7f};
  const Enemy eye{"eye",
                  16,
                  300,
                  0.85f,
                  {{.beam = "Aimed", .speed = 0.16f, .every = 65, .from = 60, .window = 140, .ways = 3, .spread = 18}}};
  // Ten ways at 36 degrees close a full circle, 10 * 36 = 360. If one number changes, the other
  // must follow, or the ring gets a gap or an overlap. No beam is named, so the gun's default
  // applies.
  const Enemy prism{
      "prism", 60, 500, 1, {{.speed = 0.1f, .every = 60, .from = 80, .window = 260, .ways = 10, .spread = 36}}};
  const Enemy sentry{
      "sentry", 30, 350, 0.9f, {{.beam = "Needle", .speed = 0.2f, .every = 7, .from = 40, .window = 28, .pause = 10}}};
  // Carries two guns with separate rhythms, every 110 and every 240 frames, so their shots drift
  // apart instead of coming together.
  const Enemy warden{
      "warden",
      150,
      2000,
      1.5f,
      {{.beam = "BigOrb", .speed = 0.09f, .every = 110, .from = 100, .window = 700, .ways = 5, .spread = 26},
       {.beam = "Homing", .every = 240, .from = 150, .window = 600}}};
  // The first number of a path point is its frame, and these must rise. A flight's last member is
  // done at from + (count - 1) * gap + the last path frame: for the second flight of shards 440 +
  // 10 * 16 + 220 = 820, just inside the wave's 840. Block rows are 16 characters wide. In "Gates"
  // the two dots in the upper row of each wall stand over the two stars in the lower one, at
  // columns 5, 9 and 2 counted from 0, so the pairs must be moved together.
  return {
      {"Shards",
       840,
       {{.enemy = shard,
         .path = {{0, 7, 48}, {70, 5, 37}, {120, 0, 33}, {170, -4, 37}, {220, 0, 42}, {320, 10, 36}},
         .count = 10,
         .gap = 14,
         .isPaired = true},
        {.enemy = shard, .path = {{0, -7, 48}, {220, -7, 6}}, .from = 440, .count = 11, .gap = 16, .shift = {1.4f, 0}}},
       {{280, {"....=P=..=P=....", "....###..###...."}}}},
      {"Eyes",
       840,
       {{.enemy = eye,
         .path = {{0, 10, 44}, {60, 6, 41}, {200, 6, 41}, {290, 4, 49}},
         .count = 4,
         .gap = 160,
         .shift = {-0.4f, -0.4f},
         .isPaired = true},
        {.enemy = eye,
         .path = {{0, 0, 48}, {60, 0, 39}, {200, 0, 39}, {290, 0, 49}},
         .from = 240,
         .count = 2,
         .gap = 320}}},
      {"Gates",
       1020,
       {{.enemy = sentry, .path = {{0, -10, 42}, {420, 10, 42}}, .from = 200, .count = 3, .gap = 170}},
       {{0,
         {"=====..=========", "##L##**####=####", "................", "................", "................",
          "=========..=====", "###B#####**##P##", "................", "................", "................",
          "==..============", "##**######L#####"}}}},
      {"Prisms",
       900,
       {{.enemy = prism, .path = {{0, 4, 49}, {80, 4, 39}, {340, 4, 39}, {440, 11, 44}}, .isPaired = true},
        {.enemy = prism, .path = {{0, 0, 49}, {80, 0, 37}, {340, 0, 37}, {440, 0, 49}}, .from = 400},
        {.enemy = shard, .path = {{0, 10, 42}, {190, -10, 26}}, .from = 460, .count = 6, .gap = 30, .isPaired = true}}},
      {.name = "Wardens",
       .time = 960,
       .flights = {{.enemy = warden,
                    .path = {{0, 4, 50}, {110, 4, 41}, {330, 6, 38}, {560, 2.5f, 40}, {800, 5, 41}, {940, 5, 51}},
                    .isPaired = true}},
       .endsWhenBeaten = true},
      {"LastLine",
       1260,
       {{.enemy = sentry,
         .path = {{0, 6.5f, 48}, {60, 6.5f, 41}, {260, 2, 41}, {360, 2, 49}},
         .count = 2,
         .gap = 300,
         .isPaired = true},
        {.enemy = eye, .path = {{0, -10, 37}, {260, 10, 39}}, .from = 160, .count = 4, .gap = 70},
        {.enemy = shard,
         .path = {{0, 1, 48}, {100, 6, 36}, {200, 1, 26}, {330, 6, 6}},
         .from = 480,
         .count = 8,
         .gap = 14,
         .isPaired = true}},
       {{680, {".L..L..BB..L..L.", "=#==#=*##*=#==#="}}}},
  };
}

// The data that addBoss turns into the last boss. Patterns refer to spawners, batteries and lasers
// by name in plain strings, which the compiler cannot check, so renaming "Rift" or "Gaze" means
// changing the patterns too. The first two patterns give no moves, so addPatterns keeps the boss
// at its resting place for the spiral and the lasers.
Boss core() {
  // The spiral's arms start 120 degrees apart and each turns 780 degrees, 60 steps of 13. The
  // lasers never overlap: the middle one ends at 2.4 and the warning of the sides begins at 2.6,
  // they end at 5 and the next warning begins at 5.2. "Pulse" stops at 345 because 360 would
  // repeat the shot at 0. Repeated calls must fit into the pattern's length: the last "Rift" comes
  // at 0.8 + 6 * 0.9 = 6.2 of 8 seconds.
  return {
      .name = "コズミックコア",
      .picture = "core",
      .hp = 3000,
      .point = 30000,
      .size = {5, 4.4f},
      .rotors = {{"core-blades", 0.4f}, {"core-ring", -0.7f}},
      .spawners = {{"Spiral", "Orb", {}, Sound::None},
                   {"Pulse", "BigOrb", {}, Sound::UtyuTemari},
                   {"Spines", "Needle", {}, Sound::Beam3},
                   {"Rift", "Blast", {}, Sound::Dimention, 1},
                   {"Seeker", "Homing", {}, Sound::Hyu1}},
      .batteries = {{"Gaze", {{.beam = "Aimed", .speed = 0.16f, .every = 70, .ways = 5, .spread = 17}}}},
      .lasers = {{"Middle", {{0, -1}}}, {"Sides", {{-3.6f, -1}, {3.6f, -1}}}},
      .patterns = {
          // A spiral of three arms.
          Pattern(8)
              .fan(0.3f, "Spiral", 0, 780, 13, 6)
              .fan(0.3f, "Spiral", 120, 900, 13, 6)
              .fan(0.3f, "Spiral", 240, 1020, 13, 6),
          // The middle laser and the outer ones take turns.
          Pattern(9).fires("Middle", 1.2f, 2.4f).fires("Sides", 3.6f, 5).fires("Middle", 6.2f, 7.6f).uses("Gaze", 2, 7),
          // Slow rings, overtaken by quick ones.
          Pattern(8)
              .moves({{-3, -1}, {3, -1}})
              .repeats(0.5f, 4, 1.6f, "RotationShot", "Pulse/0/345/15/0")
              .repeats(1.3f, 4, 1.6f, "RotationShot", "Spines/100/260/20/0"),
          // Tears the space open around the ship.
          Pattern(8)
              .moves({{4, 0}, {0, -2}, {-4, 0}})
              .repeats(0.4f, 7, 0.9f, "PlayerPopsitionShot", "Rift")
              .repeats(0.8f, 7, 0.9f, "RandomPopsitionShot", "Rift/3/17/21/33")
              .repeats(1, 2, 2.5f, "Shot", "Seeker"),
      }};
}

const DefineScene scene("TaviShotStage10000", [] {
  // Designated initialisers have to keep the order in which the struct declares its fields.
  // addBoss passes nextScene, titleClassName and titleHp on to the goal. The scenery goes from the
  // slowest layer, 0.012, to the fastest, 0.45, which gives the impression of depth.
  build({.number = 4,
         .title = "LAST STAGE",
         .bgmIndex = 25,
         .hasBossMusic = false,
         .nextScene = "Ending02_1",
         .shipHp = 45,
         .shipPower = 2,
         .titleClassName = "Syougou00503",
         .titleHp = 50,
         .blocks = "circuit",
         .scenery = {{"Core/void", 0.012f},
                     {.picture = "Core/galaxy", .speed = 0.016f, .places = {{-2.5f, 22}, {3.5f, 52}}, .repeat = 64},
                     {.picture = "Core/girder", .speed = 0.06f, .places = {{0, 0}}, .repeat = 20},
                     {.picture = "Core/rail", .speed = 0.125f, .places = {{-8.2f, 0}, {8.2f, 2}}, .repeat = 4},
                     {.picture = "Space/streak",
                      .speed = 0.45f,
                      .places = {{-5, 3}, {-2, 25}, {2, 40}, {5, 14}},
                      .alpha = 0.4f}},
         .waves = waves(),
         .boss = core()});
});

}  // namespace
}  // namespace shooter
