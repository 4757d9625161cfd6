#pragma once

#include <string>
#include <vector>

/// What is wrong with the interface as it stands: words that don't fit or leave the canvas, buttons that overlap or are
/// too small for a thumb. What can't be reached right now is left out.
std::vector<std::string> interfaceFaults();
