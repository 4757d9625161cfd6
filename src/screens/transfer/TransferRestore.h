#pragma once

#include <functional>
#include <string>

/// The new device's half of a device transfer. It ends in a popup that asks for a restart.
///
/// The backup is checked whole, then claimed on the service, which blocks the old player; only then is the save
/// rebuilt. The service remembers the claim until the last step, so a game that is ended in between loses nothing.
namespace TransferRestore {

void start(const std::string& password);
/// Finishes a transfer that was interrupted; runs `otherwise` when there is none.
void resume(std::function<void()> otherwise);

}  // namespace TransferRestore
