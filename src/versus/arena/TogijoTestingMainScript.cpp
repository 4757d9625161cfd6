/*
 * Builds the screen on which the test party is put together, and wires its four buttons to one
 * script on the canvas. Registering and loading go straight to the member selection in `mss`; the
 * battle button opens a popup and hands it the same selection. The script is added first because
 * the buttons are connected to it, and `mss` is filled in once the selection has been built into
 * the middle strip.
 */
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Position.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "versus/members/MemberTaisenPopupScript.h"

namespace {

/// The scene "TogijoTesting": the editor of the test party. Test battles start here and come back here.
class TogijoTestingMainScript : public OrvithMonoBehaviour {
public:
  Ref<MemberSelectScript> mss;

  void pushTourokuButton() { mss->MemberAutoSelectSave(); }
  void pushLoadButton() { mss->MemberAutoSelectFromDB(); }
  void pushTaisenButton() {
    // When the check refuses the touch, there is neither a sound nor a popup.
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Select1();
    screens::openPopup("MemberTaisen/MemberTaisenPopup")->get<MemberTaisenPopupScript>()->mss = mss;
  }
  void pushModoruButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    SceneChanger::goScene("Togijo");
  }

  void created() override { CommonStatus::battleFlg = false; }
  void started() override { CommonStatus::PlayMenuBGM(); }
};

const DefineScene scene("TogijoTesting", [] {
  using Script = TogijoTestingMainScript;
  const auto screen = look::screen({.title = "テスト対戦", .scenery = "arena", .hasBack = true});
  const auto script = screen.canvas->add<Script>().get();
  // The tag switches a button off during a swap of members.
  const auto connect = [&](const Ref<Button>& button, void (Script::*push)()) {
    button->object().tag = "Buttons";
    button->listen(script, push);
  };
  connect(screens::buttonOf(*screen.board, "Header/BackButton"), &Script::pushModoruButton);

  const auto [head, middle, foot] = look::strips(screen.body, {110, 0, 260});
  const auto notice = look::plate(head, "Notice", {0, 0, 860, 110}, look::Skin::Parchment);
  look::text(notice, "NoticeText", {0, 0, 800, 84},
             "メンバーを組んで登録すると、登録メンバーどうしで戦えるよ。\nなかまのHPもスコアも減らないから安心してね",
             look::Type::Small, Align::Center);
  script->mss = MemberSelectScript::build(middle);
  script->mss->isAwakeUpdateList = true;
  script->mss->titleText = screens::textOf(*screen.board, "Header/TitleText");
  // Positions are centres: 424 wide at -218 and 218, the two upper buttons reach from -430 to 430
  // with a gap of 12, as wide as the 860 of the button below.
  connect(look::button(foot, "TourokuButton", {-218, 75, 424, 110}, "メンバー登録", look::Skin::Normal, "pencil"),
          &Script::pushTourokuButton);
  connect(look::button(foot, "MemberLoadButton", {218, 75, 424, 110}, "メンバー呼出", look::Skin::Normal, "people"),
          &Script::pushLoadButton);
  connect(look::button(foot, "TaisenButton", {0, -62, 860, 136}, "メンバー対戦", look::Skin::Primary, "sword"),
          &Script::pushTaisenButton);
});

}  // namespace
