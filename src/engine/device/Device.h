#pragma once

#include <filesystem>
#include <string>

#include "engine/Signal.h"

/// What the game asks of the machine it runs on.
namespace engine::device {

std::string clipboard();
void setClipboard(const std::string& text);

/// Opens a page in the person's browser. False, and nothing happens, unless it is an http or https address.
bool openAddress(const std::string& address);

/// The player's own folder for pictures.
std::filesystem::path picturesFolder();
/// For tests and tools; an empty path is the player's folder again.
void usePicturesFolder(std::filesystem::path folder);

/// False keeps the screen awake.
void mayScreenSleep(bool may);

/// Ends the game after this frame. `onQuit` fires inside the first call.
void quit();
bool isQuitting();
extern Signal<> onQuit;

}  // namespace engine::device
