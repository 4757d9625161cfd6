/*
 * Feeds a script's lines to one `Script` and, at a `restart` or `device` line, turns the present
 * state into the setup commands of the next process. Those commands run before the script is read
 * on, and what they set decides whether this process must serve the first device's database
 * itself. An error on the way ends the run with a message that names the line being played.
 */
#include "drive/Script.h"

#include <iostream>

#include "drive/Command.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Clock.h"
#include "engine/device/DataFolder.h"
#include "game/SharedService.h"

namespace {

namespace fs = std::filesystem;

/// Every further device has its data folder here, below that of the first.
const fs::path devicesFolder = "devices";

fs::path firstDevice(const fs::path& data) {
  // The folder `a/devices/b` gives `a`; a folder that isn't directly below `devices` is itself the
  // first one.
  return data.parent_path().filename() == devicesFolder ? data.parent_path().parent_path() : data;
}

/// Makes the device at its first use.
fs::path folderOfDevice(const fs::path& data, const std::string& name) {
  const fs::path first = firstDevice(data);
  if (name == "first") return first;
  const fs::path folder = first / devicesFolder / name;
  fs::create_directories(folder);
  return folder;
}

/// A further device meets the first one's players: this serves the database of the first one's embedded service.
std::unique_ptr<SharedService> serveFirstDevice(GameDriver::Options& options) {
  const fs::path first = firstDevice(options.data);
  // A service that is named already is used as it is, so only a further device without one gets
  // past here.
  if (first == options.data || !options.service.empty()) return nullptr;
  DataFolder::use(options.data);
  auto service = std::make_unique<SharedService>(first);
  options.service = service->url();
  return service;
}

/// `line` is `restart` or `device NAME`.
std::vector<std::string> nextSetup(Script& script, const std::string& line, bool ownsService) {
  script.driver();
  GameDriver::Options options = script.options;
  // This address ends with the process. If it were handed on, `serveFirstDevice` would find a
  // service named and start none.
  if (ownsService) options.service.clear();
  if (Words words(line); words.text("a command") == "device")
    options.data = folderOfDevice(options.data, words.text("a name"));
  return {fmt::format("data \"{}\"", options.data.string()), fmt::format("service \"{}\"", options.service),
          fmt::format("size {} {}", options.width, options.height), "clock " + Clock::now().text("yyyy-MM-dd HH:mm:ss"),
          fmt::format("seed {}", random::range(0, 1 << 24))};
}

}  // namespace

Outcome runScript(std::istream& in, std::ostream& out, Resume& resume) {
  takeUnexpectedErrors();
  // Declared before `script`, so it is destroyed after it and the game never outlives its service.
  std::unique_ptr<SharedService> service;
  Script script(out);
  std::string line;
  try {
    // The assignment to `line` lets a failure message name the setup command that failed.
    for (const std::string& command : resume.setup) script.run(line = command);
    service = serveFirstDevice(script.options);
    while (std::getline(in, line)) {
      resume.line++;
      line = text::trimmed(line);
      if (line == "restart" || line.starts_with("device ")) {
        // The setup is read from the running game, so this has to come before `finish`.
        resume.setup = nextSetup(script, line, bool(service));
        script.finish();
        return Outcome::Restart;
      }
      if (!line.empty() && line[0] != '#') script.run(line);
    }
    line = "the end";
    script.finish();
    return Outcome::Done;
  } catch (const std::exception& error) {
    out << "line " << resume.line << ", " << line << ": " << error.what() << takeUnexpectedErrors() << std::endl;
    return Outcome::Failed;
  }
}
