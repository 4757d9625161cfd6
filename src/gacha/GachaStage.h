#pragma once

#include "engine/ui/Region.h"
#include "gacha/Draw.h"
#include "gacha/Lights.h"

/// The set of one gacha and its build-up. Creatures come through a gate that is knocked on three times, items out of a
/// capsule machine that is turned three times; each time the light may rise to the colour of a higher rarity.
class GachaStage : public Component {
public:
  /// `at` is the middle of the gate or machine. The set covers 1,000 units above it and 1,300 below.
  static Ref<GachaStage> build(look::Parent parent, Vec2 at, gacha::Kind kind);

  /// The colours of the capsules that the machine will drop.
  void loadBalls(const std::vector<Color>& colors);
  /// Shows the build-up towards a result of that rarity, at a point between 0 and 1. Jumping ahead is silent.
  void play(float part, int rare);
  /// The gate stands open, without a build-up.
  void showOpen();

private:
  void buildGate(const std::string& set);
  void buildMachine();
  void moveGate(float opened, float shake);
  void moveMachine(float part, float shake);

  Ref<Image> set_, doorway_;
  Ref<Tint> dimmed_;
  Ref<gacha::Halo> halo_;
  Ref<GameObject> leftLeaf_, rightLeaf_, machine_, crank_;
  std::vector<Ref<GameObject>> heap_, drops_;
  Ref<Text> caption_;
  std::span<const char* const> lines_;
  float part_ = 0;
};
