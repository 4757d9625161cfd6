#pragma once

#include "editor/FieldCustomMainScript.h"
#include "engine/physics/Body.h"

/// One run of a stage, from the countdown to the goal or the game over. It sits beside the stage's main script, in the
/// play modes only.
class StagePlay : public Component {
public:
  /// Empty while no stage is played.
  static Ref<StagePlay> find();
  /// Makes every body of the object kinematic, and stops it.
  static void pinBodies(const GameObject& object);

  /// `frozen` are the bodies to release when the run starts.
  void begin(FieldCustomMainScript& stage, std::vector<Ref<Body>> frozen);
  // Whichever of these two comes first ends the run.
  void GameOver();
  void Goal();
  /// Takes all hearts.
  void Giveup();

  void started() override;
  void tick() override;

private:
  void playModeCellTyousei();
  void equipPlayer();
  void fitToStage();
  void startCellApply();
  void start();
  bool end();
  void switchOffFallen() const;

  Ref<FieldCustomMainScript> stage_;
  std::vector<Ref<Body>> frozen_;
  /// What falls below this height has left the stage.
  float fallLine_ = 0;
  bool isOver_ = false;
};
