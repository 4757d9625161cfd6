/*
 * Runs small scripts in a world that moves on one step at a time, and checks in which step objects
 * appear, switch or vanish. Most tests hang a script on the same object below a canvas, count
 * steps and then ask the world what is left. A Ref turns false once its object is gone, which is
 * how the end of an object is seen. Settings in static fields are put back at the end of the tests
 * that change them.
 */
#include "core/behaviours/LifetimeScripts.h"

#include <SDL.h>

#include "core/BehaviourTest.h"
#include "core/behaviours/InputScripts.h"
#include "core/behaviours/ScreenEffects.h"
#include "core/behaviours/TouchEffectScript.h"
#include "core/look/Widgets.h"
#include "core/status/Settings.h"
#include "engine/App.h"

namespace {

class LifetimeScriptsTest : public BehaviourTest {
protected:
  LifetimeScriptsTest() {
    takeFingers();
    ground = GameObject::make("Boad");
    ground->add<Canvas>();
    thing = GameObject::make("thing", ground);
  }
  // The finger is lifted and a few frames pass, so that a touch doesn't run on into the next test.
  ~LifetimeScriptsTest() override { finger(SDL_FINGERUP, {}), steps(3); }
  /// From the middle.
  static void finger(Uint32 type, Vec2 at) {
    SDL_Event event{};
    event.type = type;
    // SDL has its origin at the top left and y downwards. {100, 50} becomes about 0.61 and 0.47, a
    // little right of the middle and above it.
    event.tfinger.x = 0.5f + at.x / 900, event.tfinger.y = 0.5f - at.y / 1600;
    App::onEvent.fire(event);
  }
  static void key(SDL_Keycode code) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = code;
    App::onEvent.fire(event);
  }
  Ref<GameObject> ground, thing;
};

// The object outlives ten steps and is gone after the eleventh.
TEST_F(LifetimeScriptsTest, ObjectsEndAfterTheirTicks) {
  CommonFunc::setFPS(60);
  thing->add<DestoryTimeLimit>();
  steps(10);
  EXPECT_TRUE(thing);
  steps(1);
  EXPECT_FALSE(thing);
}

// The hook claims that just Item00001 is owned, so the object of that name goes and the other
// stays. Of the two platform marks, androidDestroy takes effect in this world and iosDestroy does
// not.
TEST_F(LifetimeScriptsTest, ObjectsThatAreNotWantedGo) {
  coreHooks.ownsItem = [](const std::string& name) { return name == "Item00001"; };
  for (const char* name : {"Item00001", "Item00002"})
    author<ItemExistsDestroy>(GameObject::make("check"), [&](auto& c) {
      c.target = GameObject::make(name);
      c.itemClassName = name;
    });
  author<DestroyScript>(thing, [](auto& d) { d.androidDestroy = true; });
  author<DestroyScript>(GameObject::make("other"), [](auto& d) { d.iosDestroy = true; });
  steps(1);
  EXPECT_FALSE(World::find("Item00001"));
  EXPECT_TRUE(World::find("Item00002"));
  EXPECT_FALSE(thing);
  EXPECT_TRUE(World::find("other"));
}

TEST_F(LifetimeScriptsTest, CopiesAppearWheneverTheObjectDoes) {
  GameObject::make("EffectBox");
  const auto example = GameObject::make("spark");
  thing->setPosition({5, 6});
  author<OnEnableInstancePrefabScript>(thing, [&](auto& s) {
    s.createPosition = thing;
    s.prefab = example;
    // One copy comes without a wait and the other two frames later, which gives the counts 1, 1,
    // 2, 2 below.
    s.createStartWaits = {0, 2};
  });
  // The example itself is called "spark" too and is not counted.
  const auto count = [] { return World::findAll("spark").size() - 1; };
  steps(1);
  EXPECT_EQ(each(4, count), (std::vector<size_t>{1, 1, 2, 2}));
  EXPECT_EQ(World::findAll("spark").back()->worldPosition(), Vec3(5, 6));
  thing->setActive(false);
  steps(1);
  EXPECT_EQ(count(), 2u);
  thing->setActive(true);
  // Switching the object on removes the old copies at once, before any step. Then both come again;
  // without the removal there would be four in the end.
  EXPECT_EQ(count(), 0u);
  steps(4);
  EXPECT_EQ(count(), 2u);
}

TEST_F(LifetimeScriptsTest, ChildrenAreSwitchedOnce) {
  const auto child = GameObject::make("child", thing), grandchild = GameObject::make("grandchild", child);
  author<ChildrenActivityScript>(thing, [](auto& c) { c.activityBufTime = 4, c.endActivityFlg = true; });
  steps(2);
  EXPECT_FALSE(child->isActive() || grandchild->isActive());
  steps(1);
  EXPECT_TRUE(child->isActive() && grandchild->isActive());
  // The script has done its work by now. A child that is switched off by hand must stay off.
  child->setActive(false);
  steps(2);
  EXPECT_FALSE(child->isActive());
}

TEST_F(LifetimeScriptsTest, TheBlockerTakesClicksUntilItExpires) {
  thing->add<WaitTimeScript>();
  steps(1);
  WaitTimeScript::noClick();
  WaitTimeScript::noClick(30);
  // The blocker has to be as large as the canvas object to catch clicks everywhere on it.
  EXPECT_EQ(World::find("NoClick")->size(), ground->size());
  // It is there after fifteen steps and gone after the sixteenth, so the 30 is not a number of
  // steps. Once it has gone the counter rests at -1.
  steps(15);
  EXPECT_TRUE(World::find("NoClick"));
  steps(1);
  EXPECT_FALSE(World::find("NoClick"));
  EXPECT_EQ(WaitTimeScript::destoryTimeCnt, -1);
}

TEST_F(LifetimeScriptsTest, TheTouchEffectFollowsItsSetting) {
  const auto script = thing->add<TouchEffectScript>();
  const auto circles = [] { return World::findAll("TouchCircle").size(); };
  const auto stars = [] { return World::findAll("TouchStar").size(); };
  CommonStatus::touchAnimeMode = CommonStatus::TOUCH_ANIME_MODE_NONE;
  finger(SDL_FINGERDOWN, {100, 50});
  steps(2);
  EXPECT_EQ(circles(), 0u);
  // The finger is lifted before the setting changes, so that the next press is a touch of its own.
  finger(SDL_FINGERUP, {100, 50});
  steps(2);

  CommonStatus::touchAnimeMode = CommonStatus::TOUCH_ANIME_MODE_NOMAL;
  finger(SDL_FINGERDOWN, {100, 50});
  steps(1);
  EXPECT_EQ(circles(), 1u);
  EXPECT_NEAR(World::find("TouchCircle")->worldPosition().x, 100, 0.1f);
  // The circle comes with the first frame of the touch, the first star with the seventh: none
  // after 1 + 5 steps, one after the next.
  steps(5);
  EXPECT_EQ(stars(), 0u);
  steps(1);
  EXPECT_EQ(stars(), 1u);
  steps(3);
  finger(SDL_FINGERUP, {100, 50});
  steps(1);
  EXPECT_EQ(stars(), 2u);
  // After the release the counter is back at zero, so a new touch starts its count from the
  // beginning.
  EXPECT_EQ(script->createEffectBufTimeCnt, 0);
  CommonStatus::touchAnimeMode = CommonStatus::TOUCH_ANIME_MODE_NONE;
}

// Escape brings back the text from before the edit, and return keeps the new one. The order of the
// rows matters: after the first the field holds the old text again, so the second really changes
// it. The other way round, escape would find the new text to go back to.
TEST_F(LifetimeScriptsTest, ACancelledEditIsReverted) {
  const auto field = look::input(ground, "field", {0, 300, 400, 100}, "");
  const auto button = GameObject::make("button", field->object())->add<InputFieldKeyboardButton>();
  field->setText("まえ");
  steps(1);
  const struct {
    SDL_Keycode key;
    const char* text;
  } cases[] = {{SDLK_ESCAPE, "まえ"}, {SDLK_RETURN, "あと"}};
  for (const auto& [code, text] : cases) {
    button->click();
    EXPECT_TRUE(field->isFocused());
    steps(1);
    // This stands in for typing while the field has the focus.
    field->setText("あと");
    key(code);
    steps(1);
    EXPECT_FALSE(field->isFocused());
    EXPECT_EQ(field->text(), text);
  }
}

TEST_F(LifetimeScriptsTest, AListOpensWhereItsChoiceIs) {
  std::vector<std::string> many;
  for (int i = 0; i < 40; i++) many.push_back(std::to_string(i));
  const auto field = look::dropdown(ground, "numbers", {0, 0, 400, 100}, many);
  field->list->add<DropdownScrollTemplate>();
  // Opens the list with that choice and reads how far it is scrolled, 1 being the top and 0 the
  // bottom. The list is closed and a step runs before the next call, so that the search doesn't
  // meet the old list.
  const auto position = [&](int value) {
    field->setValue(value);
    field->open();
    steps(2);
    const float at = World::find("DropdownList")->getBelow<ScrollView>()->position();
    field->close();
    steps(1);
    return at;
  };
  EXPECT_EQ(position(0), 1);
  EXPECT_GT(position(10), position(20));
  EXPECT_EQ(position(39), 0);
  // With a single option the first choice is also the last. It must open at the top, though its
  // share of the way through the list would be 0 of 0.
  field->setOptions({"1"});
  EXPECT_EQ(position(0), 1);
}

TEST_F(LifetimeScriptsTest, TheCrtEffectRunsInBurstsOnScaledTime) {
  const auto crt = thing->add<CRTScript>();
  thing->add<CRTRandomizer>()->crt = crt;
  // The limits start at the wrong ends, so that the readings replace them. Over 600 steps the
  // noise must both fall to almost nothing and rise above 0.3, without passing 1 by more than a
  // rounding margin.
  float least = 1, most = 0;
  for (int i = 0; i < 600; i++) {
    steps(1);
    least = std::min(least, crt->sinNoiseScale), most = std::max(most, crt->sinNoiseScale);
    EXPECT_FLOAT_EQ(crt->noiseX, crt->sinNoiseScale * 0.5f);
  }
  EXPECT_LE(least, 0.01f);
  EXPECT_GT(most, 0.3f);
  EXPECT_LE(most, 1.01f);
  const auto pass = thing->get<ScreenPass>();
  // What the script works out must also arrive in the screen pass that draws it.
  EXPECT_EQ(pass->value("_RGBNoise"), crt->rgbNoise);
  Time::setScale(0);
  // One step passes after the time is stopped before the values are noted; the hundred steps after
  // it must not change them.
  steps(1);
  const float before = crt->sinNoiseOffset, noise = crt->sinNoiseScale;
  steps(100);
  EXPECT_EQ(crt->sinNoiseOffset, before);
  EXPECT_EQ(crt->sinNoiseScale, noise);

  // The pass is a component of its own and has to follow the script when that is switched off and
  // on.
  crt->setEnabled(false);
  EXPECT_FALSE(pass->isEnabled());
  crt->setEnabled(true);
  EXPECT_TRUE(pass->isEnabled());
}

TEST_F(LifetimeScriptsTest, SomeThingsAreSeenOnlyInMonochrome) {
  const auto on = GameObject::make("on"), off = GameObject::make("off");
  author<PostEffectOnlyActiveScript>(thing, [&](auto& s) { s.activeOnTarget = {on}, s.activeOffTarget = {off}; });
  // Both values are tried, since each object must be seen in one state and hidden in the other.
  for (const bool isOn : {false, true}) {
    PostEffect::isOnInField = isOn;
    steps(1);
    EXPECT_EQ(on->isActive(), isOn);
    EXPECT_EQ(off->isActive(), !isOn);
  }
  PostEffect::isOnInField = false;
}

}  // namespace
