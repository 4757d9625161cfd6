#pragma once

#include "core/art/TextArt.h"

namespace art {

/// Freely placed runs as lines that can be pasted elsewhere. It is an approximation: each letter moves to the nearest
/// line, and of letters that share a place only the last one drawn stays.
std::string plainText(const std::vector<Run>& runs);

}  // namespace art
