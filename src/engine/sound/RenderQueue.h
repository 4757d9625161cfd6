#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

#include "engine/sound/Recipe.h"

namespace engine::sound {

/// Rendered by whoever needs it first: the game, or a `RenderQueue`.
using FutureClip = std::shared_future<std::shared_ptr<const Clip>>;
FutureClip futureClip(const Recipe& recipe);

/// Renders sounds in the background, so that their first use doesn't hold up a frame.
class RenderQueue {
public:
  void add(FutureClip clip);

private:
  void run(const std::stop_token& stop);

  std::mutex mutex_;
  std::condition_variable_any added_;
  std::deque<FutureClip> clips_;
  std::jthread thread_{
      [this](const std::stop_token& stop) { run(stop); }};  // the last member, since it uses the others
};

}  // namespace engine::sound
