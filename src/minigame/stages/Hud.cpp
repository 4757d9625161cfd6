/*
 * Builds the screen layer of a stage and turns touches and keys into the ship's movement. addHud
 * makes the canvas, then the status strip, then the controls, and hands back just the boss
 * readouts, which start out hidden. A pad over the whole area gathers finger movement between
 * ticks; on a tick it passes the sum to the control as two distances and a direction, then holds
 * the ship inside the airspace. The bomb button and the space key end in the same script.
 * showBanner looks up the "Hud" object by name, so it needs addHud to have run first.
 */
#include "minigame/stages/Hud.h"

#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"
#include "minigame/TaviShotControl.h"
#include "minigame/TaviShotEnemyScript.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Parts.h"

namespace shooter {
namespace {

/// Steers by a drag anywhere on the screen, or by the arrow keys; the space key sets off a bomb.
class SteeringPad : public TouchTarget {
public:
  // Neither reference is checked before use in tick, so addControls has to fill in both.
  Ref<TaviShotControl> control;
  Ref<TaviShotBombButtonScript> bombButton;

  bool wantsDrag(Vec2) const override { return true; }
  bool catches(const Finger&) override { return true; }
  // Several moves may arrive between two ticks, so they are summed here and spent at once in tick.
  void dragged(const Finger& finger) override { dragged_ += finger.moved; }

  void tick() override {
    // Emptied before the early return below. Otherwise a drag made while time is stopped would
    // pile up and throw the ship across the screen when time goes on.
    const Vec2 drag = std::exchange(dragged_, {});
    const auto ship = TaviShotPlayerScript::find();
    if (!ship || ship->timeStopFlg) return;
    // Finger and keys add up, so both can steer in the same tick. Held keys count again in each
    // tick, a drag just once.
    steer(drag * dragGain + Vec2{axis("left", "right"), axis("down", "up")} * keyDistance);
    // Read after steering, so that the clamp below works on the place the ship was moved to.
    const Vec3 place = ship->object().position();
    ship->object().setPosition(
        {std::clamp(place.x, airspace.left, airspace.right), std::clamp(place.y, airspace.bottom, airspace.top)});
    // Reached only with a ship present and time running, so the key does nothing otherwise.
    if (Input::isPressed("space")) bombButton->pushBombButton();
  }

private:
  /// At the first speed level the ship moves a fifth farther than the finger.
  static constexpr float dragGain = 1.5f, keyDistance = 11;

  // Gives -1, 0 or 1; with both keys held the two cancel out to 0.
  static float axis(const char* less, const char* more) { return float(Input::isDown(more) - Input::isDown(less)); }

  // Splits the way into lengths and a direction. The control takes the lengths from its two
  // distance fields, so they are set before the hook is called.
  void steer(Vec2 way) {
    using C = ControlBase2;
    // The first index is left, none, right and the second is down, none, up. A way of {-3, 0}
    // picks hooks[0][1], which is moveDirectLeft. Keep this order in step with side().
    static constexpr void (C::* hooks[3][3])() = {
        {&C::moveDirectLeftAndDown, &C::moveDirectLeft, &C::moveDirectLeftAndUp},
        {&C::moveDirectDown, &C::moveDirectNone, &C::moveDirectUp},
        {&C::moveDirectRightAndDown, &C::moveDirectRight, &C::moveDirectRightAndUp}};
    // Maps a negative value to 0, zero to 1 and a positive one to 2. With no input both indices
    // are 1, so moveDirectNone is still called in that tick.
    const auto side = [](float value) { return 1 + (value > 0) - (value < 0); };
    control->moveXDistance = std::abs(way.x);
    control->moveYDistance = std::abs(way.y);
    ((*control).*hooks[side(way.x)][side(way.y)])();
  }

  Vec2 dragged_;
};

/// Draws its groove too, so that both come and go together.
class BossBar : public Image {
public:
  // The bar takes the object's present width, while the groove keeps the full bossBarWidth from
  // the same left edge, so the lost part shows as night. The order matters, as each fill covers
  // the middle of the one before: 7 out and 4 out leave a rim of 3 in ink and 4 in cloud.
  void draw(Painter& painter) override {
    const Rect bar = Rect::around({}, object().size());
    const Rect groove{bar.left, bar.bottom, bar.left + TaviShotEnemyScript::bossBarWidth, bar.top};
    painter.fill(groove.inset(-7), palette::ink);
    painter.fill(groove.inset(-4), palette::cloud);
    painter.fill(groove, palette::night);
    painter.gradient(bar, palette::peach, palette::blood);
  }
};

// Starts empty; the caller sets the text or keeps the reference to do so later.
Ref<Text> readout(look::Parent parent, const char* name, look::Area area, Color color, Align align = Align::Left) {
  const auto text = look::text(parent, name, area, "", look::Type::Body, align);
  text->color = color;
  text->outline = 3;
  text->outlineColor = palette::ink;
  return text;
}

/// A strip along the top or the foot of the screen.
Ref<GameObject> edge(look::Parent parent, const char* name, float top, float bottom, float height) {
  // The strip gets its height only after it is anchored, so it is arranged once more to settle
  // with the new size.
  const auto strip = look::anchored(parent, name, 0, top, 0, bottom);
  strip->setSize({canvas::width, height});
  strip->get<Anchor>()->arrange();
  return strip;
}

// The boss readouts are children of the strip but sit below it: the strip is 120 high, so its foot
// is at -60, and they are at -88 and -130.
Hud addStatus(look::Parent parent) {
  const auto top = edge(parent, "Status", 0, Anchor::loose, 120);
  top->add<Image>()->color = palette::ink.withAlpha(0.7f);
  look::icon(top, "Heart", {-410, 28}, "heart");
  readout(top, "HPNumText", {-345, 28, 60, 50}, palette::paper, Align::Right);
  const auto hp = readout(top, "HPText", {-115, 28, 380, 50}, palette::lime);
  hp->wraps = false;
  readout(top, "ScoreText", {200, 28, 260, 50}, palette::paper, Align::Right);
  readout(top, "PowerText", {-310, -28, 240, 50}, palette::peach);
  readout(top, "BombText", {-50, -28, 260, 50}, palette::butter);
  readout(top, "TimeText", {225, -28, 210, 50}, palette::cloud, Align::Right);

  Hud hud{.bossLabel = readout(top, "BossHPLabel", {-75, -130, 500, 50}, palette::paper),
          .bossHp = readout(top, "BossHPText", {255, -130, 140, 50}, palette::paper, Align::Right),
          .bossBar = look::group(top, "BossHPBar", {0, -88, TaviShotEnemyScript::bossBarWidth, 18})->add<BossBar>()};
  // Hidden until the holder of the Hud enables them; the three are separate objects and have to be
  // switched one by one.
  hud.bossLabel->setEnabled(false);
  hud.bossHp->setEnabled(false);
  hud.bossBar->setEnabled(false);
  return hud;
}

// Fills in the pad's two references and the control's spdText, so the control must already exist.
void addControls(look::Parent parent, TaviShotControl& control) {
  const auto pad = look::anchored(parent, "SteeringPad", 0, 0, 0, 0)->add<SteeringPad>();
  pad->control = control;

  const auto foot = edge(parent, "Controls", Anchor::loose, 0, 140);
  const auto button = [&](const char* name, float x, const char* icon, void (TaviShotControl::*push)()) {
    look::padButton(foot, name, {x, 0}, icon, 100)->listen(&control, push);
  };
  button("SpeedMinusButton", -380, "minus", &TaviShotControl::pushSpeedMinusButton);
  button("SpeedPlusButton", -170, "plus", &TaviShotControl::pushSpeedPlusButton);
  readout(foot, "SpeedLabel", {-275, 22, 100, 36}, palette::cloud, Align::Center)->text = "SPEED";
  // Centred between the minus and plus buttons: (-380 - 170) / 2 = -275.
  control.spdText = readout(foot, "SpeedText", {-275, -18, 100, 50}, palette::paper, Align::Center);

  // Far from the thumbs, and where the ship doesn't go.
  const auto top = edge(parent, "TopControls", 0, Anchor::loose, 120);
  const auto giveUp = look::padButton(top, "JibakuButton", {392, 14}, "flag", 80);
  giveUp->listen(&control, &TaviShotControl::pushJibakuButton);
  readout(giveUp, "Text", {0, -52, 100, 32}, palette::cloud, Align::Center)->text = "自爆";

  const auto bomb = look::padButton(foot, "BombButton", {345, 45}, "star", 180);
  // Moved up to leave room for the label in the lower part of the button.
  bomb->object().child("Icon")->setPosition({0, 18});
  readout(bomb, "Text", {0, -42, 130, 40}, palette::butter, Align::Center)->text = "BOMB";
  // Lives on the button's own object and is shared with the pad, so touch and space key run the
  // same code.
  pad->bombButton = bomb->object().add<TaviShotBombButtonScript>();
  // At the press: a bomb can't wait for the finger to lift.
  bomb->onDown.listen(pad->bombButton, [script = pad->bombButton] { script->pushBombButton(); });
}

}  // namespace

// The canvas gets its size before anything is anchored to it, because the layers inside stretch to
// its edges.
Hud addHud(TaviShotControl& control) {
  const auto canvas = GameObject::make("Canvas");
  canvas->add<Canvas>();
  canvas->setSize(canvas::size());
  // showBanner finds this object by its name, so the two strings must stay the same.
  const auto under = look::anchored(canvas, "Hud", 0, 0, 0, 0);
  const Hud hud = addStatus(under);
  addControls(under, control);
  look::anchored(canvas, "Boad", 0, 0, 0, 0);
  look::anchored(canvas, "StrongBoad", 0, 0, 0, 0);
  return hud;
}

void showBanner(const std::string& heading, const std::string& line, Color color) {
  const auto band = look::group(World::find("Hud"), "Banner", {0, 160, canvas::width, 170});
  band->add<Image>()->color = palette::ink.withAlpha(0.65f);
  // The band is 170 high, so 85 up and down puts a rule on each of its long edges.
  for (const float y : {-85.f, 85.f}) look::group(band, "Rule", {0, y, canvas::width, 6})->add<Image>()->color = color;
  look::text(band, "Heading", {0, 30, 800, 80}, heading, look::Type::Title, Align::Center)->color = color;
  readout(band, "Line", {0, -42, 840, 50}, palette::paper, Align::Center)->text = line;
  const auto slides = band->add<look::Slides>();
  // A full screen width to the side, so the band begins just out of sight.
  slides->from = {canvas::width, 0};
  slides->stays = 2.2f;
}

}  // namespace shooter
