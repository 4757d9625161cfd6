// The commands that play as a player would.
#include <ostream>

#include "drive/Command.h"
#include "drive/play/FieldPlayer.h"
#include "drive/play/Fight.h"
#include "drive/play/PartyCare.h"
#include "engine/Numbers.h"
#include "engine/device/Clock.h"

namespace {

const DefineCommand walkCommand("walk", [](Script& s, Words& w) {
  FieldPlayer player(s.driver(), s.out);
  const std::string first = w.text("a name, or X and Y");
  // A number counts as X only if another word follows: `walk 3 4` goes to a point, while `walk 3`
  // looks for something named 3.
  const auto x = numbers::readFloat(first);
  if (x && w.more())
    player.walk(Vec2{*x, w.number("Y")});
  else
    player.walk(first);
});

const DefineCommand slideCommand("slide", [](Script& s, Words& w) {
  // The index is the direction's number, 0 for up and then clockwise, so the order must stay.
  static const std::vector<std::string> directions = {"up", "right", "down", "left"};
  FieldPlayer player(s.driver(), s.out);
  do {
    const std::string way = w.text("a direction");
    const auto found = std::ranges::find(directions, way);
    // Words are read one at a time, so the slides before a wrong word have already been made.
    if (found == directions.end()) throw DriveError(way + " is no direction");
    player.slide(int(found - directions.begin()));
  } while (w.more());
});

const DefineCommand talkCommand("talk", [](Script& s, Words& w) {
  FieldPlayer player(s.driver(), s.out);
  // Without a name it finishes a talk instead of starting one.
  if (w.more())
    player.talk(w.text("a name"));
  else
    player.finishTalk();
});

// Talks to NAME1, NAME2 and so on, round after round, until the object GOAL is gone.
const DefineCommand searchCommand("search", [](Script& s, Words& w) {
  constexpr int mostRounds = 20;
  const std::string name = w.text("a name");
  const int count = w.count("N", 1);
  const std::string goal = w.text("an object");
  FieldPlayer player(s.driver(), s.out);
  // The goal is looked for before each talk, so nothing is said if it is already gone.
  for (int i = 0; World::find(goal); i++) {
    // With N = 3 it gives up after 60 talks.
    if (i == count * mostRounds) throw DriveError(goal + " is still there");
    // Names count from 1: with N = 3, the fifth talk has i = 4 and goes to NAME2.
    player.talk(name + std::to_string(i % count + 1));
  }
});

// Walks to and fro between two places, fighting what comes, until the object GOAL is there.
const DefineCommand patrolCommand("patrol", [](Script& s, Words& w) {
  constexpr int mostWays = 100;
  // A braced list is evaluated from left to right, so the points keep the order in which they were
  // typed.
  const Vec2 ends[] = {w.point(), w.point()};
  const std::string goal = w.text("an object");
  FieldPlayer player(s.driver(), s.out);
  for (int i = 0; !World::find(goal); i++) {
    if (i == mostWays) throw DriveError(goal + " has not appeared");
    // Even ways lead to the first point, odd ones to the second.
    player.walk(ends[i % 2]);
  }
});

const DefineCommand fightCommand("fight", [](Script& s, Words&) { fight(s.driver(), s.out); });

const DefineCommand trainCommand("train", [](Script& s, Words& w) {
  const int level = int(w.number("a level"));
  // trainParty has to start on a field with the menu closed, so control is awaited first.
  FieldPlayer(s.driver(), s.out).waitForControl();
  // The line is printed after the training, so a failure leaves none. Zero taps means that
  // everyone had the level already.
  s.out << fmt::format("trained to Lv.{} with {} taps", level, trainParty(s.driver(), level)) << std::endl;
});

const DefineCommand equipCommand("equip", [](Script& s, Words& w) {
  // The item comes first on the command line and the member's place after it.
  const std::string item = w.text("an item");
  FieldPlayer(s.driver(), s.out).waitForControl();
  equipMember(s.driver(), w.count("K", 1), item);
});

const DefineCommand timeCommand("time", [](Script& s, Words&) { s.out << Clock::now().text() << std::endl; });

}  // namespace
