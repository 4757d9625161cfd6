#pragma once

#include <string>

/// What the player has and where he is, as one line of JSON. What there isn't yet is an empty list.
std::string playerStatus();
