#pragma once

#include <string>

#include "core/look/Look.h"

/// What the scenes of the start have in common: the title, and a way that タビー walks from one scene to the next.
class StartScreen : public Component {
public:
  /// Makes "Canvas" and "Boad". In this scene he comes as far as `until`, from 0 to 1.
  static Ref<StartScreen> build(const std::string& words, float until);

  void goUntil(float until) { until_ = until; }

  /// Adds a number of per cent.
  Ref<Text> percent();

  void frame() override;

  /// Back to the beginning of the way.
  static void reset() { walked_ = 0; }

private:
  float until_ = 0;
  Ref<Slider> way_;
  Ref<Image> walker_;
  static inline float walked_ = 0;
};
