/*
 * Lets the player edit name, profile text and icon, and choose the icon in a second popup. The
 * icon fields of the settings popup are a draft: they are filled from CommonStatus, changed by the
 * icon popup, and written back after the service has accepted the save. Cancelling just drops
 * them. Name and text live in the input fields until then.
 */
#include "community/timeline/TimelineSettingPopupScript.h"

#include "community/timeline/TimelineKit.h"
#include "core/CommonFunc.h"
#include "core/look/NeedsReading.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Strings.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"

namespace {

using look::Type;

const DefineTemplate settingPopup("Timeline/TimelineSettingPopup", [](GameObject& root) {
  const auto script = root.add<TimelineSettingPopupScript>();
  const auto window = look::popup(root, "TimelineSettingWindow", {0, 100, 800, 1040}, "プロフィール");
  script->iconImage = timeline::icon(window, "IconImage", {-240, 350}, 180);
  script->IconNameText = look::text(window, "IconNameText", {105, 408, 450, 60}, "", Type::Heading);
  look::button(window, "IconSelectButton", {105, 312, 450, 100}, "アイコンを変える")
      ->listen(script.get(), &TimelineSettingPopupScript::pushIconHenkouButton);
  look::text(window, "NameLabel", {0, 205, 640, 50}, "名前", Type::Heading);
  script->playerNameInput = look::input(window, "PlayerNameInput", {0, 125, 660, 100}, "名前を入れてね", 10);
  look::text(window, "ProfileLabel", {0, 25, 640, 50}, "ひとこと", Type::Heading);
  script->profileInput =
      look::input(window, "ProfileInput", {0, -155, 660, 300}, "自己紹介を書いてね", 100, InputField::Kind::Lines);
  look::button(window, "HozonButton", {-170, -410, 320, 110}, "保存", look::Skin::Primary)
      ->listen(script.get(), &TimelineSettingPopupScript::pushHozonButton);
  screens::backButton(window, "CancelButton", {170, -410, 320, 110}, "やめる")
      ->listen(script.get(), &TimelineSettingPopupScript::pushCancelButton);
});

const DefineTemplate iconPopup("Timeline/TimelineIconPopup", [](GameObject& root) {
  const auto script = root.add<TimelineIconPopupScript>();
  const auto window = look::popup(root, "TimelineIconWindow", {0, 0, 720, 1340 + tallExtra()}, "アイコンを選ぶ");
  window->object().add<look::NeedsReading>();
  script->list = timeline::listIn(window, 100, 30);
  look::closeButton(window, "IconCancelButton")->listen(script.get(), &TimelineIconPopupScript::pushCancelButton);
});

// addRow() finds the parts by these names and fills in the picture and the label.
const DefineTemplate iconRecord("Timeline/IconRecord", [](GameObject& root) {
  look::asPlate(root, {660, 130});
  timeline::icon(root, "IconImage", {-260, 0}, 110);
  look::button(root, "IconHenkouButton", {65, 0, 500, 100}, "");
});

// An icon of the type "Item" is locked unless the item box holds an item with exactly its name;
// with an empty box all of these are locked. Icons of other types are never locked.
bool isLocked(const IconData& icon) {
  const auto isIt = [&](const auto& item) { return item->name == icon.icon_name; };
  return icon.icon_type == "Item" && std::ranges::none_of(CommonStatus::itemBox->items, isIt);
}

}  // namespace

void TimelineSettingPopupScript::started() {
  // What the device knows is shown at once. The service is asked only if no profile text is stored
  // here.
  updatePopup();
  if (CommonStatus::getProfile().empty()) RequestMyData();
}

void TimelineSettingPopupScript::RequestMyData() {
  auto call = timeline::call("SelectTimelineUserData.php", "profileRead");
  call.message = "【通信エラー】\n通信に失敗しました(´・ω・｀)";
  call.onFailure = ServiceCall::OnFailure::Retry;
  call.read<TimelineUserData>([self = Ref(this)](const auto& rows) {
    // Without rows the stored values stay as they are; with several, the last one wins. Only name
    // and text are taken over, not the icon.
    for (const auto& row : rows) {
      CommonStatus::setPlayerName(row.player_name);
      CommonStatus::setProfile(row.profile);
    }
    // The values above are stored even if the popup has been closed meanwhile; only the display
    // needs it.
    if (self) self->updatePopup();
  });
}

// Replaces the contents of the inputs and the icon draft with the stored values, so unsaved
// changes are lost.
void TimelineSettingPopupScript::updatePopup() {
  playerNameInput->setText(CommonStatus::getPlayerName());
  profileInput->setText(CommonStatus::getProfile());
  iconId = CommonStatus::getIconId();
  iconPath = CommonStatus::getIconPath();
  iconName = CommonStatus::getIconName();
  iconSpriteIndex = CommonStatus::getIconSpriteIndex();
  kariIconUpdatePopup();
}

void TimelineSettingPopupScript::kariIconUpdatePopup() {
  // Reads the draft fields, not CommonStatus, so a caller has to set path and index first.
  iconImage->sprite = CommonFunc::getSprite(iconPath, iconSpriteIndex);
  IconNameText->text = iconName;
}

void TimelineSettingPopupScript::pushIconHenkouButton() {
  if (CommonFunc::singleTouchCheck())
    screens::openPopup("Timeline/TimelineIconPopup")->get<TimelineIconPopupScript>()->tlsps = this;
}

void TimelineSettingPopupScript::pushHozonButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Spaces are removed inside the name too: "Ka ni " becomes "Kani". The test for an empty name
  // comes after this, so a name of spaces alone is refused.
  const std::string name =
      text::trimmed(text::replaced(CommonFunc::clearWordForName(playerNameInput->text()), " ", ""));
  const std::string profile = text::trimmed(profileInput->text());
  // The cleaned texts go back into the inputs, so the player sees what is actually sent.
  playerNameInput->setText(name);
  profileInput->setText(profile);
  if (name.empty())
    TojiruPopupScript::create("名前が空欄です(´・ω・｀)");
  else if (profile.empty())
    TojiruPopupScript::create("プロフィールが空欄です(´・ω・｀)");
  else
    hozon(name, profile);
}

void TimelineSettingPopupScript::hozon(const std::string& name, const std::string& profile) {
  auto call = timeline::call("CreateTimelineUserData.php", "profileWrite",
                             {{"icon_id", iconId}, {"player_name_input", name}, {"profile", profile}});
  call.message = "通信に失敗しました(´・ω・｀)";
  // Name and text are captured by value, so what is stored later is what was sent, even if the
  // inputs have changed by then.
  call.send([self = Ref(this), name, profile](const std::string& reply) {
    // The returned action copies the reply, because it can run after the reference has ended. Both
    // error messages appear even if the popup is gone; storing the values needs it alive.
    return [=] {
      if (reply == "player_name_error")
        TojiruPopupScript::create("名前が既に使われています\n別の名前にしてね(´・ω・｀)");
      else if (reply != "success")
        TojiruPopupScript::create("保存に失敗しました(´・ω・｀)");
      else if (self)
        self->hozonSuccess(name, profile);
    };
  });
}

void TimelineSettingPopupScript::hozonSuccess(const std::string& name, const std::string& profile) {
  CommonStatus::setPlayerName(name);
  CommonStatus::setProfile(profile);
  CommonStatus::setIconId(iconId);
  CommonStatus::setIconName(iconName);
  CommonStatus::setIconPath(iconPath);
  CommonStatus::setIconSpriteIndex(iconSpriteIndex);
  // TimelineMainScript::settingCheck() asks for this flag, so posting and the other guarded
  // buttons work from now on.
  CommonStatus::setTimelineSettingFlg(true);
  TojiruPopupScript::create("保存しました( ´∀｀)", [self = Ref(this)] {
    if (!self) return;
    // Runs before destroy(), since the action is a member of the popup that is about to go.
    if (self->afterAction) self->afterAction();
    self->object().destroy();
  });
}

void TimelineSettingPopupScript::pushCancelButton() {
  if (CommonFunc::singleTouchCheck()) object().destroy();
}

void TimelineIconPopupScript::started() { updateList(); }

void TimelineIconPopupScript::updateList() {
  timeline::call("SelectIconData.php", "iconRead").read<IconData>([self = Ref(this)](const auto& icons) {
    // An empty reply leaves the list as it is.
    if (!self || icons.empty()) return;
    // Clears the old rows first, so that a second call does not show each icon twice.
    CommonFunc::DestroyChildren(self->list);
    for (const auto& icon : icons) self->addRow(icon);
  });
}

void TimelineIconPopupScript::addRow(const IconData& icon) {
  const auto row = CommonFunc::createPrefab(list, "Timeline/IconRecord");
  const auto image = row->child("IconImage")->get<Image>();
  const auto button = screens::buttonOf(*row, "IconHenkouButton");
  image->sprite = CommonFunc::getSprite(icon.icon_path, icon.sprite_index);
  // Set before the label and the tint, which both read it back: a locked icon shows "？？？" and a
  // darkened picture.
  button->interactable = !isLocked(icon);
  // The icon is captured by value, because the reply it comes from does not outlive the loop that
  // adds the rows.
  button->listen(*this, [this, icon] { pushIconHenkouButton(icon); });
  screens::textOf(button->object(), "Text")->text = button->interactable ? icon.icon_name : "？？？";
  if (!button->interactable) image->color = {0, 0, 0, 0.75f};
}

void TimelineIconPopupScript::pushIconHenkouButton(const IconData& icon) {
  if (!CommonFunc::singleTouchCheck()) return;
  // Without the settings popup the choice has no receiver, and this popup just closes.
  if (tlsps) {
    // All four values change together, so that the id sent on saving belongs to the picture on
    // view.
    tlsps->iconId = icon.icon_id;
    tlsps->iconName = icon.icon_name;
    tlsps->iconPath = icon.icon_path;
    tlsps->iconSpriteIndex = icon.sprite_index;
    tlsps->kariIconUpdatePopup();
  }
  // Comes last: `icon` refers to the copy held by the listener of a row, and that row goes with
  // the popup.
  object().destroy();
}

void TimelineIconPopupScript::pushCancelButton() {
  if (CommonFunc::singleTouchCheck()) object().destroy();
}
