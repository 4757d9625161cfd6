#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

class FieldEventBase;

/// Every event class by its name.
namespace FieldEvents {

/// What a map hands to the class; most take neither.
struct Arguments {
  std::string arg0{};
  std::vector<std::string> argList{};
};
using Factory = std::function<std::shared_ptr<FieldEventBase>(const Arguments&)>;

/// Throws when the name is taken.
void add(const std::string& className, Factory factory);
bool exists(const std::string& className);
/// Sorted.
std::vector<std::string> classNames();
/// Nothing, and a log line, where the class is unknown or can't be built.
std::shared_ptr<FieldEventBase> create(const std::string& className, const Arguments& arguments = {});

}  // namespace FieldEvents

/// Registers a hand-written class, whose constructor takes nothing, a text or a list of texts:
///   static const DefineEvent<CollectEvent> collect("CollectEvent");
template <class T>
struct DefineEvent {
  explicit DefineEvent(const std::string& className) {
    FieldEvents::add(className, []([[maybe_unused]] const FieldEvents::Arguments& arguments) {
      if constexpr (std::is_constructible_v<T, const std::string&>)
        return std::make_shared<T>(arguments.arg0);
      else if constexpr (std::is_constructible_v<T, const std::vector<std::string>&>)
        return std::make_shared<T>(arguments.argList);
      else
        return std::make_shared<T>();
    });
  }
};
