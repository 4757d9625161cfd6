#pragma once

#include <string>
#include <vector>

/// Layout faults of the current screen: texts that overflow or leave the canvas, buttons that overlap or are too small.
/// Covered widgets are skipped.
std::vector<std::string> interfaceFaults();
