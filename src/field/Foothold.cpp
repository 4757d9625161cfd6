#include "field/Foothold.h"

#include "core/SavedPlace.h"
#include "core/status/Field.h"
#include "core/status/Story.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/objects/FieldHeartsScript.h"
#include "field/objects/GameOver.h"

namespace {

Ref<Foothold> find() {
  const auto player = World::find("Player");
  return player ? player->get<Foothold>() : nullptr;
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

Foothold::Place Foothold::now() const { return {object().worldPosition(), CommonStatus::playerDirect}; }

void Foothold::begin() {
  // A player's stage says itself where he begins.
  if (gameOver::isPlayerStage()) return;
  player_ = get<FieldControl>();
  place_ = last_ = now();
}

/// Where the field begins for whoever has no place in it; a map may leave that open.
Vec3 Foothold::entrance() const {
  // A side story may begin in a part that is shut off from the rest.
  const auto& story = CommonStatus::story;
  const bool isSideStory = CommonStatus::getStoryMode() != CommonStatus::StoryMode::Bouken;
  if (isSideStory && story && story->startFieldName == Scenes::active())
    return {story->startPosX, story->startPosY, story->startPosZ};
  return {player_->defX, player_->defY, player_->defZ};
}

/// The save is that of an older game, or the map has changed since.
void Foothold::leaveBadPlace() {
  if (nextVisit_->isSafe(nextVisit_->landing(now().position)) || entrance() == Vec3()) return;
  object().setWorldPosition(entrance());
  player_->setNowPosition();
  place_ = last_ = now();
}

bool Foothold::isSafe() const {
  if (!fieldRuns() || !player_->checkControlable() || player_->jumpFlg) return false;
  // What has just hit him may pass there again.
  if (player_->fhs && player_->fhs->damaging) return false;
  return nextVisit_->isSafe(now().position);
}

void Foothold::tick() {
  if (!player_) return;
  if (!nextVisit_) {
    nextVisit_.emplace(*player_);
    // A door leads where it leads.
    if (!cameFromField()) leaveBadPlace();
  }
  // He may be on his way into something.
  constexpr int leastTicks = 5;
  safeTicks_ = isSafe() ? safeTicks_ + 1 : 0;
  // The last place: what he touches at this one shows only in the next tick.
  if (safeTicks_ >= leastTicks && !isKept_) place_ = last_;
  last_ = now();
}
