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

/// A desktop has no share sheet: the text goes to the clipboard, and the picture stays where it is.
void share(const std::string& text, const std::filesystem::path& picture = {});

/// False keeps the screen awake.
void mayScreenSleep(bool may);

/// Ends the game after this frame. `onQuit` fires inside the first call.
void quit();
bool isQuitting();
extern Signal<> onQuit;

}  // namespace engine::device
