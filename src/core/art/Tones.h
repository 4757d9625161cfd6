#pragma once

#include <string>

namespace art {

/// The palette letters for light, middle, shade and line of a colour named in assets/art/colours.txt.
/// An unknown name gives those of white.
const std::string& tones(const std::string& color);

}  // namespace art
