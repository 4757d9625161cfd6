// The equipment that fires projectiles in side view.
#include "action/gimmicks/BodyDrivers.h"
#include "action/tools/StageTools.h"
#include "action/tools/ToolParts.h"
#include "menu/AudioScript.h"

namespace stageTools {
namespace {

/// As seen facing right.
struct Shot {
  std::string tool;
  // The offset is multiplied by the player's scale in ahead(), whereas the speed is passed on per
  // tick without scaling.
  float offset;
  Vec2 speed;
  int lifeTicks, damage;
};

Ref<FieldBeamScript> createBeam(const Player& player, const Shot& shot) {
  const auto object = tools::spawn(shot.tool, ahead(player, shot.offset), player.object().worldScale());
  if (!object) return {};
  // Only the horizontal part is mirrored: the freeze rod's {0.05, -0.05} becomes {-0.05, -0.05}
  // when he faces left, still going down.
  const auto beam = tools::launch(*object, {shot.speed.x * player.facing(), shot.speed.y}, shot.lifeTicks, shot.damage);
  beam->isActionFieldBeam = true;
  return beam;
}

Ref<FieldBeamScript> fire(Player& player, const Shot& shot) {
  // The cool-down is taken before the object is created, so it is spent even if creation fails.
  return takeDryCoolDown(player) ? createBeam(player, shot) : nullptr;
}

// tools::entity() finds objects by this name, so a shot of which only one may exist has to be
// renamed after it is spawned.
void nameAsEntity(GameObject& shot) { shot.setName(tools::entityName(shot.name())); }

}  // namespace

void taviHou(Player& player) { fire(player, {"タビーキャノン", 0.5f, {0.15f, 0}, 200, 1}); }

void owataHou(Player& player) {
  // This one waits for 5 frames, whatever the player's attackBufTime is.
  if (player.inWater() || !takeCoolDown(player, 5)) return;
  if (createBeam(player, {"オワタ砲", 0.5f, {0.3f, 0}, 200, 1})) AudioScript::startSE_Beam1();
}

void syabon(Player& player) {
  if (const auto beam = fire(player, {"リバウンドバブル", 0.5f, {0.12f, 0}, 500, 0})) tools::makeBubble(*beam);
}

void huloagura(Player& player) {
  // Testing for the existing object first keeps a refused press from using up the cool-down.
  if (tools::entity("フォアグラ")) return;
  const auto beam = fire(player, {"フォアグラ", 0.5f, {}, 500, 0});
  if (!beam) return;
  nameAsEntity(beam->object());
  AudioScript::startSE_Nazotokion();
}

void freezeRod(Player& player) {
  if (const auto beam = fire(player, {"フリーズロッド", 0.5f, {0.05f, -0.05f}, 200, 0})) tools::makeIceShot(*beam);
}

void meltRod(Player& player) {
  if (const auto beam = fire(player, {"メルトロッド", 0.5f, {0.2f, 0}, 200, 1})) tools::makeMeltShot(*beam);
}

void magicBoomerang(Player& player) {
  // Throwing and swapping share this cool-down, and it is spent even when swapWithBoomerang
  // refuses.
  if (!takeDryCoolDown(player)) return;
  if (const auto thrown = tools::entity(tools::boomerang)) {
    tools::swapWithBoomerang(player, *thrown, thrown->worldPosition());
  } else if (const auto beam = createBeam(player, {tools::boomerang, 0.1f, {0.15f, 0}, 500, 1})) {
    nameAsEntity(beam->object());
    tools::steerBoomerang(*beam, player);
  }
}

void plasmaRod(Player& player) {
  constexpr size_t mostNeedles = 4;
  const auto beam = fire(player, {"プラズマロッド", 1, {}, 3000, 1});
  if (!beam) return;
  GameObject& object = beam->object();
  nameAsEntity(object);
  object.setScale({object.scale().x * player.facing(), object.scale().y, object.scale().z});
  const auto needle = object.get<ActionFieldSyurikenScript>();
  needle->LifeTime = 500;
  // The beam was launched with no speed of its own; the motion comes from this velocity, 25 to the
  // side he faces.
  needle->SyurikenForce = needle->MoveTarget->velocity = {25 * player.facing(), 0};
  AudioScript::startSE_Hyu1();

  auto& needles = player.plazmaRodObjs;
  // Needles that are gone or dying are dropped first so that the size counts live ones only.
  std::erase_if(needles, [](const auto& one) { return !one || one->isDying(); });
  needles.push_back(object);
  // A fifth needle destroys the oldest, at the front. Its entry remains in the list until the next
  // use erases it as dying.
  if (needles.size() > mostNeedles) needles.front()->destroy();
}

}  // namespace stageTools
