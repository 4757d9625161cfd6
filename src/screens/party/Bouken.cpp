/*
 * Lays out the adventure scene, its popup for extra destinations and the mask for leaving. The
 * scene's builder creates `BoukenMainScript` early, and the helpers then fill its fields with the
 * widgets they make and tie the buttons to its methods. The member editor in the middle reports to
 * the same script and shares its title text. The foot and party buttons that a new player must
 * wait for are gathered on the way and handed to the tutorial at the end.
 */
#include "core/look/Motion.h"
#include "engine/ui/Region.h"
#include "menu/BottomButtonsScript.h"
#include "menu/ScreenKit.h"
#include "online/CheckVersionScript.h"
#include "online/PresentScript.h"
#include "screens/party/BoukenMainScript.h"
#include "screens/party/BoukenTutorialScript.h"

// The layout of the scene "Bouken" and its popups.

namespace {

using look::Skin;
using Main = BoukenMainScript;

// The order of the views matters: `BoukenMainScript::created()` picks one by its index, with 0 for
// "departure", 2 for "departure-other-side" and 3 for "departure-tower". A new view belongs at the
// end, or the numbers there must change too.
void addBackgrounds(const look::Screen& screen, Main& main) {
  screen.canvas->child("Scenery")->destroy();
  const auto backgrounds = look::anchored(screen.canvas, "Backgrounds", 0, 0, 0, 0);
  // The first sibling is drawn before the others, so the views stay behind the board and its
  // buttons.
  backgrounds->setSiblingIndex(0);
  for (const char* view : {"departure", "departure-dusk", "departure-other-side", "departure-tower"})
    main.bgImages.push_back(look::scenery(backgrounds, view, 0.12f)->object());
}

/// Also gives the button the tag by which a swap of members switches it off.
Ref<Button> connect(const Ref<Button>& button, Main& main, void (Main::*push)()) {
  button->object().tag = "Buttons";
  button->listen(&main, push);
  return button;
}

void addHead(look::Parent head, Main& main) {
  const auto pager = look::pager(head, {-260, 0}, 340);
  connect(pager.left, main, &Main::pushLeftButton);
  connect(pager.right, main, &Main::pushRightButton);
  main.pageText = pager.text;
  const auto cost = look::plate(head, "CostPlate", {180, 0, 500, 80}, Skin::Field);
  main.costText = look::text(cost, "CostText", {0, 0, 460, 60}, "", look::Type::Number, Align::Center);
  main.costText->size = 34;
}

/// Returns the buttons that a new player gets only after the tutorial.
std::vector<Ref<Button>> addFoot(look::Parent foot, Main& main) {
  // Four places of 217 around the centre: places 0 to 3 give x = -325.5, -108.5, 108.5 and 325.5.
  // With a width of 209 there are gaps of 8 between them.
  const auto small = [&](const char* name, int place, const char* words, void (Main::*push)()) {
    const auto button = look::button(foot, name, {(float(place) - 1.5f) * 217, 65, 209, 90}, words);
    button->object().child("Text")->setSize({189, 70});
    return connect(button, main, push);
  };
  small("JikanKaihukuButton", 0, "時間回復", &Main::pushJikanKaihukuButton);
  const auto arena = small("TogijoButton", 1, "闘技場", &Main::pushTogijoButton);
  const auto chat = small("ChatRoomButton", 2, "交流部屋", &Main::pushChatRoomButton);
  // Kept because the room list later writes the number of players into this caption.
  main.kouryuRoomButtonText = screens::textOf(chat->object(), "Text");
  // This button and the next share place 3. `created()` shows the tutorial until the game is
  // cleared and the extra button from then on, so they never cover each other.
  main.tutorialButton = small("TutorialButton", 3, "チュートリアル", &Main::pushTutorialButton);
  main.extraButton = small("ExtraButton", 3, "エクストラ", &Main::pushExtraButton);

  const auto anew = look::button(foot, "MapPositionResetButton", {-240, -50, 380, 120}, "家からスタート");
  const auto resume = look::button(foot, "TozukiButton", {194, -50, 472, 120}, "続きから", Skin::Primary, "flag");
  // Recovery, tutorial and extra are left out of the list, so the tutorial's lock doesn't touch
  // them.
  return {arena, chat, connect(anew, main, &Main::pushBoukenHajimekaraStartButton),
          connect(resume, main, &Main::pushBoukenStartButton)};
}

/// The buttons for registered parties, at the left of the title.
std::vector<Ref<Button>> addPartyButtons(look::Parent header, MemberSelectScript& editor) {
  // `connect()` takes only methods of `Main`, so these buttons, which push the editor, get their
  // tag and listener here. Without the tag they would stay usable during a swap.
  const auto add = [&](const char* name, float x, const char* words, void (MemberSelectScript::*push)()) {
    const auto button = look::button(header, name, {x, -8, 126, 80}, words);
    button->object().tag = "Buttons";
    button->listen(&editor, push);
    return button;
  };
  return {add("MemberSaveButton", -367, "登録", &MemberSelectScript::MemberAutoSelectSave),
          add("MemberLoadButton", -235, "呼出", &MemberSelectScript::MemberAutoSelectFromDB)};
}

// `created()` of the main script reads the title, the editor and several buttons without a check,
// so they must be set before this builder ends. The header's title text is fetched before the
// editor is built, as the editor gets the same one.
const DefineScene scene("Bouken", [] {
  const auto screen = look::screen({.title = "冒険", .hasBottomBar = true});
  BottomButtonsScript::build(screen, "Bouken");
  const auto versionCheck = screen.canvas->add<CheckVersionScript>();
  versionCheck->appVerCheck = versionCheck->bundleCodeCheck = true;
  screen.canvas->add<PresentScript>();
  Main& main = *screen.canvas->add<Main>();
  addBackgrounds(screen, main);
  const auto header = screen.board->child("Header");
  main.titleText = screens::textOf(*header, "TitleText");
  main.onlineButton = look::button(header, "OnlineButton", {325, -8, 210, 80}, "");
  connect(main.onlineButton, main, &Main::pushOnlineButton);

  const auto [head, middle, foot] = look::strips(screen.body, {100, 0, 220});
  addHead(head, main);
  main.mss = MemberSelectScript::build(middle);
  main.mss->dataType = MemberSelectScript::DATA_TYPE::Bouken;
  main.mss->titleText = main.titleText;
  auto laterButtons = addFoot(foot, main);
  // Appends the two party buttons to those of the foot, so that the tutorial switches both groups
  // with one list.
  std::ranges::copy(addPartyButtons(header, *main.mss), std::back_inserter(laterButtons));
  BoukenTutorialScript::build(screen)->disableButtons = laterButtons;
});

// The buttons get no action here. `BoukenMainScript::pushExtraButton()` binds them through the
// script's three fields after opening the popup, so each field must be set.
const DefineTemplate extra("Bouken/ExtraStartPopup", [](GameObject& root) {
  const auto window = look::popup(root, "ExtraStartWindow", {0, 0, 760, 660}, "どこへ行く？");
  const auto script = root.add<ExtraStartPopupScript>();
  look::text(window, "NoteText", {0, 220, 680, 50}, "※「続きから」の位置が上書きされます", look::Type::Small,
             Align::Center);
  script->CrisButton =
      look::button(window, "CrisButton", {0, 110, 620, 120}, "クリスタルタワー", Skin::Primary, "element12");
  script->TutorialButton =
      look::button(window, "TutorialButton", {0, -30, 620, 120}, "チュートリアル", Skin::Normal, "question");
  script->CancelButton = screens::backButton(window, "CancelButton", {0, -230, 420, 100}, "やめる");
});

/// Darkens the screen on the way to a field, and takes all taps meanwhile.
const DefineTemplate mask("FieldChange/FadeoutMask", [](GameObject& root) {
  screens::cover(root);
  root.add<Tint>();
  root.add<Image>()->color = palette::ink;
  // Must stay below the 0.5 seconds that `BoukenMainScript::start()` waits before it changes the
  // scene; otherwise the change would show before the screen is dark.
  root.add<look::Fades>()->seconds = 0.45f;
});

}  // namespace
