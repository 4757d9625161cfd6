// From the laboratory to Mars: low over the canyons, against guns on the ground and shots that follow the ship.
#include "minigame/stages/Stage.h"

namespace shooter {
namespace {

using Sound = TaviShotInstancePrefabScript::BeamSEType;

// Builds the stage's waves in playing order. It shares its name with a function in other stage
// files; the unnamed namespace keeps them apart when the program is linked.
std::vector<Wave> waves() {
  // The window of 1 is far shorter than the period of 200, which leaves room for a single shot.
  const Enemy saucer{"saucer", 3, 120, 0.8f, {{.every = 200, .from = 70, .window = 1}}};
  // An even number of ways has no middle shot: spread about the aim, two shots 14 apart go 7 to
  // either side of it.
  const Enemy turret{
      "turret",
      20,
      300,
      0.9f,
      {{.beam = "Aimed", .speed = 0.15f, .every = 80, .from = 50, .window = 250, .ways = 2, .spread = 14}}};
  const Enemy jelly{"jelly", 18, 250, 0.9f, {{.beam = "Homing", .every = 150, .from = 80, .window = 160}}};
  // Only the head has a gun; the segments below have none.
  const Enemy head{"worm-head", 24, 500, 0.9f, {{.beam = "Aimed", .every = 70, .from = 60, .window = 280}}};
  const Enemy segment{"worm", 10, 100};
  const Enemy dart{"dart", 2, 150, 0.7f};
  // Twelve ways at 30 degrees close a full ring, 12 * 30 = 360. Its window runs from 100 to 800,
  // the moment of the path point from which the ship turns to leave.
  const Enemy mothership{"mothership",
                         240,
                         2500,
                         1.7f,
                         {{.speed = 0.1f, .every = 55, .from = 100, .window = 700, .ways = 12, .spread = 30},
                          {.beam = "Homing", .every = 170, .from = 160, .window = 600}}};
  // Shared by a head and its segments, so that the body follows exactly where the head went. The
  // points must stay common to both.
  const Path winding{{0, 0, 48}, {70, -5, 41}, {150, 4, 38}, {230, -4, 33}, {310, 5, 30}, {400, 11, 36}};
  const Path rising{{0, -11, 30}, {90, -4, 36}, {160, 2, 41}, {230, 6, 37}, {300, 0, 33}, {380, -5, 40}, {450, -3, 50}};
  // Nothing but path and timing joins a worm together. Its first segment starts one gap after the
  // head, at 11 with a gap of 11 and at 413 = 400 + 13 with a gap of 13; change these in step or
  // the neck opens or closes. The second head sets out at 400, just as the first ends its path. In
  // "Canyon" the open lane of six cells moves by no more than one column from row to row until the
  // last row widens it to ten, so keep that slope when adding rows.
  return {
      {"Saucers",
       840,
       {{.enemy = saucer, .path = {{0, -10, 43}, {90, 5, 40}, {180, -5, 36}, {290, 10, 32}}, .count = 8, .gap = 18},
        {.enemy = saucer,
         .path = {{0, 2, 48}, {80, 2, 37}, {130, 5, 35}, {220, 7, 49}},
         .from = 420,
         .count = 6,
         .gap = 24,
         .isPaired = true}},
       {{180, {"..=P=......=P=..", "..###......###.."}}}},
      {"Turrets",
       960,
       {{.enemy = turret,
         .path = {{0, 5.5f, 48.5f}, {680, 5.5f, 6}},
         .from = 0,
         .count = 3,
         .gap = 240,
         .shift = {-2, 0},
         .isPaired = true}},
       {{40, {"####........####", "#L##...**...##=#"}}, {520, {"=#####....#####=", "..*..#=BB=#..*.."}}}},
      {"Sandworms",
       960,
       {{.enemy = head, .path = winding},
        {.enemy = segment, .path = winding, .from = 11, .count = 10, .gap = 11},
        {.enemy = head, .path = rising, .from = 400},
        {.enemy = segment, .path = rising, .from = 413, .count = 10, .gap = 13}}},
      {"Canyon",
       1020,
       {{.enemy = dart,
         .path = {{0, -6, 48}, {50, -6, 43}, {80, -6, 43}, {190, -6, 6}},
         .from = 420,
         .count = 9,
         .gap = 45,
         .shift = {1.5f, 0}}},
       {{0,
         {"#####=...*..=###", "####=...*..=####", "#L#=...*..=#####", "##=...*..=###P##", "##=...*..=######",
          "###=...*..=#####", "####=...*..=####", "#####=...*..=###", "##P###=...*..=##", "######=...*..=##",
          "#####=...*..=###", "###=..........=#"}}}},
      {"Martians",
       900,
       {{.enemy = jelly,
         .path = {{0, 6, 48}, {80, 5, 41}, {170, 6, 39}, {260, 4, 41}, {380, 5, 49}},
         .count = 3,
         .gap = 200,
         .shift = {-1.5f, -0.5f},
         .isPaired = true},
        {.enemy = saucer, .path = {{0, 10, 36}, {240, -10, 38}}, .from = 300, .count = 7, .gap = 40}}},
      {.name = "Mothership",
       .time = 960,
       .flights = {{.enemy = mothership,
                    .path = {{0, -11, 44}, {130, -3, 39}, {350, 4, 40}, {570, -4, 38}, {800, 2, 40}, {940, 12, 45}}}},
       .endsWhenBeaten = true},
      {"Crossfire",
       1140,
       {{.enemy = dart,
         .path = {{0, 10, 46}, {170, -10, 22}},
         .count = 8,
         .gap = 36,
         .shift = {0, -0.8f},
         .isPaired = true},
        {.enemy = turret, .path = {{0, -4, 48.5f}, {680, -4, 6}}, .from = 300, .count = 3, .gap = 40, .shift = {4, 0}}},
       {{560, {".L....=BB=....L.", "###..*####*..###"}}}},
  };
}

// "Left" and "Right" fire at the same moments in the sweeps, so just one of them carries a sound.
// The names given to fan, fires, uses and repeats are matched as strings with the spawners, lasers
// and batteries above them.
Boss octopus() {
  // The arms mirror each other about 180: 130 to 250 on the left goes with 230 to 110 on the
  // right, as 360 - 130 = 230. A falling sweep needs a negative step. The way back starts at 244,
  // half a step of 12 short of 250, so its shots pass between those of the way out. The eruption's
  // 40 shots, 0.12 apart from 0.4, end at 0.4 + 39 * 0.12 = 5.08, well inside its 7.5.
  return {.name = "ダイオウカセイジン",
          .picture = "octopus",
          .hp = 1900,
          .point = 15000,
          .size = {5.4f, 3.6f},
          .spawners = {{"Left", "Orb", {-3.2f, -1.8f}, Sound::Beam2},
                       {"Right", "Orb", {3.2f, -1.8f}, Sound::None},
                       {"Crater", "Ember", {0, 1}, Sound::MeltRod},
                       {"Spore", "Homing", {0, -1.5f}, Sound::Bubble}},
          .batteries = {{"Eyes", {{.beam = "Aimed", .speed = 0.14f, .every = 75, .ways = 3, .spread = 20}}}},
          .lasers = {{"Breath", {{0, -1.2f}}}},
          .patterns = {
              // Its arms sweep inwards and out again.
              Pattern(7)
                  .fan(0.3f, "Left", 130, 250, 12, 8)
                  .fan(0.3f, "Right", 230, 110, -12, 8)
                  .fan(2.3f, "Left", 244, 124, -12, 8)
                  .fan(2.3f, "Right", 116, 236, 12, 8)
                  .fan(4.3f, "Left", 130, 250, 12, 8)
                  .fan(4.3f, "Right", 230, 110, -12, 8),
              // Drags a laser from each side to the middle; the far side is safe.
              Pattern(9)
                  .moves({{-5.5f, 0}, {-1, 0}, {5.5f, 0}, {5.5f, 0}, {1, 0}})
                  .fires("Breath", 1.6f, 3)
                  .fires("Breath", 5.8f, 7.5f)
                  .uses("Eyes", 3, 5),
              // Erupts; the embers rain down.
              Pattern(7.5f).moves({{3, -1}, {-3, -1}}).repeats(0.4f, 40, 0.12f, "Shot", "Crater"),
              Pattern(7).moves({{-3, 1}, {3, 1}}).repeats(0.5f, 4, 1.1f, "Shot", "Spore").uses("Eyes", 1, 6),
          }};
}

// The lambda captures nothing and calls waves() and octopus() itself, so a run of it gets fresh
// copies and nothing is kept from an earlier one.
const DefineScene scene("TaviShotStage00002", [] {
  // The craters move at the ground's own speed, 0.03125, and so seem fixed to it. The mesas go
  // faster, at 0.045, which makes them look nearer. Change ground and craters together.
  build(
      {.number = 2,
       .title = "STAGE 2　マーズ",
       .bgmIndex = 8,
       .nextScene = "Field00038",
       .blocks = "clay",
       .scenery = {{"Mars/ground", 0.03125f},
                   {.picture = "Mars/crater",
                    .speed = 0.03125f,
                    .places = {{-2, 8}, {3.5f, 25}, {-3.5f, 36}, {1, 52}},
                    .repeat = 60},
                   {.picture = "Mars/mesa",
                    .speed = 0.045f,
                    .places = {{-8, 4}, {8.5f, 14}, {-9, 21}, {7.5f, 33}, {-7.5f, 40}}},
                   {.picture = "Sky/dust", .speed = 0.14f, .places = {{-4, 10}, {5, 38}}, .repeat = 56, .alpha = 0.3f}},
       .waves = waves(),
       .boss = octopus()});
});

}  // namespace
}  // namespace shooter
