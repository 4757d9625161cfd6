#pragma once

#include <string>
#include <vector>

#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

namespace engine {

/// Opens a list of options and shows the one that was chosen.
class Dropdown : public Button {
public:
  const std::vector<std::string>& options() const { return options_; }
  /// The choice stays where there is still such an option.
  void setOptions(std::vector<std::string> options);
  int value() const { return value_; }
  /// Notifies the listeners of a change.
  void setValue(int value);
  Signal<int> onChanged;

  /// Shows the option that is chosen.
  Ref<Text> caption;
  /// The list's template: an inactive scroll view whose "Viewport/Content/Item" is a button with a text.
  Ref<GameObject> list;

  void open();
  void close();
  bool isOpen() const { return bool(opened_); }

  void click() override;
  void started() override { show(); }
  void deactivated() override;
  static void describe(Description& d);

private:
  void show();
  void fill(GameObject& list);
  void placeList(GameObject& list) const;

  std::vector<std::string> options_;
  int value_ = 0;
  Ref<GameObject> opened_;
};

}  // namespace engine
