/*
 * Builds the message window and lets three keys tap it. The template at the end puts the script on
 * the root and fills its references, and two helpers add the portrait and the choices through the
 * same script. While the window exists the on-screen controls are made transparent. The script
 * holds the parts but decides nothing about the talk itself.
 */
#include "events/FieldMessageScript.h"

#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "core/look/NeedsReading.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Region.h"

/// The stick or pad would look out from behind the window.
static void showControls(bool isShown) {
  for (const char* name : {"JoystickRightCanvas", "JoystickLeftCanvas", "KeyButtons"})
    if (const auto controls = World::find(name)) {
      // A tint from an earlier window is used again, so a control doesn't gain another one with
      // each talk.
      const auto tint = controls->get<Tint>() ? controls->get<Tint>() : controls->add<Tint>();
      tint->color.a = isShown ? 1 : 0;
    }
}

void FieldMessageScript::created() { showControls(false); }

// The next window may already be up when this one goes; the controls then stay hidden.
void FieldMessageScript::destroyed() { showControls(!World::find("FieldMessage")); }

void FieldMessageScript::frame() {
  const bool isPressed = Input::isPressed("space") || Input::isPressed("return") || Input::isPressed("z");
  // A key goes through the same click as a tap, and counts only while a pointer could reach the
  // button.
  if (isPressed && Pointers::isReachable(*MessageFrameButton)) MessageFrameButton->click();
}

namespace {

constexpr float width = 880, height = 330;

/// Stands on the window's upper edge, so that the text has the whole width.
void addPortrait(FieldMessageScript& fms, look::Parent window) {
  // The centre is at y = 165 + 90 = 255, so the frame's lower edge, at 145, laps 20 over the
  // window's upper edge at 165.
  const auto frame = look::group(window, "MessageCharaImgFrame", {-width / 2 + 130, height / 2 + 90, 200, 220});
  const auto sign = look::plate(frame, "NamePlate", {270, -90, 380, 76}, look::Skin::Sign);
  fms.MessageCharaName = look::text(sign, "MessageCharaName", {10, 0, 310, 60}, "", look::Type::Heading, Align::Center);
  fms.MessageCharaName->color = palette::butter;
  look::plate(frame, "Ground", {0, 0, 200, 220}, look::Skin::Parchment);
  fms.MessageCharaImg = look::picture(frame, "MessageCharaImg", {0, 0, 160, 170}, "");
  fms.MessageCharaImgFrame = frame;
}

void addChoices(FieldMessageScript& fms, look::Parent window) {
  constexpr int count = 4;
  constexpr float row = 110, gap = 10, all = count * (row + gap);
  // Four rows of 110 + 10 make 480. With its centre at 165 + 60 + 240 = 465 the column ends at
  // 225, which is 60 above the window.
  fms.SelectEventOnner = look::column(window, "SelectEventOnner", {130, height / 2 + 60 + all / 2, 600, all}, gap);
  fms.SelectEventOnner->add<look::NeedsReading>();
  const auto stack = fms.SelectEventOnner->get<Stack>();
  stack->fits = false;
  stack->along = Stack::Side::End;
  // The names count from 1 and the vectors from 0: "SelectEventButton1" is at index 0. Button and
  // text are pushed together, so one index means the same choice in both vectors.
  for (int i = 1; i <= count; i++) {
    const auto button = look::button(fms.SelectEventOnner, fmt::format("SelectEventButton{}", i), {0, 0, 600, row}, "");
    fms.SelectEventButtons.push_back(button);
    fms.SelectEventButtonTexts.push_back(button->object().child("Text")->get<Text>());
  }
  fms.SelectEventOnner->setActive(false);
}

const DefineTemplate messageWindow("FieldEvent/FieldMessage", [](GameObject& root) {
  root.setSize(canvas::size());
  const auto fms = root.add<FieldMessageScript>();
  // With no margins it covers the root, which has the size of the canvas.
  fms->MessageFrame = look::anchored(root, "MessageFrame", 0, 0, 0, 0);
  fms->MessageFrameButton = fms->MessageFrame->add<Button>();

  const auto place = look::group(fms->MessageFrame, "Place", {0, 0, width, height});
  const auto anchor = place->add<Anchor>();
  anchor->bottom = 20;
  anchor->arrange();
  const auto window = look::plate(place, "Window", {0, 0, width, height}, look::Skin::Window);
  fms->MessageText = look::text(window, "MessageText", {0, -10, width - 80, height - 100}, "");
  fms->MessageText->rise = Rise::Top;
  fms->MessageText->lineSpacing = 1.1f;
  fms->OkuriYajirushiBox =
      look::icon(window, "OkuriYajirushiBox", {width / 2 - 54, -height / 2 + 46}, "next")->object();
  fms->OkuriYajirushiBox->add<look::Bobs>();
  addPortrait(*fms, window);
  addChoices(*fms, window);
});

}  // namespace
