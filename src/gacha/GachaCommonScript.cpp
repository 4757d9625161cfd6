/*
 * Prepares a result scene for its subclass, which supplies `tap` and calls `buildStage`. That
 * turns the last drawn charas or items, kept in static lists, into `prizes_`, then builds the
 * stage, the group for the boxes and a tap area over the screen. Only after a true result may the
 * subclass use `stage_` and `boxes_`.
 */
#include "gacha/GachaCommonScript.h"

#include "community/TweetFuncScript.h"
#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "gacha/GachaLotScript.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"
#include "online/ServerCopy.h"
#include "screens/ScreenKit.h"

namespace {

/// Unlike a button it makes no sound.
class TapArea : public TouchTarget {
public:
  std::function<void()> tapped;
  void clicked(const Finger&) override {
    if (CommonFunc::singleTouchCheck()) tapped();
  }
};

}  // namespace

void GachaCommonScript::started() {
  AudioScript::startBGM_Thinking();
  ServerCopy::sendUserLog("GachaLot");
}

bool GachaCommonScript::buildStage(const look::Screen& screen, gacha::GachaType type, float stageHeight) {
  kind_ = {type, GachaLotScript::charaGachaType};
  if (kind_.isItem()) {
    prizes_ = gacha::prizesOf(GachaLotForItemScript::lotItems);
    // The stand-by item keeps the list filled, so the false return below can only come from
    // charas.
    if (prizes_.empty()) prizes_.emplace_back(*ItemBase::create("Item01001", 1));
  } else {
    CommonFunc::setFPS(30);
    prizes_ = gacha::prizesOf(GachaLotScript::lotCharas);
  }
  if (prizes_.empty()) {
    log::error("nothing has been drawn");
    return false;
  }
  stage_ = GachaStage::build(screen.under, {0, stageHeight}, kind_);
  if (kind_.isItem()) {
    std::vector<Color> ballColors;
    // One ball for each prize, in the order of the prizes.
    for (const auto& prize : prizes_) ballColors.push_back(prize.ballColor);
    stage_->loadBalls(ballColors);
  }
  // Puts the stage at the very start of its build-up, before the first frame moves it on.
  stage_->play(0, 1);
  boxes_ = look::group(screen.under, "Boxes", {0, stageHeight});
  look::anchored(screen.under, "TapArea", 0, 0, 0, 0)->add<TapArea>()->tapped = [this] { tap(); };
  return true;
}

Ref<Button> GachaCommonScript::shareButton(look::Parent parent, look::Area area, const std::string& headline) {
  const auto button = look::button(parent, "TweetButton", area, "シェア", look::Skin::Normal, "speech");
  // The headline is captured by value, since the tap comes after the caller's string may be gone.
  screens::onTap(button, [headline, tweet = button->object().add<TweetFuncScript>()] {
    tweet->Share(headline + "\n#タビロン\n", CommonStatus::getAppUrl(), 1, false);
  });
  return button;
}
