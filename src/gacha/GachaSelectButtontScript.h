#pragma once

#include <set>
#include <string>

class GachaSelectButtontScript {
public:
  /// The gacha pages that the service hides.
  static inline std::set<std::string> HideGachaNames;
};
