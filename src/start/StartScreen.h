#pragma once

#include <string>

#include "core/look/Look.h"

/// The screen that the start-up scenes share: the title, and a progress bar along which タビー walks.
class StartScreen : public Component {
public:
  /// Makes "Canvas" and "Boad". In this scene the progress advances to `until`, from 0 to 1.
  static Ref<StartScreen> build(const std::string& words, float until);

  void goUntil(float until) { until_ = until; }

  /// Adds a percentage label.
  Ref<Text> percent();

  void frame() override;

  /// Resets the progress.
  static void reset() { walked_ = 0; }

private:
  float until_ = 0;
  Ref<Slider> way_;
  Ref<Image> walker_;
  static inline float walked_ = 0;
};
