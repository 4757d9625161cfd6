#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <vector>

namespace engine::log {

enum class Level { Info, Warning, Error };

/// Writes one line to standard error. Silent for Info unless `verbose` is set.
void write(Level level, const std::string& text);
void verbose(bool on);

/// Lets tests and tools see every line; the returned function unsubscribes.
std::function<void()> listen(std::function<void(Level, const std::string&)> listener);

template <class... A>
void info(fmt::format_string<A...> text, A&&... args) {
  write(Level::Info, fmt::format(text, std::forward<A>(args)...));
}
template <class... A>
void warning(fmt::format_string<A...> text, A&&... args) {
  write(Level::Warning, fmt::format(text, std::forward<A>(args)...));
}
template <class... A>
void error(fmt::format_string<A...> text, A&&... args) {
  write(Level::Error, fmt::format(text, std::forward<A>(args)...));
}

}  // namespace engine::log
