/*
 * Renders clips on a background thread. The futures are deferred, so a clip is rendered by
 * whichever thread waits first, and others share the result.
 */
#include "engine/sound/RenderQueue.h"

namespace engine::sound {

FutureClip futureClip(const Recipe& recipe) {
  return std::async(std::launch::deferred, [recipe] { return renderEffect(recipe); });
}

void RenderQueue::add(FutureClip clip) {
  {
    std::lock_guard lock(mutex_);
    clips_.push_back(std::move(clip));
  }
  added_.notify_one();
}

void RenderQueue::run(const std::stop_token& stop) {
  while (true) {
    std::unique_lock lock(mutex_);
    added_.wait(lock, stop, [this] { return !clips_.empty(); });
    if (stop.stop_requested()) return;
    const FutureClip next = std::move(clips_.front());
    clips_.pop_front();
    // Unlocked before rendering, so that `add` isn't held up.
    lock.unlock();
    next.wait();
  }
}

}  // namespace engine::sound
