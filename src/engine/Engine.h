#pragma once

// The engine's umbrella header for game code; it brings `engine::` into scope.

#include "engine/GameObject.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/Signal.h"
#include "engine/Time.h"
#include "engine/Timing.h"
#include "engine/World.h"

using namespace engine;
