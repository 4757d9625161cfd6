/*
 * Draws the title, a progress bar and a figure that walks along it. The progress is static and so
 * outlives the scenes: build() starts the bar where the scene before left it, and frame() moves it
 * on towards the new scene's own end.
 */
#include "start/StartScreen.h"

#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"
#include "menu/TitleView.h"

static constexpr float length = 640;

Ref<StartScreen> StartScreen::build(const std::string& words, float until) {
  const auto canvas = GameObject::make("Canvas");
  canvas->add<Canvas>();
  canvas->tag = "Starting";
  canvas->setSize(canvas::size());
  TitleView::build(canvas);
  const auto foot = look::anchored(canvas, "Foot", 0, Anchor::loose, 0, 220);
  foot->setSize({canvas::width, 260});
  foot->get<Anchor>()->arrange();

  const auto screen = canvas->add<StartScreen>();
  screen->until_ = until;
  look::text(foot, "WordsText", {0, -70, 800, 60}, words, look::Type::Body, Align::Center);
  screen->way_ = look::bar(foot, "Way", {0, 0, length, 30}, look::Gauge::Exp, walked_);
  screen->walker_ = look::picture(foot, "Walker", {0, 54, 16 * look::pixel * 1.5f, 20 * look::pixel * 1.5f}, "");
  // Called once by hand, after the bar and the walker are set, so that the picture has its sprite
  // and place from the beginning.
  screen->frame();
  look::anchored(canvas, "Boad", 0, 0, 0, 0);
  look::anchored(canvas, "StrongBoad", 0, 0, 0, 0);
  return screen;
}

Ref<Text> StartScreen::percent() {
  const auto foot = object().child("Foot");
  const auto number = look::text(foot, "LoadParText", {-40, -130, 80, 50}, "0", look::Type::Number, Align::Right);
  look::text(number->object(), "PercentSign", {78, 0, 60, 50}, "%", look::Type::Small);
  return number;
}

void StartScreen::frame() {
  const float left = until_ - walked_;
  // Six times the remaining way per second, but at least 0.1, so the end is really reached; the
  // outer min prevents overshooting. An end below the present progress is taken at once.
  walked_ += std::min(left, std::max(left * 6, 0.1f) * Time::realDelta());
  way_->setValue(walked_);
  const bool walks = left > 0.005f;
  static constexpr int steps[] = {3, 4, 5, 4};
  walker_->sprite = sprites::get("CharaChip/タビーチップ", walks ? steps[size_t(Time::realNow() * 9) % 4] : 7);
  // The bar's middle is 0: progress 0.35 puts the walker at -96, and 1 at 320.
  walker_->object().setPosition({(walked_ - 0.5f) * length, walker_->object().position().y});
}
