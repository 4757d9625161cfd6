/*
 * Builds a popup with a close button and three age brackets. Each of the three buttons hands the
 * lowest age of its bracket to the script, so 16 stands for 16 to 19.
 */
#include "menu/NenreiPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"

Ref<GameObject> NenreiPopupScript::create(const std::function<void()>&) {
  return CommonFunc::createPrefab(World::find("Boad"), "Popup/NenreiPopup");
}

static const DefineTemplate popup("Popup/NenreiPopup", [](GameObject& root) {
  const auto script = root.add<NenreiPopupScript>();
  const auto window = look::popup(root, "BG", {0, 0, 760, 640}, "年齢確認");
  look::closeButton(window)->listen(script.get(), &NenreiPopupScript::close);
  look::text(window, "Text", {0, 200, 660, 60}, "あなたの年齢を選んでください", look::Type::Body, Align::Center);
  const auto buttons = look::column(window, "Buttons", {0, -60, 600, 370});
  // The lambda copies `age`, because the loop's pair is gone by the time of a tap.
  for (const auto& [age, words] : {std::pair(0, "15歳以下"), std::pair(16, "16～19歳"), std::pair(20, "20歳以上")})
    look::button(buttons, "NenreiButton", {0, 0, 600, 110}, words)->listen([script, age] { script->push(age); });
});
