#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Engine.h"

class FieldControl;
class FieldEvent;
class FieldNpcScript;
class FieldTakarabakoScript;

/// What the field asks of the layers above it, which fill this at the start.
struct FieldHooks {
  /// From an NPC's class name, simple lines and trainer data; nothing where it has none of them.
  std::function<std::shared_ptr<FieldEvent>(const FieldNpcScript& npc)> npcEvent;
  std::function<std::shared_ptr<FieldEvent>(FieldTakarabakoScript& chest)> chestEvent;
  /// By class name; nothing, and a log line, for an unknown one.
  std::function<std::shared_ptr<FieldEvent>(const std::string& className)> event;
  /// The player has begun to steer his `transTarget`, a projectile.
  std::function<void(FieldControl& player)> startSteering = [](FieldControl&) {};
  /// Shows the player's data anew to the others in his room, if he is in one.
  std::function<void()> refreshMyInfo = [] {};
  /// Sets the states that switch blocks share back, before the objects of a field start.
  std::function<void()> resetSwitches = [] {};
  /// The player's foot hitbox has entered an object, which may be a pickup.
  std::function<void(GameObject& touched, GameObject& foot)> footEnters = [](GameObject&, GameObject&) {};
};
inline FieldHooks fieldHooks;
