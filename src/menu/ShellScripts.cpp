/*
 * Holds the bodies of several small, independent behaviours: the loading sign, the store link, the
 * buttons that quit, and a label filled from the save data. They share no state with each other.
 * The `describe` methods bind names to fields, and the static `Register` objects announce the
 * classes when the program starts.
 */
#include "menu/ShellScripts.h"

#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "engine/device/Device.h"
#include "menu/OutsidePage.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"

static const Register<NowLoadingScript> nowLoading;
static const Register<ReviewManager> reviewManager;
static const Register<GameEndButtonScript> gameEndButton;
static const Register<GameEndScript> gameEnd;
static const Register<IndexScript> indexScript;
static const Register<LabelScript> label;

void NowLoadingScript::frame() {
  const auto& charas = CommonStatus::charaBox;
  const auto& items = CommonStatus::itemBox;
  if (!charas) log::info("キャラが読み込まれていません。Initシーンから始めてください。");
  // Without a creature box the sign stays hidden, even if items are loading. With one, either box
  // that is still loading shows it; a missing item box counts as loaded.
  show(charas && (charas->loading || (items && items->loading)));
}

void NowLoadingScript::show(bool isLoading) {
  // Either part may be unset, so a scene can carry just the plate or just the text.
  for (const auto& part : {loadingPlate, loadingText})
    if (part) part->setActive(isLoading);
}

void NowLoadingScript::describe(Description& d) {
  d.field("loadingPlate", &NowLoadingScript::loadingPlate);
  d.field("loadingText", &NowLoadingScript::loadingText);
}

void ReviewManager::Request() { openOutsidePage(CommonStatus::getAppUrl()); }

void GameEndButtonScript::click() {
  // Quitting waits for the yes button; the no button only closes the popup.
  YesNoPopupScript::create("ゲームを終了します( ´∀｀)\nよろしいですか？", [this] { end(); });
}
void GameEndButtonScript::end() { device::quit(); }
void GameEndScript::end() { device::quit(); }

void ExtraStartPopupScript::describe(Description& d) {
  d.field("TutorialButton", &ExtraStartPopupScript::TutorialButton);
  d.field("CrisButton", &ExtraStartPopupScript::CrisButton);
  d.field("CancelButton", &ExtraStartPopupScript::CancelButton);
}

// Read once, so a later save under the key doesn't change the label.
void LabelScript::started() { label->text = prefix + SaveManager::secureLoadString(saveKey, SG_COMMON) + suffix; }

void LabelScript::describe(Description& d) {
  d.field("saveKey", &LabelScript::saveKey);
  d.field("label", &LabelScript::label);
  d.field("prefix", &LabelScript::prefix);
  d.field("suffix", &LabelScript::suffix);
}
