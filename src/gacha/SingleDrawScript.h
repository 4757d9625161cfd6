#pragma once

#include "gacha/GachaResultScript.h"

/// Reveals the result of a single draw.
class SingleDrawScript : public GachaResultScript {
public:
  void frame() override;

protected:
  /// In frames at 60 a second: the end of the stage's build-up, the prize's first sight, its reveal, the back button.
  struct Timing {
    int stageEnd, approach, syutyusenDispTime, modoruButtonDispTime;
    /// Seconds after the reveal.
    double soundDelay;
  };
  void build(const look::Screen& screen, gacha::Results results, Timing timing);

private:
  void tap() override;
  void reveal();

  Timing timing_{};
  int frames_ = 0;
  Ref<PrizeBox> box_;
  Ref<GameObject> modoruButton, hint_;
};
