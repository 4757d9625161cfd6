#pragma once

#include <functional>

class FieldCustomMainScript;
class StagePlay;

/// What lies over a running stage.
namespace playHud {

/// The clock, the coin and key counters, and the buttons that end or restart the run.
void build(FieldCustomMainScript& stage, StagePlay& play);
/// Shows the stage's name and counts for two seconds, during which it takes all touches.
void countDown(FieldCustomMainScript& stage, std::function<void()> start);

}  // namespace playHud
