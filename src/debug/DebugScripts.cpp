/*
 * Builds the scenes "Debug" and "InitDebug" and defines what their scripts do. "Debug" writes the
 * encounter file when it starts and fills a text with the owned items. "InitDebug" has one button,
 * whose push prepares the creatures, the player id and the items and then opens the main menu. Two
 * more scripts hide objects outside debug mode.
 */
#include "debug/DebugScripts.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "debug/DebugData.h"
#include "engine/draw/Renderer.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"

namespace {

const Register<DebugModeScript> debugMode;
const Register<DebugMeshRendererScript> debugMeshRenderer;

void listItems() {
  for (const auto& item : CommonStatus::itemBox->items)
    DebugTextScript::addMessage(item->name + std::to_string(item->num));
}

const DefineScene debugScene("Debug", [] {
  const auto screen = look::screen({.title = "デバッグ"});
  screen.canvas->add<DebugSceneMainScript>();
  screen.canvas->add<DebugManager>();
  const auto listing = look::paragraph(look::list(screen.body, "Listing"), "DebugText", {0, 0, 820, 100}, "");
  // DebugTextScript writes its result into this text, so the link must be set before its started()
  // runs.
  listing->object().add<DebugTextScript>()->text = listing;
});

const DefineScene startScene("InitDebug", [] {
  const auto screen = look::screen({.title = "デバッグ"});
  const auto button =
      look::button(screen.body, "InitDebugButton", {0, 0, 520, 120}, "メインメニューへ", look::Skin::Primary);
  button->listen(button->object().add<InitDebugScript>().get(), &InitDebugScript::push);
});

}  // namespace

void DebugSceneMainScript::started() { DebugData::CreateEncountFileData(); }

void DebugModeScript::started() {
  if (!CommonStatus::debugMode) object().destroy();
}

void DebugMeshRendererScript::started() {
  // Takes away just the renderer; the object and its other components stay, unlike with
  // DebugModeScript, which destroys the whole object.
  if (const auto renderer = get<Renderer>(); renderer && !CommonStatus::debugMode) renderer->remove();
}

void DebugTextScript::started() {
  try {
    // The handler below turns this into a line of the message, so a missing item box doesn't stop
    // the scene.
    if (!CommonStatus::itemBox) throw std::runtime_error("the items are not loaded");
    listItems();
    addMessage("\n");
    const auto item = CommonStatus::itemBox->fiindItemForClassName("Item00002");
    if (!item) return addMessage("空だわ");
    SaveManager::secureLoadForItemData(*item);
    // The second listing shows what the reload of this one record has changed against the first.
    listItems();
    text->text = message;
  } catch (const std::exception& error) {
    addMessage(error.what());
  }
}

void InitDebugScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  // The creatures come first, because the items step calls enhNoHpToCharas on the new box.
  guarded(*this, "creatures", [] { CommonStatus::charaBox = std::make_shared<CharaBox>(); });
  // The main menu reads the items, and their wallet needs a player id.
  guarded(*this, "items", [] {
    if (CommonStatus::getId().empty()) CommonStatus::saveId(CommonFunc::GenerateRandomStr(16));
    // An item box that is already in memory is kept, and its stones are not loaded a second time.
    if (!CommonStatus::itemBox) {
      CommonStatus::itemBox = std::make_shared<ItemBox>();
      CommonStatus::itemBox->loadIshiNum();
    }
    CommonStatus::charaBox->enhNoHpToCharas();
  });
  SceneChanger::goScene("MainMenu");
}
