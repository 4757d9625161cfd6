#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Guard.h"
#include "engine/Owner.h"

namespace engine {

/// Runs its listeners at once, in their order, inside `fire`. A listener ends with its owner.
template <class... A>
class Signal {
public:
  using Listener = std::function<void(A...)>;
  void listen(Owner owner, Listener listener) { add(std::move(owner), std::move(listener), false); }
  /// Runs at the next firing only.
  void once(Owner owner, Listener listener) { add(std::move(owner), std::move(listener), true); }
  void clear() { entries_.clear(); }
  bool empty() const { return entries_.empty(); }

  void fire(A... arguments) {
    const auto now = entries_;
    std::erase_if(entries_, [](const auto& e) { return e->once || e->owner.isGone(); });
    for (const auto& entry : now)
      if (!entry->owner.isGone()) guarded(entry->owner.name(), "signal", [&] { entry->call(arguments...); });
  }

private:
  struct Entry {
    Owner owner;
    Listener call;
    bool once;
  };
  void add(Owner owner, Listener listener, bool once) {
    // A signal that seldom fires would otherwise keep the listeners of every past scene.
    if (entries_.size() == entries_.capacity())
      std::erase_if(entries_, [](const auto& e) { return e->owner.isGone(); });
    entries_.push_back(std::make_shared<Entry>(Entry{std::move(owner), std::move(listener), once}));
  }
  std::vector<std::shared_ptr<Entry>> entries_;
};

}  // namespace engine
