/*
 * Fills three gallery pages with small stages, each showing a behaviour at work. A page function
 * holds a table of demos, where an entry gives a name, a number and the function that sets the
 * demo up, and hands it to showDemos(). Such a function puts a figure, icon or text under the
 * stage it is given, adds the script and sets its fields; after that the components run by
 * themselves. Trail, Readout, Encore and Recovery are helpers for behaviours that need a repeated
 * call or a view of their numbers.
 */
#include "gallery/GalleryBehaviours.h"

#include "core/CommonFunc.h"
#include "core/behaviours/AnimatorExtension.h"
#include "core/behaviours/ColorScripts.h"
#include "core/behaviours/MoveScripts.h"
#include "core/behaviours/ScaleScripts.h"
#include "core/behaviours/SpriteAnimeScript.h"
#include "core/behaviours/TextWriteScript.h"
#include "core/behaviours/TimerScript.h"
#include "core/behaviours/Zanzou.h"
#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "gallery/GalleryStage.h"

// Demos of the movement, colour, size and text behaviours.

namespace gallery {
namespace {

using namespace look;

// Moving

void moveStart(Parent stage) {
  const auto move = walker(stage, {})->object().add<MoveStartScript>();
  move->right = true;
  move->startX = -150, move->endX = 150, move->spdX = 2;
}

void move(Parent stage) {
  const auto moves = walker(stage, {-150, -40})->object().add<MoveScript>();
  // The second and third entries last equally long and have opposite values, so the rise and the
  // fall cancel and the walker ends at the height where it began.
  moves->MoveList = {{.frameTime = 70, .MoveValue = {4, 0}},
                     {.frameTimeStartBuf = 20, .frameTime = 10, .MoveValue = {0, 6}},
                     {.frameTimeStartBuf = 32, .frameTime = 10, .MoveValue = {0, -6}}};
}

void loopMove(Parent stage) {
  for (const float x : {-300.0f, -100.0f, 100.0f}) {
    const auto drift = sprite(stage, {x, 0}, "Icon/star", 70)->object().add<LoopMoveScript>();
    drift->moveXSpd = 1, drift->moveXVal = 99;
  }
}

void popJump(Parent stage) {
  const auto jump = sprite(stage, {-100, -40}, figure)->object().add<PopJumpScript>();
  jump->popUpTime = 30;
  jump->popX = 1.5f, jump->popY = 3;
}

void positionTarget(Parent stage) {
  const auto leader = walker(stage, {-150, -30});
  const auto way = leader->object().add<MoveStartScript>();
  way->right = true;
  way->startX = -150, way->endX = 150, way->spdX = 2;
  const auto heart = sprite(stage, {0, 50}, "Icon/heart", 50)->object().add<PositionTargetScript>();
  heart->target = leader->object();
  // With y and z locked the heart follows in x alone and keeps its own height of 50.
  heart->yLock = heart->zLock = true;
}

/// Leaves after-images, which it brings onto the stage.
class Trail : public Component {
public:
  void frame() override {
    // Lets one frame in three through, so the images stay apart.
    if (Time::frame() % 3) return;
    CommonFunc::Zanzou(*get<SpriteRenderer>(), 0.6f, 0.5f, 0.8f, 1, object(), 0.05f);
    // The new image is looked up by name and taken to be the last in the list, which relies on
    // findAll() listing the oldest first. It goes to the runner's parent, since a child of the
    // runner would be carried along, and to index 0, ahead of the runner among the children.
    const auto images = World::findAll("Zanzou");
    images.back()->setParent(object().parent(), true);
    images.back()->setSiblingIndex(0);
  }
};

void zanzou(Parent stage) {
  const auto runner = walker(stage, {});
  runner->object().add<Trail>();
  const auto way = runner->object().add<MoveStartScript>();
  way->right = true;
  way->startX = -160, way->endX = 160, way->spdX = 4;
}

void rotate(Parent stage) {
  const auto turn = sprite(stage, {}, "Icon/gear", 110)->object().add<RotateScript>();
  turn->loopFlg = true;
  turn->rotateSpdZ = 3;
}

void scaleStart(Parent stage) {
  // The script sits on the group, and the picture grows with its parent.
  const auto opening = group(stage, "Opening", {})->add<ScaleStartScript>();
  look::picture(opening, "Picture", {0, 0, 130, 130}, "Icon/star");
  opening->endScaleX = opening->endScaleY = opening->endScaleZ = 1;
  opening->xSpd = opening->ySpd = opening->zSpd = 0.02f;
}

// Pictures and colours

void spriteAnime(Parent stage) { walker(stage, {}); }

void tenmetsu(Parent stage) {
  const auto blink = look::picture(stage, "Picture", {0, 0, 110, 110}, "Icon/warning")->object().add<TenmetsuScript>();
  blink->image = blink->get<Image>();
  blink->tenmetsuTime = 24;
}

void alphaMinus(Parent stage) {
  const auto fade = sprite(stage, {}, figure, 110)->object().add<AlphaMinusScript>();
  fade->targetType = AlphaMinusScript::TARGET_TYPE_SPRITE;
  fade->alpha = 1, fade->alphaSpd = 0.015f;
  fade->roop = true;
}

void colorChange(Parent stage) {
  const auto star = sprite(stage, {}, "Icon/star", 110);
  const auto cycle = star->object().add<SpriteRendererColorChangeScript>();
  cycle->colorChangeSr = star;
  // White leaves the star in its own colours. Four colours of 8 frames each make a round of 32.
  cycle->colors = {{255, 255, 255, 255}, {255, 120, 120, 255}, {120, 255, 140, 255}, {120, 170, 255, 255}};
  cycle->colorChangeFrameSpan = 8;
}

void randomColor(Parent stage) {
  for (const float x : {-110.0f, 0.0f, 110.0f}) {
    const auto color = sprite(stage, {x, 0}, "Icon/star", 80)->object().add<RandomColorScript>();
    color->minR = color->minG = color->minB = 90;
  }
}

void sizeDelta(Parent stage) {
  const auto grow = plate(stage, "Growing", {0, 0, 60, 60}, Skin::Primary)->object().add<SizeDeltaChangeScript>();
  grow->expandWidth = grow->expandHeight = true;
  // From 60, the width needs 280 / 3, about 94 steps, and the height 70, so the plate stops
  // growing upwards first.
  grow->widthEnd = 340, grow->widthSpd = 3;
  grow->heightEnd = 130, grow->heightSpd = 1;
}

void scaleChange(Parent stage) {
  const auto fitted = group(stage, "Fitted", {})->add<ScaleChangeScript>();
  look::icon(fitted, "Home", {}, "home", 2)->object().add<Bobs>();
}

/// Shows the numbers of a script as they run.
class Readout : public Component {
public:
  // Has to be set before the first frame(), since calling an empty std::function throws; readout()
  // does so as it adds the component.
  std::function<std::string()> read;
  void frame() override { get<Text>()->text = read(); }
};

void readout(Parent stage, float y, std::function<std::string()> read) {
  text(stage, "Readout", {0, y, 370, 50}, "-", Type::Number, Align::Center)->object().add<Readout>()->read =
      std::move(read);
}

// Texts and times

void textWrite(Parent stage) {
  const auto writer = group(stage, "Writer", {})->add<TextWriteScript>();
  writer->messageText = text(stage, "Message", {0, 10, 360, 100}, "", Type::Body);
  writer->okuriYajirushiBox = look::icon(stage, "Next", {160, -60}, "next")->object();
  writer->okuriYajirushiBox->add<Bobs>();
  writer->randomMessages = {"こんにちは！[改行]いい天気ですね。", "森の奥には[改行]近づかないでね。"};
  writer->randomStartIndexIsRandom = true;
  writer->writeSpd = 6;
}

Ref<Animator> hopper(Parent stage, float x) {
  const auto animator = group(stage, "Hopper", {x, -30})->add<Animator>();
  look::picture(animator, "Picture", {0, 0, 80, 100}, figure);
  // The clip finds the picture by its name and moves it within the group, so each hopper keeps the
  // x it was given. It starts and ends at the same height, so the loop has no jump.
  animator->add("hop", Clip(0.6f).loop().move("Picture", {{0, {0, 0}}, {0.3f, {0, 60}}, {0.6f, {0, 0}}}));
  return animator;
}

/// Plays its state again each time it has ended.
class Encore : public Component {
public:
  void started() override { play(); }
  // Keeps itself going: the end of the hop starts a pause of half a second, and that calls play()
  // again. started() therefore needs to call it just once.
  void play() {
    AnimatorExtension::Play(*get<Animator>(), "hop", 0, 0, {}, [this] { after(this, 0.5, [this] { play(); }); });
  }
};

void animatorExtension(Parent stage) { hopper(stage, 0)->object().add<Encore>(); }

void animationControl(Parent stage) {
  for (int i = 0; i < 3; i++) {
    const auto animator = hopper(stage, float(i - 1) * 110);
    const auto hold = animator->object().add<AnimationControlScript>();
    hold->animtor = animator;
    // Starts staggered by 0, 20 and 40, so the three hop out of step.
    hold->startBuffer = i * 20;
  }
}

void animStart(Parent stage) {
  for (int i = 0; i < 3; i++)
    hopper(stage, float(i - 1) * 110)->object().add<AnimStartTimeBuffer>()->startTimeBuffer = float(i) * 0.5f;
}

void animationCommon(Parent stage) {
  const auto animator = group(stage, "Fleeting", {})->add<Animator>();
  // The clip calls CallDestoryThis by name, so this script must be on the animator's object and
  // the spelling has to match. The call comes at 1.9, shortly before the shrinking ends at 2.
  animator->object().add<AnimationCommonScript>();
  look::picture(animator, "Picture", {0, 0, 110, 110}, "Icon/bell");
  animator->add("leave", Clip(2)
                             .turn("Picture", {{0, 0}, {0.5f, 20}, {1, -20}, {1.5f, 0}})
                             .scale("Picture", {{1.5f, {1, 1, 1}}, {2, {0, 0, 1}}})
                             .call(1.9f, "CallDestoryThis"));
}

void timer(Parent stage) {
  // The clock lives on with the scripts that every scene has.
  if (!World::any<TimerScript>()) Templates::create("CommonScripts");
  look::icon(stage, "Clock", {0, 40}, "clock", 1.5f)->object().add<Bobs>();
  readout(stage, -40, [] {
    // Looked up on each read and tested before use, because the clock may be missing or its time
    // not yet have three parts; a dash stands in.
    const auto clock = World::any<TimerScript>();
    return clock && clock->time.size() == 3 ? fmt::format("{}:{}:{}", clock->time[0], clock->time[1], clock->time[2])
                                            : std::string("-");
  });
}

void timeScale(Parent stage) {
  look::icon(stage, "Play", {0, 40}, "play", 1.5f)->object().add<Bobs>();
  group(stage, "Scale", {})->add<TimeScaleManager>();
  readout(stage, -40, [] {
    const auto scale = World::any<TimeScaleManager>();
    return scale ? fmt::format("{:.0f} fps x{:.2f}", scale->fps, scale->timeScale) : std::string("-");
  });
}

/// The step is asked for again and again.
class Recovery : public Component {
public:
  Ref<Slider> bar;
  void frame() override {
    // Fills in two seconds of real time and starts over from 0 on the frame after. min() stops at
    // exactly 1, so the full bar is shown and statusUpdate() is called once a round.
    filled_ = filled_ >= 1 ? 0 : std::min(filled_ + Time::realDelta() / 2, 1.0f);
    bar->setValue(filled_);
    if (filled_ >= 1) get<StatusUpdateScript>()->statusUpdate();
  }

private:
  float filled_ = 0;
};

void statusUpdate(Parent stage) {
  look::icon(stage, "Heart", {0, 40}, "heart", 1.5f)->object().add<Bobs>();
  const auto step = group(stage, "Step", {})->add<StatusUpdateScript>();
  // Recovery fetches StatusUpdateScript with get(), so both sit on one object; its bar is set
  // before the first frame.
  step->object().add<Recovery>()->bar = look::bar(stage, "Hp", {0, -40, 320, 30}, Gauge::Hp, 0);
}

}  // namespace

void movePage(Parent page) {
  // Static, so the entries outlive this call, whatever showDemos() keeps of them. The same goes
  // for the tables below.
  static constexpr Demo demos[] = {{"MoveStartScript", 3.5f, moveStart},
                                   {"MoveScript", 3.5f, move},
                                   {"LoopMoveScript", 60, loopMove},
                                   {"PopJumpScript", 2.5f, popJump},
                                   {"PositionTargetScript", 3.5f, positionTarget},
                                   {"Zanzou", 2.5f, zanzou},
                                   {"RotateScript", 60, rotate},
                                   {"ScaleStartScript", 2, scaleStart}};
  showDemos(page, demos);
}

void colorPage(Parent page) {
  static constexpr Demo demos[] = {
      {"SpriteAnimeScript", 60, spriteAnime}, {"TenmetsuScript", 60, tenmetsu},
      {"AlphaMinusScript", 60, alphaMinus},   {"SpriteRendererColorChangeScript", 60, colorChange},
      {"RandomColorScript", 1, randomColor},  {"SizeDeltaChangeScript", 3, sizeDelta},
      {"ScaleChangeScript", 60, scaleChange}};
  showDemos(page, demos);
}

void timePage(Parent page) {
  static constexpr Demo demos[] = {{"TextWriteScript", 5, textWrite},
                                   {"AnimatorExtension", 60, animatorExtension},
                                   {"AnimationControlScript", 4, animationControl},
                                   {"AnimStartTimeBuffer", 4, animStart},
                                   {"AnimationCommonScript", 2.5f, animationCommon},
                                   {"TimerScript", 60, timer},
                                   {"TimeScaleManager", 60, timeScale},
                                   {"StatusUpdateScript", 60, statusUpdate}};
  showDemos(page, demos);
}

}  // namespace gallery
