/*
 * Builds a stage's boss out of its data. addBoss makes the goal, the body, the enemy script and a
 * box for the shots; addWeapons then adds spawners, batteries and lasers, and addPatterns turns
 * each Pattern into an animator state. The Pattern methods fire nothing themselves: they record
 * timed calls in a clip, with the operation's name and its options as text. The names used in
 * patterns must therefore match those given to the weapons.
 */
#include "menu/AudioScript.h"
#include "minigame/TaviShotCamera.h"
#include "minigame/TaviShotClearPopupScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotEnemyScript.h"
#include "minigame/stages/Waves.h"

namespace shooter {
namespace {

// The Enter clip ends here, and the places given to Pattern::moves are offsets from it.
const Vec2 restingPlace{middleX, 39};
constexpr float laserLength = 36;

// Sits on the firing part of a laser, so switching that part on plays the sound, while the warning
// stays silent.
class LaserSound : public Component {
public:
  void activated() override { AudioScript::startSE_BeamOn1(); }
};

/// A part that the patterns switch on.
GameObject& addPart(TaviShotBossPtnScript& boss, const std::string& name) {
  const auto part = boss.findTargets.emplace_back(GameObject::make(name, boss.object()));
  part->setActive(false);
  return *part;
}

GameObject& addRay(GameObject& parent, const char* name, const char* picture, Vec2 muzzle) {
  // The picture is placed by its middle, half a length below the muzzle. For a muzzle at y -1 the
  // middle is at -19 and the ray runs from -1 down to -37.
  const auto ray = addPicture(parent, name, picture, Effects, muzzle - Vec2{0, laserLength / 2});
  ray->size = {ray->sprite.size().x, laserLength};
  ray->fill = Fill::Tiled;
  addPicture(parent, "Flare", "Shots/flare", EnemyShots, muzzle);
  return ray->object();
}

void addLaser(TaviShotBossPtnScript& boss, const Boss::Laser& laser) {
  // Pattern::fires builds the same name from the laser's name plus "Warning", so the two must
  // change together.
  GameObject& warning = addPart(boss, std::string(laser.name) + "Warning");
  GameObject& firing = addPart(boss, laser.name);
  firing.add<LaserSound>();
  for (const Vec2 muzzle : laser.muzzles) {
    addRay(warning, "Warning", "Shots/sight", muzzle);
    GameObject& ray = addRay(firing, "Ray", "Shots/laser", muzzle);
    ray.layer = EnemyShotLayer;
    // The trigger and damage go on the firing ray alone; the warning is only a picture and cannot
    // hurt.
    addTrigger(ray, {0.9f, laserLength});
    addEnemyDamage(ray, 3);
  }
}

void addWeapons(TaviShotBossPtnScript& script, const Boss& boss, const Ref<GameObject>& shots) {
  for (const Boss::Spawner& one : boss.spawners) {
    const auto object = GameObject::make(one.name, script.object());
    object->setPosition(one.at);
    const auto spawner = script.shotPtns.emplace_back(object->add<TaviShotInstancePrefabScript>());
    spawner->prefab = std::string("TaviShot/Beam/") + one.beam;
    spawner->createPosition = object;
    spawner->effectBox = shots;
    spawner->beamSE = one.sound;
    spawner->beamWaitTime = one.soundDelay;
  }
  for (const Boss::Battery& battery : boss.batteries) {
    // Made inactive by addPart, so a battery's guns wait until a pattern switches the part on with
    // uses.
    GameObject& part = addPart(script, battery.name);
    for (const Gun& gun : battery.guns)
      for (const auto& emitter : addGun(part, gun, TaviShotCommon::TEAM_TYPE_ENEMY)) emitter->effectBox = shots;
  }
  for (const Boss::Laser& laser : boss.lasers) addLaser(script, laser);
}

void addPatterns(TaviShotBossPtnScript& script, const Boss& boss) {
  const Vec2 offScreen{middleX, view.top + 6};
  script.object().setPosition(offScreen);
  script.anic = script.object().add<Animator>();
  // The boss glides in for 2.5 seconds, rests for half a second, and at 3 calls ChangePtn to start
  // its patterns.
  script.anic->add("Enter",
                   Clip(3).move("", {{0, offScreen, Ease::Smooth}, {2.5f, restingPlace}}).call(3, "ChangePtn"));
  script.beginPtn = 1;
  for (Pattern pattern : boss.patterns) {
    // A state without a move would put the boss back off the screen.
    if (pattern.clip.tracks.empty()) pattern.moves({});
    // Numbers start at 1, and the state takes the same number: the first pattern is 1 and "Ptn1".
    script.ptns.push_back(int(script.ptns.size()) + 1);
    script.anic->add(fmt::format("Ptn{}", script.ptns.back()), pattern.clip);
  }
}

}  // namespace

// Puts ChangePtn at the end of the clip, so that every pattern hands over to another without its
// data saying so.
Pattern::Pattern(float seconds) : clip(seconds) { clip.call(seconds, "ChangePtn"); }

Pattern& Pattern::moves(const std::vector<Vec2>& places) {
  // Spreads the places evenly and returns to rest at the end, so that the next pattern starts
  // without a jump. Two places in 8 seconds give keys at 0, 2.67, 5.33 and 8. Without places both
  // keys are the resting place and the boss stands still.
  const float step = clip.length / float(places.size() + 1);
  std::vector<Key<Vec3>> keys{{0, restingPlace, Ease::Smooth}};
  for (const Vec2 place : places) keys.push_back({step * float(keys.size()), restingPlace + place, Ease::Smooth});
  keys.push_back({clip.length, restingPlace});
  clip.move("", keys);
  return *this;
}

Pattern& Pattern::fan(float time, const std::string& spawner, float from, float to, float step, int span) {
  // The option text has the order spawner, from, to, step, span, the same as in strings written by
  // hand such as "Pulse/0/345/15/0".
  clip.call(time, "RotationShot", fmt::format("{}/{}/{}/{}/{}", spawner, from, to, step, span));
  return *this;
}

Pattern& Pattern::repeats(float time, int count, float gap, const std::string& operation, const std::string& option) {
  // A time of 0.5 with count 4 and gap 1.6 gives calls at 0.5, 2.1, 3.7 and 5.3.
  for (int i = 0; i < count; i++) clip.call(time + float(i) * gap, operation, option);
  return *this;
}

Pattern& Pattern::uses(const std::string& part, float from, float to) {
  clip.call(from, "GameObjectActiveOn", part).call(to, "GameObjectActiveOff", part);
  return *this;
}

Pattern& Pattern::fires(const std::string& laser, float from, float to) {
  clip.call(from, "ShakeWithOption", "0.08/12");
  return uses(laser + "Warning", from - 1, from).uses(laser, from, to);
}

void addBoss(GameObject& wave, const Stage& stage, const Hud& hud) {
  const Boss& boss = stage.boss;
  const auto goal = GameObject::make("Goal")->add<TaviShotGoalScript>();
  goal->stage = stage.number;
  goal->nextSceneName = stage.nextScene;
  goal->direct = 2;
  goal->titleClassName = stage.titleClassName;
  goal->titleHp = stage.titleHp;

  const auto object = GameObject::make("Boss", wave);
  for (const Boss::Rotor& rotor : boss.rotors)
    spin(addPicture(*object, "Rotor", std::string("Bosses/") + rotor.picture, Enemies)->object(), rotor.speed);
  addPicture(*object, "Picture", std::string("Bosses/") + boss.picture, Enemies);
  addTrigger(*object, boss.size);
  addEnemyDamage(*object, 3);
  object->add<TaviShotCameraShakerScript>();

  const auto enemy = object->add<TaviShotEnemyScript>();
  enemy->hp = boss.hp;
  enemy->point = boss.point;
  enemy->goalScript = goal;
  enemy->deathPrefab = "TaviShot/Effect/BossExplosion";
  enemy->taviShotCamera = World::find("MapCamera")->get<TaviShotCamera>();
  enemy->bossHpLabel = hud.bossLabel;
  enemy->bossHpText = hud.bossHp;
  enemy->bossHpBar = hud.bossBar;
  hud.bossLabel->text = boss.name;
  // Its shots go with it, so that none hits the ship behind the clear popup.
  const auto shots = enemy->groupObjects.emplace_back(GameObject::make("BossShotBox"));

  const auto script = object->add<TaviShotBossPtnScript>();
  script->findTargets.push_back(World::find("Player"));
  addWeapons(*script, boss, shots);
  addPatterns(*script, boss);
}

}  // namespace shooter
