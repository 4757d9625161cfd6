/*
 * Turns an item's class name into an action of the side-view player and holds the checks those
 * actions share. use() looks the name up in a fixed table and calls the function found, which
 * decides for itself whether it may act. Most attacks do so through the cool-down functions here,
 * whose success also restarts the count, and place their objects with ahead().
 */
#include "action/tools/StageTools.h"

namespace stageTools {
namespace {

void nothing(Player&) {}
void jump(Player& player) { player.nomalJump(); }

void angelJump(Player& player) {
  player.nomalJump();
  slowfall(player);
}

void dashBoots(Player& player) { moreDash(player, 4); }
void slidingShoes(Player& player) { gikoSyuzu(player, 10); }

}  // namespace

void use(Player& player, const std::string& itemClassName) {
  // The table is built once, on the first call. Items mapped to `nothing` are listed so that they
  // don't reach the error below.
  static const std::map<std::string, void (*)(Player&)> actions = {
      {"Item00019", freezeRod},      {"Item00020", taviHou},   {"Item00022", testunoken},   {"Item00023", wip},
      {"Item00024", magicBoomerang}, {"Item00026", zetsubou},  {"Item00027", jump},         {"Item00028", shield},
      {"Item00029", syabon},         {"Item00031", huloagura}, {"Item00032", meltRod},      {"Item00037", nothing},
      {"Item00038", nothing},        {"Item00039", hammer},    {"Item00041", angelJump},    {"Item00042", dashBoots},
      {"Item00043", utyuTemari},     {"Item00044", staticRod}, {"Item00045", dimensionRod}, {"Item00046", magneRod},
      {"Item00047", plasmaRod},      {"Item00048", jump},      {"Item20001", owataHou},     {"Item20002", mikanBako},
      {"Item20003", slidingShoes},   {"Item20004", fireball}};
  if (const auto action = actions.find(itemClassName); action != actions.end())
    action->second(player);
  else
    log::error("攻撃処理が作られていません");
}

bool takeCoolDown(Player& player, int frames) {
  // A refusal leaves the count as it is, so pressing too early doesn't lengthen the wait.
  if (player.attackBufTimeCnt < frames) return false;
  player.attackBufTimeCnt = 0;
  return true;
}

// Water is tested first; an attempt under water therefore doesn't restart the cool-down.
bool takeDryCoolDown(Player& player) { return !player.inWater() && takeCoolDown(player, player.attackBufTime); }

Vec3 ahead(const Player& player, float forward, float up) {
  const GameObject& object = player.object();
  // Both distances are multiplied by scale.x: at scale 2, facing left, 0.5 forward and 0.75 up
  // give -1 and 1.5.
  return object.worldPosition() + Vec3{forward * player.facing(), up, 0} * object.worldScale().x;
}

}  // namespace stageTools
