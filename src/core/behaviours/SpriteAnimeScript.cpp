/*
 * Shows a list of pictures in turn on an image or a sprite renderer by counting calls. update() is
 * the single path that advances, and isUseFixedUpdate decides whether tick() or frame() runs it.
 * It waits out changeTime, moves the index on, lets endPass() settle an index that ran past the
 * list, and shows the result through updateSprite(). A hidden ending sets spriteIndexEnded, which
 * blocks update() until ResetSpriteIndex() clears it.
 */
#include "core/behaviours/SpriteAnimeScript.h"

#include <algorithm>

#include "core/CommonFunc.h"

static const Register<SpriteAnimeScript> registered;

void SpriteAnimeScript::created() {
  if (componentType == COMPONENT_TYPE_IMAGE) image = get<Image>();
  if (componentType == COMPONENT_TYPE_SPRITE_RENDERER) sr = get<SpriteRenderer>();
}

void SpriteAnimeScript::started() {
  // The converted value replaces the field, so a changeTime assigned after this point is used as
  // it stands.
  changeTime = CommonFunc::castTime(changeTime);
  updateSprite(0);
}

void SpriteAnimeScript::tick() {
  if (isUseFixedUpdate) update();
}
void SpriteAnimeScript::frame() {
  if (!isUseFixedUpdate) update();
}

void SpriteAnimeScript::updateSprite(int index) {
  if (sprites.empty()) return;
  const Sprite& sprite = sprites.at(size_t(index));
  // A picture is swapped only where one is already set; a target without a sprite stays empty.
  if (image && image->sprite) image->sprite = sprite;
  if (sr && sr->sprite) sr->sprite = sprite;
  if (!afterActiveObj) return;
  const auto has = [index](const std::vector<int>& list) {
    return std::find(list.begin(), list.end(), index) != list.end();
  };
  if (has(activeOnObjSpriteIndexes)) afterActiveObj->setActive(true);
  // An index in both lists ends up switched off, because this check comes second.
  if (has(activeOffObjSpriteIndexes)) afterActiveObj->setActive(false);
}

void SpriteAnimeScript::EnableSprite(bool isEnable) {
  if (image && image->sprite) image->setEnabled(isEnable);
  if (sr && sr->sprite) sr->setEnabled(isEnable);
}

void SpriteAnimeScript::ResetSpriteIndex() {
  spriteIndex = 0;
  if (std::exchange(spriteIndexEnded, false)) EnableSprite(true);
  updateSprite(0);
}

void SpriteAnimeScript::update() {
  const bool isHidden = componentType == COMPONENT_TYPE_SPRITE_RENDERER && !inCamera && !isOutsideCameraActive;
  if (IsStop || spriteIndexEnded || isHidden || sprites.empty()) return;
  // With changeTime 2, two calls raise the counter to 2 and the third moves on, so a picture lasts
  // three calls.
  if (changeTimeCnt < changeTime) {
    changeTimeCnt++;
    return;
  }
  changeTimeCnt = 0;
  // With four sprites, index 3 becomes 4, and endPass() turns that into 0, or into 3 when NonLoop
  // is set.
  if (++spriteIndex >= int(sprites.size())) endPass();
  if (!spriteIndexEnded) updateSprite(spriteIndex);
}

void SpriteAnimeScript::endPass() {
  if (endDestroy) object().destroy();
  for (const auto& other : endDestoryWithObj)
    if (other) other->destroy();
  // Without EndSpriteHide, a NonLoop animation stays on its last index and overruns again after
  // the next wait, so endPass() keeps being called.
  spriteIndex = NonLoop ? int(sprites.size()) - 1 : 0;
  if (NonLoop && EndSpriteHide) {
    spriteIndexEnded = true;
    EnableSprite(false);
  }
}

void SpriteAnimeScript::describe(Description& d) {
  d.field("sprites", &SpriteAnimeScript::sprites);
  d.field("changeTime", &SpriteAnimeScript::changeTime);
  d.field("componentType", &SpriteAnimeScript::componentType);
  d.field("NonLoop", &SpriteAnimeScript::NonLoop);
  d.field("EndSpriteHide", &SpriteAnimeScript::EndSpriteHide);
  d.field("endDestroy", &SpriteAnimeScript::endDestroy);
  d.field("endDestoryWithObj", &SpriteAnimeScript::endDestoryWithObj);
  d.field("afterActiveObj", &SpriteAnimeScript::afterActiveObj);
  d.field("activeOnObjSpriteIndexes", &SpriteAnimeScript::activeOnObjSpriteIndexes);
  d.field("activeOffObjSpriteIndexes", &SpriteAnimeScript::activeOffObjSpriteIndexes);
  d.field("isUseFixedUpdate", &SpriteAnimeScript::isUseFixedUpdate);
  d.field("isOutsideCameraActive", &SpriteAnimeScript::isOutsideCameraActive);
  d.field("IsStop", &SpriteAnimeScript::IsStop);
  d.operation("ResetSpriteIndex", &SpriteAnimeScript::ResetSpriteIndex);
  d.operation("ResetAndStop", &SpriteAnimeScript::ResetAndStop);
  d.operation("Play", &SpriteAnimeScript::Play);
}
