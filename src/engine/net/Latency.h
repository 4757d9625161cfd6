#pragma once

#include <functional>

namespace engine {

/// For tools and tests: `seconds` tells for each request how long its reply is kept back, in engine time. A reply that
/// is later than the request's time-out never comes: the service has acted, but the game hears of a failure.
void setLatency(std::function<double()> seconds);

}  // namespace engine
