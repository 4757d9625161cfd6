/*
 * Distorts the picture like a worn tube screen and switches objects along with a post effect
 * setting. The shader is defined during static initialisation; PassScript attaches a pass on
 * activation, and CRTScript copies its fields into that pass in late(). CRTRandomizer drives those
 * fields: a coroutine starts bursts of random length, and frame() lets each fade.
 */
#include "core/behaviours/ScreenEffects.h"

#include <algorithm>

#include "engine/Numbers.h"

static const Register<CRTScript> crtScript;
static const Register<CRTRandomizer> crtRandomizer;
static const Register<PostEffect> postEffect;
static const Register<RerenderEffect> rerenderEffect;
static const Register<PostEffectOnlyActiveScript> postEffectOnlyActive;

// Rows are pushed aside at random and in waves; a bright line runs down with a tail behind it.
static const bool hasCrt = [] {
  const Color none{0, 0, 0, 0};
  // Plain numbers travel in the red channel, and _Offset uses red and green as x and y. The shader
  // folds coordinates outside the picture back in, so -0.1 reads at 0.1 and 1.1 at 0.9. The tail
  // has a lower bound of 0.1 to avoid dividing by zero.
  ScreenPass::define("CRT",
                     {{"_NoiseX", none},
                      {"_RGBNoise", none},
                      {"_SinNoiseScale", none},
                      {"_SinNoiseWidth", none},
                      {"_SinNoiseOffset", none},
                      {"_ScanLineSpeed", none},
                      {"_ScanLineTail", none},
                      {"_Offset", none}},
                     R"(
  float row = floor(at.y * 240.0);
  float now = floor(moment * 30.0);
  float chance = fract(sin(row * 12.9898 + now * 78.233) * 43758.5453) - 0.5;
  vec2 from = at + _Offset.xy * 0.01;
  from.x += chance * _NoiseX.r * 0.2;
  from.x += sin(at.y * _SinNoiseWidth.r + _SinNoiseOffset.r) * _SinNoiseScale.r * 0.1;
  from = 1.0 - abs(1.0 - mod(from, 2.0));
  vec2 apart = vec2(0.002 + _RGBNoise.r * 0.02 * abs(chance), 0.0);
  vec3 color = vec3(picture(from - apart).r, picture(from).g, picture(from + apart).b);
  float line = 0.85 + 0.15 * sin(at.y * 1500.0);
  float tail = 1.0 - fract(1.0 - at.y - moment * _ScanLineSpeed.r * 0.02);
  return color * line * (1.0 + 0.15 * pow(1.0 - tail, 6.0 / max(_ScanLineTail.r, 0.1)));
)");
  return true;
}();

void PassScript::activated() {
  // The pass is created on the first activation and reused later, since deactivation only disables
  // it.
  if (!pass_) pass_ = object().add<ScreenPass>();
  pass_->effect = effect();
  pass_->setEnabled(true);
}

void PassScript::deactivated() {
  if (pass_) pass_->setEnabled(false);
}

void CRTScript::late() {
  // The pass must exist by now, so activated() has to come first.
  pass_->setValue("_NoiseX", noiseX);
  pass_->setValue("_RGBNoise", rgbNoise);
  pass_->setValue("_SinNoiseScale", sinNoiseScale);
  pass_->setValue("_SinNoiseWidth", sinNoiseWidth);
  pass_->setValue("_SinNoiseOffset", sinNoiseOffset);
  pass_->setValue("_ScanLineSpeed", scanLineSpeed);
  pass_->setValue("_ScanLineTail", scanLineTail);
  pass_->setValue("_Offset", Color{offset.x, offset.y, 0, 0});
}

void CRTScript::describe(Description& d) {
  d.field("material", &CRTScript::material);
  d.field("noiseX", &CRTScript::noiseX);
  d.field("rgbNoise", &CRTScript::rgbNoise);
  d.field("sinNoiseScale", &CRTScript::sinNoiseScale);
  d.field("sinNoiseWidth", &CRTScript::sinNoiseWidth);
  d.field("sinNoiseOffset", &CRTScript::sinNoiseOffset);
  d.field("offset", &CRTScript::offset);
  d.field("scanLineTail", &CRTScript::scanLineTail);
  d.field("scanLineSpeed", &CRTScript::scanLineSpeed);
}

// Endless by design. The observer is taken by value so that it lives in the coroutine's own frame
// across each wait. It receives the same length that is then waited, so one burst ends as the next
// begins.
Routine CRTRandomizer::RandomInterval(std::function<void(float)> observer) {
  while (true) {
    const float wait = random::range(0.2f, 2.0f);
    observer(wait);
    co_await seconds(wait);
  }
}

void CRTRandomizer::started() {
  run(this, RandomInterval([this](float seconds) { begin(seconds); }));
}

void CRTRandomizer::begin(float seconds) {
  const auto point = [](float limit) {
    const float x = random::range(-limit, limit);
    return Vec2{x, random::range(-limit, limit)};
  };
  totalTime_ = seconds;
  time_ = 0;
  noisePower_ = random::range(0.0f, 1.0f);
  // Negative draws become 0, so about half of the bursts have no lasting noise.
  baseNoisePower_ = std::max(random::range(-0.01f, 0.01f), 0.0f);
  // A share of the burst, not seconds: the noise fades out within the first half at the latest.
  noisyTime_ = random::range(0.0f, 0.5f);
  crt->sinNoiseWidth = random::range(0.0f, 30.0f);
  offset_ = point(5);
  baseOffset_ = point(1) * 0.05f;
}

void CRTRandomizer::frame() {
  const float progress = time_ / totalTime_;
  // A noisyTime_ of 0 counts as already faded, which avoids dividing by zero.
  const float fade = noisyTime_ > 0 ? std::clamp(progress / noisyTime_, 0.0f, 1.0f) : 1;
  // With noisePower_ 0.8, noisyTime_ 0.4 and no base noise, a progress of 0.1 gives fade 0.25 and
  // power 0.6; from 0.4 on the power is 0.
  const float power = baseNoisePower_ + (1 - fade) * noisePower_;
  crt->noiseX = power * 0.5f;
  crt->rgbNoise = power * 0.7f;
  crt->sinNoiseScale = power;
  // Not reset by begin(), so the waves run on smoothly from one burst to the next.
  crt->sinNoiseOffset += 2 * Time::delta();
  crt->offset = baseOffset_ + offset_ * (power + progress * baseNoisePower_ * 4);
  time_ += Time::delta();
}

void PostEffectOnlyActiveScript::tick() {
  // The setting is applied anew on each tick, so a change takes effect without notice and outside
  // changes to the targets are overridden. An object in both lists ends up with the state from the
  // second loop.
  const bool isOn = PostEffect::isOnInField;
  for (const auto& target : activeOnTarget)
    if (target) target->setActive(isOn);
  for (const auto& target : activeOffTarget)
    if (target) target->setActive(!isOn);
}

void PostEffectOnlyActiveScript::describe(Description& d) {
  d.field("activeOnTarget", &PostEffectOnlyActiveScript::activeOnTarget);
  d.field("activeOffTarget", &PostEffectOnlyActiveScript::activeOffTarget);
}
