#pragma once

#include <utility>

/// Empties a layer's hooks for one test. The next one has them again, since a program installs them only once.
template <class Hooks>
class Unhooked {
public:
  explicit Unhooked(Hooks& hooks) : hooks_(hooks), before_(std::exchange(hooks, {})) {}
  ~Unhooked() { hooks_ = std::move(before_); }
  Unhooked(const Unhooked&) = delete;

private:
  Hooks& hooks_;
  Hooks before_;
};
