#pragma once

#include "gacha/GachaResultScript.h"

/// Reveals ten results in turn and collects them in a tray.
class TenDrawScript : public GachaResultScript {
public:
  void frame() override;

protected:
  /// The wait before the first box and the interval are in frames at 60 a second.
  struct Timing {
    int wait, interval;
    float secondsToReveal;
  };
  void build(const look::Screen& screen, gacha::Results results, Timing timing);

private:
  void buildTray(const Ref<GameObject>& parent);
  void buildButtons(const Ref<GameObject>& top, const Ref<GameObject>& foot);
  int framesToNextBox() const;
  void tap() override;
  void skipAll();
  void createHappyou();
  void reveal();
  void finishExec();
  void openList() const;

  Timing timing_{};
  /// Boxes built so far, and the frames since the last one.
  size_t shown_ = 0;
  int frames_ = 0;
  float boxSeconds_ = 0;
  bool finishFlg = false;
  Ref<PrizeBox> box_;
  std::vector<Ref<GameObject>> slots_;
  Ref<GameObject> bottomMenu, topButtons, skipButton_;
};
