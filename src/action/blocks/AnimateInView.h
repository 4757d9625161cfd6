#pragma once

#include "core/behaviours/SpriteAnimeScript.h"

/// Keeps the sprite animation of its object disabled while no camera sees it, so that it costs nothing there.
class AnimateInView : public Component {
public:
  /// Ends the object's animation for good.
  static void stop(GameObject& object);

  void created() override { run(false); }
  void seen(Camera&) override { run(++cameras_ > 0); }
  void unseen(Camera&) override { run(--cameras_ > 0); }
  void deactivated() override;

private:
  void run(bool isRunning) const;
  int cameras_ = 0;
};
