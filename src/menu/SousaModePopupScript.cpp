/*
 * Builds the popup for choosing the field's controls and carries out the choice. The template
 * fills the script's button fields and binds each button to a mode; `started` then highlights the
 * stored mode, and `selectMode` stores a new one and swaps the controls on the field. The mode
 * numbers tie the parts together: the bindings and the button array in `started` must agree on
 * them.
 */
#include "menu/SousaModePopupScript.h"

#include "core/look/Look.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/SettingButtonsScript.h"
#include "model/Codes.h"

using Setting = SettingButtonsScript;

void SousaModePopupScript::started() {
  // The position in this array is the mode number, so the order must follow the values of
  // `MOVE_SETTING_TYPE_*`.
  const Ref<Button> byMode[] = {slideButton, jujiRightButton, jujiLeftButton, stickRightButton, stickLeftButton};
  Setting::loadMoveSettingType();
  const int mode = Setting::moveSettingType;
  // A stored mode outside 0 to 4 highlights no button instead of reading past the array.
  if (mode >= 0 && mode < std::ssize(byMode)) byMode[mode]->get<Image>()->color = {0, 1, 1, 1};
  after(this, 0.15, AudioScript::startSE_Attack1);
}

void SousaModePopupScript::selectMode(int mode) {
  // Stored before "initJujiKey" is called, so that the controls are set up from the new mode.
  Setting::saveMoveSettingType(mode);
  // Only the controls of the old mode need exist, so each name is looked up and skipped if absent.
  for (const char* name : {"JoystickRightCanvas", "JoystickLeftCanvas", "KeyButtons"})
    if (const auto controls = World::find(name)) controls->destroy();
  if (const auto player = World::find("Player"))
    for (const auto& component : std::vector(player->components())) component->call("initJujiKey");
  object().destroy();  // also ends the event that opened it
  AudioScript::startSE_Select1();
}

namespace {

void drawCrossKeys(look::Parent parent, Vec2 at) {
  // Distance of each arrow from the middle of the cross; y grows upwards.
  constexpr float reach = 42;
  look::icon(parent, "Up", at + Vec2{0, reach}, "arrow-up");
  look::icon(parent, "Right", at + Vec2{reach, 0}, "arrow-right");
  look::icon(parent, "Down", at + Vec2{0, -reach}, "arrow-down");
  look::icon(parent, "Left", at + Vec2{-reach, 0}, "arrow-left");
}

void drawStick(look::Parent parent, Vec2 at) {
  look::picture(parent, "Base", {at.x, at.y, 130, 130}, "Disc/39");
  // Drawn 14 units off the middle to both sides, so the stick looks pushed to the upper right.
  look::picture(parent, "Knob", {at.x + 14, at.y + 14, 70, 70}, "Disc/21");
}

/// A button with a picture of where the control will be; `side` is -1 for the left and 1 for the right.
Ref<Button> addChoice(look::Parent window, const char* name, float side, float y, const char* words,
                      void (*drawControl)(look::Parent, Vec2)) {
  // Positions are middles: 376 wide at 196, a right button spans 8 to 384, which leaves a gap of
  // 16 to its left twin. The swipe button's width of 768 matches both columns together.
  const auto button = look::button(window, name, {side * 196, y, 376, 330}, words);
  const auto label = button->object().child("Text");
  label->setPosition({0, -112});
  label->setSize({340, 60});
  const auto preview = look::creatureCard(button, "Preview", {0, 40, 330, 200}, "", ELE_PLANT);
  // The figure stands towards the window's middle and the control towards the outer edge: for the
  // left side they are at 70 and -84.
  look::picture(preview, "Player", {side * -70, 10, 130, 130}, "AA/タビー");
  drawControl(preview, {side * 84, -18});
  return button;
}

const DefineTemplate popup("FieldEvent/SousaModePopup", [](GameObject& root) {
  const auto script = root.add<SousaModePopupScript>();
  const auto window = look::popup(root, "SousaModeWindow", {0, 0, 840, 1080}, "操作モード");
  // Closing this way stores nothing and leaves the field's controls as they are.
  screens::onTap(look::closeButton(window), [popup = Ref(root)] {
    AudioScript::startSE_Modoru1();
    popup->destroy();
  });
  look::text(window, "Hint", {0, 440, 760, 90}, "歩きかたを選んでね\nあとから設定でも変えられるよ", look::Type::Body,
             Align::Center);
  // The fields are kept because `started` needs the buttons for the highlight.
  script->jujiLeftButton = addChoice(window, "JujiLeftButton", -1, 210, "十字キー（左側）", drawCrossKeys);
  script->jujiRightButton = addChoice(window, "JujiRightButton", 1, 210, "十字キー（右側）", drawCrossKeys);
  script->stickLeftButton = addChoice(window, "StickLeftButton", -1, -136, "スティック（左側）", drawStick);
  script->stickRightButton = addChoice(window, "StickRightButton", 1, -136, "スティック（右側）", drawStick);
  script->slideButton = look::button(window, "SlideButton", {0, -410, 768, 130}, "スワイプ（非推奨）");

  const auto bind = [script](const Ref<Button>& button, int mode) {
    // Captures by value, since `bind` and its arguments are gone when the button is tapped.
    button->listen([script, mode] { script->selectMode(mode); });
  };
  bind(script->slideButton, Setting::MOVE_SETTING_TYPE_SWIPE);
  bind(script->jujiRightButton, Setting::MOVE_SETTING_TYPE_JUJI_RIGHT);
  bind(script->jujiLeftButton, Setting::MOVE_SETTING_TYPE_JUJI_LEFT);
  bind(script->stickRightButton, Setting::MOVE_SETTING_TYPE_STICK_RIGHT);
  bind(script->stickLeftButton, Setting::MOVE_SETTING_TYPE_STICK_LEFT);
});

}  // namespace
