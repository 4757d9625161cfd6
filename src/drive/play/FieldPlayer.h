#pragma once

#include <iosfwd>
#include <string>

#include "drive/GameDriver.h"
#include "drive/play/PathFinder.h"

class Steering;

/// The player is on a field, and no event, popup or movement of the game holds him.
bool canWalk();

/// Plays on a field, by touches and keys only. Whatever happens on the way is played too: battles are fought, talks are
/// tapped through and printed, and popups are closed. Every call throws a DriveError where it can't be done.
///
/// A name is that of an object, an event class, the item class of a chest, a gate, or a scene that a door leads to. Of
/// several with that name the nearest is meant.
class FieldPlayer {
public:
  FieldPlayer(GameDriver& driver, std::ostream& out) : driver_(driver), out_(out) {}

  /// Where that is a door, he goes through it.
  void walk(Vec2 place);
  /// Stops in front of what is solid, steps onto a gate or another trigger, and goes through a door.
  void walk(const std::string& name);
  /// Steps onto ice that way, and waits until the slide is over.
  void slide(int direct);
  /// Walks into it and plays its event, up to the end or to a choice or screen that it opens.
  void talk(const std::string& name);
  /// Plays on with the running event, in the same way.
  void finishTalk();
  /// Until he can walk.
  void waitForControl();

private:
  enum class Progress { Interrupted, KeptWaiting, Done };

  /// Until he is there; `isOver` may end it earlier, and is asked before an interruption is played.
  Path goTo(const std::function<Destination()>& destination, const std::string& what,
            const std::function<bool()>& isOver = {});
  Progress follow(const Path& path, const Destination& destination);
  Progress walkCorners(const Path& path, const Destination& destination);
  Progress walkStretch(Steering& steering, Vec2 end, int direct, const Destination& destination);
  /// Holds a direction until the game takes over, or he gets no further.
  Progress pushOn(int direct);
  void tapMessage();

  GameDriver& driver_;
  std::ostream& out_;
  std::string lastLine_;
};
