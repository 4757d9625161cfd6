/*
 * Posts mails straight into the service's database and receives them through the mailbox screen,
 * checking the player's possessions and the mails left on the service. The mailbox reads its mails
 * when it is opened, so a test posts first and opens afterwards. The last part checks that a
 * present is neither lost nor doubled when the game dies while receiving: each game runs in a
 * forked process on the same data folder and is killed at a later point each round, until a round
 * gets through. The totals are then compared with what was posted.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "engine/device/DataFolder.h"
#include "engine/ui/Button.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"
#include "save/SaveHooks.h"
#include "screens/MenuTest.h"
#include "service/Database.h"

namespace {

// Works on the service's own file beside the running game, so mails can change without the game
// being told.
service::json sql(const std::string& statement) {
  service::Database db(DataFolder::path() / "service.db");
  return db.transaction([&] { return db.rows(statement); });
}

/// Later mails stand above earlier ones.
void post(const std::string& type, const std::string& title, const std::string& className = "", int num = 1) {
  // The mail goes to the current player's id, so a game must have started before.
  sql(fmt::format(R"(INSERT INTO mailbox(player_id, mail_type, mail_title, mail_naiyou, housyu_class_name, housyu_num)
                     VALUES('{}', '{}', '{}', '本文です', '{}', {}))",
                  CommonStatus::getId(), type, title, className, num));
}

size_t rows() { return World::findAll("GetButton").size(); }

// The first copy has hosei 0 and each further one adds 1. With -1 for none, the result plus 1 is
// the number of copies received.
int64_t hoseiOf(std::string_view className) {
  for (const auto& chara : CommonStatus::charaBox->charas)
    if (chara->className == className) return chara->hosei;
  return -1;
}

void openMailBox(GameDriver& driver) {
  Scenes::load("Hosyu");
  driver.frames(15);
  driver.press("MailBoxButton");
  driver.frames(20);
}

/// Marks the welcome mail and the login bonus as received.
void emptyMailBox(GameDriver& driver) {
  // The mailbox has to be opened first, so that the service holds these mails when they are
  // marked. The screen still shows them until it is opened again.
  openMailBox(driver);
  sql("UPDATE mailbox SET receipt = 'taken'");
}

class MailBox : public MenuTest {
protected:
  explicit MailBox(const GameDriver::Options& options = {}) : MenuTest(options) { emptyMailBox(driver); }
  void receive(int row, const std::string& message) {
    driver.press("GetButton", row);
    driver.untilText(message, 30);
    acknowledge(message);
  }
  void receiveAll() {
    driver.press("IkkatsuButton");
    driver.press("YesNoPopupYesButton");
    driver.frames(40);
  }
};

TEST_F(MailBox, EveryKindOfMailDoesWhatItSays) {
  post("received", "おしらせ");
  post("item", "石", "Item00001", 7);
  post("item", "くすり", "Item00050", 4);
  post("chara", "なかま", "Chara00031");
  post("chara", "なかま", "Chara00031");
  openMailBox(driver);
  const std::string chara(CharaBase::create("Chara00031")->name), item(ItemBase::create("Item00050", 1)->name);

  // A received present leaves the list, so the next mail is always in row 1. The order is the
  // reverse of the posting.
  receive(1, chara + "\nを手に入れた！");
  EXPECT_EQ(hoseiOf("Chara00031"), 0);
  receive(1, chara + "\nを手に入れた！");
  EXPECT_EQ(hoseiOf("Chara00031"), 1);
  receive(1, item + "　x4個\nを手に入れた！");
  EXPECT_EQ(owned("Item00050"), 7);
  receive(1, "ムーンストーンが7個増えました");
  // The player starts with 15 stones, and the mail adds 7.
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 22);
  receive(1, "本文です");

  openMailBox(driver);
  EXPECT_EQ(driver.text("GetButton"), "読む");
  // The plain message stays after it was read, and it does not count as a present.
  EXPECT_EQ(rows(), 1u);
  receiveAll();
  acknowledge("プレゼントがありません(´・ω・｀)");
}

TEST_F(MailBox, ReceiveAllTakesTheFirstTenPresents) {
  // Posted from 12 down to 1, so 1 stands on top. The first ten presents are 1 to 10, together 55,
  // and leave 11 and 12, together 23. With the three letters between them, which do not count
  // towards the ten, 5 rows remain.
  for (int i = 12; i >= 1; i--) {
    post("item", "おなじ題", "Item10001", i);
    if (i % 4 == 0) post("send", "てがみ");
  }
  openMailBox(driver);
  receiveAll();
  EXPECT_EQ(owned("Item10001"), 55);
  EXPECT_EQ(sql("SELECT sum(housyu_num) n FROM mailbox WHERE receipt IS NULL AND mail_type = 'item'")[0]["n"], 23);
  EXPECT_EQ(rows(), 5u);
}

TEST_F(MailBox, AMailThatCannotBeBuiltStaysAndTheOthersWork) {
  post("item", "よい", "Item10001", 2);
  post("item", "a", "Item99999");
  post("chara", "b", "Chara99999");
  post("item", "c", "Item00001", -5);
  post("quiz", "d");
  // Only the two unknown classes log an error. The negative count and the unknown type are left
  // out silently.
  const ExpectedError item("Item99999"), chara("Chara99999");
  openMailBox(driver);
  // The good mail has the only button that can be pressed.
  EXPECT_THROW(driver.press("GetButton", 2), DriveError);
  receiveAll();
  EXPECT_EQ(owned("Item10001"), 2);
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 15);
  EXPECT_EQ(sql("SELECT 1 FROM mailbox WHERE receipt IS NULL").size(), 4u);
}

TEST_F(MailBox, AMailThatWasWithdrawnGivesNothing) {
  post("item", "まちがい", "Item10001", 2);
  openMailBox(driver);
  // Deleted after the screen has listed it, so the game still offers a present that the service no
  // longer has.
  sql("DELETE FROM mailbox WHERE receipt IS NULL");
  receive(1, "プレゼントがありません(´・ω・｀)");
  EXPECT_EQ(owned("Item10001"), 0);
  EXPECT_FALSE(World::find("IkkatsuButton")->get<Button>()->interactable);
}

TEST_F(MailBox, ARankingRewardGrantsItsTitleOnce) {
  // Both mails carry the same rank in their title, the only place that names it. The stones come
  // twice, 15 + 3 + 3 = 21, but the title once.
  for (int i = 0; i < 2; i++) post("item", "闘技場ランキング　2位報酬", "Item00001", 3);
  openMailBox(driver);
  receiveAll();
  driver.untilText("銀メダリスト", 1);
  EXPECT_EQ(std::ranges::count(CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA), "Syougou00207"), 1);
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 21);
}

TEST_F(MailBox, TheMenusActOnTheAdventure) {
  for (const char* menu : {"MainMenu", "Hosyu"}) {
    // Starts from the other mode, so that opening the menu has something to change.
    CommonStatus::setStoryMode(CommonStatus::StoryMode::AnotherStory);
    open(menu);
    EXPECT_EQ(CommonStatus::getStoryMode(), CommonStatus::StoryMode::Bouken) << menu;
  }
  // Needs the loop to end on Hosyu, the screen with this button.
  driver.press("AnotherStoryButton");
  driver.untilObject("StoryWindow", 30);
  EXPECT_EQ(CommonStatus::getStoryMode(), CommonStatus::StoryMode::Bouken) << "a look at the list begins no story";
}

class RewardsLayout : public MenuTest, public testing::WithParamInterface<std::pair<int, int>> {
protected:
  RewardsLayout() : MenuTest({.width = GetParam().first, .height = GetParam().second}) {}
};

TEST_P(RewardsLayout, NothingIsCutOrOverlaps) {
  post("received", "運営より");
  post("quiz", "なぞのメール");
  post("chara", "闘技場ランキング　1位報酬", "Chara00031");
  post("item", "とてもながい題名のついたプレゼント", "Item00003", 99999);
  open("Hosyu");
  driver.frames(150);
  EXPECT_EQ(faults(), "");
  driver.press("MailBoxButton");
  driver.frames(20);
  EXPECT_EQ(faults(), "");
  open("KoukokuRoom");
  EXPECT_EQ(faults(), "");
  driver.press("HPKaihukuKoukokuButton");
  driver.frames(20);
  EXPECT_EQ(faults(), "");
}
// One screen of 9:16 and one much taller, as margins and line breaks depend on the shape.
INSTANTIATE_TEST_SUITE_P(Sizes, RewardsLayout, testing::Values(std::pair(540, 960), std::pair(1080, 2340)));

// Kills

void startGame(GameDriver& driver) {
  // Serves first and later starts alike: the question at AudioInit is answered only if it appears,
  // since the data folder may come from an earlier game.
  while (Scenes::active() != "MainMenu") {
    driver.frames(1);
    if (Scenes::active() == "AudioInit" && World::find("YesNoPopupYesButton")) driver.press("YesNoPopupYesButton");
  }
  driver.frames(15);
}

void confirmReceiveAll(GameDriver& driver) {
  // Clicks the buttons directly and runs a single frame, so the kill point is counted from the
  // confirmation. With nothing to receive there is no question, and the call simply ends.
  World::find("IkkatsuButton")->get<Button>()->click();
  driver.frames(1);
  if (const auto yes = World::find("YesNoPopupYesButton")) yes->get<Button>()->click();
}

/// Runs a game in a process of its own; true when it was killed.
bool playInChild(const std::filesystem::path& data, const std::function<void(GameDriver&)>& play) {
  const pid_t child = fork();
  if (child == 0) {
    GameDriver driver({.data = data});
    startGame(driver);
    play(driver);
    // Ends the child at once, without destructors or the parent's exit handlers, and so without
    // running the remaining tests a second time.
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  // A normal end and SIGKILL are expected; any other status, such as a crash, fails the test.
  // Failed expectations inside the child do not reach the parent.
  EXPECT_TRUE(status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL)) << status;
  return WIFSIGNALED(status);
}

/// Each round posts three presents, is killed at a later point of receiving them, and the next round's game collects
/// what is left. `arm` sets up the kill at the round's point.
void expectEachPresentOnce(const std::function<void(GameDriver&, int point)>& arm, int leastRounds) {
  const Folder folder;
  const auto data = folder.root / "data";
  playInChild(data, emptyMailBox);
  const auto collect = [](GameDriver& driver) {
    openMailBox(driver);
    confirmReceiveAll(driver);
    driver.frames(30);
  };
  // A new kind each round: its name and its count are two writes.
  const auto materialOf = [](int round) { return fmt::format("Item{}", 10001 + round); };
  int rounds = 0;
  // Ends with the first round whose kill point lies after the last present, so rounds is one more
  // than the number of kills.
  for (bool wasKilled = true; wasKilled; rounds++) {
    wasKilled = playInChild(data, [&](GameDriver& driver) {
      // Takes what the previous round's kill left behind before new presents are posted.
      collect(driver);
      post("item", "石", "Item00001", 10);
      post("item", "素材", materialOf(rounds), 3);
      post("chara", "なかま", "Chara00031");
      openMailBox(driver);
      confirmReceiveAll(driver);
      arm(driver, rounds);
      while (rows() > 0) driver.frames(1);
    });
  }
  // Guards against a kill that never strikes: at least one kill fewer than this number must have
  // happened.
  EXPECT_GE(rounds, leastRounds);
  playInChild(data, [&](GameDriver& driver) {
    collect(driver);
    int64_t materials = 0;
    for (int round = 0; round < rounds; round++)
      if (const auto item = CommonStatus::itemBox->fiindItemForClassName(materialOf(round))) materials += item->num;
    // The child shares no memory with the test, so the totals go back through a file.
    DataFolder::write(
        "result", fmt::format("{} {} {}", CommonStatus::itemBox->getIshiNum(), materials, hoseiOf("Chara00031") + 1));
  });
  std::string result;
  std::getline(std::ifstream(data / "result"), result);
  // Six rounds, for example, must give 15 + 60 stones, 18 materials and 6 copies of the creature.
  // A lost present lowers a number and a doubled one raises it.
  EXPECT_EQ(result, fmt::format("{} {} {}", 15 + 10 * rounds, 3 * rounds, rounds));
}

TEST(MailBoxKill, AtAnyFrameEachPresentArrivesOnce) {
  const auto killAtFrame = [](GameDriver& driver, int frame) {
    driver.frames(frame);
    // Once the list is empty the kill is left out, which ends the rounds.
    if (rows() > 0) raise(SIGKILL);
  };
  expectEachPresentOnce(killAtFrame, 6);
}

/// The player's id is asked for just before a creature or an item is written.
TEST(MailBoxKill, BetweenTwoWritesEachPresentArrivesOnce) {
  const auto killAtRecord = [](GameDriver&, int record) {
    saveHooks.playerId = [record]() mutable {
      // Counts down over the calls: record 0 kills at the first request, record 1 at the second.
      // Below zero it no longer strikes and the id is returned as usual. The hook is set in the
      // child alone, so it needs no restoring.
      if (record-- == 0) raise(SIGKILL);
      return CommonStatus::getId();
    };
  };
  expectEachPresentOnce(killAtRecord, 3);
}

}  // namespace
