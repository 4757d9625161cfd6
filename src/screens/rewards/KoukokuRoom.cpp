/*
 * Builds the room's menu and connects its entries. Whether the advert network is in use is asked
 * once, and the answer decides both the menu's height and its entries: either advert buttons for
 * the fragment, HP and PP, or plain buttons that call the same recoveries directly. The map and
 * the back button are there in both cases.
 */
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Counters.h"
#include "menu/AudioScript.h"
#include "menu/HubMenu.h"
#include "menu/IshiScript.h"
#include "model/Codes.h"
#include "model/ItemBase.h"
#include "screens/rewards/KoukokuButtons.h"

// The scene "KoukokuRoom", where watching an advert earns a fragment or heals the party. Without adverts, healing is
// free.

namespace {

class KoukokuRoomCommonScript : public OrvithMonoBehaviour {
public:
  void pushHPKaihuku() {
    // The advert buttons do their own touch check in push, so the free entries need one here.
    if (CommonFunc::singleTouchCheck()) kaihuku::restoreHp();
  }
  void pushPPKaihuku() {
    if (CommonFunc::singleTouchCheck()) kaihuku::restorePp();
  }
  void pushChizu() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Button1();
    CommonFunc::createPrefab(World::find("Boad"), "Chizu/ChizuPopup");
  }
};

class KoukokuRoomModoruScript : public OrvithMonoBehaviour {
public:
  // Entering silences running sound effects and refreshes the music's volume; pushModoru starts
  // the music again before it leaves.
  void started() override {
    AudioScript::stopAnySE();
    AudioScript::updateNowBGMVolume();
  }
  void pushModoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startBGM();
    AudioScript::startSE_Select1();
    SceneChanger::backScene();
  }
};

const look::RowContent hpEntry{"Icon/heart", "HPを全回復", "冒険メンバー全員のHPがもどる"};
const look::RowContent ppEntry{"Icon/star", "PPを全回復", "冒険メンバーと装備のPPがもどる"};

template <class Script>
Ref<Button> addAdvertEntry(HubMenu& menu, const std::string& name, look::RowContent content) {
  // The content is a copy, so the badge doesn't get into hpEntry and ppEntry, which the free
  // entries share.
  content.badge = "広告";
  const auto entry = menu.add(name, content);
  entry->listen([script = entry->object().add<Script>()] { script->push(); });
  return entry;
}

void addAdvertEntries(HubMenu& menu) {
  using MoonStone = MoonStoneKoukokuScript_UnityAds;
  const auto stone = addAdvertEntry<MoonStone>(
      menu, "MoonStoneKoukokuButton", {ItemBase::create("Item00003", 1)->getImagePath(), "ムーンストーンの欠片", " "});
  // Rewritten each frame, since both numbers change while the room is open. With 3 fragments and
  // 10 adverts counted it shows 5, 3 and 6. The lower bound of 0 keeps a count above the limit
  // from showing as negative.
  eachFrame(*stone, [line = stone->object().child("Line")->get<Text>()] {
    line->text =
        fmt::format("{}個で石に（いま{}個・今日あと{}回）", MoonStone::fragmentsPerStone, MoonStone::ownedFragments(),
                    std::max(MoonStone::dailyLimit - CommonStatus::getRewardCnt(), 0));
  });
  addAdvertEntry<HPKaihukuKoukokuScript_UnityAds>(menu, "HPKaihukuKoukokuButton", hpEntry);
  addAdvertEntry<PPKaihukuKoukokuScript_UnityAds>(menu, "PPKaihukuKoukokuButton", ppEntry);
}

const DefineScene scene("KoukokuRoom", [] {
  const auto screen = look::screen({.title = "やすらぎの部屋", .scenery = "forest", .hasBack = true});
  IshiScript::build(screen);
  const auto back = screen.canvas->add<KoukokuRoomModoruScript>();
  screen.board->child("Header/BackButton")->get<Button>()->listen(back.get(), &KoukokuRoomModoruScript::pushModoru);
  const auto room = screen.canvas->add<KoukokuRoomCommonScript>().get();
  const bool hasAdverts = KoukokuButtonScript::isNetworkInUse();
  // Four entries are fragment, HP, PP and map; three are the same without the fragment. A new
  // entry has to be added to these numbers too.
  HubMenu menu(screen.body, {"AA/しぃ", "ゆっくりしていってね！", ELE_PLANT}, HubMenu::heightOf(hasAdverts ? 4 : 3));
  if (hasAdverts) {
    addAdvertEntries(menu);
  } else {
    menu.add("HPKaihukuButton", hpEntry)->listen(room, &KoukokuRoomCommonScript::pushHPKaihuku);
    menu.add("PPKaihukuButton", ppEntry)->listen(room, &KoukokuRoomCommonScript::pushPPKaihuku);
  }
  menu.add("ChizuButton", {"Icon/map", "世界地図", "見つけたワープゲートを調べる"})
      ->listen(room, &KoukokuRoomCommonScript::pushChizu);
});

}  // namespace
