#pragma once

// The whole look of the game, for those who write screens.

#include "core/look/Gauges.h"
#include "core/look/Parts.h"
#include "core/look/Popups.h"
#include "core/look/Screens.h"
#include "core/look/Widgets.h"
