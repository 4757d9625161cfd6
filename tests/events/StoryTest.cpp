/*
 * Plays single story events and then sweeps over all registered ones. The single tests check when
 * an effect happens compared with its lines, and what a second talk or a reload gives. Many lines
 * depend on items and flags, so tests change these between talks, and some clear all flags to
 * repeat an event while its reward is still owned. The AllEvents tests create events by name
 * without a character and check only their texts, portraits and effects.
 */
#include "core/art/CharacterSprites.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/BattleEvent.h"
#include "events/EventTest.h"
#include "events/FieldEvents.h"
#include "events/story/Verbs.h"
#include "model/CharaBase.h"

namespace {

using Story = EventTest;

TEST_F(Story, PickUpIsSavedWhileItsLineShowsAndStaysGone) {
  enterWith("FieldEvent00043");
  bump();
  // Checked before the line is tapped away: item and flag are already saved, while the character
  // goes only when the window closes.
  EXPECT_EQ(count("Item00501"), 10);
  EXPECT_TRUE(npc && isOn("FieldEvent00043"));
  read();
  EXPECT_FALSE(npc);
  reload();
  EXPECT_FALSE(npc);
}

// Needs no field, because the number is refused as soon as the event is described.
TEST(StoryNumbers, WithoutASaveGroupAreRefused) { EXPECT_THROW(story::talk("FieldEvent01201", {}), std::logic_error); }

TEST_F(Story, LockedDoorUsesUpOneKey) {
  enterWith("FieldEvent00040");
  EXPECT_EQ(talk(), Texts{"扉には鍵がかかっている"});
  giveItem(driver, "Item00004", 1);
  EXPECT_EQ(talk(), (Texts{"扉には鍵がかかっている", "カギを使って扉を開けた！"}));
  EXPECT_TRUE(!npc && isOn("FieldEvent00040test"));
  EXPECT_EQ(count("Item00004"), 0);
  reload();
  EXPECT_FALSE(npc);

  enterWith("FieldEvent00261");
  EXPECT_EQ(talk().size(), 1u);
  giveItem(driver, "Item00004", 2);
  talk();
  // Two keys were given and one must be left, so opening a door doesn't take the whole stack.
  EXPECT_TRUE(isOn("FieldEvent00261", 600003));
  EXPECT_EQ(count("Item00004"), 1);
}

TEST_F(Story, LockedDoorOpensAlsoForWhoSpentItsKeyElsewhere) {
  const struct {
    const char *door, *key;
    int keyGroup;
  } cases[] = {{"FieldEvent00261", "FieldEvent00259", 600003},
               {"FieldEvent00312", "FieldEvent00337", 600004},
               {"FieldEvent00317", "Field00045_18", 600010}};
  for (const auto& [door, key, keyGroup] : cases) {
    enterWith(door);
    EXPECT_EQ(talk().size(), 1u) << door;
    // No key item is given here; the flag alone must open the door.
    setFlag(driver, key, keyGroup);
    EXPECT_EQ(talk().size(), 2u) << door;
    EXPECT_FALSE(npc) << door;
  }
}

TEST_F(Story, BedsHealTheParty) {
  for (const char* bed : {"FieldEvent00103", "FieldEvent00105", "FieldEvent00105b", "FieldEvent00258"}) {
    enterWith(bed);
    // Taken anew in each round, after the field has been entered, so the reference belongs to the
    // party now in use.
    CharaBase& first = *CommonStatus::charaBox->boukenMember->at(0);
    first.hp = 1;
    EXPECT_EQ(talk().size(), 2u) << bed;
    EXPECT_EQ(first.hp, first.maxHp) << bed;
  }
}

TEST_F(Story, RulerGivesTitleAndPassAndThenOnlyTalks) {
  enterWith("FieldEvent00055");
  talk();
  decideBattle(true);
  EXPECT_EQ(read().size(), 5u);
  EXPECT_TRUE(isOn("FieldEvent00055") && hasTitle("Syougou00002"));
  EXPECT_EQ(talk(), Texts{"渡した通行許可証があれば"});
  EXPECT_EQ(count("Item00005"), 1);
  EXPECT_TRUE(isFree());
}

TEST_F(Story, ErrandFixesItsLinesAtTheStartAndTestsItsEffectAgain) {
  enterWith("FieldEvent00065");
  EXPECT_EQ(talk().size(), 4u);
  EXPECT_FALSE(isOn("FieldEvent00065"));
  // The item arrives after the event has been built. The four lines are therefore the same as
  // before, but the effect checks again and makes the exchange.
  giveItem(driver, "Item00007", 1);
  EXPECT_EQ(talk().size(), 4u);
  EXPECT_EQ(count("Item01077"), 1);
  EXPECT_EQ(count("Item00007"), 0);
  EXPECT_TRUE(hasTitle("Syougou00005"));
  EXPECT_EQ(talk().size(), 2u);

  // With the flags cleared and Item00007 in hand before the reload, the event is built with its
  // other lines. Item01077 is still owned from the first round, and this time the reward is
  // Item10152.
  CommonStatus::eventCodeFlgAllClear();
  giveItem(driver, "Item00007", 1);
  reload();
  EXPECT_EQ(talk().at(7), "真珠をもらった！！");
  EXPECT_EQ(count("Item10152"), 1);
}

TEST_F(Story, TutorialFoeIsWeakened) {
  enterWith("FieldEvent00257");
  talk();
  // Must be read before decideBattle(), which sets the foes' hp to 0.
  const CharaBase& foe = *CommonStatus::charaBox->boukenEnemys->at(0);
  EXPECT_EQ(foe.hp, 50);
  EXPECT_EQ(foe.str, 5);
  for (const auto& move : foe.getBattleSkills()) EXPECT_EQ(move->className, "Skill00695");
  decideBattle(true);
  EXPECT_TRUE(isOn("FieldEvent00257", 600003) && hasTitle("Syougou00007"));
}

TEST_F(Story, TutorialEndsWithOneGift) {
  // The second visit has fewer lines, six and then four, but both end in the same scene.
  for (const size_t lines : {6u, 4u}) {
    enterWith("FieldEvent00260");
    EXPECT_EQ(talk().size(), lines);
    EXPECT_EQ(Scenes::active(), "Bouken");
  }
  const auto gift = std::ranges::find(CommonStatus::charaBox->charas, Name("Chara00330"), &CharaBase::className);
  ASSERT_NE(gift, CommonStatus::charaBox->charas.end());
  EXPECT_EQ((*gift)->lv, 5);
  EXPECT_EQ((*gift)->hosei, 0);
  EXPECT_TRUE(SaveManager::secureLoadBool("tutorial_bouken1", false, SG_SUB_DATA));
}

// Registered while the program starts, before any test runs, so enterWith() can find it by name
// like the game's own events. Its number decides the flag group: 600001 + (200 - 1) / 100 gives
// 600002.
const story::Place giftPlace([] {
  using namespace story;
  gift("GiftTest00200", "Chara00273", 20, give("Item00501", 10), {"あげる"}).later({"もうないよ"});
});

TEST_F(Story, GiftJoinsOnceAndItsOwnerGetsSomethingElse) {
  enterWith("GiftTest00200");
  talk();
  EXPECT_TRUE(FieldEventBase::charaExistsCheck("Chara00273") && isOn("GiftTest00200", 600002));
  EXPECT_EQ(talk(), Texts{"もうないよ"});
  EXPECT_EQ(count("Item00501"), 0);
  // Clearing the flags makes the event offer its gift again, but the character has already joined,
  // so the ten items are given instead.
  CommonStatus::eventCodeFlgAllClear();
  talk();
  EXPECT_EQ(count("Item00501"), 10);
}

/// Goes through every registered event and trainer.
class AllEvents : public EventTest {
protected:
  // Follows both links of an event until they are null, so the chains must not lead back to
  // themselves. The same text found twice keeps only the speaker found last.
  static void collect(FieldEventBase& event, std::map<std::string, std::string>& sheetsByText) {
    for (const auto& set : event.fieldRandomMessages)
      for (FieldMessage line : set.messages) {
        // line is a copy, so the event itself keeps its name.
        line.name.clear();
        if (line.text) sheetsByText[*line.text] = line.imgPath.empty() ? "" : line.speaker();
      }
    for (const auto& other : {event.nextFieldEvent, event.replaceEvent})
      if (other) collect(*other, sheetsByText);
  }

  /// With their speakers. Lines depend on what the player has, so he gets the story's items and flags one by one.
  std::map<std::string, std::string> allLines() {
    std::map<std::string, std::string> lines;
    const auto collectAll = [&] {
      for (const std::string& name : FieldEvents::classNames()) {
        // The arguments suit the classes that need some: an item name as the single one, and a
        // number followed by an item as the list.
        const auto event = FieldEvents::create(name, {"Item01077", {"0", "Item01077"}});
        event->beforeExec();
        collect(*event, lines);
      }
    };
    collectAll();
    for (const char* item : {"Item00005", "Item00007", "Item01077"}) {
      giveItem(driver, item, 1);
      collectAll();
    }
    for (const int number : {55, 60, 125, 157, 189, 207, 223, 234, 249, 280, 295, 368}) {
      // Puts each flag in its group of a hundred: 55 goes to 600001, 157 to 600002, 280 to 600003
      // and 368 to 600004. Subtracting 1 first keeps a full hundred in the group below it.
      setFlag(driver, fmt::format("FieldEvent{:05}", number), 600001 + (number - 1) / 100);
      // The flags add up, so the first one still off moves along and each pass can bring out
      // another piece of advice.
      collect(*FieldEvents::create("FieldEventHelper00001"), lines);
    }
    for (const std::string& id : trainers::ids()) {
      FieldEventBase challenge;
      trainers::BattleEventInit(challenge, *trainers::find(id));
      collect(challenge, lines);
    }
    return lines;
  }
};

TEST_F(AllEvents, LinesFitTheWindowAndSpeakersHaveSheets) {
  enterWith("FieldEventDummy");
  bump();
  const auto lines = allLines();
  // Guards against a sweep that collects next to nothing and would then pass every check below.
  EXPECT_GT(lines.size(), 200u);
  const TextStyle usual = *window()->MessageText;
  const Vec2 box = window()->MessageText->object().size();
  for (const auto& [text, speaker] : lines) {
    // The window shrinks a long line; this much stays easy to read.
    TextStyle smallest = usual;
    smallest.size = 28;
    EXPECT_LE(TextLayout(text, smallest, box).height(), box.y) << text;
    EXPECT_TRUE(speaker.empty() || art::isCharacterListed(speaker)) << speaker;
  }
}

TEST_F(AllEvents, EffectsNameOnlyWhatExists) {
  enterWith("FieldEventDummy");
  for (const std::string& name : FieldEvents::classNames()) {
    if (!name.starts_with("FieldEvent0")) continue;
    SCOPED_TRACE(name);
    const auto event = FieldEvents::create(name);
    // Set by hand because the event isn't started through a character.
    event->fieldControl = player();
    // Battles are refused after their foes are made.
    CommonStatus::battleFlg = true;
    EXPECT_NO_THROW(event->originalExec());
    // Also takes the logged errors away, so those of one event aren't counted against the next.
    EXPECT_EQ(takeUnexpectedErrors(), "");
  }
}

}  // namespace
