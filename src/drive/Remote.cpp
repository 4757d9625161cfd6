// Several games at once: the remote mode, and the commands that go with it.
#include "drive/Remote.h"

#include <poll.h>
#include <unistd.h>

#include <iostream>
#include <thread>

#include "core/status/Player.h"
#include "drive/Command.h"
#include "drive/SetScene.h"
#include "engine/net/RoomClient.h"
#include "field/FieldControl.h"
#include "versus/live/FieldPhotonManager.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

/// How many times faster than real time the game runs; 0: as fast as it can.
float pace = 0;

// Sleeps until the next frame is due: a frame of 1/60 s at pace 2 gets about 8.3 ms. After a slow
// frame the schedule restarts from now, so the game doesn't rush to catch up.
void keepPace() {
  static SteadyClock::time_point due;
  if (pace <= 0) return;
  const std::chrono::duration<double> frame(Time::realDelta() / pace);
  due = std::max(due + std::chrono::duration_cast<SteadyClock::duration>(frame), SteadyClock::now());
  std::this_thread::sleep_until(due);
}

const DefineCommand paceCommand("pace", [](Script&, Words& w) {
  // Installed once, however often the command is given; with a pace of 0 the hook stays but
  // returns at once.
  [[maybe_unused]] static const bool installed = (World::at(Phase::Draw, keepPace), true);
  pace = w.number("a factor");
});

const DefineCommand nameCommand("name", [](Script& s, Words& w) {
  passStartUp(s.driver());
  CommonStatus::setPlayerName(w.rest());
});

bool isShown(const SpriteRenderer& picture) { return picture.sprite && picture.color.a > 0; }

const DefineCommand roomCommand("room", [](Script& s, Words&) {
  s.driver();
  const auto manager = FieldPhotonManager::find();
  const bool isInRoom = manager && RoomClient::game().state() == RoomClient::State::InRoom;
  s.out << (isInRoom ? fmt::format("{} players={}", manager->roomName, RoomClient::game().players().size())
                     : "no room");
  if (const auto player = FieldControl::find()) s.out << (isShown(*player->spriteRenderer) ? " shown" : " hidden");
  s.out << '\n';
  for (const auto& avatar : World::all<FieldPhotonPlayerScript>()) {
    const Vec3 at = avatar->object().worldPosition();
    s.out << fmt::format("{} {} {} at={:.1f},{:.1f} facing={} {} {}\n", avatar->isMine ? "me" : "other",
                         avatar->playerId, avatar->playerName, at.x, at.y, avatar->direct, avatar->chipFilePath,
                         isShown(*avatar->charaSpriteRenderer) ? "shown" : "hidden");
  }
});

// Doesn't wait. The end of the input counts as well, so that getline gets to see it and runRemote
// can return.
bool hasInput() {
  pollfd input{STDIN_FILENO, POLLIN, 0};
  return poll(&input, 1, 0) != 0;
}

}  // namespace

void runRemote(std::ostream& out) {
  Script script(out);
  for (std::string line;;) {
    // Until a command has started the game there are no frames to run, and getline simply waits.
    while (script.hasStarted() && !hasInput()) {
      script.driver().frames(1);
      // Without a pace nothing else slows this loop, and it would keep a processor busy. With one,
      // keepPace sleeps already.
      if (pace <= 0) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    if (!std::getline(std::cin, line)) return;
    try {
      script.run(line);
      out << "ok" << std::endl;
    } catch (const std::exception& error) {
      // Taking the logged errors here keeps them from being blamed on the next command. The flush
      // matters to a reader that waits for the answer.
      out << error.what() << takeUnexpectedErrors() << "\nfailed" << std::endl;
    }
  }
}
