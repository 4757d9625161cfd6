// The menu bar of the tutorial field. It is locked until the tutorial has been finished once.
#include "core/look/Look.h"
#include "field/GoFieldScript.h"
#include "save/SaveManager.h"

namespace {

constexpr struct {
  const char *sceneName, *icon, *words;
} places[] = {{"MainMenu", "home", "ホーム"},
              {"Bouken", "sword", "冒険"},
              {"Temochi", "heart", "なかま"},
              {"ItemMenu", "bag", "アイテム"}};

// Built with the map, so that the stick and the pad find it when they choose their place.
const DefineTemplate menuBar("Field/TutorialMenuBar", [](GameObject& root) {
  const auto board = World::find("Boad");
  if (!board || !root.isActiveInTree()) return;  // the list of the world builds templates switched off
  // The bar on the canvas takes the place of the map's object of that name.
  root.destroy();
  std::vector<look::BarItem> items;
  for (const auto& [sceneName, icon, words] : places)
    items.push_back({fmt::format("{}Button", sceneName), icon, words});
  const auto bar = look::bottomBar(board, "BottomButtons", items, -1);
  const bool isFinished = SaveManager::secureLoadBool("tutorial_bouken1", false, SG_SUB_DATA);
  for (size_t i = 0; i < items.size(); i++) {
    const auto object = bar->child("Ground/" + items[i].name);
    const auto script = object->add<GoSceneButtonScript>();
    script->sceneName = places[i].sceneName;
    const auto button = object->get<Button>();
    button->calls(script, "push");
    button->interactable = isFinished;
  }
});

}  // namespace
