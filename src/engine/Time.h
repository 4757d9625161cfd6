#pragma once

namespace engine {

/// Engine time. Every frame lasts its nominal length, 1/30 or 1/60 s: slow machines slow the game, they never skip.
class Time {
public:
  /// The rate last set; 30 at the start.
  static int fps();
  static void setFps(int fps);
  /// 1 is normal, 0 stands still.
  static float scale();
  static void setScale(float scale);
  /// This frame's length in seconds, scaled and unscaled.
  static float delta();
  static float realDelta();
  /// Seconds and frames since the start.
  static double now();
  static double realNow();
  static long frame();

private:
  friend class World;
  static void next();
};

}  // namespace engine
