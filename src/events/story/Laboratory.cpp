// モララ研究所, and the way back from the Moon and Mars.
#include "events/FieldEventBase.h"
#include "events/story/Verbs.h"
#include "minigame/TaviShotSelectPopupScript.h"

using namespace story;

// Builds the effect that opens the flight popup and hides some of its cards. The popup is created
// when the effect runs, not when the talk is declared, so the returned closure keeps its own moved
// copy of the names until then. An empty list would open the popup with no card hidden.
static Effect chooseFlight(std::vector<std::string> hiddenCards) {
  return [hiddenCards = std::move(hiddenCards)](FieldEventBase& event) {
    const auto popup = event.createToBoad("FieldTaviShot/TaviShotSelectPopup");
    for (const auto& card : hiddenCards) popup->getBelow<TaviShotSelectPopupScript>()->addHideSSFileNames(card);
  };
}

// clang-format off
static const Place laboratory([] {
  talk("FieldEvent00108", {haahaa(4, "モララニウムっていう石があると宇宙に行けるらしいぜ！\n"
                                     "モララ山脈で採れるんだと(*´Д｀)ﾊｧﾊｧ")});
  talk("FieldEvent00109", {tavi("かっこいい機体タビ( ´∀｀)")});
  // The two flight talks hide opposite sets: this one hides TaviShotSS00000, FieldEvent00111 hides
  // TaviShotSS00001 and TaviShotSS00002. A new card has to be hidden in whichever talk must not
  // offer it.
  talk("FieldEvent00110", {morala(4, "この宇宙戦闘機は月に行くために作ったんだ\n"
                                     "燃料のモララニウムが5個あれば月へ\n"
                                     "11個あれば火星まで飛べるよ（ ・∀・）")})
      .then()
      .does({chooseFlight({"TaviShotSS00000"})});
  talk("FieldEvent00111", {tavi("研究所にもどるタビ？( ´∀｀)")})
      .then()
      .does({chooseFlight({"TaviShotSS00001", "TaviShotSS00002"})});
  talk("FieldEvent00357", {"画面に文字がいっぱい…[改行]論文のサイトを開いているようだ",
                           "『Innovative method to efficiently convert Moralanium into Fuel』"})
      .does({title("Syougou00009")});
});
