#pragma once

#include "engine/physics/Contact.h"
#include "testroom/RoomFigure.h"

class RoomPlatform;

/// The player's figure: walks where it is told, slides, is carried, jumps down, falls into the water.
class RoomPlayer : public Component {
public:
  static void build(GameObject& root);

  float speed = 4.2f;
  /// Where he wants to go; each part from -1 to 1.
  Vec2 way() const { return way_; }
  /// He hears the player again once nothing holds him.
  bool isFree() const { return !isBusy_; }
  void shoot();

  void started() override;
  void tick() override;
  void frame() override;
  void contactStay(const Contact& contact) override;

private:
  friend class RoomFoot;
  Vec2 control() const;
  void move(Vec2 way, float speed);
  void slide();
  void showSteps();
  bool isOnStone() const;
  void ride(const Ref<GameObject>& platform);
  Routine jump(Vec2 by);
  Routine fall();

  template <class T>
  Ref<T> ground() const {
    return layer_ ? layer_->behaviour<T>(tile_) : Ref<T>();
  }

  Ref<TileLayer> layer_;  // that the foot is on
  int tile_ = 0;
  Ref<GameObject> platform_;
  Ref<GameObject> box_;  // where it belongs while nothing carries it
  Vec2 way_, slide_, before_;
  Vec2 safe_;  // where it stood last on firm ground
  int pushing_ = 0, untilShot_ = 0;
  bool isBusy_ = false, hasMoved_ = false;
};

/// Feels the ground below the player.
class RoomFoot : public Component {
public:
  void contactEnter(const Contact& contact) override { touch(contact); }
  void contactStay(const Contact& contact) override { touch(contact); }
  void contactExit(const Contact& contact) override;

private:
  void touch(const Contact& contact);
  RoomPlayer& player() const { return *object().getUpwards<RoomPlayer>(); }
};
