#pragma once

#include "core/CommonStatus.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Contact.h"
#include "field/tiles/TileScripts.h"

/// Plays an effect's frames once in the world.
void playEffect(const std::string& name, Vec3 at, float framesPerSecond = 20);

/// Goes to and fro and carries what stands on it.
class RoomPlatform : public Component {
public:
  Vec2 way{6, 0};
  float moveSpd = 1.6f, waitSec = 1.6f;

  void started() override;
  void tick() override;
  static void describe(Description& d);

private:
  Vec2 start_;
  float at_ = 0, toWait_ = 0;  // tiles along the way; seconds
  bool isGoingBack_ = false;
};

/// Moves one tile further when it is pushed, if there is room.
class RoomPushBlock : public Component {
public:
  float pushMoveSpd = 2;
  bool isStuck = false;
  void contactStay(const Contact& contact) override;
  void contactExit(const Contact&) override { pushed_ = 0; }
  static void describe(Description& d) { d.field("pushMoveSpd", &RoomPushBlock::pushMoveSpd); }

private:
  Routine slide(Vec2 way);
  int pushed_ = 0;
  bool isMoving_ = false;
};

class RoomGate : public Component {
public:
  static void build(GameObject& root);
  void open();
  void vanish();
  static void describe(Description& d);
};

/// Opens its gate once a block lies on it.
class RoomPlate : public Component {
public:
  Ref<RoomGate> gate;
  Sprite pressed;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};

/// Tells its name to whoever comes in.
class RoomPlace : public Component {
public:
  void contactEnter(const Contact& contact) override;
};

/// Lets pictures drift away from its place, one after the other: smoke, petals, the shadows of clouds.
class RoomDrift : public Component {
public:
  Sprite picture;
  Vec2 way{1, 1}, spread;
  float everySec = 1, flightSec = 3, alpha = 1, sway = 0;
  int order = 90;
  void started() override;
  static void describe(Description& d);

private:
  void letGo(float age);
};

/// Flies until it hits something.
class RoomShot : public Component {
public:
  static void fire(Vec3 from, Vec2 way);
  void tick() override;
  void contactEnter(const Contact& contact) override;

private:
  void hit(const char* effect, const char* sound, Vec3 at);
  Vec2 way_;
  float left_ = 7;  // tiles
};
