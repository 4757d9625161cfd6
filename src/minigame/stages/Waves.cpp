/*
 * Turns the waves of a stage into groups of objects below "EnemyBox", in the order of play: an
 * opening banner, the waves, a warning and the boss. Everything is made up front, but each group
 * starts inactive. Its Timetable counts frames from the start of the group and switches on the
 * enemies and walls whose time has come. Flights and walls both move by FollowsPath, so they leave
 * by themselves at the end of their paths.
 */
#include "minigame/stages/Waves.h"

#include "core/look/Palette.h"
#include "engine/map/TileCollider.h"
#include "engine/map/TileRenderer.h"
#include "menu/AudioScript.h"
#include "minigame/ShootWallTileScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotEnemyScript.h"

namespace shooter {
namespace {

/// Runs actions at their frames, counted from the start of its wave.
class Timetable : public Component {
public:
  // A multimap, as several actions may share a frame; those run in the order in which they were
  // added.
  void at(int frame, std::function<void()> action) { actions_.emplace(frame, std::move(action)); }

  void enters(int frame, const Ref<GameObject>& object) {
    // An object for frame 0 is left on and comes with its group; a later one stays off until its
    // action.
    object->setActive(frame == 0);
    if (frame > 0) at(frame, [object] { object->setActive(true); });
  }

  void frame() override {
    // Looks up the count before raising it, so the first call runs the actions of frame 0.
    const auto [first, last] = actions_.equal_range(frame_++);
    for (auto action = first; action != last; ++action) action->second();
  }

private:
  std::multimap<int, std::function<void()>> actions_;
  int frame_ = 0;
};

Ref<GameObject> addEnemy(GameObject& wave, const Enemy& enemy, Path path) {
  const auto object = GameObject::make("Enemy", wave);
  object->add<FollowsPath>()->path = std::move(path);
  addPicture(*object, "Picture", std::string("Ships/") + enemy.picture, Enemies);
  addTrigger(*object, enemy.radius);
  addEnemyDamage(*object, 2);
  const auto script = object->add<TaviShotEnemyScript>();
  script->hp = enemy.hp;
  script->point = enemy.point;
  for (const Gun& gun : enemy.guns) addGun(*object, gun, TaviShotCommon::TEAM_TYPE_ENEMY);
  return object;
}

void addFlight(Timetable& wave, const Flight& flight) {
  Path path = flight.path;
  for (int i = 0; i < flight.count; i++) {
    // From 60 with a gap of 20, three enemies enter at 60, 80 and 100.
    const int frame = flight.from + i * flight.gap;
    wave.enters(frame, addEnemy(wave.object(), flight.enemy, path));
    // A waypoint's x counts from the middle, so a change of sign mirrors it. The copy is made from
    // the path as shifted so far, which makes the twin drift the opposite way.
    Path mirrored = path;
    for (Waypoint& point : mirrored) point.x = -point.x;
    if (flight.isPaired) wave.enters(frame, addEnemy(wave.object(), flight.enemy, mirrored));
    // The shifts add up: with 2 to the right, the third enemy flies 4 to the right of the first.
    for (Waypoint& point : path) point = {point.frame, point.x + flight.shift.x, point.y + flight.shift.y};
  }
}

/// By tile number, from 1 on.
constexpr std::string_view tileLetters = "#=LPB";

std::vector<std::shared_ptr<const TileKind>> tileKinds(const std::string& blocks) {
  using Tile = ShootWallTileScript;
  // Number 0 means no tile, so its entry stays empty and the first kind gets number 1. The calls
  // of add() below must keep the order of tileLetters, or letters and tiles no longer match.
  std::vector<std::shared_ptr<const TileKind>> kinds(1);
  const auto add = [&](const std::string& picture, int point, int drop) {
    const auto kind = std::make_shared<TileKind>();
    kind->shapes = {Convex::box({0, 0}, {1, 1})};
    kind->looks.push_back({"Shooter/Blocks/" + picture, 0});
    kind->behaviours.push_back({"wall", "ShootWallTileScript",
                                json{{"teamType", TaviShotCommon::TEAM_TYPE_ENEMY},
                                     {"isBreakble", true},
                                     {"damage", 1},
                                     {"point", point},
                                     {"dropItem", drop}}});
    kinds.push_back(kind);
  };
  add(blocks, 10, Tile::DROP_ITEM_NONE);
  add(blocks + "2", 30, Tile::DROP_ITEM_NONE);
  add("life", 50, Tile::DROP_ITEM_LIFE);
  add("power", 50, Tile::DROP_ITEM_POWER);
  add("bomb", 50, Tile::DROP_ITEM_BOMB);
  return kinds;
}

Ref<GameObject> addWall(GameObject& wave, const Wall& wall, const std::string& blocks) {
  constexpr int width = 16;
  constexpr float speed = 0.0625f;
  const int height = int(wall.rows.size());
  const auto map = GameObject::make("Wall", wave);
  // The map's origin is its lower left corner. It starts just above the view and ends when the top
  // row has sunk to 5, the lowest that a tall screen shows. Four rows go from 47.5 to 1, which
  // takes 744 frames; with only two waypoints the speed is constant.
  const float start = view.top + 0.5f, end = 5 - float(height);
  map->add<FollowsPath>()->path = {{0, -width / 2, start}, {int((start - end) / speed), -width / 2, end}};
  map->add<TileMap>()->kinds = tileKinds(blocks);

  std::vector<uint32_t> tiles;
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      // Rows are written from the top, while y counts from the bottom: of three rows, y 0 reads
      // the last. A row of fewer than 16 letters throws here, and letters after the 16th are
      // ignored.
      const char letter = wall.rows[size_t(height - 1 - y)].at(size_t(x));
      const size_t index = tileLetters.find(letter);
      // A letter that is not in tileLetters leaves a gap. That includes the coin, which is an
      // object of its own and a child of the map, so that it drifts along.
      tiles.push_back(index == std::string_view::npos ? 0 : uint32_t(index + 1));
      if (letter == '*')
        Templates::create("TaviShot/Item/ScoreItem", map)->setPosition({float(x) + 0.5f, float(y) + 0.5f});
    }
  const auto layer = GameObject::make("Tiles", map);
  layer->add<TileLayer>()->fill({}, width, height, std::move(tiles));
  layer->add<TileRenderer>()->order = Walls;
  layer->add<TileCollider>();
  return map;
}

Ref<Timetable> addGroup(GameObject& box, const std::string& name, int time) {
  const auto group = GameObject::make(name, box);
  // Switched off before anything is added, so that no wave begins while the scene is being built.
  group->setActive(false);
  group->add<TaviShotEnemyGroupScript>()->time = time;
  return group->add<Timetable>();
}

}  // namespace

void addWaves(const Stage& stage, const Hud& hud) {
  const auto box = GameObject::make("EnemyBox");
  box->add<TaviShotEnemyBoxScript>();

  // The action keeps the pointer and not the text, so the title has to outlive the call; the
  // boss's name below does too.
  addGroup(*box, "Opening", 150)->at(0, [title = stage.title] {
    showBanner(title, "ドラッグか矢印キーで移動　★かスペースでボム", palette::ice);
  });
  for (const Wave& wave : stage.waves) {
    const auto group = addGroup(*box, wave.name, wave.time);
    group->get<TaviShotEnemyGroupScript>()->deathNextSoon = wave.endsWhenBeaten;
    for (const Flight& flight : wave.flights) addFlight(*group, flight);
    for (const Wall& wall : wave.walls) group->enters(wall.from, addWall(group->object(), wall, stage.blocks));
  }
  const auto warning = addGroup(*box, "BossWarning", 150);
  warning->get<TaviShotEnemyGroupScript>()->bgmType = stage.hasBossMusic ? 1 : 0;
  warning->at(0, [name = stage.boss.name] {
    AudioScript::startSE_GuiinUp1();
    showBanner("WARNING", fmt::format("{} 接近中", name), palette::coral);
  });
  // The boss comes last, in a group with the time 0, and is the only part of the waves that needs
  // the HUD.
  addBoss(addGroup(*box, "BossWave", 0)->object(), stage, hud);
}

}  // namespace shooter
