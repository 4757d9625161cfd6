#pragma once

#include <string>

/// A title, known by its class name. As it is made it is none.
class SyougouBase {
public:
  virtual ~SyougouBase() = default;

  std::string className = "Syougou00000", name = "称号なし";
  bool display = false;  // shown to other players
};
