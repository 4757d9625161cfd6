#pragma once

#include "engine/Engine.h"
#include "engine/draw/Text.h"

/// What lies over the field: stick and buttons, messages, place names, the popup.
class RoomHud : public Component {
public:
  static void build(GameObject& root);
  /// A message or a popup covers the field, and the keys belong to it.
  static bool isBusy();
  static void say(const std::string& who, const std::vector<std::string>& messages);
  static void showPlace(const std::string& name);
  void tick() override;
};

/// Types its messages, one after the other, and goes.
class RoomMessage : public Component {
public:
  std::vector<std::string> messages;
  void started() override { begin(); }
  void frame() override;
  void next();

private:
  void begin();
  Ref<Text> text() const;
  float shown_ = 0;
  size_t now_ = 0;
};
