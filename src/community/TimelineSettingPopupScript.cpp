/*
 * Builds the popup for changing the player's name and handles its two buttons. The template
 * creates the script first, then the widgets, and stores the input field in the script, which
 * fills in the current name when it starts. Saving cleans the name, refuses an empty result and
 * closes the popup through a second one that confirms it.
 */
#include "community/TimelineSettingPopupScript.h"

#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/look/Look.h"
#include "engine/Strings.h"
#include "menu/TojiruPopupScript.h"

static const DefineTemplate popup("Timeline/TimelineSettingPopup", [](GameObject& root) {
  const auto script = root.add<TimelineSettingPopupScript>();
  const auto window = look::popup(root, "TimelineSettingWindow", {0, 200, 800, 460}, "プロフィール");
  look::text(window, "NameLabel", {0, 120, 640, 50}, "名前", look::Type::Heading);
  script->playerNameInput = look::input(window, "PlayerNameInput", {0, 40, 660, 100}, "名前を入れてね", 10);
  look::button(window, "HozonButton", {-172, -130, 330, 110}, "保存", look::Skin::Primary)
      ->listen(script.get(), &TimelineSettingPopupScript::pushHozonButton);
  const auto cancel = look::button(window, "CancelButton", {172, -130, 330, 110}, "やめる", look::Skin::Quiet);
  cancel->listen(script.get(), &TimelineSettingPopupScript::pushCancelButton);
  cancel->takesBackKey = true;
});

void TimelineSettingPopupScript::started() {
  OrvithStart();
  playerNameInput->setText(CommonStatus::getPlayerName());
}

void TimelineSettingPopupScript::pushHozonButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Inner spaces go too, so " A B " reaches the word filter as "AB".
  const std::string name =
      CommonFunc::clearWordForName(text::replaced(text::trimmed(playerNameInput->text()), " ", ""));
  // The field shows the cleaned name before the check, so the player sees what was left of the
  // input.
  playerNameInput->setText(name);
  // Checked after the cleaning, since that can leave nothing of a name that wasn't empty.
  if (name.empty()) {
    TojiruPopupScript::create("名前が空欄です(´・ω・｀)");
    return;
  }
  CommonStatus::setPlayerName(name);
  CommonStatus::setTimelineSettingFlg(true);
  // The callback runs later, when this popup may already be gone, hence the test of `self`.
  TojiruPopupScript::create("保存しました( ´∀｀)", [self = Ref(this)] {
    if (self) self->object().destroy();
  });
}

void TimelineSettingPopupScript::pushCancelButton() {
  if (CommonFunc::singleTouchCheck()) object().destroy();
}
