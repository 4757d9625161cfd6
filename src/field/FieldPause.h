#pragma once

#include <functional>

#include "core/OrvithMonoBehaviour.h"

/// Do figures and shots move, and do they hurt? Not during a transition or a battle, nor behind its curtain or a menu.
bool fieldRuns();

/// May anything begin: an encounter, a talk, a trainer's challenge, a chest, a menu? Whatever begins something asks
/// this first. A cover that comes too late would otherwise lie over the other for good.
///
/// By design, only currents go on meanwhile. They carry the player no further than to what waits for him; see
/// `FieldControl::await`. Doors also open to a player who is led by an event.
bool fieldCanBegin();

/// On a popup: the field stands still behind it until it closes.
class FieldPause : public Component {
public:
  std::function<void()> onClose;

  void close();
  /// For whatever covers the field by itself, such as a battle that an opponent begins.
  static void closeAll();

  void created() override;
  void destroyed() override { end(); }

private:
  void end();
  bool hasEnded_ = false;
};
