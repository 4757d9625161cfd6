/*
 * Builds the scene in which the player watches an advertisement to strengthen the party for the
 * next arena match. The button's script takes its push handling from KoukokuButtonScript and adds
 * only the reward. The reward sets two static values in CharaBox that outlive this scene, and
 * heals and saves the adventure party.
 */
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "screens/rewards/KoukokuButtons.h"

namespace {

/// Strengthens the party until the player leaves the next arena result.
class TogijoKyokaKoukokuScript_UnityAds : public KoukokuButtonScript {
  void housyu() override {
    // Both values stay set until the arena result is left, which puts them back to 0. The arena
    // menu shows its mark for a strengthened party while this one is above 0.
    CharaBox::togijoKyokaBai = 10;
    CharaBox::togijoScoreBai = 200;
    TojiruPopupScript::create("次の試合、ステータス２倍！\n勝利時のベーススコアが３倍！\nメンバーのHPが全回復！");
    CharaBox::hpZenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
    AudioScript::startSE_Zenkaihuku();
  }
};

class TogijoKoukokuMainScript : public OrvithMonoBehaviour {
public:
  void pushModoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    SceneChanger::backScene();
  }
};

void addRewards(look::Parent parent) {
  constexpr std::pair<const char*, const char*> rewards[] = {
      {"sword", "次の試合、ステータス２倍"}, {"trophy", "勝てばベーススコア３倍"}, {"heart", "メンバーのHPが全回復"}};
  const auto window = look::window(parent, "RewardWindow", {0, -10, 860, 400}, "広告を見ると…");
  // Three rows, 105 apart, lie at y = 95, -10 and -115; a further reward needs a taller window.
  float y = 95;
  for (const auto& [icon, words] : rewards) {
    look::icon(window, "RewardIcon", {-290, y}, icon, 1.5f);
    look::text(window, "RewardText", {80, y, 600, 70}, words, look::Type::Heading);
    y -= 105;
  }
}

const DefineScene scene("TogijoKoukoku", [] {
  const auto screen = look::screen({.title = "メンバー強化", .scenery = "arena", .hasBack = true});
  screens::buttonOf(*screen.board, "Header/BackButton")
      ->listen(screen.canvas->add<TogijoKoukokuMainScript>().get(), &TogijoKoukokuMainScript::pushModoru);
  const auto [host, rewards, foot] = look::strips(screen.body, {0, 420, 140});
  // The greeting is chosen once, when the scene is built, and does not follow a later change of
  // the network.
  const char* greeting =
      KoukokuButtonScript::isNetworkInUse() ? "試合の前にパンプアップだ！" : "いまは広告がお休み中だ…";
  HubMenu::addHost(host, {"AA/ダンベルマン", greeting, ELE_FIRE});
  addRewards(rewards);
  const auto watch =
      look::button(foot, "KyokaKoukokuButton", {0, 0, 860, 140}, "広告を見て強化する", look::Skin::Primary, "play");
  watch->listen(watch->object().add<TogijoKyokaKoukokuScript_UnityAds>().get(), &KoukokuButtonScript::push);
});

}  // namespace
