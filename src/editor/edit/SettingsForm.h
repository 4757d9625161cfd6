#pragma once

#include "core/look/Look.h"

/// A popup of labelled fields above an OK button. It grows with its rows, and scrolls once it fills the screen.
class SettingsForm {
public:
  SettingsForm(const Ref<GameObject>& board, const std::string& name, const std::string& title);

  Ref<InputField> input(const std::string& name, const std::string& label, const std::string& text);
  /// Several lines, below their label.
  Ref<InputField> textArea(const std::string& name, const std::string& label, const std::string& text, int limit);
  /// A position outside the list shows the first entry.
  void dropdown(const std::string& name, const std::string& label, const std::vector<std::string>& options,
                int position, std::function<void(int)> onChanged);

  /// Ends the form with its "OKButton", which closes it if `mayClose` agrees.
  void finish(std::function<bool()> mayClose = {});
  /// After `finish`: a second button beside OK.
  Ref<Button> sideButton(const std::string& name, const std::string& words);

  const Ref<GameObject>& root() const { return root_; }

private:
  Ref<GameObject> addRow(const std::string& label, float height);

  Ref<GameObject> root_, rows_;
  Ref<look::Plate> window_;
  Ref<Button> ok_;
  float height_ = 0;
};
