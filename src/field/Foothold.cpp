#include "field/Foothold.h"

#include "core/SavedPlace.h"
#include "core/status/Field.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/objects/ActionParts.h"
#include "field/objects/FieldHeartsScript.h"

namespace {

Ref<Foothold> find() {
  const auto player = World::find("Player");
  return player ? player->get<Foothold>() : nullptr;
}

/// For a body that falls.
bool hasGround(const FieldControl& player) {
  constexpr float reach = 0.1f;
  const auto rider = player.object().getBelow<FieldRider>();
  if (rider && !rider->onGrounds.empty()) return false;  // it moves
  const Box body = player.get<Collider>()->bounds();
  const Box below{{body.low.x, body.low.y - reach}, {body.high.x, body.low.y}};
  return std::ranges::any_of(Physics::obstacles(below, player.object()),
                             [&](const Convex& solid) { return gap(Convex::box(below.low, below.high), solid) < 0; });
}

}  // namespace

void Foothold::save() {
  const auto foothold = find();
  if (!foothold || !foothold->player_) return;
  const Place& place = foothold->place_;
  CommonStatus::playerX = place.position.x;
  CommonStatus::playerY = place.position.y;
  CommonStatus::playerZ = place.position.z;
  CommonStatus::playerDirect = place.direct;
  savePlaceOnField();
}

void Foothold::keep() {
  if (const auto foothold = find()) foothold->isKept_ = true;
}

void Foothold::avoid(const Box& foe) {
  if (const auto foothold = find()) foothold->avoided_.push_back(foe);
}

Foothold::Place Foothold::now() const { return {object().worldPosition(), CommonStatus::playerDirect}; }

void Foothold::begin() {
  player_ = get<FieldControl>();
  place_ = last_ = now();
}

bool Foothold::isSafe() const {
  if (!fieldRuns() || !player_->checkControlable() || player_->jumpFlg) return false;
  if (player_->fhs && player_->fhs->damaging) return false;
  constexpr float distance = 0.3f;
  const Box body = get<Collider>()->bounds();
  const auto isNear = [&](const Box& foe) {
    return gap(Convex::box(foe.low, foe.high), Convex::box(body.low, body.high)) < distance;
  };
  return std::ranges::none_of(avoided_, isNear) && (!player_->isSideView() || hasGround(*player_));
}

void Foothold::tick() {
  // On spikes he is unhurt for a moment between two hits.
  constexpr int leastTicks = 5;
  safeTicks_ = isSafe() ? safeTicks_ + 1 : 0;
  // The last place: what he touches at this one shows only in the next tick.
  if (safeTicks_ >= leastTicks && !isKept_) place_ = last_;
  last_ = now();
}
