#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Screens.h"
#include "gacha/GachaStage.h"
#include "gacha/PrizeBox.h"

/// What the scenes of a single draw and of a ten-draw share: the results, the stage, and a tap that skips ahead.
class GachaCommonScript : public OrvithMonoBehaviour {
public:
  void started() override;

protected:
  /// Takes the results of the last draw of that type; without any, false.
  bool buildStage(const look::Screen& screen, gacha::GachaType type, float stageHeight);
  virtual void tap() = 0;
  static Ref<Button> shareButton(look::Parent parent, look::Area area, const std::string& headline);

  gacha::Kind kind_;
  std::vector<gacha::Prize> prizes_;
  Ref<GachaStage> stage_;
  /// The parent of the boxes, in front of the stage.
  Ref<GameObject> boxes_;
};
