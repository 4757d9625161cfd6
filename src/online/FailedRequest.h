#pragma once

#include <functional>
#include <string>

#include "engine/net/Http.h"

/// What the player is told when a request has failed.
namespace failedRequest {

using Action = std::function<void()>;

/// The service won't do it, however often it is sent.
bool isFinal(const engine::Http::Error& error);

/// `message`, or what a refusal means.
std::string textOf(const engine::Http::Error& error, const std::string& message);

/// As a way back: the popup only closes. An empty action leads to the main menu.
inline const Action stay = [] {};

/// A popup whose button sends the request again; without a label it keeps its own.
///
/// After a final refusal the button leads back instead. It runs `back`; without one it goes to the main menu, and ends
/// a game that is still starting, which an object with the tag "Starting" tells. A wrong address always ends that.
void offerRetry(const engine::Http::Error& error, const std::string& message, Action retry,
                const std::string& label = "", Action back = {});

}  // namespace failedRequest
