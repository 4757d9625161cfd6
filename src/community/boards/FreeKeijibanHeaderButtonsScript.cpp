/*
 * Runs the header of a board's screen: it shows the current board's title and message, opens the
 * popup with the rules, and opens the form for a new thread if the player may create one. Both
 * buttons first pass the check against double touches.
 */
#include "community/boards/FreeKeijibanHeaderButtonsScript.h"

#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanSureCreatePopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"

namespace {

// The numbers in this text are plain words, so they must be changed along with the limits that the
// code checks.
constexpr const char* rules =
    "<b>みんなでマターリ使いましょう( ´∀｀)</b>\n\n"
    "・悪口や荒らし、宣伝は禁止です\n"
    "・本名や住所、引き継ぎパスワードは書かないでね\n"
    "・話題に合った板を選んでね\n"
    "・レスはスレ力20、スレ立ては30から。スレ力は「スレ育」で上がります\n"
    "・スレ立ては1日2回、連投は3回まで\n"
    "・sageで書くとスレは上がりません\n"
    "・苦手な人は言い返さずにミュート";

// `pushRuleButton` opens the popup by this exact name, including the spelling "Kaijiban".
const DefineTemplate rulePopup("FreeKeijiban/FreeKaijibanRulePopup", [](GameObject& root) {
  const auto window = look::popup(root, "RuleWindow", {0, 0, 860, 860}, "掲示板のルール");
  const auto sheet = look::plate(window, "Sheet", {0, 50, 780, 600}, look::Skin::Parchment);
  const auto words = look::text(sheet, "RuleText", {0, 0, 720, 550}, rules);
  words->size = 30;
  words->lineSpacing = 1.25f;
  screens::onTap(screens::backButton(window, "RuleCloseButton", {0, -335, 420, 110}, "とじる"),
                 [popup = Ref(root)] { popup->destroy(); });
});

}  // namespace

// Reads the board at the time of the call, so call it again after the kind changes.
void FreeKeijibanHeaderButtonsScript::showBoard() {
  headerTitle->text = boards::current().title;
  headerMessage->text = boards::current().message;
}

void FreeKeijibanHeaderButtonsScript::pushSuretateButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // A player who fails both conditions sees only the message about スレ力, because the daily count is
  // tested second.
  if (CommonStatus::getSureRyoku() < SURE_NEED_SURERYOKU)
    TojiruPopupScript::create(
        "スレを立てるにはスレ力が30以上必要です（荒らし対策。未到達の間は掲示板の雰囲気をよく掴んでおきましょう）");
  else if (CommonStatus::getFreeKeijibanSureCnt() >= SURE_MAX)
    TojiruPopupScript::create("一日のスレ立て回数を超えました");
  else
    screens::openPopup("FreeKeijiban/FreeKeijibanSureCreatePopup")->get<FreeKeijibanSureCreatePopupScript>()->fksls =
        fksls;
}

void FreeKeijibanHeaderButtonsScript::pushRuleButton() {
  if (CommonFunc::singleTouchCheck()) screens::openPopup("FreeKeijiban/FreeKaijibanRulePopup");
}
