/*
 * Puts the menu button into the corner of a field and opens a popup from it that leads to the
 * party, controls, map, picture book, timeline and friends. The popup's template only builds the
 * look; pushBoukenMemberButton adds the pause and then binds the buttons by their names, so a name
 * in the table of entries must match the one in bindButtons. Timeline and friends first pass
 * settingCheck, which asks for the settings where they are missing.
 */
#include "field/menu/FieldBoukenSubMenu.h"

#include "community/friends/TimelineFriendPopupScript.h"
#include "community/timeline/TimelineSettingPopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"
#include "field/FieldPause.h"
#include "field/objects/GameOver.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "screens/music/MusicPlayerScript.h"
#include "screens/party/MemberPopupScript.h"

namespace {

constexpr const char* musicPlayerItem = "Item16003";

const DefineTemplate opener("FieldCommon/BoukenSubMenu", [](GameObject& root) {
  const auto script = root.add<FieldBoukenSubMenu>();
  root.setSize({210, 100});
  // Kept 20 units from the right and upper edges, whatever the size of the screen.
  const auto corner = root.add<Anchor>();
  corner->right = corner->top = 20;
  script->memberButton = look::button(root, "MemberButton", {0, 0, 210, 100}, "メニュー", look::Skin::Normal, "menu");
  script->memberButton->takesBackKey = true;
  script->memberButton->listen(script.get(), &FieldBoukenSubMenu::pushBoukenMemberButton);
});

const DefineTemplate popup("FieldCommon/BoukenSubMenuPopup", [](GameObject& root) {
  constexpr struct {
    const char *name, *words, *icon;
  } entries[] = {
      {"TavilonButton", "タビロン", "sword"},
      {"SousaButton", "操作", "gear"},
      {"ChizuButton", "地図", "map"},
      {"ZukanButton", "図鑑", "search"},
      {"TimelineButton", "タイムライン", "speech"},
      {"FriendButton", "フレンド", "people"},
  };
  const auto frame = look::popup(root, "Frame", {0, 0, 820, 760}, "メニュー");
  const auto buttons = look::group(frame, "Buttons", {0, 0, 740, 680});
  for (int i = 0; const auto& entry : entries) {
    // Two columns, filled row by row: entry 3 has the column 3 % 2 = 1 and the row 3 / 2 = 1, so
    // it lies at x 187, y 210 - 160 = 50.
    const look::Area area{i % 2 == 0 ? -187.0f : 187.0f, 210 - 160 * float(i / 2), 360, 140};
    look::button(buttons, entry.name, area, entry.words, look::Skin::Normal, entry.icon);
    i++;
  }
  screens::backButton(buttons, "TojiruButton", {0, -275, 420, 110}, "とじる");
  // Lies below the frame and is built for everyone; whoever opens the popup decides whether it
  // shows.
  MusicPlayerScript::build(root, {0, -570, 820, 300});
});

void openParty() {
  MemberPopupScript::open(MemberPopupScript::MODE_BOUKEN, CommonStatus::charaBox->boukenMember);
  AudioScript::startSE_Select1();
}

void openTimeline() {
  // On failure settingCheck has already put up its request, so nothing more is to do here.
  if (!FieldBoukenSubMenu::settingCheck()) return;
  AudioScript::startSE_Select1();
  screens::openPopup("Timeline/TimelineMainPopup");
}

void openFriends() {
  if (!FieldBoukenSubMenu::settingCheck()) return;
  AudioScript::startSE_Select1();
  const auto friends = screens::openPopup("Timeline/TimelineFriendPopup")->get<TimelineFriendPopupScript>();
  // The type is set before the list is filled, so that the list is made for the field.
  friends->type = TimelineFriendPopupScript::TYPE_FIELD;
  friends->updateList();
}

// The menu must have its FieldPause by the time the back button is tapped, because closing goes
// through it.
void bindButtons(const Ref<GameObject>& menu) {
  const auto button = [&](const char* name) { return screens::buttonOf(*menu->child("Frame/Buttons"), name); };
  const auto opens = [&](const char* name, const char* path, void (*sound)()) {
    // The tap comes long after this function has ended, so path and sound are copied into the
    // action.
    screens::onTap(button(name), [path, sound] {
      screens::openPopup(path);
      sound();
    });
  };
  screens::onTap(button("TavilonButton"), openParty);
  opens("SousaButton", "FieldEvent/SousaModePopup", AudioScript::startSE_Select1);
  // The popup for the controls can't be opened in a field seen from the side.
  button("SousaButton")->interactable = !FieldControl::find()->isSideView();
  opens("ChizuButton", "Chizu/ChizuPopup", AudioScript::startSE_Button1);
  opens("ZukanButton", "Zukan/ZukanBoad", AudioScript::startSE_Button1);
  screens::onTap(button("TimelineButton"), openTimeline);
  screens::onTap(button("FriendButton"), openFriends);
  screens::onTap(button("TojiruButton"), [menu] {
    AudioScript::startSE_Modoru1();
    menu->get<FieldPause>()->close();
  });
}

}  // namespace

void FieldBoukenSubMenu::created() {
  // On a player's stage the button removes itself as soon as it is made.
  if (gameOver::isPlayerStage()) object().destroy();
}

void FieldBoukenSubMenu::pushBoukenMemberButton() {
  if (!CommonFunc::singleTouchCheck() || !fieldCanBegin()) return;
  const auto menu = screens::openPopup("FieldCommon/BoukenSubMenuPopup");
  // Runs when the pause closes, not when the popup opens, so that changes made in the menu are
  // taken up.
  menu->add<FieldPause>()->onClose = [] { guarded("BoukenSubMenuPopup", "refreshMyInfo", fieldHooks.refreshMyInfo); };
  menu->child("MusicPlayer")->setActive(objectParts::ownsItem(musicPlayerItem));
  bindButtons(menu);
  AudioScript::startSE_Select1();
}

// False means that the caller should stop. The request leads on to the settings through
// pushSettingButton, but the caller's own popup isn't opened afterwards; the player has to tap
// again.
bool FieldBoukenSubMenu::settingCheck() {
  if (CommonStatus::getTimelineSettingFlg()) return true;
  TojiruPopupScript::create("先に設定を行ってください（ ・∀・）", pushSettingButton);
  return false;
}

void FieldBoukenSubMenu::pushSettingButton() {
  // The same hook that runs when the menu closes, here called for the settings alone.
  screens::openPopup("Timeline/TimelineSettingPopup")->get<TimelineSettingPopupScript>()->afterAction =
      fieldHooks.refreshMyInfo;
}
