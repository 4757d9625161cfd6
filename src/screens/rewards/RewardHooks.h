#pragma once

#include <functional>
#include <string>

/// What the rewards menu asks of the stage editor, a higher layer.
struct RewardHooks {
  std::function<void(const std::string& stageId)> editStage = [](const std::string&) {};
};
inline RewardHooks rewardHooks;
