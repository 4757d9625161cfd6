#include "screens/transfer/PasswordShowPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/look/NeedsReading.h"
#include "engine/device/Device.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"

static const DefineTemplate popup("Popup/PasswordShowPopup", [](GameObject& root) {
  const auto script = root.add<PasswordShowPopupScript>();
  const auto window = look::popup(root, "PasswordWindow", {0, 0, 820, 700}, "バックアップしました");
  window->object().add<look::NeedsReading>();
  look::text(window, "Guide", {0, 210, 720, 100}, "新しい端末の「機種変更」で、\nこのパスワードを入力してください。",
             look::Type::Body, Align::Center);
  const auto plate = look::plate(window, "PasswordPlate", {0, 60, 720, 140});
  script->passwordText = look::text(plate, "PasswordText", {0, 0, 680, 90}, "", look::Type::Title, Align::Center);
  script->passwordText->wraps = false;
  look::text(window, "Warning", {0, -90, 720, 100},
             "<color=yellow>閉じると二度と表示されません。</color>\n大文字と小文字を区別して、ひかえてください。",
             look::Type::Body, Align::Center);
  // Not on the back key: closing by accident would lose the password.
  look::button(window, "CloseButton", {-185, -240, 340, 110}, "とじる", look::Skin::Quiet)
      ->listen(script.get(), &PasswordShowPopupScript::PushTojiruButton);
  look::button(window, "CopyButton", {185, -240, 340, 110}, "コピー", look::Skin::Primary)
      ->listen(script.get(), &PasswordShowPopupScript::PushClipBoadCopyButton);
});

void PasswordShowPopupScript::Create(const std::string& password) {
  screens::openPopup("Popup/PasswordShowPopup")->get<PasswordShowPopupScript>()->SetPasswordText(password);
}

void PasswordShowPopupScript::PushClipBoadCopyButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  device::setClipboard(passwordText->text);
  TojiruPopupScript::create("パスワードをクリップボードにコピーしました！");
}

void PasswordShowPopupScript::PushTojiruButton() {
  if (CommonFunc::singleTouchCheck()) object().destroy();
}
