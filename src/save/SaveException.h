#pragma once

#include <stdexcept>

/// A file could not be read or written; the player has been told already.
struct SaveException : std::runtime_error {
  using std::runtime_error::runtime_error;
};
