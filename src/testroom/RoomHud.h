#pragma once

#include "core/look/Popups.h"

/// What lies over the field: stick and buttons, messages, the popup.
class RoomHud : public Component {
public:
  static void build(GameObject& root);
  /// A message or a popup covers the field, and the keys belong to it.
  static bool isBusy();
  static void say(const std::vector<std::string>& messages, const std::string& who = "", const std::string& chip = "");
  void tick() override;
};

/// Says its messages, one after the other, and goes.
class RoomMessage : public Component {
public:
  Ref<look::MessageWindow> window;
  std::vector<std::string> messages;
  std::string who, chip;
  void started() override;
  void next();

private:
  size_t now_ = 0;
};
