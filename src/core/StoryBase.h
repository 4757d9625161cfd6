#pragma once

#include <string>

/// A playable story. The default value is the main adventure.
class StoryBase {
public:
  virtual ~StoryBase() = default;

  std::string className = "AnotherStory00000";
  std::string playerName;  // the player's name in this story; empty: the usual one
  std::string startFieldName = "Field00003";
  float startPosX = 466.5f, startPosY = 9.5f, startPosZ = 0;
};
