/*
 * Animates objects frame by frame: scale for a bounce, tint for a fade, position for a slide or a
 * bob. The first three restart in activated() and advance in frame() by real time; the bob reads
 * its phase from the clock. Fades and slides destroy their object once they have left.
 */
#include "core/look/Motion.h"

#include <cmath>
#include <numbers>

#include "core/look/Plate.h"
#include "engine/ui/Region.h"

namespace look {

void Appears::activated() {
  time_ = 0;
  show();
}

void Appears::frame() {
  if (time_ >= 1) return;
  time_ = std::min(time_ + Time::realDelta() / 0.2f, 1.0f);
  show();
}

void Appears::show() {
  const float t = time_, left = 1 - t;
  // Starts at 0.82, overshoots to 1.015 halfway (1 - 0.045 + 0.06) and ends at exactly 1.
  const float scale = t >= 1 ? 1 : 1 - 0.18f * left * left + 0.06f * std::sin(t * std::numbers::pi_v<float>);
  object().setScale({scale, scale, 1});
}

void Fades::activated() {
  alpha_ = waited_ = 0;
  isLeaving_ = false;
  if (!get<Tint>()) object().add<Tint>();
  get<Tint>()->color.a = 0;
}

void Fades::frame() {
  waited_ += Time::realDelta();
  if (waited_ < waits && !isLeaving_) return;
  const float step = Time::realDelta() / std::max(seconds, 0.01f);
  alpha_ = std::clamp(alpha_ + (isLeaving_ ? -step : step), 0.0f, 1.0f);
  get<Tint>()->color.a = alpha_;
  if (isLeaving_ && alpha_ <= 0) object().destroy();
}

void Slides::activated() {
  // The resting place is taken once; on a second activation the object may stand anywhere along
  // its way.
  if (!isPlaced_) home_ = object().position(), isPlaced_ = true;
  time_ = 0;
  object().setPosition(home_ + Vec3(from));
}

void Slides::leave() {
  if (std::exchange(isLeaving_, true)) return;
  time_ = 0;
}

void Slides::frame() {
  constexpr float way = 0.28f;
  time_ += Time::realDelta();
  const float t = std::min(time_ / way, 1.0f), left = isLeaving_ ? t * t : (1 - t) * (1 - t) * (1 - t);
  object().setPosition(home_ + Vec3(from * left));
  if (isLeaving_ && t >= 1) object().destroy();
  if (!isLeaving_ && stays > 0 && time_ >= stays) leave();
}

void Bobs::frame() {
  const float phase = float(std::fmod(Time::realNow(), double(seconds))) / seconds;
  const float shift = phase < 0.5f ? 0 : std::round(height / pixel) * pixel;
  // Adds only the change of shift, so moves made by others survive. With the defaults the shift is
  // 2 pixels, 6.67 units.
  object().setPosition(object().position() + Vec3{0, shift - shift_});
  shift_ = shift;
}

}  // namespace look
