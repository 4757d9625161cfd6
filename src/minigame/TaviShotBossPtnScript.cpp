/*
 * Turns the events of a boss's animation into attack patterns and shots. An event reaches
 * TaviShotBossPtnScript by operation name with one string, which is split into a spawner's name
 * and numbers. The named spawner then creates its template and plays the sound, and the caller
 * moves or turns the new shot. ChangePtn starts the next animation state, whose own events can go
 * on from there.
 */
#include "minigame/TaviShotBossPtnScript.h"

#include "core/CommonFunc.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"

namespace {

// Throws where the part is missing or is not a number, so a malformed option stops the event.
float numberAt(const std::vector<std::string>& parts, size_t index) {
  return numbers::readFloat(parts.at(index)).value();
}

// Sorts the bounds, so an option may give them in either order, as the y range 42/25 of
// RandomPopsitionShotAllField does.
float between(float a, float b) { return random::range(std::min(a, b), std::max(a, b)); }

}  // namespace

void TaviShotInstancePrefabScript::created() {
  if (!effectBox) effectBox = World::find("EffectBox");
}

Ref<GameObject> TaviShotInstancePrefabScript::Create() {
  // createdPrefab holds only the latest shot; an earlier one is no longer reachable from here.
  createdPrefab = CommonFunc::createPrefab(effectBox, prefab, createPosition->worldPosition());
  if (beamWaitTime > 0)
    after(this, beamWaitTime, [this] { PlayBeamSE(); });
  else
    PlayBeamSE();
  return createdPrefab;
}

// Sets the rotation of the latest shot rather than adding to it, so Create() has to come first.
void TaviShotInstancePrefabScript::AddRotateCreatedPrefab(Vec3 angles) {
  createdPrefab->setRotation(Quat::euler(angles.x, angles.y, angles.z));
}

void TaviShotInstancePrefabScript::PlayBeamSE() {
  using enum BeamSEType;
  static const std::map<BeamSEType, void (*)()> sounds{
      {Beam1, AudioScript::startSE_Beam1},         {Beam2, AudioScript::startSE_Beam2},
      {Beam3, AudioScript::startSE_Beam3},         {Beam4, AudioScript::startSE_Beam4},
      {Beam5, AudioScript::startSE_Beam4},         {BeamOn1, AudioScript::startSE_BeamOn1},
      {BeamOn2, AudioScript::startSE_BeamOn2},     {Scratch1, AudioScript::startSE_Scratch_1},
      {Scratch2, AudioScript::startSE_Scratch_2},  {Scratch3, AudioScript::startSE_Scratch_3},
      {Scratch4, AudioScript::startSE_Scratch_4},  {MeltRod, AudioScript::startSE_MeltRod3},
      {FreezeRod, AudioScript::startSE_ice2},      {Ice, AudioScript::startSE_garasu1},
      {Dimention, AudioScript::startSE_Dimention}, {UtyuTemari, AudioScript::startSE_UtyuTemari},
      {Bubble, AudioScript::startSE_Bubble2},      {Hyu1, AudioScript::startSE_Hyu1}};
  // None has no entry and stays silent.
  if (const auto found = sounds.find(beamSE); found != sounds.end()) found->second();
}

// Patterns

void TaviShotBossPtnScript::ChangePtn() {
  std::vector<int> others = ptns;
  // Taking out every copy of the running pattern rules out an immediate repeat. With ptns {1, 1,
  // 2, 3} and 3 running, {1, 1, 2} is left, so 1 comes up two times in three.
  std::erase(others, beforePtn);
  // -1 marks that no pattern has run yet. If nothing is left to draw from, beforePtn keeps its
  // value and the same state is played again.
  if (beforePtn == -1)
    beforePtn = beginPtn;
  else if (!others.empty())
    beforePtn = others[size_t(random::range(0, int(others.size())))];
  anic->play(fmt::format("Ptn{}", beforePtn), 0);
}

Ref<TaviShotInstancePrefabScript> TaviShotBossPtnScript::spawner(const std::string& name) const {
  for (const auto& one : shotPtns)
    if (one->object().name() == name) return one;
  // A missing spawner throws, whereas a missing target is only logged and its action left out.
  throw std::invalid_argument("there is no spawner " + name);
}

Ref<GameObject> TaviShotBossPtnScript::target(const std::string& name) const {
  for (const auto& one : findTargets)
    if (one && one->name() == name) return one;
  log::error("{}がfindTargetsにありません", name);
  return {};
}

void TaviShotBossPtnScript::switchTarget(const std::string& name, bool isActive) {
  if (const auto found = target(name)) found->setActive(isActive);
}

void TaviShotBossPtnScript::RandomPopsitionShot(const std::string& option) {
  const auto parts = text::split(option, '/');
  // Both coordinates are read before the shot is created, so a bad option leaves no stray shot at
  // the spawner's position.
  const float x = between(numberAt(parts, 1), numberAt(parts, 2));
  const float y = between(numberAt(parts, 3), numberAt(parts, 4));
  Shot(parts[0])->setPosition({x, y});
}

void TaviShotBossPtnScript::PlayerPopsitionShot(const std::string& name) {
  // The boss goes on behind the game-over popup, where a destroyed ship is no fault of the stage.
  const bool lostTarget = std::ranges::any_of(findTargets, [](const auto& one) { return !one; });
  if (lostTarget && !World::find("Player")) return;
  if (const auto ship = target("Player")) Shot(name)->setWorldPosition(ship->worldPosition());
}

void TaviShotBossPtnScript::RotationShot(const std::string& option) {
  const auto parts = text::split(option, '/');
  RotationShot(parts[0], numberAt(parts, 1), numberAt(parts, 2), numberAt(parts, 3),
               numbers::readInt(parts.at(4)).value());
}

void TaviShotBossPtnScript::RotationShot(const std::string& name, float startRotation, float endRotation,
                                         float rotateSpd, int spanTime) {
  // The spawner is looked up once, before the first shot. The end angle is included: 0 to 90 by 30
  // fires at 0, 30, 60 and 90, and stops when the angle reaches 120. A negative rotateSpd counts
  // downwards.
  auto step = [source = spawner(name), angle = startRotation, endRotation, rotateSpd]() mutable {
    if (rotateSpd >= 0 ? angle > endRotation : angle < endRotation) return false;
    source->Create();
    source->AddRotateCreatedPrefab({0, 0, angle});
    angle += rotateSpd;
    return true;
  };
  if (spanTime > 0) {
    // Returning true keeps the routine alive between shots. With a spanTime of 5, the first shot
    // comes on the fifth tick, not at once.
    eachTick(this, [step, spanTime, ticks = 0]() mutable { return ++ticks % spanTime != 0 || step(); });
    return;
  }
  // The limit also ends a fan with a rotateSpd of 0, whose angle would never pass the end.
  for (int count = 0; count < 100; count++)
    if (!step()) break;
}

void TaviShotBossPtnScript::describe(Description& d) {
  using Self = TaviShotBossPtnScript;
  d.operation("ChangePtn", &Self::ChangePtn);
  d.operation("GameObjectActiveOn", &Self::GameObjectActiveOn);
  d.operation("GameObjectActiveOff", &Self::GameObjectActiveOff);
  d.operation("RandomPopsitionShot", &Self::RandomPopsitionShot);
  d.operation("RandomPopsitionShotAllField", &Self::RandomPopsitionShotAllField);
  d.operation("PlayerPopsitionShot", &Self::PlayerPopsitionShot);
  // The cast picks the overload that takes the option string.
  d.operation("RotationShot", static_cast<void (Self::*)(const std::string&)>(&Self::RotationShot));
  // Shot returns the created object, so it is wrapped in a function that drops the result. The
  // argument has to hold a string, or std::get throws.
  d.operations["Shot"] = [](Component& self, const Argument& name) {
    static_cast<Self&>(self).Shot(std::get<std::string>(name));
  };
}
