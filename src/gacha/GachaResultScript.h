#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Screens.h"
#include "gacha/GachaStage.h"
#include "gacha/PrizeBox.h"

namespace gacha {

/// What a result scene shows.
struct Results {
  Kind kind;
  std::vector<Prize> prizes;
};

}  // namespace gacha

/// What the four result scenes share: the results, the stage, and a tap that skips ahead.
class GachaResultScript : public OrvithMonoBehaviour {
public:
  void started() override;

protected:
  /// False when nothing has been drawn.
  bool buildStage(const look::Screen& screen, gacha::Results results, float stageHeight);
  virtual void tap() = 0;
  static Ref<Button> shareButton(look::Parent parent, look::Area area, const std::string& headline);

  gacha::Kind kind_;
  std::vector<gacha::Prize> prizes_;
  Ref<GachaStage> stage_;
  /// The parent of the boxes, in front of the stage.
  Ref<GameObject> boxes_;
};
