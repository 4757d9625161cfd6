/*
 * Plays the result of a single draw along a frame counter. `build` sets up the screen and picks
 * the timing by type; from then on `frame` derives stage, box, reveal and back button from
 * `frames_` alone. A tap therefore skips ahead just by raising that counter.
 */
#include "core/CommonFunc.h"
#include "core/look/Motion.h"
#include "gacha/GachaLotModoruButtonScript.h"
#include "gacha/ResultScene.h"

// The scenes "GachaLot" and "GachaLotForItem", which show the result of a single draw.

namespace {

/// In frames at 60 a second: the end of the stage's build-up, the prize's first sight, its reveal, the back button.
struct Timing {
  int stageEnd, approach, syutyusenDispTime, modoruButtonDispTime;
  double soundDelay;
};
// A chara comes into sight at 276 and is revealed at 300, just as the stage ends; an item takes
// from 150 to 225, well after its stage has ended.
constexpr Timing charaTiming{300, 276, 300, 400, 0};
constexpr Timing itemTiming{150, 150, 225, 300, 0.3};

class SingleResult : public ResultScene {
public:
  static void build(gacha::GachaType type) {
    const auto screen = look::screen({});
    const auto script = screen.canvas->add<SingleResult>();
    const auto foot = look::strips(screen.body, {0, 120})[1];
    script->modoruButton = GachaLotModoruButtonScript::build(foot, {150, 0, 540, 120});
    // Without a prize, `stage_` and `box_` are unset, so `frame` must not run. The back button was
    // built before and is hidden only after this line, so the player can still leave.
    if (!script->buildStage(screen, type, 150)) return script->setEnabled(false);

    script->modoruButton->setActive(false);
    script->modoruButton->add<look::Appears>();
    script->timing_ = script->kind_.isItem() ? itemTiming : charaTiming;
    const gacha::Prize& prize = script->prizes_[0];
    script->box_ = PrizeBox::build(script->boxes_, "PrizeBox", prize);
    shareButton(foot, {-280, 0, 280, 120}, prize.name + "をGET！！");
    script->hint_ = &look::plate(foot, "SkipHint", {270, 0, 320, 70}, look::Skin::Plain)->object();
    look::text(script->hint_, "Text", {0, 0, 300, 56}, "タップでスキップ", look::Type::Body, Align::Center);
  }

  void frame() override {
    // Limits and skips both pass through `castTime`, which keeps them in the unit of `frames_`.
    const auto at = [](int frames) { return float(CommonFunc::castTime(frames)); };
    const float now = float(frames_++);
    stage_->play(now / at(timing_.stageEnd), prizes_[0].rare);
    box_->approach(gacha::progress(now, at(timing_.approach), at(timing_.syutyusenDispTime)));
    // Tests with >= because a tap can jump over the exact frame; `isRevealed` keeps the reveal to
    // one time.
    if (now >= at(timing_.syutyusenDispTime) && !box_->isRevealed()) reveal();
    if (now >= at(timing_.modoruButtonDispTime)) modoruButton->setActive(true);
  }

private:
  void tap() override {
    // The first tap leads to the reveal, the next to the back button. The maximum keeps the clock
    // from running back: with a target of 400, a tap at 450 changes nothing.
    const int next = box_->isRevealed() ? timing_.modoruButtonDispTime : timing_.syutyusenDispTime;
    frames_ = std::max(frames_, CommonFunc::castTime(next));
  }

  void reveal() {
    box_->reveal();
    hint_->setActive(false);
    const int rare = prizes_[0].rare;
    // Zero plays the sound in the same frame as the reveal instead of through a timer.
    if (timing_.soundDelay == 0) return gacha::playResultSound(rare);
    after(this, timing_.soundDelay, [rare] { gacha::playResultSound(rare); });
  }

  Timing timing_{};
  int frames_ = 0;
  Ref<PrizeBox> box_;
  Ref<GameObject> modoruButton, hint_;
};

const DefineScene charaScene("GachaLot", [] { SingleResult::build(gacha::GACHA_TYPE_CHARA); });
const DefineScene itemScene("GachaLotForItem", [] { SingleResult::build(gacha::GACHA_TYPE_ITEM); });

}  // namespace
