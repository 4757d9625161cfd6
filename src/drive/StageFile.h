#pragma once

#include "drive/GameDriver.h"
#include "editor/CustomMapDetail.h"

/// A ".stage" source, or JSON: one record, or a list of which the first counts.
StageData readStageFile(const std::filesystem::path& file);
/// Runs until the stage is open, or has shown why it can't be. A countdown has only just begun then.
void openStage(GameDriver& driver, const StageData& record, CustomMapMode mode);
