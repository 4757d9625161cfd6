#pragma once

#include "core/look/Look.h"

class CharaBase;
class ItemBase;

/// Small steps that the menu screens and their popups share.
namespace screens {

/// Replaces the button's listeners by an action that ignores taps with a second finger.
void onTap(const Ref<Button>& button, std::function<void()> action);

/// The parts of a row or popup, by name or path.
inline Ref<Text> textOf(const GameObject& parent, std::string_view path) { return parent.child(path)->get<Text>(); }
inline Ref<Button> buttonOf(const GameObject& parent, std::string_view path) {
  return parent.child(path)->get<Button>();
}

/// A menu screen with the bottom bar, whose back button leads to `parentScene`.
look::Screen subMenu(const std::string& title, const std::string& scenery, const std::string& parentScene);
/// One that several menus open: its back button leads to the one that did, or to the usual one.
look::Screen sharedSubMenu(const std::string& title, const std::string& scenery, const std::string& usualParent);
/// Creates a template on the scene's "Boad".
Ref<GameObject> openPopup(std::string_view path);
/// Makes an object fill what it is on and take all taps there.
void cover(GameObject& root);
/// The button that leaves a popup; the back key presses it too.
Ref<Button> backButton(look::Parent parent, const std::string& name, look::Area area, const std::string& words);

/// Runs the write test of the save files. When it fails, shows the popup whose only button quits the game.
bool checkSaveData();
/// Shows the processing overlay for a frame, then runs that test and, if it passes, the action.
void afterSaveCheck(Component& owner, std::function<void()> action);
/// Whether the start-up has loaded the creatures; logs an error when it has not.
bool checkCharaBox();
/// Whether the creature's equipment and moves may be changed now; tells the player why not.
bool checkChangeable(const CharaBase& chara);

/// The first item of a `mochimonoType` that the creature holds, or nothing.
std::shared_ptr<ItemBase> heldItem(const CharaBase& chara, int mochimonoType);
/// The owned items that lists show and `keeps` accepts, by rarity and then by class name.
std::vector<std::shared_ptr<ItemBase>> listedItems(const std::function<bool(const ItemBase&)>& keeps);

}  // namespace screens
