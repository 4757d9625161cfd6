// Sponges and note blocks.
#include "action/blocks/ActionFieldUnitScript.h"
#include "action/blocks/BlockBehaviours.h"
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "menu/InstScript.h"

namespace {

// True as soon as one axis is smaller, so scaling goes on until the last axis has reached its
// limit.
bool isAnyBelow(Vec3 a, Vec3 b) { return a.x < b.x || a.y < b.y || a.z < b.z; }

}  // namespace

// Sponge

void SpongeBlock::waterIn() {
  if (!isSpongeBlock) return;
  isInWater = true;
  spongeSpriteRenderer->sprite = waterInSpongeSprite;
  // Ends the drying stream of `waterOut` first, or both would pull at the scale.
  soakOrDry_.end();
  soakOrDry_ = eachTick(spongeObj, [this] {
    if (!CommonStatus::fieldStop) swell(1);
  });
}

void SpongeBlock::waterOut() {
  if (!isSpongeBlock) return;
  isInWater = false;
  spongeSpriteRenderer->sprite = waterOutSpongeSprite;
  soakOrDry_.end();
  // Brightens by 0.001 a tick while soaking darkens by 0.01, so the colour returns ten times as
  // slowly.
  soakOrDry_ = eachTick(spongeObj, [this] {
    if (!CommonStatus::fieldStop) shrink(1, 0.001f);
  });
}

void SpongeBlock::addBubble() {
  if (!isSpongeBlock) return;
  log::info("加水");
  // In water the soaking stream already swells the sponge.
  if (isInWater) return;
  // Without this the sponge would go on drying under its bubbles.
  soakOrDry_.end();
  swell(10);
  spongeSpriteRenderer->sprite = withBubbleSprite;
}

void SpongeBlock::addMelt() {
  if (!isSpongeBlock) return;
  log::info("脱水");
  if (!isInWater) shrink(10, 0.01f);
}

void SpongeBlock::swell(float steps) const {
  // The limit is tested before the step, so a step of 10 can end beyond `maxScale`.
  if (isAnyBelow(spongeObj->scale(), maxScale)) spongeObj->setScale(spongeObj->scale() + scaleSpd * steps);
  // Red stands for all three channels, as the colour is kept grey. A step that would reach 0.5 or
  // less is left out.
  const float grey = spongeSpriteRenderer->color.r - 0.01f;
  if (grey > 0.5f) spongeSpriteRenderer->color = {grey, grey, grey};
}

void SpongeBlock::shrink(float steps, float brighten) const {
  if (isAnyBelow(baseScale, spongeObj->scale())) spongeObj->setScale(spongeObj->scale() - scaleSpd * steps);
  const float grey = spongeSpriteRenderer->color.r + brighten;
  // A step to 1 or more is left out, so the colour stays slightly below white: 0.995 isn't raised
  // by 0.01.
  if (grey < 1) spongeSpriteRenderer->color = {grey, grey, grey};
}

// The sprite is the only record of the bubbles, so it has to differ from the wet and the dry one.
bool SpongeBlock::hasBubbles() const { return spongeSpriteRenderer->sprite == withBubbleSprite; }

void SpongeBlock::IceCheck(GameObject& other) const {
  if (isSpongeBlock && other.name() == "フリーズロッド" && (isInWater || hasBubbles()))
    ActionFieldWaterScript::createIce(other);
}

// Note block

void OnpuBlock::OnpuPlay(GameObject& block, GameObject& other) {
  if (!IsOnpuBlock) return;
  const auto unit = other.get<ActionFieldUnitScript>();
  // The lock of 10 ticks keeps quick repeated contacts from stacking notes. It doesn't hold back
  // the bounce below, which isn't limited to the player either.
  if (unit && unit->Content == ActionFieldUnitScript::ContentType::PlayerUnit && !IsPlaying) {
    const int octave = Oct == randomOct ? random::range(1, 5) : Oct;
    const int note = Onkai == randomOnkai ? random::range(0, 11) : Onkai;
    InstScript::StaticPlay(int(sound::Instrument::MusicBox), octave, note, 100, 80);
    IsPlaying = true;
    afterTicks(block, 10, [this] { IsPlaying = false; });
  }
  if (IsBoinable) bounce(block);
}

void OnpuBlock::bounce(GameObject& block) {
  constexpr int freeTicks = 5, restTicks = 10;
  constexpr float restDistance = 0.0001f;
  // Kept from the first bounce on, so later ones return to the same place.
  if (!startPosition) startPosition = block.position();
  // A body means that a bounce is still running, and a second stream would double the spring.
  if (block.get<Body>()) return;
  const auto body = block.add<Body>();
  body->freezeRotation = true;
  body->gravityScale = 0;
  body->mass = mass;
  body->drag = 5;
  eachTick(body, [this, &block, body, ticks = 0, resting = 0]() mutable {
    // For five ticks the spring is off, so the impact can move the block before it is pulled back.
    // A stopped field doesn't use up these ticks.
    if (CommonStatus::fieldStop || ++ticks <= freeTicks) return true;
    AddSpringForce(*startPosition, baneForce, *body, block);
    // Rest means ten ticks in a row near the start; a block that merely swings through it resets
    // the count on leaving.
    resting = (*startPosition - block.position()).xy().length() < restDistance ? resting + 1 : 0;
    if (resting < restTicks) return true;
    body->remove();
    body->velocity = {};
    body->type = BodyType::Static;  // for the step that comes before the removal
    block.setPosition(*startPosition);
    return false;
  });
}

void OnpuBlock::AddSpringForce(Vec3 target, float r, Body& body, const GameObject& t) const {
  // The pull grows with the distance: with `r` at 20, a block 0.1 below its start is pulled up
  // with 2. The body's drag makes the swing die down.
  const Vec3 pull = (target - t.position()) * r;
  body.addForce({std::min(pull.x, baneForce), std::min(pull.y, baneForce)});
}
