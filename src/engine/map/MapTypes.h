#pragma once

#include <string>

namespace engine::maps {

/// The editor's list of custom types: one class for each registered component, with its fields and their defaults.
std::string types();

}  // namespace engine::maps
