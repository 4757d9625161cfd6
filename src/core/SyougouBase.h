#pragma once

#include <string>

/// A title, identified by its class name. The default value is "no title".
class SyougouBase {
public:
  virtual ~SyougouBase() = default;

  std::string className = "Syougou00000", name = "称号なし", setsumei;
  bool display = false;  // shown to other players
};
