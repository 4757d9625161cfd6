#include "core/behaviours/TouchEffectScript.h"

#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/behaviours/LifetimeScripts.h"
#include "core/look/Palette.h"
#include "core/look/Parts.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"

static const Register<TouchEffectScript> registered;

namespace {

constexpr float seconds = 0.4f;

void effect(GameObject& root, const char* picture, Color color, float from, float to, float turn) {
  look::picture(root, "Picture", {0, 0, 100, 100}, picture);
  const auto animator = root.add<Animator>();
  animator->add("shine", Clip(seconds)
                             .scale("Picture", {{0, {from, from, 1}}, {seconds, {to, to, 1}}})
                             .turn("Picture", {{0, 0}, {seconds, turn}})
                             .tint("Picture", {{0, color}, {seconds, color.withAlpha(0)}}));
  root.add<DestoryTimeLimit>()->time = int(seconds * 60);
}

const DefineTemplate circle("TouchAnime/TouchCircle",
                            [](GameObject& root) { effect(root, "Effect/ring", palette::gold, 0.4f, 1.6f, 0); });
const DefineTemplate star("TouchAnime/TouchStar",
                          [](GameObject& root) { effect(root, "Icon/star", palette::gold, 1, 0.3f, 90); });

}  // namespace

void TouchEffectScript::addTo(GameObject& root) {
  const auto ground = GameObject::make("TouchEffects", root);
  ground->add<Canvas>()->order = 10000;
  ground->add<TouchEffectScript>();
}

void TouchEffectScript::loadSetting() { CommonStatus::applyTouchAnimeMode(); }

void TouchEffectScript::started() {
  OrvithStart();
  if (createEffectBufTime < 1) createEffectBufTime = 5;
}

void TouchEffectScript::frame() {
  const auto& touches = Input::touches();
  if (touches.empty()) return;
  const TouchPhase phase = touches[0].phase;
  if (phase == TouchPhase::Ended) return createEffect(CREATE_EFFECT_TYPE_RELEASE);
  if (phase == TouchPhase::Began) createEffect(CREATE_EFFECT_TYPE_TOUCH);
  if (phase != TouchPhase::Cancelled) createEffect(CREATE_EFFECT_TYPE_TOUCHING);
}

void TouchEffectScript::createEffect(int type) {
  if (CommonStatus::touchAnimeMode == CommonStatus::TOUCH_ANIME_MODE_NONE) return;
  if (type == CREATE_EFFECT_TYPE_TOUCHING && createEffectBufTimeCnt < createEffectBufTime) {
    createEffectBufTimeCnt++;
    return;
  }
  if (type != CREATE_EFFECT_TYPE_TOUCH) createEffectBufTimeCnt = 0;
  const auto made = CommonFunc::createPrefab(
      object(), type == CREATE_EFFECT_TYPE_TOUCH ? "TouchAnime/TouchCircle" : "TouchAnime/TouchStar");
  const auto& touches = Input::touches();
  if (made) made->setWorldPosition(canvas::fromScreen(touches.empty() ? Input::pointer() : touches[0].position));
}

void TouchEffectScript::describe(Description& d) {
  d.field("createEffectBufTime", &TouchEffectScript::createEffectBufTime);
}
