/*
 * Runs a clock while the animation plays and writes the frame that belongs to it into the first
 * drawable of the object that has an animated sprite. play() shows a picture at once, frame() then
 * moves the clock on, and both leave the choice of the picture to show().
 */
#include "engine/draw/SpriteAnimation.h"

#include "engine/Time.h"
#include "engine/draw/Painter.h"

namespace engine {

static const Register<SpriteAnimation> registered;

namespace {

Ref<Drawable> pictureOf(const GameObject& object) {
  for (const auto& drawable : object.getAll<Drawable>())
    if (drawable->animatedSprite()) return drawable;
  return {};
}

}  // namespace

void SpriteAnimation::play() {
  if (isAtEnd()) time_ = 0;
  playing_ = fresh_ = true;
  if (const auto picture = pictureOf(object())) picture->setEnabled(true);
  show();
}

void SpriteAnimation::activated() {
  if (!playsAtStart) return;
  time_ = 0;
  play();
}

void SpriteAnimation::frame() {
  if (!playing_ || frames.empty()) return;
  // The first frame after play() adds no time, so the picture that play() has just shown isn't cut
  // short.
  if (!std::exchange(fresh_, false)) time_ += Time::delta();
  if (isAtEnd()) {
    playing_ = false;
    const auto picture = pictureOf(object());
    if (hidesAtEnd && picture) picture->setEnabled(false);
  }
  show();
}

void SpriteAnimation::show() {
  const auto picture = pictureOf(object());
  if (!picture || frames.empty()) return;
  // The small addend makes up for rounding: 2.9999 counts as frame 3.
  const auto count = frames.size(), index = size_t(time_ * framesPerSecond + 1e-3f);
  *picture->animatedSprite() = frames[loops ? index % count : std::min(index, count - 1)];
}

void SpriteAnimation::describe(Description& d) {
  d.field("frames", &SpriteAnimation::frames);
  d.field("framesPerSecond", &SpriteAnimation::framesPerSecond);
  d.field("loops", &SpriteAnimation::loops);
  d.field("hidesAtEnd", &SpriteAnimation::hidesAtEnd);
  d.field("playsAtStart", &SpriteAnimation::playsAtStart);
  d.operation("play", &SpriteAnimation::play);
  d.operation("pause", &SpriteAnimation::pause);
}

}  // namespace engine
