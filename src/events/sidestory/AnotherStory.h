#pragma once

#include <memory>
#include <vector>

#include "core/StoryBase.h"
#include "core/status/Story.h"
#include "engine/Engine.h"

/// A side story or an anniversary story.
class AnotherStory : public StoryBase {
public:
  /// A creature that the story lends.
  struct Member {
    const char* className;
    int lv;
    std::vector<std::pair<size_t, const char*>> moves{};  // by slot of `repSkills`
    std::vector<const char*> items{};
  };

  /// Nothing for an unknown name.
  static std::shared_ptr<AnotherStory> create(const std::string& className);

  CommonStatus::StoryMode mode = CommonStatus::StoryMode::AnotherStory;
  std::vector<Member> members;

  /// Replaces the adventure party by the lent one.
  void InitMember() const;
  /// Clears the flags of all stories of its kind, and the stored party.
  void eventFlgReset() const;
  /// Whether it may be entered now; tells the player when not.
  bool startDateCheck() const;
  void SaveAnotherStoryMember() const;
  void LoadAnotherStoryMember() const;
};
