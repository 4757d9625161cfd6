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

/// Fades its object and its children in; on request fades them out and destroys the object.
class Fades : public Component {
public:
  float seconds = 0.15f;
  /// Delay before the fade; an object removed earlier is never seen.
  float waits = 0;
  void leave() { isLeaving_ = true; }
  void activated() override;
  void frame() override;

private:
  float alpha_ = 0, waited_ = 0;
  bool isLeaving_ = false;
};

/// Slides in, stays for a time or for ever, then slides out and destroys its object.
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

/// Bobs up and down to invite a tap.
class Bobs : public Component {
public:
  float height = 8, seconds = 0.8f;
  void frame() override;

private:
  float shift_ = 0;
};

}  // namespace look
