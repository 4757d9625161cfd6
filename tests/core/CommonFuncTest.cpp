/*
 * Checks the shared helper functions: conversion of times and percentages, filtering and cutting
 * of texts, and the overlays, banners, fades and copies they put into the world. The fixture
 * builds the parent objects that these look up by name, replaces some templates with plain ones
 * and records sound names in `heard`. Results that take time are awaited with steps() at 30 frames
 * a second.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Battle.h"
#include "drive/LoggedErrors.h"
#include "engine/Replacements.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Text.h"

namespace {

using namespace CommonFunc;

void defineBanner(const char* path, const char* text) {
  // Only the pointer is captured, and the template is built later, so `text` must outlive the
  // test's last banner; string literals do.
  replaceTemplate(path, [text](GameObject& root) { GameObject::make("words", root)->add<Text>()->text = text; });
}

class CommonFuncTest : public testing::Test {
protected:
  const Unhooked<CoreHooks> core_{coreHooks};

  CommonFuncTest() {
    World::reset();
    Time::setScale(1);
    setFPS(30);
    coreHooks.sound = [this](const std::string& name) { heard += name + " "; };
    for (const char* name : {"Boad", "StrongBoad", "BattleNoTouchBoad"}) GameObject::make(name);
    for (const char* path : {"Syorityu/Syorityu", "Tusintyu/Tusintyu"}) replaceTemplate(path, [](GameObject&) {});
  }
  // The list isn't part of the world, so World::reset() can't be relied on to empty it for the
  // next test.
  ~CommonFuncTest() override { ViewingMapNameNotificationList.clear(); }
  static void steps(int count) {
    for (int i = 0; i < count; i++) World::step();
  }
  std::string heard;
};

TEST_F(CommonFuncTest, TimesAndSpeedsFollowTheRate) {
  // Times are halved toward zero, 35 to 17, but a whole 1 or -1 stays, so that a wait of one frame
  // doesn't vanish. The float overload has no such exception: 1.0f gives 0.
  const std::pair<int, int> at30[] = {{0, 0}, {1, 1}, {-1, -1}, {2, 1}, {3, 1}, {35, 17}, {-35, -17}};
  for (const auto& [frames, expected] : at30) EXPECT_EQ(castTime(frames), expected) << frames;
  EXPECT_EQ(castTime(1.0f), 0);
  EXPECT_EQ(castSpd(0.5f), 1);
  for (const int fps : {60, 45}) {
    setFPS(fps);
    EXPECT_EQ(castTime(35), 35);
    EXPECT_EQ(castSpd(0.5f), 0.5f);
  }
}

TEST_F(CommonFuncTest, PercentagesAreCutTowardZero) {
  EXPECT_EQ(parApply(7, 50), 3);
  EXPECT_EQ(parApply(-7, 50), -3);
  EXPECT_EQ(parApply(199, 1), 1);
  EXPECT_EQ(parApply(-1, 50), 0);
  EXPECT_EQ(parApplyAsFloat(1, 50), 0.5f);
  // A maximum of 0 gives an empty bar instead of a division by zero. Other ratios are cut to two
  // decimals, so 999 of 1000 gives 0.99 and doesn't look full.
  EXPECT_EQ(getValueForBar(5, 0), 0);
  EXPECT_EQ(getValueForBar(2, 3), 0.66f);
  EXPECT_EQ(getValueForBar(999, 1000), 0.99f);
}

TEST_F(CommonFuncTest, StoredTextsLoseNoSeparator) {
  const std::string text = "a,b/c_d>e<f|g^h";
  EXPECT_EQ(ConvertToDataBaseStr(text), "a繭b嬴c璽d逓e澳f灣g藏h");
  EXPECT_EQ(RecoverFromDataBaseStr(ConvertToDataBaseStr(text)), text);
  std::string cut = "ab,cdefg", whole = "a^b,";
  // The length is cut before separators go: "ab,cdefg" becomes "ab,cd" and then "abcd". With -1
  // nothing is cut; the comma goes and the caret stays.
  DeleteDataBaseStr(cut, 5);
  DeleteDataBaseStr(whole, -1);
  EXPECT_EQ(cut + " " + whole, "abcd a^b");
}

TEST_F(CommonFuncTest, WhatPlayersWriteIsFiltered) {
  const struct {
    std::string (*filter)(const std::string&);
    const char *text, *result;
  } cases[] = {
      {clearNGWord, "死んでしまえ", "僕が死にますしまえ"},
      {clearNGWord, "死ねば﷽", "寧ろ生きろば"},
      {clearWordForKeijiban, "<b>死ね\r\n", "＜b＞寧ろ生きろ\r\n"},
      {clearWordForChat, "<b>死ね\r\n", "＜b＞寧ろ生きろ"},
      {clearWordForName, "<b>死ね\r\n", "＜b＞死ね"},
  };
  // All but clearNGWord make angle brackets full-width. The Keijiban filter replaces words and
  // keeps line breaks, the chat filter also drops the breaks, and the name filter drops them but
  // leaves the words alone.
  for (const auto& c : cases) EXPECT_EQ(c.filter(c.text), c.result);
}

TEST_F(CommonFuncTest, TextsAreCutBetweenCharacters) {
  const ExpectedError expected("can't be cut");
  EXPECT_EQ(GetSyouryakuString("abcdef", 3) + GetSyouryakuString("たびろ", 3), "abc...たびろ");
  // The emoji takes two UTF-16 units, so a cut after 2 would split it; the whole character is left
  // out instead.
  EXPECT_EQ(GetSyouryakuString("a😀b", 2), "a...");
  EXPECT_EQ(GetSyouryakuString("abc", -1), "abc");
  using Pieces = std::vector<std::string>;
  EXPECT_EQ(SubstringAtCount("abcdefg", 3), (Pieces{"abc", "def", "g"}));
  // A character longer than the limit becomes a piece of its own rather than being split.
  EXPECT_EQ(SubstringAtCount("😀た", 1), (Pieces{"😀", "た"}));
  EXPECT_TRUE(SubstringAtCount("", 3).empty());
  EXPECT_EQ(splitStrNegative("たb😀"), (Pieces{"😀", "b", "た"}));
  EXPECT_EQ(createLoopString(3, "ab") + createLoopString(-1, "ab"), "ababab");
  EXPECT_EQ(ConvertEncoding("aたb"), "a?b");
}

TEST_F(CommonFuncTest, CodesUseTheirWholeAlphabet) {
  // Long enough that each character of the alphabet can be expected to turn up. Comparing the sets
  // also shows that no foreign one does.
  const std::string code = GenerateRandomPasswordStr(2000);
  EXPECT_EQ(code.size(), 2000u);
  EXPECT_EQ(std::set(code.begin(), code.end()),
            std::set(RANDOM_PASSWORD_STR_CHARS.begin(), RANDOM_PASSWORD_STR_CHARS.end()));
  EXPECT_NE(GenerateRandomStr(16), GenerateRandomStr(16));
}

TEST_F(CommonFuncTest, AnOverlayIsShownOnceForEachName) {
  syorityuCreate();
  syorityuCreate();
  syorityuCreate("getTimeSyorityu");
  EXPECT_EQ(World::findAll("Syorityu").size(), 1u);
  // The old overlay is still on its way out when the next is requested, and it must not be taken
  // for a living one, or none would be left after the step.
  syorityuDestory();
  syorityuCreate();  // in the same frame
  steps(1);
  EXPECT_EQ(World::findAll("Syorityu").size(), 1u);
  syorityuDestory("getTimeSyorityu");
  EXPECT_EQ(World::find("Boad")->children().size(), 1u);

  CommonStatus::kansenFlg = true;
  tusintyuCreate();
  EXPECT_FALSE(World::find("Tusintyu"));
  CommonStatus::kansenFlg = false;
  tusintyuCreate("TurnWait");
  EXPECT_EQ(World::find("TurnWait")->parent()->name(), "BattleNoTouchBoad");
}

TEST_F(CommonFuncTest, MapNamesPushEachOtherUp) {
  defineBanner("Hosyu/MapNameNotification", "");
  // The hook reads this variable by reference, so flipping it below ends the field's animation.
  // Until then the name waits outside the list.
  bool animates = true;
  coreHooks.isFieldAnimating = [&] { return animates; };
  ViewMapNameNotification("草原");
  steps(3);
  EXPECT_TRUE(ViewingMapNameNotificationList.empty());
  animates = false;
  steps(1);
  ASSERT_EQ(ViewingMapNameNotificationList.size(), 1u);
  const auto first = ViewingMapNameNotificationList[0];
  EXPECT_EQ(first->getBelow<Text>()->text, "草原");
  ViewMapNameNotification("砂漠");
  steps(1);
  ViewMapNameNotification("洞窟");
  steps(1);
  const float before = first->position().y;
  steps(1);
  // An older name is pushed up 40 a frame while the newest stays at 0. The first is destroyed once
  // it is above the screen, which turns `first` false.
  EXPECT_EQ(first->position().y - before, 40);
  EXPECT_EQ(ViewingMapNameNotificationList[2]->position().y, 0);
  steps(24);  // above the screen
  EXPECT_FALSE(first);
  steps(40);
  EXPECT_TRUE(ViewingMapNameNotificationList.empty());
}

TEST_F(CommonFuncTest, BannersGoByThemselves) {
  const ExpectedError expected("no place for the banner");
  defineBanner("Hosyu/SyougouNotification", "称号「{0}」を手に入れた");
  ViewSyougouNotification("初心者");
  // The braces are part of the message here and must come out unchanged, whereas "{0}" in the
  // template above is filled in. Of the two banners one plays a sound.
  ViewEncountFinishNotification("{0}いない");
  const auto banners = World::find("StrongBoad")->children();
  ASSERT_EQ(banners.size(), 2u);
  EXPECT_EQ(banners[0]->getBelow<Text>()->text + banners[1]->getBelow<Text>()->text,
            "称号「初心者」を手に入れた{0}いない");
  EXPECT_EQ(heard, "gachaResult2 ");
  steps(151);
  EXPECT_TRUE(World::find("StrongBoad")->children().empty());
  World::find("StrongBoad")->destroy();
  ViewTyukanNotification("中間");  // no place for it
  ViewMapNameNotification("草原");
  steps(2);
}

TEST_F(CommonFuncTest, AFadeCallsBackAtItsEnd) {
  // The clip lasts 0.1 seconds, three frames at this rate, so the 10 steps below go well past its
  // end.
  replaceTemplate("Common/Fade/FadeIn",
                  [](GameObject& root) { root.add<Animator>()->add("fade", Clip(0.1f).tint("", {{0, Color()}})); });
  std::string log;
  const auto fade = FadeIn([&] { log += "next "; }, [&] { log += "end "; });
  EXPECT_EQ(fade->parent()->name(), "StrongBoad");
  steps(1);
  EXPECT_EQ(log, "next ");
  steps(10);
  EXPECT_EQ(log, "next end ");
  EXPECT_TRUE(fade);
  // A fade destroyed before its end must drop its callback, because what the callback refers to
  // may be gone as well.
  FadeIn({}, [&] { log += "never "; })->destroy();
  steps(10);
  EXPECT_EQ(log, "next end ");
}

TEST_F(CommonFuncTest, CopiesStartAtTheirParentsOrigin) {
  // One error comes from the missing template and one from the null parent; both calls return an
  // empty reference.
  const ExpectedError expected[] = {ExpectedError("template Stage/"), ExpectedError("parentGameObject null")};
  replaceTemplate("Stage/Box", [](GameObject& root) { root.setScale({2, 2, 2}); });
  const auto parent = World::find("Boad");
  parent->setPosition({5, 5});
  const auto made = createPrefab(parent, "Stage/Box");
  EXPECT_EQ(made->worldPosition(), Vec3(5, 5));
  EXPECT_EQ(made->name(), "Box");
  // Moved away from the origin first, to show that the copy starts at its parent's origin and
  // doesn't inherit the position.
  made->setPosition({1, 1});
  EXPECT_EQ(createGameObject(parent, made)->position(), Vec3());
  EXPECT_FALSE(createPrefab(nullptr, "Stage/Box"));
  EXPECT_FALSE(loadPrefab("Stage/None"));
  EXPECT_EQ(getUnderParents(parent).size(), 2u);
  // The children count as gone at once, without a step in between.
  DestroyChildren(parent);
  EXPECT_TRUE(GetChildren(parent).empty());
}

}  // namespace
