#pragma once

#include <functional>
#include <string>

/// What the community's screens ask of the stage browser, a higher layer, which fills this at the start.
struct StageSearch {
  /// Clears the filters of the stage list.
  std::function<void()> reset = [] {};
  /// The stage list shows everyone's stages, not one player's.
  std::function<bool()> isUnfiltered = [] { return true; };
  /// Makes the stage list show this player's stages when it opens next.
  std::function<void(const std::string& kaniPlayerId, const std::string& playerName)> filterByPlayer =
      [](const std::string&, const std::string&) {};
};
inline StageSearch stageSearch;
