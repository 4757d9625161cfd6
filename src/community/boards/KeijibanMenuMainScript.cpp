/*
 * Builds the menu scene that leads to the boards, the timeline, the practice threads and the old
 * threads. Choosing a board stores its kind in a static field and then lets the bottom bar change
 * to the board scene, which is the same for each kind. The practice threads open as a popup over
 * the menu instead, so the thread power shown on their row stays in view.
 */
#include "community/boards/KeijibanMenuMainScript.h"

#include "community/boards/Boards.h"
#include "community/boards/KeijibanListScript.h"
#include "core/CommonFunc.h"
#include "core/status/Version.h"
#include "menu/BottomButtonsScript.h"
#include "menu/HubMenu.h"
#include "menu/ScreenKit.h"
#include "model/Codes.h"

namespace {

const DefineScene scene("KeijibanMenu", [] {
  // The 3 is the number of rows added below; another entry needs a higher count, or the strip is
  // too short.
  constexpr float rowHeight = 124, entriesHeight = HubMenu::heightOf(3, rowHeight);
  const auto screen = look::screen({.title = "交流", .scenery = "night", .hasBottomBar = true});
  const auto bar = BottomButtonsScript::build(screen, "KeijibanMenu");
  const auto script = screen.canvas->add<KeijibanMenuMainScript>();
  const auto [host, boardButtons, others] = look::strips(screen.body, {0, boards::boardButtonsHeight, entriesHeight});
  HubMenu::addHost(host, {"AA/モララー", "マターリ使うんだからな", ELE_NONE});
  boards::addBoardButtons(boardButtons, [script](int kind) { script->push(kind); });

  const auto entries = look::column(others, "Entries", {0, 0, others->size().x, entriesHeight}, HubMenu::spacing);
  const auto add = [&](const std::string& name, const look::RowContent& content) {
    return look::row(entries, name, content, rowHeight);
  };
  add("TimelineButton", {"Icon/people", "タイムライン", "フレンドとつぶやきを見せあう"})
      ->calls(bar, "push", std::string("Timeline"));
  const auto sureiku = add("SureikuButton", {"Icon/clock", "スレ育", "スレ力20でレス、30でスレ立て"});
  sureiku->listen(script.get(), &KeijibanMenuMainScript::pushSureikuButton);
  // KeijibanRecordScript finds this label by its name to update it while the popup lies over the
  // menu.
  KeijibanSureRyokuScript::build(sureiku, "KeijibanMainSureRyoku", {260, 0, 280, 60}, Align::Right);
  add("SureListButton", {"Icon/search", "過去ログ倉庫", "むかしのスレを読む"})
      ->calls(bar, "push", std::string("SureList"));

  if (!CommonStatus::debugMode) return;
  look::iconButton(screen.board->child("Header"), "TestBoardButton", {380, -8}, "question", look::Skin::Danger)
      ->listen([script] { script->push(KeijibanMenuMainScript::KEIJIBAN_KIND_TEST); });
});

}  // namespace

void KeijibanMenuMainScript::created() { CommonFunc::cleanMemory(); }

// The kind is stored before the scene change, so that the board scene finds it in place. The bar
// is looked up by name and must exist in the running scene.
void KeijibanMenuMainScript::push(int kind) {
  if (!CommonFunc::singleTouchCheck()) return;
  keijibanKind = kind;
  World::find("BottomButtons")->get<BottomButtonsScript>()->push("FreeKeijiban");
}

void KeijibanMenuMainScript::pushSureikuButton() {
  if (CommonFunc::singleTouchCheck()) screens::openPopup("Keijiban/KeijibanPopup");
}
