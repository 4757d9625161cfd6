#pragma once

#include <string>

#include "editor/StageData.h"

/// The record of a hand-made stage, from its text form; see assets/stages.md. Throws with the number of the line that
/// is wrong.
StageData compileStage(const std::string& source);
