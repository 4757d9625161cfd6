#pragma once

#include "engine/Engine.h"

namespace look {

/// Opens with a short bounce.
class Appears : public Component {
public:
  void activated() override;
  void frame() override;

private:
  void show();
  float time_ = 0;
};

/// Fades its object in, with all below it; afterwards, when it is asked to, out again and away.
class Fades : public Component {
public:
  float seconds = 0.15f;
  /// What is over before this shows nothing.
  float waits = 0;
  void leave() { isLeaving_ = true; }
  void activated() override;
  void frame() override;

private:
  float alpha_ = 0, waited_ = 0;
  bool isLeaving_ = false;
};

/// Glides in from a distance and stays for a while, or for ever; then it glides back and is gone.
class Slides : public Component {
public:
  Vec2 from;
  float stays = 0;  // seconds; 0: for ever
  void leave();
  void activated() override;
  void frame() override;

private:
  Vec3 home_;
  float time_ = 0;
  bool isLeaving_ = false, isPlaced_ = false;
};

/// Goes up and down a little, like something that calls for a tap.
class Bobs : public Component {
public:
  float height = 8, seconds = 0.8f;
  void frame() override;

private:
  float shift_ = 0;
};

}  // namespace look
