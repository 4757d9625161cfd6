/*
 * Rethrows the exception being handled to read its message, then logs each distinct line once,
 * until the told lines pass 10000 and are forgotten.
 */
#include "engine/Guard.h"

#include <set>

#include "engine/Log.h"

namespace engine {

void reportError(const std::string& who, const char* where) {
  std::string what = "unknown error";
  try {
    // Outside a catch block this would end the program.
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
  }
  static std::set<std::string> told;
  std::string line = fmt::format("{} in {}: {}", who, where, what);
  if (told.size() > 10000) told.clear();
  if (told.insert(line).second) log::write(log::Level::Error, line);
}

}  // namespace engine
