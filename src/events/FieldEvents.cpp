/*
 * Keeps a table from class names to factories, so that events can be built from a name.
 * `DefineEvent` objects fill it at program start, and `create` looks names up later.
 */
#include "events/FieldEvents.h"

#include <map>
#include <stdexcept>

#include "engine/Guard.h"
#include "engine/Log.h"

namespace FieldEvents {
namespace {

// Built at the first call, because the registering statics of other files may run before any
// static of this one.
std::map<std::string, Factory>& factories() {
  static std::map<std::string, Factory> all;
  return all;
}

}  // namespace

// `emplace` keeps the first entry, and the exception stops the program at start.
void add(const std::string& className, Factory factory) {
  if (!factories().emplace(className, std::move(factory)).second)
    throw std::logic_error("the event " + className + " is defined twice: give the new one a free number");
}

bool exists(const std::string& className) { return factories().contains(className); }

std::vector<std::string> classNames() {
  std::vector<std::string> names;
  for (const auto& [name, factory] : factories()) names.push_back(name);
  return names;
}

std::shared_ptr<FieldEventBase> create(const std::string& className, const Arguments& arguments) {
  std::shared_ptr<FieldEventBase> event;
  if (const auto found = factories().find(className); found != factories().end())
    engine::guarded(className, "create", [&] { event = found->second(arguments); });
  else
    engine::log::error("there is no event {}", className);
  // Null if the name is unknown or the factory threw, so callers must check.
  return event;
}

}  // namespace FieldEvents
