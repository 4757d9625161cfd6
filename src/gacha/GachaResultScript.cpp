/*
 * Gives a result scene its common parts from results that the caller hands over. The subclass
 * calls `buildStage` once and goes on only if it returns true, since otherwise `stage_` and
 * `boxes_` stay unset. After that, taps anywhere on the tap area arrive at the subclass's `tap`.
 */
#include "gacha/GachaResultScript.h"

#include "core/CommonFunc.h"
#include "core/status/Version.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "online/ServerCopy.h"
#include "online/TweetFuncScript.h"

namespace {

/// Unlike a button it makes no sound.
class TapArea : public TouchTarget {
public:
  std::function<void()> tapped;
  void clicked(const Finger&) override {
    // Asks the shared touch check first, so a touch that it turns down skips nothing.
    if (CommonFunc::singleTouchCheck()) tapped();
  }
};

/// Reports the visit of a result scene.
class GachaCommonScript : public Component {
public:
  void started() override { ServerCopy::sendUserLog("GachaLot"); }
};

}  // namespace

void GachaResultScript::started() { AudioScript::startBGM_Thinking(); }

bool GachaResultScript::buildStage(const look::Screen& screen, gacha::Results results, float stageHeight) {
  // Added before the check for prizes, so a visit without any is reported too.
  screen.canvas->add<GachaCommonScript>();
  kind_ = results.kind;
  prizes_ = std::move(results.prizes);
  if (prizes_.empty()) {
    log::error("nothing has been drawn");
    return false;
  }
  stage_ = GachaStage::build(screen.under, {0, stageHeight}, kind_);
  if (kind_.isItem()) {
    std::vector<Color> ballColors;
    // The balls take their colours from the prizes, so their number and order follow the results.
    for (const auto& prize : prizes_) ballColors.push_back(prize.ballColor);
    stage_->loadBalls(ballColors);
  }
  // Shows the stage at progress 0 until the subclass moves it on.
  stage_->play(0, 1);
  boxes_ = look::group(screen.under, "Boxes", {0, stageHeight});
  look::anchored(screen.under, "TapArea", 0, 0, 0, 0)->add<TapArea>()->tapped = [this] { tap(); };
  return true;
}

Ref<Button> GachaResultScript::shareButton(look::Parent parent, look::Area area, const std::string& headline) {
  const auto button = look::button(parent, "TweetButton", area, "シェア", look::Skin::Normal, "speech");
  screens::onTap(button, [headline, tweet = button->object().add<TweetFuncScript>()] {
    // The tap opens sharing with copies of headline and script, independent of the caller's
    // variables.
    tweet->Share(headline + "\n#タビロン\n", CommonStatus::getAppUrl(), 1, false);
  });
  return button;
}
