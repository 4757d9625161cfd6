#pragma once

#include <functional>
#include <string>

#include "engine/net/Http.h"

namespace stageRequests {

using Reply = std::function<void(const std::string& res)>;

/// A request behind the processing overlay, for callers whose failure popups `ServiceCall` does not have. Neither
/// callback runs once the scene is left.
void post(const std::string& endpoint, const std::string& accessCode, const engine::Form& form, Reply success,
          std::function<void()> failure);

}  // namespace stageRequests
