/*
 * Shows an advert as a card: `show` creates it and hands it the caller's callback, and the card
 * counts up until its time is over or the player skips it. Either way it destroys itself and
 * reports the result through that callback. A refused advert is reported at once, without a card.
 */
#include "menu/RewardedAdvert.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/NeedsReading.h"
#include "menu/HubMenu.h"
#include "model/Codes.h"

namespace RewardedAdvert {
namespace {

constexpr float seconds = 3;

constexpr struct {
  const char *picture, *greeting;
  int element;
  const char *product, *slogan;
} adverts[] = {
    {"AA/ブーン", "ひとくちで空も飛べるお！", ELE_NONE, "ストロベリーサイダー", "しゅわっと甘い、旅のおとも。"},
    {"AA/ギコ", "歩きすぎだぞゴルァ！", ELE_FIRE, "やすらぎベンチ", "すわるだけ。それだけで全回復。"},
    {"AA/モララー", "ひとっとびなんだからな！", ELE_WATER, "ワープゲート交通", "あの町まで、まばたきひとつ。"},
};

class AdvertCard : public Component {
public:
  std::function<void(Result)> closed;
  Ref<Slider> progress;
  Ref<Text> countdown;

  void frame() override {
    elapsed_ += Time::realDelta();
    // Returns before the countdown is written, so that never falls below 1: at 0.5 seconds it
    // shows ceil(2.5) = 3, at 2.1 it shows ceil(0.9) = 1.
    if (elapsed_ >= seconds) return close(Result::Finished);
    progress->setValue(elapsed_ / seconds);
    countdown->text = fmt::format("あと{}秒", int(std::ceil(seconds - elapsed_)));
  }
  void close(Result result) {
    object().destroy();
    // The callback is taken out before it runs, so a second call of `close` reports nothing.
    if (const auto report = std::exchange(closed, nullptr)) report(result);
  }

private:
  float elapsed_ = 0;
};

const DefineTemplate card("Koukoku/AdvertCard", [](GameObject& root) {
  // Lives as long as the game runs, so the adverts take turns: 0, 1, 2, then 3 % 3 = 0 again.
  static size_t shown = 0;
  const auto& advert = adverts[shown++ % std::size(adverts)];
  const auto script = root.add<AdvertCard>();
  const auto window = look::popup(root, "AdvertWindow", {0, 0, 860, 1240}, "広告");
  window->object().add<look::NeedsReading>();
  HubMenu::addHost(look::group(window, "Picture", {0, 200, 760, 680}),
                   {advert.picture, advert.greeting, advert.element});
  look::text(window, "ProductText", {0, -210, 760, 90}, advert.product, look::Type::Title, Align::Center);
  look::text(window, "SloganText", {0, -290, 760, 50}, advert.slogan, look::Type::Body, Align::Center);
  script->progress = look::bar(window, "Progress", {-90, -390, 560, 30}, look::Gauge::Exp, 0);
  script->countdown = look::text(window, "Countdown", {290, -390, 160, 50}, "", look::Type::Body, Align::Right);
  const auto skip = look::button(window, "SkipButton", {0, -510, 560, 100}, "スキップ（報酬なし）", look::Skin::Quiet);
  skip->takesBackKey = true;
  skip->listen([script] { script->close(Result::Skipped); });
});

}  // namespace

bool isReady(std::string_view placement) {
  return placement == "rewardedVideo" && supply != Supply::SoldOut && !World::any<AdvertCard>();
}

void show(std::string_view placement, std::function<void(Result)> closed) {
  Ref<GameObject> shown;
  // With Supply::Broken `isReady` still says yes, and the failure shows only here.
  if (isReady(placement) && supply == Supply::Normal)
    shown = CommonFunc::createPrefab(World::find("Boad"), "Koukoku/AdvertCard");
  // Also covers a creation that yields nothing. `closed` then runs before `show` returns.
  if (!shown) return closed(Result::Failed);
  shown->get<AdvertCard>()->closed = std::move(closed);
}

}  // namespace RewardedAdvert
