#include "drive/Script.h"

#include <iostream>

#include "drive/Command.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Clock.h"

namespace {

std::vector<std::string> sameDevice(Script& script) {
  script.driver();
  const GameDriver::Options& options = script.options;
  return {fmt::format("data \"{}\"", options.data.string()), fmt::format("service \"{}\"", options.service),
          fmt::format("size {} {}", options.width, options.height), "clock " + Clock::now().text("yyyy-MM-dd HH:mm:ss"),
          fmt::format("seed {}", random::range(0, 1 << 24))};
}

}  // namespace

Outcome runScript(std::istream& in, std::ostream& out, Resume& resume) {
  takeUnexpectedErrors();
  Script script(out);
  std::string line;
  try {
    for (const std::string& command : resume.setup) script.run(line = command);
    while (std::getline(in, line)) {
      resume.line++;
      line = text::trimmed(line);
      if (line == "restart") {
        resume.setup = sameDevice(script);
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
