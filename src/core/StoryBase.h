#pragma once

#include <string>

/// A playable story. As it is made it is the main adventure.
class StoryBase {
public:
  virtual ~StoryBase() = default;

  std::string className = "AnotherStory00000";
  std::string playerName;  // who the player is in it; empty: himself
  std::string startFieldName = "Field00003";
  float startPosX = 466.5f, startPosY = 9.5f, startPosZ = 0;
};
