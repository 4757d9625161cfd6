/*
 * Defines the game over popup, whose two buttons either leave for the scene that SceneChanger has
 * saved or start the stage again. Both handlers first ask singleTouchCheck and do nothing if it
 * refuses.
 */
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"

namespace {

class TaviShotGameOverPopupScript : public OrvithMonoBehaviour {
public:
  void pushModoruButton() {
    if (CommonFunc::singleTouchCheck()) SceneChanger::goScene(SceneChanger::savedField());
  }

  void pushRetryButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    // The reload is asked for last, after the music has been told to start over.
    AudioScript::replayBGM();
    SceneChanger::reloadSence();
  }
};

const DefineTemplate popup("TaviShot/Popup/GameOverPopup", [](GameObject& root) {
  // Comes before the buttons, because both listeners are bound to this script.
  const auto script = root.add<TaviShotGameOverPopupScript>();
  const auto window = look::popup(root, "GameOverWindow", {0, 180, 760, 400});
  look::text(window, "TitleText", {0, 105, 640, 100}, "Game Over", look::Type::Title, Align::Center)->color =
      palette::peach;
  look::text(window, "MessageText", {0, 15, 640, 60}, "もう一度挑戦する？", look::Type::Body, Align::Center);
  screens::backButton(window, "ModoruButton", {-175, -105, 320, 110}, "もどる")
      ->listen(script.get(), &TaviShotGameOverPopupScript::pushModoruButton);
  look::button(window, "RetryButton", {175, -105, 320, 110}, "リトライ", look::Skin::Primary)
      ->listen(script.get(), &TaviShotGameOverPopupScript::pushRetryButton);
});

}  // namespace
