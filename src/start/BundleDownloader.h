#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/Engine.h"

/// Fetches files that hold several texts by name, and keeps them with the player's data.
class BundleDownloader {
public:
  using Bundle = std::map<std::string, std::string>;
  using onCompleteLoad = std::function<void(const Bundle&)>;
  enum class ClearCache { Yes, No };

  /// "{0}" stands for the version. Empty: the game's own service has them.
  static inline std::string BundleBaseURL;

  /// One that was fetched before is read from the data folder. The progress goes from 0 to 1.
  static void DownloadAndCache(Owner owner, int version, const std::string& fiileName, onCompleteLoad callback,
                               std::function<void(const std::string& error)> errorAct,
                               std::function<void(float)> loadingAct, ClearCache clearCache);
};
