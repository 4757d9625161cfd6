/*
 * Plays a single draw as a timeline counted in frames: the stage builds up, the box comes nearer
 * and opens, then the back button appears. The base class supplies the stage and prizes_, frame()
 * advances frames_ and fires what is due, and tap() merely moves frames_ ahead.
 */
#include "gacha/SingleDrawScript.h"

#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "gacha/GachaLotModoruButtonScript.h"

void SingleDrawScript::build(const look::Screen& screen, gacha::Results results, Timing timing) {
  timing_ = timing;
  const auto foot = look::strips(screen.body, {0, 120})[1];
  // Built before the stage and hidden after it, so the button stays on screen when buildStage()
  // fails and this script is switched off.
  modoruButton = GachaLotModoruButtonScript::build(foot, {150, 0, 540, 120});
  if (!buildStage(screen, std::move(results), 150)) return setEnabled(false);

  modoruButton->setActive(false);
  modoruButton->add<look::Appears>();
  const gacha::Prize& prize = prizes_[0];
  box_ = PrizeBox::build(boxes_, "PrizeBox", prize);
  shareButton(foot, {-280, 0, 280, 120}, prize.name + "をGET！！");
  hint_ = &look::plate(foot, "SkipHint", {270, 0, 320, 70}, look::Skin::Plain)->object();
  look::text(hint_, "Text", {0, 0, 300, 56}, "タップでスキップ", look::Type::Body, Align::Center);
}

void SingleDrawScript::frame() {
  const auto at = [](int frames) { return float(CommonFunc::castTime(frames)); };
  const float now = float(frames_++);
  stage_->play(now / at(timing_.stageEnd), prizes_[0].rare);
  box_->approach(gacha::progress(now, at(timing_.approach), at(timing_.syutyusenDispTime)));
  if (now >= at(timing_.syutyusenDispTime) && !box_->isRevealed()) reveal();
  if (now >= at(timing_.modoruButtonDispTime)) modoruButton->setActive(true);
}

void SingleDrawScript::tap() {
  const int next = box_->isRevealed() ? timing_.modoruButtonDispTime : timing_.syutyusenDispTime;
  // max() keeps a late tap from turning the count back; the next frame() then does the reveal.
  frames_ = std::max(frames_, CommonFunc::castTime(next));
}

void SingleDrawScript::reveal() {
  box_->reveal();
  hint_->setActive(false);
  const int rare = prizes_[0].rare;
  if (timing_.soundDelay == 0) return gacha::playResultSound(rare);
  after(this, timing_.soundDelay, [rare] { gacha::playResultSound(rare); });
}
