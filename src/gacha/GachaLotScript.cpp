#include "gacha/GachaLotScript.h"

#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "gacha/GachaLotModoruButtonScript.h"

namespace {

/// In frames at 60 a second: the end of the stage's build-up, the prize's first sight, its reveal, the back button.
struct Timing {
  int stageEnd, approach, syutyusenDispTime, modoruButtonDispTime;
  double soundDelay;
};
constexpr Timing charaTiming{300, 276, 300, 400, 0};
constexpr Timing itemTiming{150, 150, 225, 300, 0.3};

const Timing& timingOf(gacha::Kind kind) { return kind.isItem() ? itemTiming : charaTiming; }

const DefineScene charaScene("GachaLot", [] { GachaLotScript::build(gacha::GACHA_TYPE_CHARA); });
const DefineScene itemScene("GachaLotForItem", [] { GachaLotScript::build(gacha::GACHA_TYPE_ITEM); });

}  // namespace

void GachaLotScript::build(gacha::GachaType type) {
  const auto screen = look::screen({});
  const auto script = screen.canvas->add<GachaLotScript>();
  const auto foot = look::strips(screen.body, {0, 120})[1];
  script->modoruButton = GachaLotModoruButtonScript::build(foot, {150, 0, 540, 120});
  if (!script->buildStage(screen, type, 150)) return script->setEnabled(false);

  script->modoruButton->setActive(false);
  script->modoruButton->add<look::Appears>();
  const gacha::Prize& prize = script->prizes_[0];
  script->box_ = PrizeBox::build(script->boxes_, "PrizeBox", prize);
  shareButton(foot, {-280, 0, 280, 120}, prize.name + "をGET！！");
  script->hint_ = &look::plate(foot, "SkipHint", {270, 0, 320, 70}, look::Skin::Plain)->object();
  look::text(script->hint_, "Text", {0, 0, 300, 56}, "タップでスキップ", look::Type::Body, Align::Center);
}

void GachaLotScript::frame() {
  const Timing& timing = timingOf(kind_);
  const auto at = [](int frames) { return float(CommonFunc::castTime(frames)); };
  const float now = float(frames_++);
  stage_->play(now / at(timing.stageEnd), prizes_[0].rare);
  box_->approach(gacha::progress(now, at(timing.approach), at(timing.syutyusenDispTime)));
  if (now >= at(timing.syutyusenDispTime) && !box_->isRevealed()) reveal();
  if (now >= at(timing.modoruButtonDispTime)) modoruButton->setActive(true);
}

void GachaLotScript::tap() {
  const Timing& timing = timingOf(kind_);
  const int next = box_->isRevealed() ? timing.modoruButtonDispTime : timing.syutyusenDispTime;
  frames_ = std::max(frames_, CommonFunc::castTime(next));
}

void GachaLotScript::reveal() {
  const Timing& timing = timingOf(kind_);
  box_->reveal();
  hint_->setActive(false);
  const int rare = prizes_[0].rare;
  if (timing.soundDelay == 0) return gacha::playResultSound(rare);
  after(this, timing.soundDelay, [rare] { gacha::playResultSound(rare); });
}
