/*
 * Connects the game with the desktop around it: clipboard, browser, pictures folder, screen saver
 * and quitting. Clipboard calls work without a window too, on a string kept here. Tests and tools
 * can put their own browser or pictures folder in place of the system's, and those are asked
 * first.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>

#include <fstream>
#include <thread>

#include "engine/Log.h"
#include "engine/Replacements.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"

namespace engine::device {
namespace {

std::string copied;  // for as long as there is no window
bool quitting = false;
std::function<void(const std::string&)> replacedBrowser;
std::filesystem::path chosenPictures;

bool hasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

bool isWebAddress(const std::string& address) {
  std::string scheme = address.substr(0, address.find("://"));
  for (char& c : scheme) c = char(std::tolower(uint8_t(c)));
  return (scheme == "http" || scheme == "https") && address.size() > scheme.size() + 3 &&
         std::none_of(address.begin(), address.end(), [](char c) { return uint8_t(c) <= ' ' || c == 127; });
}

}  // namespace

Signal<> onQuit;

std::string clipboard() {
  if (!hasWindow()) return copied;
  char* const text = SDL_GetClipboardText();
  const std::string result = text ? text : "";
  SDL_free(text);
  return result;
}

void setClipboard(const std::string& text) {
  copied = text;
  if (hasWindow() && SDL_SetClipboardText(text.c_str()) != 0) log::warning("clipboard: {}", SDL_GetError());
}

bool openAddress(const std::string& address) {
  // Checked before the replaced browser too, so both ways refuse the same addresses.
  if (!isWebAddress(address)) {
    log::warning("not a web address, so it is not opened: {}", address);
    return false;
  }
  if (replacedBrowser) {
    replacedBrowser(address);
    return true;
  }
  // The address is a single argument and no shell reads it, so "&" needs no quoting. The copies
  // are there because the call wants writable strings.
  std::string program = "xdg-open", argument = address;
  char* const arguments[] = {program.data(), argument.data(), nullptr};
  pid_t child = 0;
  if (const int error = posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ)) {
    log::warning("can't open {}: {}", address, std::strerror(error));
    return false;
  }
  // Someone has to wait for the child, or it stays as a zombie; a thread does so without holding
  // up the game.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
  return true;
}

std::filesystem::path picturesFolder() {
  if (!chosenPictures.empty()) return chosenPictures;
  const auto variable = [](const char* name) { return std::string(std::getenv(name) ? std::getenv(name) : ""); };
  const std::string home = homeFolder().string();
  std::filesystem::path config = variable("XDG_CONFIG_HOME");
  // An unset or relative setting falls back to the usual place.
  if (!config.is_absolute()) config = home + "/.config";
  // Its lines are like XDG_PICTURES_DIR="$HOME/Pictures".
  std::ifstream names(config / "user-dirs.dirs");
  const std::string wanted = "XDG_PICTURES_DIR=\"";
  for (std::string line; std::getline(names, line);)
    if (line.starts_with(wanted)) {
      // For "$HOME/Photos" the last quote is at 30 and the beginning takes 18 characters, which
      // leaves the 12 of the path.
      const std::string named = line.substr(wanted.size(), line.rfind('"') - wanted.size());
      return text::replaced(named, "$HOME", home);
    }
  return home + "/Pictures";
}

void usePicturesFolder(std::filesystem::path folder) { chosenPictures = std::move(folder); }

void mayScreenSleep(bool may) { may ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver(); }

void quit() {
  if (quitting) return;
  // Set before the signal, so a handler that calls quit again returns at once.
  quitting = true;
  onQuit.fire();
}

bool isQuitting() { return quitting; }

}  // namespace engine::device

// An empty function brings the system's browser back.
void engine::replaceBrowser(std::function<void(const std::string&)> browser) {
  device::replacedBrowser = std::move(browser);
}
