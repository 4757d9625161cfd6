#include "core/CommonFunc.h"
#include "core/status/Story.h"
#include "menu/AudioScript.h"
#include "menu/BottomButtonsScript.h"
#include "menu/HubMenu.h"
#include "menu/IshiScript.h"
#include "menu/ScreenKit.h"
#include "model/Codes.h"
#include "online/PresentScript.h"
#include "screens/rewards/RewardHooks.h"

namespace {

/// The scene "Hosyu": the mailbox, titles, the dex and the side stories.
class HosyuMainScript : public OrvithMonoBehaviour {
public:
  void pushMailBoxButton() {
    if (confirm() && screens::checkSaveData()) screens::openPopup("Hosyu/MailBoxPopup");
  }
  void pushSyougouButton() { open("Hosyu/SyougouPopup"); }
  void pushZukanButton() { open("Zukan/ZukanBoad"); }
  void pushAnotherStory() { open("Hosyu/AnotherStoryPopup"); }
  void pushEventStory() { open("Hosyu/EventStoryPopup"); }
  void pushCustomStage() {
    if (confirm()) rewardHooks.editStage("Test002");
  }

  void created() override { CommonStatus::endStory(); }

private:
  static bool confirm() {
    if (!CommonFunc::singleTouchCheck()) return false;
    AudioScript::startSE_Submit1();
    return true;
  }
  static void open(const char* popup) {
    if (confirm()) screens::openPopup(popup);
  }
};

const DefineScene scene("Hosyu", [] {
  const auto screen = screens::subMenu("ごほうび", "meadow", "MainMenu");
  IshiScript::build(screen);
  const auto script = screen.canvas->add<HosyuMainScript>().get();
  screen.canvas->add<PresentScript>();
  constexpr float rowHeight = 120;
  HubMenu menu(screen.body, {"AA/タビー", "プレゼントは毎日届くよ！", ELE_NONE}, HubMenu::heightOf(6, rowHeight),
               rowHeight);
  menu.add("MailBoxButton", {"Icon/mail", "メールボックス", "ログインボーナスやプレゼントを受け取る"})
      ->listen(script, &HosyuMainScript::pushMailBoxButton);
  menu.add("SyougouButton", {"Icon/trophy", "称号", "手に入れた称号をつけかえる"})
      ->listen(script, &HosyuMainScript::pushSyougouButton);
  menu.add("ZukanButton", {"Icon/search", "図鑑", "野生で出会ったタビロンを見る"})
      ->listen(script, &HosyuMainScript::pushZukanButton);
  menu.add("AnotherStoryButton", {"Icon/map", "アナザーストーリー", "もうひとつの物語を旅する"})
      ->listen(script, &HosyuMainScript::pushAnotherStory);
  menu.add("EventStoryButton", {"Icon/flag", "記念イベント", "記念のおはなしを遊ぶ"})
      ->listen(script, &HosyuMainScript::pushEventStory);
  menu.add("CustomStageButton", {"Icon/pencil", "おためしステージ", "見本のステージをエディタで開く"})
      ->listen(script, &HosyuMainScript::pushCustomStage);
});

}  // namespace
