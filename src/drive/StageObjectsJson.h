#pragma once

#include <nlohmann/json.hpp>

/// The rows of the stage object catalogue in palette order, at their defaults: every field under its own name.
nlohmann::ordered_json stageObjectsJson();
