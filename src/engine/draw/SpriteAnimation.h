#pragma once

#include "engine/GameObject.h"
#include "engine/draw/Sprite.h"

namespace engine {

/// Shows frames one after the other in the sprite renderer or image of its object.
class SpriteAnimation : public Component {
public:
  std::vector<Sprite> frames;
  float framesPerSecond = 12;
  bool loops = true;
  /// Where it doesn't loop: the picture is switched off behind the last frame.
  bool hidesAtEnd = false;
  bool playsAtStart = true;

  /// From the first frame on; after a pause from where it was.
  void play();
  void pause() { playing_ = false; }
  bool isPlaying() const { return playing_; }
  bool isAtEnd() const { return !loops && time_ * framesPerSecond >= float(frames.size()); }

  void activated() override;
  void frame() override;
  static void describe(Description& d);

private:
  void show();
  float time_ = 0;
  bool playing_ = false, fresh_ = false;
};

}  // namespace engine
