#pragma once

#include <functional>
#include <string>

#include "engine/net/Http.h"

/// What the player is told when a request has failed.
namespace failedRequest {

using Action = std::function<void()>;

/// `message`, or what a refusal means.
std::string textOf(const engine::Http::Error& error, const std::string& message);

/// As a way back: the popup only closes. An empty action leads to the main menu.
inline const Action stay = [] {};

/// A popup whose button sends the request again; without a label it keeps its own.
///
/// After a refusal the button leads back instead, and after an "error" a second one does. It runs `back`, or goes to
/// the main menu. A game that is still starting, which an object with the tag "Starting" tells, has none yet: without
/// `back` a refusal ends it, and an "error" is only sent again. A wrong address always ends it.
void offerRetry(const engine::Http::Error& error, const std::string& message, Action retry,
                const std::string& label = "", Action back = {});

/// A popup with a button that sends the request again, and a way out.
void ask(const std::string& text, const std::string& label, Action retry, const std::string& way, Action out);

}  // namespace failedRequest
