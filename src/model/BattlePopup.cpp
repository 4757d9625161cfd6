#include "model/BattlePopup.h"

#include "engine/Engine.h"
#include "engine/draw/Text.h"
#include "model/CharaBase.h"

void createBattlePopup(CharaBase& over, Name path, std::string_view text, Name className) {
  if (!over.taisenGraphicBox) return;
  const auto popup = Templates::create(path, over.taisenGraphicBox);
  if (!popup) return;
  if (!className.empty()) popup->setName(popup->name() + "_" + className);
  if (text.empty()) return;
  for (const auto& label : popup->getAllBelow<Text>()) {
    // The number of a hit shares its template with other labels, and the list of moves has a title.
    if (path == "Battle/Damage" && !label->object().name().starts_with("DamageText")) continue;
    label->text = text;
    if (path == "Battle/Toutyou") break;
  }
}
