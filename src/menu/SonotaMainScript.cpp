/*
 * Builds the scene "Sonota" as a menu of rows below a title and above the bottom bar. Rows that
 * lead to another scene call the bar's "push" with that scene's name; the others call methods of
 * the script on the canvas, which open a popup or an outside page. The script keeps no state, and
 * each of its actions first passes the single touch check.
 */
#include "core/CommonFunc.h"
#include "core/status/Version.h"
#include "engine/device/Settings.h"
#include "menu/BottomButtonsScript.h"
#include "menu/HubMenu.h"
#include "menu/OutsidePage.h"
#include "menu/YesNoPopupScript.h"
#include "model/Codes.h"

namespace {

/// The scene "Sonota": what has no place in the other menus.
class SonotaMainScript : public OrvithMonoBehaviour {
public:
  void pushAisyouzu() { open("FieldEvent/Aisyouzu"); }
  void pushPrivacyPolicyButton() { open("Sonota/PrivacyPolicyPopup"); }
  void pushUpdateKakuninButton() {
    if (CommonFunc::singleTouchCheck()) openOutsidePage(CommonStatus::getAppUrl());
  }
  void pushCommunityGroupButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    // This overload closes the popup on either answer, so `openCommunity` has only the page to
    // open.
    YesNoPopupScript::create(
        "外部コミュニティ（有志者によるタビロンのコミュニティ）を開こうとしています。よろしいですか？", openCommunity);
  }
  // Static, so that it can be handed to the popup as a plain function without an object to keep
  // alive.
  static void openCommunity() {
    if (CommonFunc::singleTouchCheck()) openOutsidePage(Settings::text("community.address"));
  }

private:
  // The popup is placed under the scene's object "Boad", by the name of its template.
  static void open(const char* popup) {
    if (CommonFunc::singleTouchCheck()) CommonFunc::createPrefab(World::find("Boad"), popup);
  }
};

const DefineScene scene("Sonota", [] {
  const auto screen = look::screen({.title = "その他", .scenery = "night", .hasBottomBar = true});
  const auto bar = BottomButtonsScript::build(screen, "Sonota");
  const auto script = screen.canvas->add<SonotaMainScript>().get();
  constexpr float rowHeight = 120;
  // The 7 is the number of rows added below and has to change with them, as the menu's height is
  // computed from it.
  HubMenu menu(screen.body, {"AA/モララー", "困ったときはここを見るんだからな！", ELE_PLANT},
               HubMenu::heightOf(7, rowHeight), rowHeight);
  // The string is the argument for the bar's "push", the same way as for the rows "Kisyuhen" and
  // "Goikenbako".
  menu.add("SettingButton", {"Icon/gear", "設定", "名前・音量・歩きかたを変える"})
      ->calls(bar, "push", std::string("Setting"));
  menu.add("AisyouzuButton", {"Icon/element1", "属性の相性表", "どの属性がどの属性に強いかを調べる"})
      ->listen(script, &SonotaMainScript::pushAisyouzu);
  menu.add("KisyuhenButton", {"Icon/unlock", "機種変更", "べつの端末へデータを引き継ぐ"})
      ->calls(bar, "push", std::string("Kisyuhen"));
  menu.add("GoikenbakoButton", {"Icon/pencil", "ご意見箱", "感想や要望を制作者へ送る"})
      ->calls(bar, "push", std::string("Goikenbako"));
  menu.add("UpdateKakuninButton", {"Icon/bell", "アップデート確認", "ストアのページを開く"})
      ->listen(script, &SonotaMainScript::pushUpdateKakuninButton);
  menu.add("CommunityGroupButton", {"Icon/people", "コミュニティ", "有志のみんなが集まる外部のページを開く"})
      ->listen(script, &SonotaMainScript::pushCommunityGroupButton);
  menu.add("PrivacyPolicyButton", {"Icon/lock", "プライバシーポリシー", "あつかう情報とそのつかいみち"})
      ->listen(script, &SonotaMainScript::pushPrivacyPolicyButton);
});

}  // namespace
