// The shooter's choice of destination, which events open. There are no stages to offer yet.
#include "core/FieldEventCreatePrafabParamScript.h"
#include "screens/ScreenKit.h"

static const DefineTemplate popup("FieldTaviShot/TaviShotSelectPopup", [](GameObject& root) {
  const auto link = root.add<FieldEventCreatePrafabParamScript>();
  const auto window = look::popup(root, "TaviShotSelectWindow", {0, 0, 820, 480}, "宇宙戦闘機");
  screens::onTap(look::closeButton(window), [link] { link->destoryPrefabAndEventEnd(); });
  look::text(window, "SelectSSTitle", {0, 125, 720, 70}, "行きたい場所を選択してね", look::Type::Heading,
             Align::Center);
  const auto list = look::plate(window, "TaviShotSelectList", {0, -60, 740, 260});
  look::text(list, "EmptyHint", {0, 0, 680, 60}, "いま行ける場所はありません", look::Type::Body, Align::Center);
});
