#pragma once

#include "engine/device/Clock.h"
#include "engine/device/DataFolder.h"

/// Tells the engine whose folders it uses, and which time zone its players live in. Every program calls it first.
inline void nameProduct() {
  engine::productFolder = "Orvith/Tavilon";
  engine::Clock::zone = 9 * 3600;  // Japan
}
