#pragma once

#include "engine/physics/Contact.h"
#include "testroom/RoomFigure.h"

/// Somebody or something that has something to say, one window after the other.
class RoomTalker : public Component {
public:
  std::vector<std::string> messages;
  std::string audioSE;
  static void build(GameObject& root);
  void talk(const GameObject& to);
  static void describe(Description& d) {
    d.field("messages", &RoomTalker::messages);
    d.field("audioSE", &RoomTalker::audioSE);
  }
};

/// A talker's sight: he notices the player who comes in.
class RoomSight : public Component {
public:
  void contactEnter(const Contact& contact) override;
};

/// The player's hand: what he can talk to lies in it.
class RoomReach : public Component {
public:
  static void build(GameObject& root);
  void use();
  void tick() override;
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;

private:
  Ref<RoomTalker> talker_;
};
