/*
 * Spawns short-lived effects at the first touch: a growing circle where it begins, and spinning
 * stars while it lasts and when it ends. frame() turns the touch phase into an effect type, and
 * createEffect() applies the setting and the spacing between stars before it builds one of the two
 * templates. Both templates take their lifetime from the same frame count.
 */
#include "core/behaviours/TouchEffectScript.h"

#include "core/CommonFunc.h"
#include "core/behaviours/LifetimeScripts.h"
#include "core/behaviours/SpriteAnimeScript.h"
#include "core/look/Primitives.h"
#include "core/status/Settings.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"

static const Register<TouchEffectScript> registered;

namespace {

constexpr int frames = 24;  // at 60 a second

Ref<Image> picture(GameObject& root, const char* name, float side) {
  const auto image = look::group(root, "Picture", {0, 0, side, side})->add<Image>();
  image->sprite = sprites::get(name);
  // The limit sits on the root, so the whole effect goes and not just its picture.
  root.add<DestoryTimeLimit>()->time = frames;
  return image;
}

const DefineTemplate circle("TouchAnime/TouchCircle", [](GameObject& root) {
  const auto grows = picture(root, "Effect/ring", 140)->object().add<SpriteAnimeScript>();
  grows->componentType = SpriteAnimeScript::COMPONENT_TYPE_IMAGE;
  grows->sprites = sprites::all("Effect/ring");
  // SpriteAnimeScript holds a picture one frame longer than changeTime, hence the minus 1: six
  // pictures give 24 / 6 - 1 = 3, four frames each and 24 in all. The list must not be empty, or
  // this divides by zero.
  grows->changeTime = frames / int(grows->sprites.size()) - 1;
  grows->NonLoop = true;
});

const DefineTemplate star("TouchAnime/TouchStar", [](GameObject& root) {
  picture(root, "Icon/star", 54);
  // 24 / 60 = 0.4 seconds, so the star has faded out just as its lifetime ends.
  constexpr float end = frames / 60.0f;
  root.add<Animator>()->add("shine", Clip(end)
                                         .scale("Picture", {{0, {1, 1, 1}}, {end, {0.3f, 0.3f, 1}}})
                                         .turn("Picture", {{0, 0}, {end, 90}})
                                         .tint("Picture", {{0, {1, 1, 1, 1}}, {end, {1, 1, 1, 0}}}));
});

}  // namespace

void TouchEffectScript::addTo(GameObject& root) {
  const auto ground = GameObject::make("TouchEffects", root);
  ground->add<Canvas>()->order = 10000;
  ground->add<TouchEffectScript>();
}

void TouchEffectScript::loadSetting() { CommonStatus::applyTouchAnimeMode(); }

void TouchEffectScript::started() {
  if (createEffectBufTime < 1) createEffectBufTime = 5;
}

void TouchEffectScript::frame() {
  const auto& touches = Input::touches();
  if (touches.empty()) return;
  const TouchPhase phase = touches[0].phase;
  // Returning here keeps a release from also counting as a held touch.
  if (phase == TouchPhase::Ended) return createEffect(CREATE_EFFECT_TYPE_RELEASE);
  if (phase == TouchPhase::Began) createEffect(CREATE_EFFECT_TYPE_TOUCH);
  // A touch that has just begun gets here too, so its first frame already counts towards the next
  // star.
  if (phase != TouchPhase::Cancelled) createEffect(CREATE_EFFECT_TYPE_TOUCHING);
}

void TouchEffectScript::createEffect(int type) {
  if (CommonStatus::touchAnimeMode == CommonStatus::TOUCH_ANIME_MODE_NONE) return;
  // With a spacing of 6, six calls only count and the seventh makes a star. A release skips this
  // wait.
  if (type == CREATE_EFFECT_TYPE_TOUCHING && createEffectBufTimeCnt < createEffectBufTime) {
    createEffectBufTimeCnt++;
    return;
  }
  // A circle leaves the counter alone; a star of either kind restarts it.
  if (type != CREATE_EFFECT_TYPE_TOUCH) createEffectBufTimeCnt = 0;
  const auto made = CommonFunc::createPrefab(
      object(), type == CREATE_EFFECT_TYPE_TOUCH ? "TouchAnime/TouchCircle" : "TouchAnime/TouchStar");
  const auto& touches = Input::touches();
  if (made) made->setWorldPosition(canvas::fromScreen(touches.empty() ? Input::pointer() : touches[0].position));
}

void TouchEffectScript::describe(Description& d) {
  d.field("createEffectBufTime", &TouchEffectScript::createEffectBufTime);
}
