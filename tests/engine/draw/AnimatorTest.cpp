/*
 * Plays clips and sprite animations at 10 frames a second and reads their effect from the objects
 * they drive. The fixture has a figure with an Animator and two children, Image and Effect, which
 * the clips address by path. A step moves time by 0.1 seconds, and the first step after a start
 * shows time 0, so n steps show (n - 1) / 10 seconds. Expected positions, angles and call counts
 * all follow from that.
 */
#include <gtest/gtest.h>

#include "drive/LoggedErrors.h"
#include "engine/Recorder.h"
#include "engine/draw/Animator.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/draw/Text.h"

namespace {

class AnimatorTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    taken();
    Time::setFps(10);
    object = GameObject::make("figure");
    GameObject::make("Image", object)->add<Image>();
    GameObject::make("Effect", object)->setActive(false);
    animator = object->add<Animator>();
  }
  void TearDown() override {
    // Puts the rate back to 30, as it would otherwise hold for tests that run later.
    Time::setFps(30);
    World::reset();
  }
  static void steps(int count) {
    while (count--) World::step();
  }

  Ref<GameObject> object;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, PlaysItsDefaultAndThenWhatIsAskedFor) {
  const ExpectedError expected("has no animation nothing");
  const auto image = object->child("Image");
  animator->add("Wait", Clip(1).loop().move("Image", {{0, {0, 0}}, {0.5f, {0, 10}}, {1, {0, 0}}}));
  animator->add("Attack", Clip(0.4f)
                              .turn("Image", {{0, 0.0f}, {0.4f, 90.0f}})
                              .tint("Image", {{0, {1, 1, 1, 1}}, {0.4f, {3, 0, 1, 1}}})
                              .show("Effect", {{0, false}, {0.2f, true}}));
  // This is the place Image returns to once no playing clip moves it.
  image->setPosition({7, 7, 0});
  // Three steps show 0.2 seconds: 10 * 0.2 / 0.5 = 4. Ten more make 1.2 rounds, which is the same
  // place in the loop.
  steps(3);
  EXPECT_EQ(animator->state(), "Wait");
  EXPECT_NEAR(image->position().y, 4, 0.01f) << "the first frame shows the start";
  steps(10);
  EXPECT_NEAR(animator->progress(), 1.2f, 0.01f);
  EXPECT_NEAR(image->position().y, 4, 0.01f);

  animator->play("Attack");
  steps(2);
  // The three steps around this call show 0, 0.1 and 0.2 seconds, half of the turn to 90 degrees.
  // A restart would give 0.
  animator->play("Attack");
  steps(1);
  EXPECT_NEAR(image->angle(), 45, 0.1f) << "asking again doesn't restart it";
  EXPECT_EQ(image->position(), Vec3(7, 7, 0)) << "what is no longer animated goes back";
  EXPECT_TRUE(object->child("Effect")->isActive());
  steps(5);
  EXPECT_GE(animator->progress(), 1);
  EXPECT_EQ(image->get<Image>()->color, (Color{3, 0, 1, 1})) << "it stays at its end";
  // With a start given, the clip does begin again, here at half its length: 0.5 * 0.4 = 0.2
  // seconds.
  animator->play("Attack", 0.5f);
  steps(1);
  EXPECT_NEAR(image->angle(), 45, 0.1f);
  animator->play("nothing");
  EXPECT_EQ(animator->state(), "Attack");

  object->setActive(false);
  // Switching the object off takes back what the clip did, and switching it on begins with the
  // default state.
  EXPECT_EQ(image->angle(), 0);
  object->setActive(true);
  steps(1);
  EXPECT_EQ(animator->state(), "Wait");
}

TEST_F(AnimatorTest, SwitchesItsOwnObjectOff) {
  // The empty path means the animator's own object, so the clip stops itself at 0.2 seconds.
  animator->add("Pop", Clip(0.3f).show("", {{0, true, Ease::Jump}, {0.2f, false}}));
  steps(5);
  EXPECT_FALSE(object->isActive());
  object->setActive(true);
  steps(1);
  EXPECT_TRUE(object->isActive()) << "it begins anew";
}

TEST_F(AnimatorTest, CallsOperationsOnceARound) {
  object->add<Recorder>();
  animator->add("Loop", Clip(0.5f).loop().call(0, "note", "start").call(0.3f, "count", 2.0));
  steps(1);
  EXPECT_EQ(std::count(Recorder::lines.begin(), Recorder::lines.end(), "figure start"), 1);
  steps(2);
  EXPECT_EQ(object->get<Recorder>()->number, 0);
  steps(1);
  EXPECT_EQ(object->get<Recorder>()->number, 2);
  // These steps show 0.4 to 1.3 seconds. The count is called at 0.8 and 1.3, giving 2 + 4 = 6, and
  // the start at 0.5 and 1.0, making three with the first.
  steps(10);
  EXPECT_EQ(object->get<Recorder>()->number, 6);
  EXPECT_EQ(std::count(Recorder::lines.begin(), Recorder::lines.end(), "figure start"), 3);
}

TEST_F(AnimatorTest, LayersPlayAtOnceAndCopiesKeepTheStates) {
  animator->add("Walk", Clip(1).move("Image", {{0, {5, 0}}}));
  animator->add("Still", Clip(1), 1);
  animator->add("Blink", Clip(1).scale("Image", {{0, {1, 0.5f}}}), 1);
  const auto copy = object->copy();
  // Only layer 1 changes. Walk keeps moving the image on layer 0, and the original figure stays
  // with Still.
  copy->get<Animator>()->play("Blink", -1, 1);
  steps(1);
  EXPECT_EQ(copy->child("Image")->position().x, 5);
  EXPECT_EQ(copy->child("Image")->scale().y, 0.5f);
  EXPECT_EQ(object->child("Image")->scale().y, 1);
}

TEST_F(AnimatorTest, SpriteAnimationsEndAsTheyAreTold) {
  pictures::addSource([](const std::string& name) -> std::optional<Sheet> {
    if (name != "four frames") return {};
    return Sheet{Picture(4, 1), {{0, 0, 1, 1}, {1, 0, 1, 1}, {2, 0, 1, 1}, {3, 0, 1, 1}}};
  });
  const auto holder = object->child("Image");
  const auto image = holder->get<Image>();
  auto animation = holder->add<SpriteAnimation>();
  animation->frames = sprites::all("four frames");
  // Half the rate of the world, so each picture lasts two steps. After five steps 0.4 seconds are
  // shown, which is index 2.
  animation->framesPerSecond = 5;
  animation->loops = false;
  animation->hidesAtEnd = true;
  steps(1);
  EXPECT_EQ(image->sprite.index(), 0);
  steps(4);
  EXPECT_EQ(image->sprite.index(), 2);
  animation->pause();
  steps(5);
  EXPECT_EQ(image->sprite.index(), 2);
  animation->play();
  steps(3);
  EXPECT_EQ(image->sprite.index(), 3);
  EXPECT_TRUE(image->isEnabled());
  // This passes 0.8 seconds, the length of the four pictures, so the image is hidden.
  steps(2);
  EXPECT_FALSE(animation->isPlaying());
  EXPECT_FALSE(image->isEnabled());
  // After the end play() shows the image and goes back to the first picture at once, without a
  // step.
  animation->play();
  EXPECT_TRUE(image->isEnabled());
  EXPECT_EQ(image->sprite.index(), 0);
}

}  // namespace
