#pragma once

#include <string>

#include "engine/Ref.h"

namespace engine {

class Component;
class GameObject;

/// Call inside a catch block: logs the error, once for each place and message.
void reportError(const std::string& who, const char* where);
std::string nameOf(const GameObject& object);
std::string nameOf(const Component& component);

/// Runs what may throw; the error is logged with the name of `who`, and the caller goes on. False after an error.
template <class Who, class F>
bool guarded(const Who& who, const char* where, F&& call) {
  try {
    call();
    return true;
  } catch (...) {
    if constexpr (std::is_convertible_v<const Who&, std::string>)
      reportError(who, where);
    else
      reportError(nameOf(who), where);
    return false;
  }
}

}  // namespace engine
