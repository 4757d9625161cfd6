#pragma once

#include <functional>

#include "engine/Owner.h"

/// The states that all switch blocks share: the statics of `SwitchBlock` and `PressSwitchBlock`.
namespace switches {

/// At the start of a stage or field: all off, and no countdown.
void reset();
/// Calls `refresh` now, and in each tick that finds a state changed. One stream watches for all owners.
void follow(engine::Owner owner, std::function<void()> refresh);

}  // namespace switches
