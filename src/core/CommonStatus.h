#pragma once

// The state that the whole game shares, from the start of the process to its end. Most persisted values are not kept
// there: their accessors read the save store each time.
//
// Each topic has a header of its own. Include those that you read; this one brings them all, and a change to any of
// them then compiles your file again.

#include "core/status/Battle.h"
#include "core/status/Counters.h"
#include "core/status/Field.h"
#include "core/status/Gravity.h"
#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "core/status/Version.h"
#include "core/status/Weather.h"
