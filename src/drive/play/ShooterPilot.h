#pragma once

#include <map>
#include <vector>

#include "drive/GameDriver.h"
#include "engine/physics/Convex.h"

/// Plays a shooter stage with keys or one finger, from what a player can see: it dodges, collects, lines up with
/// enemies, and sets off a bomb when it is cornered or the boss is near.
class ShooterPilot {
public:
  ShooterPilot(GameDriver& driver, bool usesKeys) : driver_(driver), usesKeys_(usesKeys) {}

  /// Until an object of that name is there, and so many frames more. Throws when the ship is lost or the time runs out.
  void fly(const std::string& until, int moreFrames = 0);
  int bombsUsed() const { return bombsUsed_; }

private:
  struct Threat {
    Vec2 middle, half, velocity;
  };
  void look();
  Vec2 goal(Vec2 ship) const;
  /// How bad it is to fly that way for so many frames and then stop.
  float danger(Vec2 ship, Vec2 way, int frames) const;
  void decide(Vec2 ship);
  void steer(Vec2 way);
  void bomb();
  void letGo();

  GameDriver& driver_;
  bool usesKeys_;
  std::vector<Threat> threats_;
  std::vector<Vec2> crates_;
  std::map<unsigned long, Vec2> lastPlaces_;  // by object id
  Vec2 way_, finger_;
  bool isTouching_ = false;
  int bombsUsed_ = 0;
};
