/*
 * Runs field events from the player's side: a test places a character with an event, walks the
 * player into it, taps through the lines and then checks flags, items and whether control came
 * back. Events come from a registered class name, from simple lines on the character, or from
 * steps built with saying() and put into npc->fieldEvent once the field is entered. For trainers,
 * decideBattle() goes between the challenge and the lines that follow the fight. Since saved flags
 * outlive reload(), a second talk shows what the event remembers.
 */
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/BattleEvent.h"
#include "events/EventTest.h"
#include "events/FieldEvents.h"

namespace {

using Event = EventTest;
using Trainer = EventTest;

// All lines go in as one set, so a test can reach a single line afterwards as
// fieldRandomMessages[0].messages[i].
std::shared_ptr<FieldEventBase> saying(std::vector<FieldMessage> lines) {
  const auto event = std::make_shared<FieldEventBase>();
  event->addMessages(std::move(lines));
  return event;
}

TEST_F(Event, FirstTapCompletesTheLineAndTheNextGoesOn) {
  enterWith("FieldEvent00011");
  bump();
  // Asserted, not expected, because everything below dereferences the window.
  ASSERT_TRUE(window());
  EXPECT_EQ(npc->direct, direction::left);
  EXPECT_EQ(window()->MessageCharaName->text, "しょぼーん");
  EXPECT_EQ(window()->MessageCharaImg->sprite.index(), 9);
  const std::string first = line();
  EXPECT_GE(window()->MessageText->shownUnits, 0);

  // While a line is still being written shownUnits is 0 or more, and -1 means it is shown in full.
  // The first tap therefore changes shownUnits but not the text.
  driver.press("MessageFrame");
  EXPECT_EQ(line(), first);
  EXPECT_EQ(window()->MessageText->shownUnits, -1);
  driver.key("space");
  EXPECT_NE(line(), first);

  const Vec2 held = position();
  walk(direction::left, 5);
  EXPECT_EQ(position(), held);
  // read() begins with the line already on show, so 2 means this line and one more.
  EXPECT_EQ(read().size(), 2u);
  EXPECT_TRUE(isFree());
}

TEST_F(Event, NeverDrawsTheSameSetTwiceInARow) {
  enterWith("FieldEvent00001");
  std::set<std::string> seen;
  std::string before;
  for (int i = 0; i < 30; i++) {
    const std::string first = talk().at(0);
    EXPECT_NE(first, before);
    // Also stores the line for the next round's comparison. As before starts empty, the first
    // round passes with any line that isn't empty.
    seen.insert(before = first);
  }
  EXPECT_EQ(seen.size(), 4u);
}

TEST_F(Event, SimpleLinesAreOneMoreSetOfTheClass) {
  enterWith([](FieldNpcScript& npc) {
    npc.eventClassName = "FieldEventDummy";
    npc.simpleMessages = {"いち", "に"};
  });
  // Sets are compared because either one may be drawn first. Drawing the same one twice would
  // leave a single element and fail.
  EXPECT_EQ((std::set{talk(), talk()}), (std::set<Texts>{{"ダミーイベントです"}, {"いち", "に"}}));
}

TEST_F(Event, MissingSheetOrFrameGivesNoPortrait) {
  const ExpectedError sheet("there is no picture Nowhere/Nobody"), frame("no frame 99");
  enterWith([](FieldNpcScript& npc) {
    npc.simpleMessages = {"a", "b", "c", "d"};
    // Four lines meet three paths and two indexes: "a" has no sheet, "b" has a sheet without frame
    // 99, "c" has a path but no index and still gets a portrait, and "d" has no path at all.
    npc.simpleMessageChipPaths = {"Nowhere/Nobody", "CharaChip/しぃチップ", "CharaChip/しぃチップ"};
    npc.simpleMessageChipIndexs = {0, 99};
  });
  bump();
  for (const bool hasPortrait : {false, false, true, false}) {
    // Five frames are enough to show a one-letter line in full, so the single press below moves on
    // instead of completing it.
    driver.frames(5);
    EXPECT_EQ(window()->MessageCharaImgFrame->isActive(), hasPortrait) << line();
    driver.press("MessageFrame");
  }
  EXPECT_EQ(sheet.count() + frame.count(), 2);
}

TEST_F(Event, UnknownClassLeavesTheCharacterWithoutEvent) {
  const ExpectedError unknown("there is no event FieldEvent99999");
  enterWith("FieldEvent99999");
  // With no event no window opens, so bump() walks its full length and read() returns an empty
  // list.
  EXPECT_EQ(talk(), Texts());
  EXPECT_EQ(unknown.count(), 1);
  EXPECT_TRUE(npc && isFree());
}

TEST_F(Event, StepWithoutLinesThatStartsNothingEnds) {
  enterWith("FieldEvent00000");
  bump();
  EXPECT_EQ(npc->direct, direction::left);
  EXPECT_TRUE(isFree());
}

TEST_F(Event, OnlyTheLastStepRemovesTheCharacterAndRunsItsEndAction) {
  enterWith("FieldEventDummy");
  const auto first = saying({{"", 0, "いち"}});
  first->nextFieldEvent = saying({{"", 0, "に"}});
  // Both destory and an end action sit on a step that has a successor. If the engine honoured them
  // for every step, ended would be "firstlast" and npc would be gone.
  first->destory = true;
  std::string ended;
  first->eventEndAction = [&] { ended += "first"; };
  first->nextFieldEvent->eventEndAction = [&] { ended += "last"; };
  npc->fieldEvent = first;
  EXPECT_EQ(talk(), (Texts{"いち", "に"}));
  EXPECT_EQ(ended, "last");
  EXPECT_TRUE(npc && isFree());
}

TEST_F(Event, ChoiceHoldsTheTalkUntilItsSignal) {
  enterWith("FieldEventDummy");
  // The second line has no text of its own, so the window goes on showing the question while the
  // choice is open.
  const auto event = saying({{"", 0, "どっち？"}, {"", 0, std::nullopt}});
  const auto chosen = std::make_shared<Signal<>>();
  // The lambda is stored inside the event it uses. Capturing by reference avoids a shared_ptr
  // cycle, but it is valid only while this test body runs.
  event->fieldRandomMessages[0].messages[1].subjectAct = [&] {
    event->fms->SelectEventOnner->setActive(true);
    event->fms->SelectEventButtons[1]->listen([&] {
      // The next step has to be in place before the signal fires and nextMessage() runs, as these
      // let the event go on to it.
      event->nextFieldEvent = saying({{"", 0, "こっち"}});
      chosen->fire();
      event->nextMessage();
    });
    return chosen;
  };
  npc->fieldEvent = event;
  bump();
  for (int i = 0; i < 5; i++) driver.key("return");
  EXPECT_EQ(line(), "どっち？");
  // The same button as SelectEventButtons[1]: the object names count from 1, the array from 0.
  driver.press("SelectEventButton2");
  EXPECT_FALSE(window()->SelectEventOnner->isActive());
  EXPECT_EQ(read(), Texts{"こっち"});
}

TEST_F(Event, KeysDontReachAMessageThatIsCovered) {
  enterWith("FieldEventDummy");
  npc->fieldEvent = saying({{"", 0, "はじめ"}, {"", 0, "つぎ"}});
  bump();
  const auto cover = look::popup(look::group(World::find("Boad"), "Shop", {}), "Window", {0, 0, 600, 600});
  // Keys are tried twice, at once and again after 60 frames, so that neither completing the line
  // nor moving on from it is possible under the cover.
  for (const char* key : {"return", "space", "z"}) driver.key(key);
  driver.frames(60);
  for (const char* key : {"return", "space", "z"}) driver.key(key);
  EXPECT_EQ(line(), "はじめ");
  // Removes the whole "Shop" group and not just the window in it. The two frames let the removal
  // take effect before the next key.
  cover->object().parent()->destroy();
  driver.frames(2);
  driver.key("return");
  EXPECT_EQ(line(), "つぎ");
}

TEST_F(Event, EndsWhenTheScreenItOpenedCloses) {
  for (const auto& [className, button] : {std::pair{"FieldEvent00008", "CloseButton"},
                                          {"FieldEvent00013", "CloseButton"},
                                          {"FieldEvent00256", "JujiLeftButton"}}) {
    enterWith(className);
    talk();
    // talk() returns once the message window is gone, but the event is still waiting for the
    // screen it opened. The player has to stay stopped until the button closes that screen.
    driver.untilGone("Syorityu");
    driver.frames(20);
    EXPECT_TRUE(player().stop) << className;
    driver.press(button);
    driver.frames(2);
    EXPECT_TRUE(isFree()) << className;
  }
}

TEST_F(Event, ShooterPopupClosesAndTheNextStepFollows) {
  // A step without lines that only opens a popup, which is why window() is null while the player
  // is stopped.
  struct Opener : FieldEventBase {
    void originalExec() override { createToBoad("FieldTaviShot/TaviShotSelectPopup"); }
  };
  enterWith("FieldEventDummy");
  const auto opener = std::make_shared<Opener>();
  opener->nextFieldEvent = saying({{"", 0, "おかえり"}});
  npc->fieldEvent = opener;
  bump();
  driver.frames(20);
  EXPECT_TRUE(player().stop && !window());
  driver.press("CloseButton");
  driver.frames(2);
  EXPECT_EQ(read(), Texts{"おかえり"});
  EXPECT_TRUE(isFree());
}

TEST_F(Event, SceneLoadForgetsTheStepThatWaitsForABattle) {
  enterWith("FieldEventDummy");
  // Stands for a step left waiting when the field is unloaded. If the load kept it, the action
  // would fail the test as soon as it ran.
  CommonStatus::eventEndAct = [] { FAIL(); };
  reload();
  EXPECT_EQ(talk().size(), 1u);
}

// Battles

TEST_F(Trainer, LossLeavesTheFlagOffAndAWinReplacesTheChallenge) {
  enterWith("FieldEvent00037");
  talk();
  decideBattle(false);
  driver.untilScene("Bouken", 70);
  // Only a win may set the flag. Were it set here, the talk after the reload would skip the
  // challenge and no battle would start.
  EXPECT_FALSE(isOn("FieldEvent00037"));

  CharaBox::zenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
  CommonStatus::saveEventRestCnt(2);
  reload();
  talk();
  EXPECT_EQ(decideBattle(true), (Texts{"Chara00031 21", "Chara00032 21"}));
  EXPECT_EQ(read(), Texts{"オレの　さいたまが…"});
  EXPECT_TRUE(isOn("FieldEvent00037"));
  EXPECT_EQ(talk(), Texts{"オレの　さいたま　可愛かっただろ？"});
  EXPECT_TRUE(isFree());
}

TEST_F(Trainer, BattleFoughtToItsEndGoesOnWithTheEvent) {
  enterWith("FieldEvent00257");
  // The level is raised so that the first member wins by fighting; no hp is set by hand here.
  CommonStatus::charaBox->boukenMember->at(0)->levelTo(50);
  CharaBox::zenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
  talk();
  // Each round waits for the battle button, then picks the first move. The loop ends when the
  // event's window returns after the battle, or after 300 rounds at most.
  for (int i = 0; i < 300 && !window(); i++) {
    driver.frames(20);
    if (!World::find("TatakauButton")) continue;
    driver.frames(20);
    driver.press("TatakauButton");
    driver.press("Waza0");
  }
  driver.frames(15);
  EXPECT_EQ(read(), Texts{"参りました(´・ω・｀)"});
  EXPECT_TRUE(isFree());
}

TEST_F(Trainer, BattleThatEndsUndecidedFreesThePlayerAndGivesNothing) {
  enterWith("FieldEvent00055");
  talk();
  driver.untilObject("TatakauButton", 300);
  // Called while nobody's hp has been set to 0, so neither side has won. The scene must stay the
  // same and the three challenge lines must be offered again.
  World::any<BattleMikataScript>()->battleEnd();
  driver.frames(15);
  ASSERT_EQ(Scenes::active(), scene);
  EXPECT_TRUE(isFree());
  EXPECT_FALSE(isOn("FieldEvent00055"));
  EXPECT_EQ(talk().size(), 3u);
}

TEST_F(Trainer, RefusedBattleEndsTheEventWithoutItsPrize) {
  enterWith("FieldEvent00055");
  bump();
  // Set while the challenge is still on show, so the battle the event asks for after its last line
  // finds one already running and is refused.
  CommonStatus::battleFlg = true;
  EXPECT_EQ(read().size(), 3u);
  CommonStatus::battleFlg = false;
  player().battleReturn();
  driver.frames(3);
  EXPECT_TRUE(isFree());
  EXPECT_FALSE(isOn("FieldEvent00055"));
  EXPECT_EQ(count("Item00005"), 0);
}

TEST_F(Trainer, OfTheSideTableFightsOnce) {
  enterWith([](FieldNpcScript& npc) { npc.battleEventData = "desert-giko"; });
  const Texts challenge = talk();
  EXPECT_EQ(decideBattle(true), (Texts{"Chara00035 6", "Chara00028 7"}));
  const Texts beaten = read();
  reload();
  const Texts later = talk();
  // Four different elements mean that the challenge, the line after defeat and the later line all
  // differ and that none of them is empty.
  EXPECT_EQ((std::set{challenge, beaten, later, Texts()}).size(), 4u);
  EXPECT_TRUE(isFree());
}

TEST_F(Trainer, WithoutLinesOrFlagFightsAtEveryTalk) {
  enterWith("FieldEvent00000");
  BattleEventData data;
  data.battleData.tavilonDataList = {{"Chara00031", 3, 0}};
  // Fills the event the character already has. Without lines the talk goes straight to battle, and
  // without a flag nothing stops the second round.
  trainers::BattleEventInit(static_cast<FieldEventBase&>(*npc->fieldEvent), data);
  for (int i = 0; i < 2; i++) {
    bump();
    EXPECT_EQ(decideBattle(true), Texts{"Chara00031 3"});
    EXPECT_TRUE(isFree());
  }
}

}  // namespace
