#pragma once

#include <exception>
#include <functional>

namespace battle {

/// Logs the error and stores it as the last battle error. Never throws, even when that can't be stored.
void recordError(const std::exception& error);
/// Runs a step that writes to the save. A failed write is only recorded, so the caller's next steps still run.
void trySave(const std::function<void()>& step);
/// Saves the party; any error is only recorded.
void saveMembers();

}  // namespace battle
