/*
 * Fills three gallery pages with demos: each demo function builds one small scene under the stage
 * it is given, and the page functions at the end list them with a name, a replay time and the
 * function for showDemos. A stage empties itself and calls its function again when the time is up,
 * so a demo builds its scene anew and keeps nothing between runs. The screen effects of the pass
 * page sit on a camera outside the stages, so a replay leaves them alone, and the tabs choose
 * which one is on.
 */
#include "core/CommonFunc.h"
#include "core/behaviours/ControlBase.h"
#include "core/behaviours/ControlBase2.h"
#include "core/behaviours/InputScripts.h"
#include "core/behaviours/LifetimeScripts.h"
#include "core/behaviours/ScaleScripts.h"
#include "core/behaviours/ScreenEffects.h"
#include "core/look/Look.h"
#include "core/look/Motion.h"
#include "engine/draw/Animator.h"
#include "gallery/GalleryBehaviours.h"
#include "gallery/GalleryStage.h"

// Demos of the lifetime, input and screen-effect behaviours.

namespace gallery {
namespace {

using namespace look;

// Coming and going

void destoryTimeLimit(Parent stage) { walker(stage, {})->object().add<DestoryTimeLimit>()->time = 90; }

// Only the right walker carries the script; the left one is there to compare.
void destroyScript(Parent stage) {
  walker(stage, {-70, 0});
  walker(stage, {70, 0})->object().add<DestroyScript>()->androidDestroy = true;
}

void destroyTarget(Parent stage) {
  const auto bomb = group(stage, "Clock", {-80, 0})->add<Animator>();
  look::icon(bomb, "Picture", {}, "clock", 1.5f);
  // The clock turns once in 1.5 s and the clip then calls destroyTarget by name. The stage is
  // rebuilt after 2.5 s, which leaves one second to see the result.
  bomb->add("tick", Clip(2).turn("", {{0, 0}, {1.5f, -360}}).call(1.5f, "destroyTarget"));
  bomb->object().add<DestroyTargetScript>()->target = walker(stage, {80, 0})->object();
}

void itemExists(Parent stage) {
  const auto gift = look::icon(stage, "Gift", {}, "gift", 2);
  gift->object().add<Bobs>();
  const auto check = group(stage, "Check", {})->add<ItemExistsDestroy>();
  check->target = gift->object();
  check->itemClassName = "Item00001";
}

void onEnable(Parent stage) {
  group(stage, "EffectBox", {});
  const auto place = sprite(stage, {}, figure);
  const auto effects = place->object().add<OnEnableInstancePrefabScript>();
  effects->createPosition = look::group(stage, "Place", {0, 70});
  effects->prefab = Templates::example("TouchAnime/TouchStar");
  effects->createStartWaits = {5, 15, 25};
}

void childrenActivity(Parent stage) {
  const auto parts = group(stage, "Parts", {})->add<ChildrenActivityScript>();
  for (const float x : {-110.0f, 0.0f, 110.0f}) look::icon(parts, "Heart", {x, 0}, "heart", 1.5f);
  parts->activityBufTime = 60;
  parts->endActivityFlg = true;
}

/// Shows one of the templates after the other.
class Showcase : public Component {
public:
  void frame() override {
    // Counts the frames of the whole game, not those since the start, so the first template
    // appears at the next multiple of 15 and not at once.
    if (Time::frame() % 15) return;
    if (shown_) shown_->destroy();
    const auto& all = get<PrefabsScript>()->prefabs;
    // The counter only grows and the remainder wraps it: with two templates the order is 0, 1, 0,
    // 1. The list must not be empty, as a remainder by zero is undefined.
    shown_ = CommonFunc::createGameObject(object(), all[next_++ % all.size()]);
  }

private:
  Ref<GameObject> shown_;
  size_t next_ = 0;
};

void prefabs(Parent stage) {
  const auto shelf = group(stage, "Shelf", {})->add<PrefabsScript>();
  for (const char* path : {"TouchAnime/TouchCircle", "TouchAnime/TouchStar"})
    shelf->prefabs.push_back(Templates::example(path));
  // Showcase looks for PrefabsScript with its own get, so both must sit on the same object.
  shelf->object().add<Showcase>();
}

// Fingers

/// Moves in the direction of a flick and names the gesture.
class FlickedFigure : public ControlBase {
public:
  Ref<Text> words;
  // The class never reads the finger itself: control() of the base does the work, and the
  // overrides below only answer it with a word and a step.
  void frame() override { control(); }
  void tap() override { words->text = "tap"; }
  void relese() override { words->text = "relese"; }
  void flickUp() override { go({0, -1}, "flickUp"); }
  void flickDown() override { go({0, 1}, "flickDown"); }
  void flickLeft() override { go({-1, 0}, "flickLeft"); }
  void flickRight() override { go({1, 0}, "flickRight"); }

private:
  // Moves 4 units a call and holds the figure inside the stage: from x = 148 a step to the right
  // aims at 152 and ends at 150. The name is written even when the edge stops the figure.
  void go(Vec2 way, const char* name) {
    const Vec2 at = object().position().xy() + way * 4;
    object().setPosition(Vec2{std::clamp(at.x, -150.0f, 150.0f), std::clamp(at.y, -40.0f, 60.0f)});
    words->text = name;
  }
};

/// Follows a dragging finger.
class DraggedFigure : public ControlBase2 {
public:
  void frame() override {
    // Without a finger neither control() nor the step below runs, so a direction left from the
    // last drag can't push the figure on.
    if (Input::touches().empty()) return;
    control();
    // Reads 0 as standing still, 1 as forwards and every other value as backwards. Both axes step
    // by 4 on their own, so a diagonal drag covers about 5.7 units a frame.
    const auto sign = [](int direct) { return direct == 0 ? 0.0f : direct == 1 ? 1.0f : -1.0f; };
    const Vec2 at = object().position().xy() + Vec2{sign(moveDirectX), sign(moveDirectY)} * 4;
    object().setPosition(Vec2{std::clamp(at.x, -150.0f, 150.0f), std::clamp(at.y, -60.0f, 60.0f)});
  }
};

void controlBase(Parent stage) {
  const auto words = text(stage, "Words", {0, -80, 360, 40}, "はじいてね", Type::Small, Align::Center);
  // The words must be set here, since tap, relese and go write to them without a check.
  walker(stage, {})->object().add<FlickedFigure>()->words = words;
}

void controlBase2(Parent stage) { walker(stage, {})->object().add<DraggedFigure>(); }

void touchEffect(Parent stage) {
  for (const auto& [path, x] : {std::pair("TouchAnime/TouchCircle", -80.0f), std::pair("TouchAnime/TouchStar", 80.0f)})
    Templates::create(path, stage.object)->setPosition({x, 0});
}

void waitTime(Parent stage) {
  group(stage, "Timer", {})->add<WaitTimeScript>();
  look::icon(stage, "Clock", {0, 60}, "clock")->object().add<Bobs>();
  button(stage, "Wait", {0, -30, 340, 100}, "1秒さわれない")->listen([] {
    WaitTimeScript::noClick();
    WaitTimeScript::noClick(60);
  });
}

void keyboard(Parent stage) {
  const auto field = input(stage, "Field", {-50, 0, 250, 100}, "なまえ", 10);
  // The key is a child of the field, so its x counts from the field's centre: -50 + 185 = 135 on
  // the stage. It spans 85 to 185, 10 units right of the field's edge at 75.
  const auto key = plate(field, "KeyboardButton", {185, 0, 100, 100}, Skin::Primary);
  key->object().add<InputFieldKeyboardButton>();
  look::icon(key, "Pencil", {}, "pencil")->object().add<Bobs>();
}

void dropdownScroll(Parent stage) {
  std::vector<std::string> floors;
  for (int i = 1; i <= 30; i++) floors.push_back(fmt::format("{}階", i));
  const auto field = dropdown(stage, "Floors", {0, -20, 340, 100}, floors, 19);
  field->list->add<DropdownScrollTemplate>();
  look::icon(stage, "Down", {0, 70}, "arrow-down")->object().add<Bobs>();
}

// The whole picture

/// The camera whose picture is changed, as on a field.
class PassCamera : public Component {
public:
  // The index is the position of the tab. At most one effect is on; 3, the last tab, matches none
  // of them and so turns all three off.
  void choose(int index) {
    get<CRTScript>()->setEnabled(index == 0);
    get<PostEffect>()->setEnabled(index == 1);
    get<RerenderEffect>()->setEnabled(index == 2);
  }
  void frame() override {
    // Copied each frame, so the static flag follows the tabs without choose() having to know about
    // it.
    PostEffect::isOnInField = get<PostEffect>()->isEnabled();
    // The fade swings between 0 and 0.6 around 0.3, once for every 3.14 that Time::now() advances.
    for (const auto& pass : object().getAll<ScreenPass>())
      pass->setValue("fade", 0.3f + 0.3f * std::sin(float(Time::now()) * 2));
  }
  // The flag is static and outlives the camera; without this it could stay true after the page has
  // closed.
  void destroyed() override { PostEffect::isOnInField = false; }
};

// Needs no effect of its own: the CRTScript sits on the page's camera, and the walker only gives
// it something moving to change.
void crt(Parent stage) { walker(stage, {}); }

void crtRandomizer(Parent stage) {
  const auto noise = look::bar(stage, "Noise", {0, 0, 320, 30}, Gauge::Exp, 0);
  eachFrame(noise, [noise] {
    // Looks the script up anew each frame, because it belongs to the page and not to this stage.
    // When none is found, the bar keeps its last value.
    if (const auto script = World::any<CRTScript>()) noise->setValue(script->sinNoiseScale);
  });
}

void postEffect(Parent stage) {
  for (const int hue : {0, 1, 2}) {
    const auto star = look::icon(stage, "Star", {float(hue - 1) * 110, 0}, "star", 1.5f);
    star->color = hue == 0 ? palette::coral : hue == 1 ? palette::lime : palette::sky;
    star->object().add<Bobs>();
  }
}

void rerender(Parent stage) {
  const auto turn = sprite(stage, {}, "Icon/gear", 110)->object().add<RotateScript>();
  turn->loopFlg = true;
  turn->rotateSpdZ = 3;
}

void onlyActive(Parent stage) {
  const auto script = group(stage, "Script", {})->add<PostEffectOnlyActiveScript>();
  // Both icons stand on the same spot, and the script gets one as its target for on and the other
  // as its target for off.
  const auto lock = look::icon(stage, "Lock", {}, "lock", 2), open = look::icon(stage, "Unlock", {}, "unlock", 2);
  lock->object().add<Bobs>();
  open->object().add<Bobs>();
  script->activeOnTarget = {open->object()};
  script->activeOffTarget = {lock->object()};
}

void cameraScale(Parent stage) {
  const auto camera = group(stage, "Camera", {})->add<Camera>();
  camera->order = -10;
  camera->orthographic = true;
  camera->height = 100;
  camera->object().add<CameraScaleScript>();
  look::icon(stage, "Search", {0, 40}, "search", 1.5f)->object().add<Bobs>();
  const auto words = text(stage, "Height", {0, -40, 340, 50}, "-", Type::Number, Align::Center);
  // The 100 in the words is plain text, not read from the camera: change it together with the
  // height set above.
  eachFrame(words, [words, camera] { words->text = fmt::format("100 → {:.0f}", camera->height); });
}

}  // namespace

void lifePage(Parent page) {
  // The number is the seconds until a stage is rebuilt. Demos that are soon over get 2 or 2.5 s;
  // the others can stand for a minute.
  static constexpr Demo demos[] = {{"DestoryTimeLimit", 2.5f, destoryTimeLimit},
                                   {"DestroyScript", 60, destroyScript},
                                   {"DestroyTargetScript", 2.5f, destroyTarget},
                                   {"ItemExistsDestroy", 60, itemExists},
                                   {"OnEnableInstancePrefabScript", 2, onEnable},
                                   {"ChildrenActivityScript", 2.5f, childrenActivity},
                                   {"PrefabsScript", 60, prefabs}};
  showDemos(page, demos);
}

void touchPage(Parent page) {
  // An hour keeps a stage from being rebuilt under the player's finger. Only the touch effects,
  // which need no finger here, start again every 0.6 s.
  static constexpr Demo demos[] = {
      {"ControlBase", 3600, controlBase},           {"ControlBase2", 3600, controlBase2},
      {"TouchEffectScript", 0.6f, touchEffect},     {"WaitTimeScript", 3600, waitTime},
      {"InputFieldKeyboardButton", 3600, keyboard}, {"DropdownScrollTemplate", 3600, dropdownScroll}};
  showDemos(page, demos);
}

void passPage(Parent page) {
  const auto [head, middle] = strips(page, {100, 0});
  const auto camera = group(page, "PassCamera", {})->add<PassCamera>();
  const auto view = camera->object().add<Camera>();
  view->order = 100;
  view->orthographic = true;
  const auto television = camera->object().add<CRTScript>();
  camera->object().add<PostEffect>();
  camera->object().add<RerenderEffect>();
  group(page, "Randomizer", {})->add<CRTRandomizer>()->crt = television;
  // Must follow the three effects above, since choose() uses each of them without a check. It also
  // makes the picture agree with the first tab from the start.
  camera->choose(0);
  // The order of the labels is the index that PassCamera::choose expects; reorder both together.
  tabs(head, "Passes", {0, 0, 860, 100}, {"CRT", "PostEffect", "Rerender", "なし"})
      ->onChosen.listen(camera, [camera](int index) { camera->choose(index); });

  static constexpr Demo demos[] = {{"CRTScript", 3600, crt},
                                   {"CRTRandomizer", 3600, crtRandomizer},
                                   {"PostEffect", 3600, postEffect},
                                   {"RerenderEffect", 3600, rerender},
                                   {"PostEffectOnlyActiveScript", 3600, onlyActive},
                                   {"CameraScaleScript", 3600, cameraScale}};
  showDemos(middle, demos);
}

}  // namespace gallery
