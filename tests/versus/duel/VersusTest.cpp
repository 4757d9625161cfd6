// Live battles between games in separate processes.
#include "drive/RoomPeer.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "versus/duel/BadLine.h"
#include "versus/live/LiveTest.h"
#include "versus/live/PartyTexts.h"

namespace {

constexpr const char* cutOff = "a player's battle controller is gone";

// An unset variable gives the default. A text that is no number counts as 0, as atoi has it.
int setting(const char* name, int otherwise) {
  const char* const value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

class Versus : public LiveTest {
protected:
  Versus() { pace = 12; }

  /// The first to come owns the tiles.
  RemoteGame& join(const std::string& name) {
    RemoteGame& game = start(name);
    // The line is put in between only if there is a delay, so loss alone has no effect. Both have
    // to be set before the players join.
    if (delay.count() > 0) {
      const int port = std::stoi(service->url.substr(service->url.rfind(':') + 1));
      game.run("rooms " + lines_.emplace_back(port, delay, loss).address);
    }
    // So high that a slow run does not end a turn by itself. Tests of the time limit set a lower
    // one afterwards.
    game.run("timelimit 100000000");
    // The seed is the order of joining, which gives each player another party but the same one in
    // every run.
    game.run(fmt::format("randomparty {}", ++joined_));
    game.run("field Field10001b 11.5 12.5");
    game.run("stand red1 0 -2");
    EXPECT_TRUE(game.shows("room", "\nme "));
    return game;
  }

  // Being on the two tiles of a pair at the same time is what opens a battle.
  static void match(RemoteGame& near, RemoteGame& far) {
    near.run("stand red1");
    far.run("stand red2");
  }
  /// Both are at the menu afterwards.
  static void play(RemoteGame& near, RemoteGame& far, int turns) {
    // A turn needs the choices of both, so the near game is started without waiting for it while
    // the far one runs. Running them one after the other would leave the first waiting for an
    // opponent.
    near.start(fmt::format("versus 1 {}", turns));
    far.run(fmt::format("versus 2 {}", turns));
    near.finish();
  }
  static void giveUp(RemoteGame& game) {
    game.run("press GiveupButton");
    game.run("press GiveupYesButton");
  }
  /// On a field that he can walk on, with all tiles free when he has stepped off.
  static void expectFreed(RemoteGame& game) {
    // Walking, unlike standing, needs a field that accepts keys. The step onto the tile and off it
    // again also shows that the tile lets go of him.
    game.run("until gone BattleBox");
    game.run("frames 30");
    game.run("walk red1");
    game.run("key down 30");
    EXPECT_TRUE(game.shows("tiles", "claimed:;\ncontrollers=0"));
  }
  static void expectCutOff(RemoteGame& game) {
    // The longer wait leaves time for the loss of the connection to be noticed.
    EXPECT_TRUE(game.shows("tree", "通信が切断されました。", 40));
    game.run("frames 30");
    game.run("press TojiruPopupButton");
    expectFreed(game);
  }

  void playRandomBattles(int battles, int turnsEach);

  std::chrono::milliseconds delay{0};
  double loss = 0;

private:
  // A list keeps each line where it was made, which its thread relies on while further players
  // join.
  std::list<BadLine> lines_;
  int joined_ = 0;
};

/// The three games must print the same after every turn. Two walls can outlast any test, so long battles are given up.
void Versus::playRandomBattles(int battles, int turnsEach) {
  const int first = setting("VERSUS_FIRST", 0), count = setting("VERSUS_BATTLES", battles);
  const int mostTurns = setting("VERSUS_TURNS", turnsEach);
  RemoteGame &giko = join("ギコ"), &watcher = join("モララー"), &shi = join("しぃ");
  int turns = 0, givenUp = 0;
  for (int seed = first; seed < first + count; seed++) {
    SCOPED_TRACE(fmt::format("VERSUS_FIRST={}", seed));
    // Odd seeds put ギコ on the near side and even ones しぃ, so that the owner of the tiles plays
    // from both.
    RemoteGame &near = seed % 2 ? giko : shi, &far = seed % 2 ? shi : giko;
    // Seed 6 gives the parties 12 and 13. Seed 5 gives 10 to both, as does each seed that 5
    // divides.
    near.run(fmt::format("randomparty {} Skill00895", 2 * seed));
    // The same party on both sides brings equal speeds.
    far.run(fmt::format("randomparty {} Skill00895", 2 * seed + (seed % 5 != 0)));
    watcher.run("stand red1 2 -4");
    // The spectator has to be waiting before the players meet, because nobody can join a battle
    // that is under way.
    watcher.start("versus 0");
    match(near, far);
    // The two players draw their choices from different seeds, 2n and 2n + 1, which no other
    // battle of the run uses.
    near.start(fmt::format("versus {} {}", 2 * seed, mostTurns));
    far.start(fmt::format("versus {} {}", 2 * seed + 1, mostTurns));
    const std::string played = near.finish();
    ASSERT_EQ(far.finish(), played);
    // Tiles that are still matched mean that the limit of turns came before the end of the battle.
    if (near.run("tiles").find("red1(matched)") != std::string::npos) {
      giveUp(near);
      givenUp++;
    }
    // The spectator has no limit of turns and finishes when the battle does. He can therefore be
    // waited for only after an unfinished one has been given up.
    ASSERT_EQ(watcher.finish(), played);
    ASSERT_TRUE(played.starts_with("turn"));
    for (size_t at = 0; (at = played.find("turn ", at)) != std::string::npos; at++) turns++;

    // Everyone steps off, so that stepping on again opens the next battle.
    for (RemoteGame* game : {&near, &far, &watcher}) {
      ASSERT_TRUE(game->shows("tiles", "claimed:;\ncontrollers=0"));
      game->run("stand red1 0 -2");
    }
  }
  std::cout << fmt::format("{} battles, {} turns, {} given up\n", count, turns, givenUp);
}

// The variables VERSUS_BATTLES, VERSUS_TURNS and VERSUS_FIRST (a seed) make a longer run of these two.
TEST_F(Versus, PlayersAndSpectatorAgreeAfterEveryTurn) {
  pace = 20;
  playRandomBattles(4, 40);
}

TEST_F(Versus, TheyAgreeOverASlowLineThatLosesPackets) {
  // Both values must be in place before the games join, which happens in the call below.
  delay = std::chrono::milliseconds(150);
  loss = 0.05;
  pace = 6;
  playRandomBattles(1, 5);
}

TEST_F(Versus, WhoStepsOntoATakenTileGetsItWhenItIsFree) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ");
  giko.run("stand red1");
  ASSERT_TRUE(shi.shows("tiles", "red1"));
  // He stands on the tile in vain for 240 frames and does not step on it again. Once the other has
  // moved to red2, the waiting player must get red1 where he stands, or the battle cannot open.
  shi.run("stand red1");
  shi.run("frames 240");
  giko.run("stand red2");
  play(shi, giko, 1);
}

TEST_F(Versus, NobodyKeepsOthersFromTheTiles) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ");
  Identity::use(folder / "thief");
  DataFolder::use(folder / "Orvith/Tavilon");  // the service's, with its secret
  Settings::set("service.address", service->url);
  RoomPeer thief("Field10001bAnotherStory00000", "thief01", {11.5f, 11.5f});
  thief.show({.playerId = "thief01"});
  // Each player claims a tile and leaves it again, so that the peer receives a state for both
  // tiles and can take them over by their ids.
  for (const auto& [game, tile] : {std::pair(&giko, "red1"), {&shi, "red2"}}) {
    game->run(fmt::format("stand {}", tile));
    ASSERT_TRUE(giko.shows("tiles", fmt::format("claimed: {}", tile)));
    game->run("stand red1 0 -2");
    thief.receive();
  }
  std::atomic<int> claimed = 0;
  // Declared after everything that it uses, so that it is stopped and joined before the peer and
  // the counter go. From here on the peer belongs to this thread alone.
  const std::jthread claiming([&](const std::stop_token& stop) {
    for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(50))) {
      int tiles = 0;
      // Goes through a copy, because the peer's own map may change while it takes over and sends.
      for (const auto& [id, last] : std::map(thief.states)) {
        // Ids from firstCreated on belong to objects made at run time, such as avatars. Those
        // below it come with the field.
        if (id >= rooms::firstCreated) continue;
        tiles++;
        ValueList claim;
        claim.write(30, 0, std::string("thief01"), std::string("thief01"));
        PartyTexts{"Chara00001", "5", "0", "", "", "", "///"}.writeParty(claim);
        claim.write(false);
        thief.takeOver(id);
        thief.sendState(id, claim);
      }
      claimed = tiles;
      thief.receive();
    }
  });
  match(giko, shi);
  play(giko, shi, 2);
  // Without this the test would also pass if the peer had found no tiles to claim.
  EXPECT_GE(claimed, 2);
}

TEST_F(Versus, GivingUpEndsTheBattleForBothAndTheyCanFightAgain) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ");
  match(giko, shi);
  play(giko, shi, 1);
  shi.run("check");
  giveUp(shi);
  for (RemoteGame* game : {&giko, &shi}) {
    game->run("until gone BattleBox");
    game->run("frames 30");
    game->run("press LogButton");
    EXPECT_TRUE(game->shows("tree AnimGroup", "ギコは勝利した"));
    EXPECT_TRUE(game->shows("tree AnimGroup", "しぃはギブアップした"));
    EXPECT_TRUE(game->shows("tiles", "claimed:;\ncontrollers=0"));
    game->run("stand red1 0 -2");
  }
  // The players change sides, which shows that neither tile holds on to the battle before.
  match(shi, giko);
  play(giko, shi, 1);
  EXPECT_TRUE(giko.shows("text MikataNameText", "Lv.100"));
}

TEST_F(Versus, PlayersAndSpectatorChatOverTheBattle) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ"), &watcher = join("モララー");
  watcher.run("stand red1 2 -4");
  match(giko, shi);
  // No turns are played: both games stop at the menu with the battle open.
  play(giko, shi, 0);
  // Each behind something else that takes touches: the wait for the opponent, nothing, the spectator's cover.
  giko.run("press TatakauButton");
  giko.run("press Waza0");
  ASSERT_TRUE(watcher.shows("tree", "KansenEndButton"));
  for (RemoteGame* game : {&giko, &shi, &watcher}) {
    game->run("press LogButton");
    game->run("frames 20");
    game->run("type LogInputField やあ");
    game->run("press LogSendButton");
  }
  for (RemoteGame* game : {&giko, &shi, &watcher})
    for (const char* line : {"ギコ：やあ", "しぃ：やあ", "モララー：やあ"})
      EXPECT_TRUE(game->shows("text LogText", line));
  watcher.run("press KansenEndButton");
  watcher.run("until gone BattleBox");
}

TEST_F(Versus, APlayerWhoDoesNotChooseTimesOut) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ");
  giko.run(fmt::format("expect error {}", cutOff));
  // Only the game that is to run out of time gets the short limit. The other one keeps the long
  // limit from joining.
  shi.run("timelimit 300");
  shi.run("frames 30");
  shi.run("press LogButton");
  match(giko, shi);
  EXPECT_TRUE(shi.shows("tree AnimGroup", "しぃはタイムアウトした"));
  // The game that timed out must not take the end of the battle for a victory of its own.
  EXPECT_EQ(shi.run("tree AnimGroup").find("しぃは勝利した"), std::string::npos);
  shi.run("stand red2 0 -2");
  expectCutOff(giko);
}

TEST_F(Versus, AnOpponentWhoStaysSilentIsGone) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ");
  giko.run("expect error the opponent has been silent for too long");
  shi.run(fmt::format("expect error {}", cutOff));
  giko.run("timelimit 150");
  match(giko, shi);
  play(giko, shi, 0);
  giko.run("press TatakauButton");
  giko.run("press Waza0");
  // With a limit of 150, the battle must still be open after 580 frames. Only then may the silent
  // opponent be given up, which ends it on both sides.
  giko.run("frames 580");
  EXPECT_NE(giko.run("tree").find("BattleBox"), std::string::npos);
  for (RemoteGame* game : {&giko, &shi}) {
    EXPECT_TRUE(game->shows("tree", "通信が切断されました。"));
    game->run("frames 30");
    game->run("press TojiruPopupButton");
  }
  expectFreed(giko);
}

TEST_F(Versus, ASpectatorSeesPressesAndCanLeaveButNotComeLate) {
  RemoteGame &giko = join("ギコ"), &shi = join("しぃ"), &watcher = join("モララー");
  watcher.run("stand red1 2 -4");
  match(giko, shi);
  play(giko, shi, 1);
  giko.run("press TatakauButton");
  EXPECT_TRUE(watcher.shows("tree", "WazaMenu"));
  EXPECT_EQ(watcher.run("text WazaMenu"), giko.run("text WazaMenu"));

  watcher.run("press KansenEndButton");
  watcher.run("until gone BattleBox");
  // Stepping off and on again would normally seat him. The battle is already running, so he stays
  // without a view while the players go on.
  watcher.run("stand red1 0 -2");
  watcher.run("stand red1 2 -4");
  play(giko, shi, 1);
  EXPECT_EQ(watcher.run("tree").find("BattleBox"), std::string::npos);
  EXPECT_TRUE(watcher.shows("tiles", "red1(matched) red2(matched)"));
}

TEST_F(Versus, AMoveOrMemberOutOfRangeEndsTheBattle) {
  RemoteGame &giko = join("ギコ"), &cheat = join("しぃ");
  for (RemoteGame* game : {&giko, &cheat}) game->run("expect error a player chose the");
  // Each value lies just outside its range, which is 0 to 3 for moves and 0 to 5 for members.
  for (const char* forged : {"move 4", "move -1", "member 6", "member -1"}) {
    SCOPED_TRACE(forged);
    match(giko, cheat);
    play(giko, cheat, 0);
    cheat.run(fmt::format("choose {}", forged));
    // The turn is worked out only when both have chosen, so the honest player has to choose as
    // well before the forged choice is noticed.
    giko.run("press TatakauButton");
    giko.run("press Waza0");
    for (RemoteGame* game : {&giko, &cheat}) {
      ASSERT_TRUE(game->shows("tiles", "claimed:;\ncontrollers=0"));
      game->run("stand red1 0 -2");
    }
  }
}

// Vanishing

enum class Step { Claimed, Opening, AtMenu, OtherHasChosen, InTurn };
// The first to join owns the tiles, so the two players are different cases.
enum class Gone { Owner, Guest, Service };

class Vanishing : public Versus, public testing::WithParamInterface<std::tuple<Step, Gone>> {};

TEST_P(Vanishing, LeavesTheOtherOnAFieldWithFreeTiles) {
  const auto [step, gone] = GetParam();
  RemoteGame &owner = join("ギコ"), &guest = join("しぃ");
  // If the service goes, no player is killed: the owner stays and is the one who is checked.
  RemoteGame &leaves = gone == Gone::Owner ? owner : guest, &stays = gone == Gone::Owner ? guest : owner;
  stays.run(fmt::format("expect error {}", cutOff));
  leaves.run("stand red2");
  ASSERT_TRUE(stays.shows("tiles", "red2"));
  if (step != Step::Claimed) {
    stays.run("stand red1");
    ASSERT_TRUE(stays.shows("tiles", "red1(matched)"));
  }
  // Steps are compared by their order in the enum, and each includes those before it. InTurn, for
  // example, also opens the menu and lets the other choose first.
  if (step >= Step::AtMenu) play(stays, leaves, 0);
  const auto chooseMove = [](RemoteGame& game) {
    game.run("press TatakauButton");
    game.run("press Waza0");
  };
  if (step >= Step::OtherHasChosen) chooseMove(stays);
  if (step >= Step::InTurn) chooseMove(leaves);

  gone == Gone::Service ? stopService() : leaves.kill();
  // With a claim alone no battle is open, so there is no message to close. The claimed tile simply
  // has to become free.
  if (step != Step::Claimed) return expectCutOff(stays);
  EXPECT_TRUE(stays.shows("tiles", "claimed:;", 40));
  expectFreed(stays);
}

// The arrays follow the order of the enums and must change with them. AtMenu with Guest becomes
// AtMenu_Guest.
std::string nameOfCase(const testing::TestParamInfo<Vanishing::ParamType>& info) {
  constexpr const char* steps[] = {"Claimed", "Opening", "AtMenu", "OtherHasChosen", "InTurn"};
  constexpr const char* who[] = {"Owner", "Guest", "Service"};
  return fmt::format("{}_{}", steps[int(std::get<0>(info.param))], who[int(std::get<1>(info.param))]);
}

// Five steps and three ways to vanish make 15 cases.
INSTANTIATE_TEST_SUITE_P(AtAnyStep, Vanishing,
                         testing::Combine(testing::Values(Step::Claimed, Step::Opening, Step::AtMenu,
                                                          Step::OtherHasChosen, Step::InTurn),
                                          testing::Values(Gone::Owner, Gone::Guest, Gone::Service)),
                         nameOfCase);

}  // namespace
