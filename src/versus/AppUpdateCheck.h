#pragma once

#include <functional>

namespace versus {

/// Runs `next` when the service allows this version and is not under maintenance; else a popup says why not.
void appUpdateCheck(std::function<void()> next);

}  // namespace versus
