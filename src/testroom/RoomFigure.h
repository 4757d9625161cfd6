#pragma once

#include "core/CommonStatus.h"
#include "engine/draw/Renderer.h"
#include "field/tiles/TileScripts.h"

/// Somebody with a walking sheet. His object stands where his feet are; the picture hangs on its child "Image".
class RoomFigure : public Component {
public:
  std::string chip = "CharaChip/タビーチップ";
  CommonStatus::Direct direct = CommonStatus::DIRECT_DOWN;

  static Vec2 wayOf(int direct);
  /// The side to which a way leads; a slanted one keeps the side if it can.
  static CommonStatus::Direct directOf(Vec2 way, CommonStatus::Direct before);

  static constexpr const char* image = "Image";
  static void build(GameObject& root);
  static void describe(Description& d);

  /// Goes on with his steps by the way that he went, in tiles.
  void walk(float distance);
  void stand();
  void lookAt(const GameObject& other);
  enum Pose { JumpRight = 13, JumpLeft, FallRight, FallLeft, SwimRight, SwimLeft = 19 };
  void pose(Pose pose);
  void flash();
  SpriteRenderer& picture() const;
  /// True in the frame in which a foot comes down.
  bool isStepping() const { return isStepping_; }

  void activated() override;

private:
  void show(int frame);
  std::vector<Sprite> frames_;
  float way_ = 0;
  bool isStepping_ = false;
};
