/*
 * Sends each line to standard error and to the listeners, under one lock that also guards the list
 * of listeners.
 */
#include "engine/Log.h"

#include <cstdio>
#include <map>
#include <mutex>

namespace engine::log {
namespace {

std::recursive_mutex mutex;  // worker threads of the sound and the service log too
bool talkative = false;
std::map<int, std::function<void(Level, const std::string&)>> listeners;
int nextListener = 0;

}  // namespace

void verbose(bool on) { talkative = on; }

void write(Level level, const std::string& text) {
  static const char* const names[] = {"info", "warning", "error"};
  std::lock_guard lock(mutex);
  // A silenced Info line still reaches the listeners.
  if (level != Level::Info || talkative) std::fprintf(stderr, "%s: %s\n", names[int(level)], text.c_str());
  // A copy, so a listener may subscribe or unsubscribe while it is called; the recursive mutex
  // lets it.
  const auto now = listeners;
  for (const auto& [id, listener] : now) listener(level, text);
}

std::function<void()> listen(std::function<void(Level, const std::string&)> listener) {
  std::lock_guard lock(mutex);
  const int id = nextListener++;
  listeners[id] = std::move(listener);
  // Ids aren't reused, so a second call does nothing.
  return [id] {
    std::lock_guard lock(mutex);
    listeners.erase(id);
  };
}

}  // namespace engine::log
