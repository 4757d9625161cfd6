/*
 * Builds a popup row by row: each field adds its height to `height_`, and `finish` sizes the
 * window from the sum and adds the OK button. Fields therefore come before `finish`, and
 * `sideButton` after it, because it moves that button.
 */
#include "editor/edit/SettingsForm.h"

#include "engine/draw/Canvas.h"

namespace {

// `above` and `below` are the strips of the window kept free of rows, for the title and the
// buttons.
constexpr float windowWidth = 840, rowWidth = 760, rowHeight = 96, gap = 10, above = 70, below = 170;
constexpr look::Area fieldArea{150, 0, 460, rowHeight};

}  // namespace

SettingsForm::SettingsForm(const Ref<GameObject>& board, const std::string& name, const std::string& title)
    : root_(look::group(board, name, {})), window_(look::popup(root_, name + "BG", {0, 0, windowWidth, 600}, title)) {
  rows_ = look::list(look::anchored(window_, "Fields", 40, above, 40, below), "Rows", {}, gap);
}

Ref<GameObject> SettingsForm::addRow(const std::string& label, float height) {
  height_ += height + gap;
  const auto row = look::group(rows_, "Record", {0, 0, rowWidth, height});
  look::text(row, "Text", {-235, 0, 280, rowHeight - 10}, label);
  return row;
}

Ref<InputField> SettingsForm::input(const std::string& name, const std::string& label, const std::string& text) {
  const auto field = look::input(addRow(label, rowHeight), name, fieldArea, "");
  field->setText(text);
  return field;
}

Ref<InputField> SettingsForm::textArea(const std::string& name, const std::string& label, const std::string& text,
                                       int limit) {
  constexpr float labelHeight = 60, fieldHeight = 240;
  const auto row = addRow(label, labelHeight + fieldHeight);
  // The row is 300 high. The label, centred at 120, reaches from 150 down to 90, where the field,
  // centred at -30, begins and fills the rest down to -150.
  row->child("Text")->setPosition({0, fieldHeight / 2});
  row->child("Text")->setSize({rowWidth - 10, labelHeight});
  const auto field =
      look::input(row, name, {0, -labelHeight / 2, rowWidth, fieldHeight}, "", limit, InputField::Kind::Lines);
  field->setText(text);
  return field;
}

void SettingsForm::dropdown(const std::string& name, const std::string& label, const std::vector<std::string>& options,
                            int position, std::function<void(int)> onChanged) {
  // Only the shown entry falls back to the first; `onChanged` is not called here, so a stored
  // value stays until the player chooses.
  const bool isListed = position >= 0 && position < int(options.size());
  const auto field = look::dropdown(addRow(label, rowHeight), name, fieldArea, options, isListed ? position : 0);
  field->onChanged.listen(field, std::move(onChanged));
}

void SettingsForm::finish(std::function<bool()> mayClose) {
  // Rounded up to a multiple of 20 and capped by the screen: three single rows make 3 * 106 + 240
  // = 558, so 560.
  const float height = std::min(std::ceil((height_ + above + below) / 20) * 20, canvas::size().y - 160);
  window_->object().setSize({windowWidth, height});
  window_->object().child("TitlePlate")->setPosition({0, height / 2 - 6});
  ok_ = look::button(window_, "OKButton", {0, -height / 2 + 95, 370, 110}, "OK", look::Skin::Primary);
  ok_->takesBackKey = true;
  // Captures the root and not the form, which may be a local variable that is gone by the time the
  // button is pressed.
  ok_->listen([root = root_, mayClose = std::move(mayClose)] {
    // What is still being typed counts.
    if (const auto field = InputField::focused()) field->leave();
    if (!mayClose || mayClose()) root->destroy();
  });
}

Ref<Button> SettingsForm::sideButton(const std::string& name, const std::string& words) {
  // The two buttons, each 370 wide and centred at 195 and -195, leave a gap of 20 between them.
  const float y = ok_->object().position().y;
  ok_->object().setPosition({195, y});
  return look::button(window_, name, {-195, y, 370, 110}, words);
}
