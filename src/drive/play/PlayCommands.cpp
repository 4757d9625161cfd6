// The commands that play as a player would.
#include <ostream>

#include "core/CommonStatus.h"
#include "drive/Command.h"
#include "drive/play/FieldPlayer.h"
#include "drive/play/Fight.h"
#include "drive/play/Pressing.h"
#include "engine/Numbers.h"
#include "engine/device/Clock.h"
#include "model/CharaBox.h"

namespace {

/// On the status screen of the field's menu, where each tap on a creature gives it experience.
void train(GameDriver& driver, int level, std::ostream& out) {
  constexpr int mostTaps = 100'000;
  pressNewest(driver, "MemberButton");
  pressNewest(driver, "TavilonButton");
  pressObject(driver, World::find("CharaSyousaiButton"));
  int taps = 0;
  for (const auto& member : *CommonStatus::charaBox->boukenMember) {
    if (!member) continue;
    if (CommonStatus::charaBox->selectChara != member) pressNewest(driver, "NextButton");
    for (; member->lv < level; taps++) {
      if (taps == mostTaps) throw DriveError(fmt::format("{} taps are not enough", taps));
      driver.press("CharaWindow");
    }
  }
  for (const char* button : {"ModoruButton", "CloseButton", "TojiruButton"}) pressNewest(driver, button);
  out << fmt::format("trained to Lv.{} with {} taps", level, taps) << std::endl;
}

const DefineCommand walkCommand("walk", [](Script& s, Words& w) {
  FieldPlayer player(s.driver(), s.out);
  const std::string first = w.text("a name, or X and Y");
  const auto x = numbers::readFloat(first);
  if (x && w.more())
    player.walk(Vec2{*x, w.number("Y")});
  else
    player.walk(first);
});

const DefineCommand talkCommand("talk", [](Script& s, Words& w) {
  FieldPlayer player(s.driver(), s.out);
  if (w.more())
    player.talk(w.text("a name"));
  else
    player.finishTalk();
});

const DefineCommand fightCommand("fight", [](Script& s, Words&) { fight(s.driver(), s.out); });

const DefineCommand trainCommand("train", [](Script& s, Words& w) {
  const int level = int(w.number("a level"));
  FieldPlayer(s.driver(), s.out).waitForControl();
  train(s.driver(), level, s.out);
});

const DefineCommand timeCommand("time", [](Script& s, Words&) { s.out << Clock::now().text() << std::endl; });

}  // namespace
