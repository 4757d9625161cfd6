/*
 * Checks the message writer and the animator helpers by advancing frames and reading text, flags
 * and callback order. The first fixture wires a writer to a text and an arrow; setText or tapNext
 * gives it a message, which grows by one character per step until clickFrameCheck reports it done.
 * The second fixture plays short clips and collects in heard what the callbacks and sounds report.
 */
#include "core/behaviours/TextWriteScript.h"

#include "core/BehaviourTest.h"
#include "core/behaviours/AnimatorExtension.h"

namespace {

class TextWriteScriptTest : public BehaviourTest {
protected:
  TextWriteScriptTest() {
    arrow = GameObject::make("arrow");
    words = GameObject::make("words")->add<Text>();
    writer = author<TextWriteScript>(GameObject::make("writer"), [&](auto& w) {
      w.messageText = words;
      w.okuriYajirushiBox = arrow;
      w.writeSpd = 2;
    });
  }
  Ref<GameObject> arrow;
  Ref<Text> words;
  Ref<TextWriteScript> writer;
};

TEST_F(TextWriteScriptTest, WritesOneCharacterAfterTheOther) {
  steps(1);
  EXPECT_TRUE(writer->clickFrameCheck());  // nothing to write
  writer->setText("あ𠮷[改行]う");
  EXPECT_FALSE(arrow->isActive());
  // The second character takes four bytes yet counts as one, and the bracketed mark becomes a
  // single line break in one step.
  EXPECT_EQ(each(4, [&] { return words->text; }), (std::vector<std::string>{"あ", "あ𠮷", "あ𠮷\n", "あ𠮷\nう"}));
  EXPECT_FALSE(writer->clickFrameCheck());
  // A tap during writing completes the message at hand. One step could not have written the three
  // letters of a new one; the next tap does start a new text.
  writer->tapNext("はやい");
  steps(1);
  EXPECT_TRUE(writer->clickFrameCheck());
  EXPECT_TRUE(arrow->isActive());

  writer->tapNext("つぎの話");
  steps(1);
  EXPECT_EQ(words->text, "つ");
  writer->textAllDisplay();
  EXPECT_EQ(words->text, "つぎの話");
  steps(1);
  EXPECT_TRUE(writer->clickFrameCheck());
}

TEST_F(TextWriteScriptTest, RandomMessagesNeverRepeat) {
  writer->init({"甲"});
  steps(2);
  writer->tapNextForRandom();
  // With a single message there is nothing else to pick, so it comes again.
  EXPECT_EQ(writer->text, "甲");
  writer->init({"甲", "乙"});
  steps(2);
  writer->tapNextForRandom();
  std::string before = writer->text;
  // A pick that ignored the last message would get through six rounds with a chance of 1 in 64.
  // The two steps let each message finish, so that the tap moves on.
  for (int i = 0; i < 6; i++) {
    steps(2);
    writer->tapNextForRandom();
    EXPECT_NE(writer->text, before);
    before = writer->text;
  }
}

class AnimatorExtensionTest : public BehaviourTest {
protected:
  AnimatorExtensionTest() {
    animator = GameObject::make("animated")->add<Animator>();
    animator->add("rest", Clip(10));
    animator->add("jump", Clip(0.2f));
    steps(1);
  }
  void play() {
    // The lambdas write to heard in this fixture, so it must outlive the animation.
    AnimatorExtension::Play(*animator, "jump", 0, 0, [this] { heard += "next "; }, [this] { heard += "end "; });
  }
  Ref<Animator> animator;
  std::string heard;
};

TEST_F(AnimatorExtensionTest, CallsBackInTheNextFrameAndAtTheEnd) {
  play();
  EXPECT_EQ(heard, "");
  // The clip of 0.2 seconds lasts six steps at 30 a second, so its end is not due after three.
  steps(3);
  EXPECT_EQ(heard, "next ");
  steps(10);
  EXPECT_EQ(heard, "next end ");
  const auto property = AnimatorExtension::GetIsEndReactiveProperty(*animator, 0);
  EXPECT_TRUE(property->value);
  EXPECT_EQ(property, AnimatorExtension::GetIsEndReactiveProperty(*animator, 0));

  animator->object().setActive(false);
  play();
  steps(2);
  // An inactive animator can't play, yet both callbacks still come, so a caller that waits for the
  // end is not left hanging.
  EXPECT_EQ(heard, "next end next end ");
  animator->object().setActive(true);
  play();
  steps(1);
  animator->object().destroy();
  steps(20);
  // Once the object is destroyed the end is never called; only the next from before is added.
  EXPECT_EQ(heard, "next end next end next ");
}

TEST_F(AnimatorExtensionTest, AnimationsAreHeldBack) {
  const auto control = author<AnimationControlScript>(GameObject::make("control"), [&](auto& c) {
    c.animtor = animator;
    // Counted in half steps: 20 hold the animator for ten steps, and the eleventh enables it. The
    // buffer below is in seconds, and 0.5 are fifteen steps.
    c.startBuffer = 20;
  });
  steps(10);
  EXPECT_FALSE(animator->isEnabled());
  steps(1);
  EXPECT_TRUE(animator->isEnabled());
  EXPECT_FALSE(control);

  author<AnimStartTimeBuffer>(animator->object(), [](auto& b) { b.startTimeBuffer = 0.5f; });
  steps(14);
  EXPECT_FALSE(animator->isEnabled());
  steps(1);
  EXPECT_TRUE(animator->isEnabled());
}

TEST_F(AnimatorExtensionTest, ClipsPlayTheirSoundAndEndTheirObject) {
  coreHooks.sound = [this](const std::string& name) { heard += name; };
  const auto common = animator->object().add<AnimationCommonScript>();
  // Together the three calls give just Beam1, so neither a name in the wrong case nor an empty one
  // adds a second sound.
  for (const char* name : {"Beam", "beam", ""}) common->call("PlaySE", std::string(name));
  EXPECT_EQ(heard, "Beam1");
  common->call("CallDestoryThis");
  steps(1);
  EXPECT_FALSE(animator);
}

}  // namespace
