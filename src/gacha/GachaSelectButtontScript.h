#pragma once

#include <set>
#include <string>

class GachaSelectButtontScript {
public:
  /// The pages that the service hides.
  static inline std::set<std::string> HideGachaNames;
};
