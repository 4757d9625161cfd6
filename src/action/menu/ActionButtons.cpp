/*
 * Builds the touch buttons of the action stages and changes the pictures on them.
 * ActionButtons::build() turns the given object into a strip along the bottom and returns the
 * jump, attack and change buttons; the side view template calls it and then adds two direction
 * buttons to the same root. show() puts an item's picture on a button and relies on the child
 * named "Image" that slotButton() makes.
 */
#include "action/menu/ActionButtons.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "engine/draw/Canvas.h"
#include "model/ItemBase.h"

namespace {

constexpr float height = 400, slotWidth = 200, directionWidth = 190;

/// A button that acts while it is held. It never clicks, so lifting the finger makes no sound.
Ref<Button> heldButton(GameObject& root, const std::string& name, Vec2 at, const std::string& icon, float width) {
  const auto button = look::padButton(root, name, at, icon, width);
  button->onDown.listen(*button, [button] { button->skipClick(); });
  return button;
}

Ref<Button> slotButton(GameObject& root, const std::string& name, Vec2 at, Color tint) {
  const auto button = heldButton(root, name, at, "star", slotWidth);
  button->get<Image>()->color = tint;
  // The star is only there because padButton() takes an icon. It makes way for the "Image" child,
  // whose name show() looks up.
  button->object().child("Icon")->destroy();
  look::group(button, "Image", {0, 0, 96, 96})->add<look::PixelImage>();
  return button;
}

const DefineTemplate sideView("ActionFieldPlayer/FieldButtons", [](GameObject& root) {
  // The returned buttons are not needed here, as they stay on the root as its children.
  ActionButtons::build(root);
  heldButton(root, "LeftButton", {-335, -60}, "arrow-left", directionWidth);
  heldButton(root, "RightButton", {-140, -60}, "arrow-right", directionWidth);
});

}  // namespace

ActionButtons ActionButtons::build(GameObject& root) {
  root.setName("FieldButtons");
  root.setSize({canvas::width, height});
  root.add<Anchor>()->bottom = 0;
  return {slotButton(root, "JumpButton", {330, -30}, {1.9f, 0.75f, 0.65f, 1.2f}),
          slotButton(root, "AttackButton", {125, -80}, {1.9f, 1.6f, 0.5f, 1.2f}),
          look::padButton(root, "ChangeButton", {170, 110}, "bag", 120)};
}

void ActionButtons::show(const Ref<Button>& button, const ItemBase& item) {
  // An empty button is skipped, so a caller need not have every slot.
  if (button) button->object().child("Image")->get<Image>()->sprite = CommonFunc::getSprite(item.getImagePath());
}
