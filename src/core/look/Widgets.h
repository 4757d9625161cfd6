#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace look {

// Buttons. At least 96 units high, so that a thumb finds them. Their label is the child "Text".

/// Skins: Primary, Normal, Quiet, Danger.
Ref<Button> button(Parent parent, const std::string& name, Area area, const std::string& words,
                   Skin skin = Skin::Normal, const std::string& icon = "");
/// A round button with only an icon, 100 units wide.
Ref<Button> iconButton(Parent parent, const std::string& name, Vec2 at, const std::string& icon,
                       Skin skin = Skin::Normal);

/// Left, "1 / 3", right: "LeftButton", "PageText" and "RightButton".
struct Pager {
  Ref<Button> left, right;
  Ref<Text> text;
};
Pager pager(Parent parent, Vec2 at, float width = 460);

/// Buttons side by side of which one is chosen; each has its label as its name.
class Tabs : public Component {
public:
  int chosen() const { return chosen_; }
  void choose(int index);
  Signal<int> onChosen;

private:
  int chosen_ = 0;
};
Ref<Tabs> tabs(Parent parent, const std::string& name, Area area, const std::vector<std::string>& labels);

// Lists.

/// A scrolling column. Returns the named object that holds the rows; without an area it fills its parent.
/// `getUpwards<ScrollView>()` scrolls it.
Ref<GameObject> list(Parent parent, const std::string& name, Area area = {}, float spacing = 10);
/// For hundreds of rows and more: `make` gives one row, `fill` shows an entry in it.
Ref<ScrollList> longList(Parent parent, const std::string& name, Area area, ScrollList::Make make,
                         ScrollList::Fill fill);

/// The standard row: icon or picture, title, second line, a value at the right, a badge. Empty parts are left out. The
/// children are "Image", "Title", "Line", "Value" and "Badge".
struct RowContent {
  std::string picture{}, title{}, line{}, value{}, badge{};
};
Ref<Button> row(Parent parent, const std::string& name, const RowContent& content, float height = 130);
/// Writes new content into a row that has the same parts.
void fillRow(GameObject& row, const RowContent& content);
/// Says that a list is empty, and why.
Ref<Text> emptyHint(Parent parent, const std::string& words);

// Choices and fields.

Ref<Toggle> check(Parent parent, const std::string& name, Area area, const std::string& words, bool isOn = false);
/// Of those in one `radioGroup` one is on.
Ref<Toggle> radio(Parent parent, const std::string& name, Area area, const std::string& words, bool isOn = false);
Ref<GameObject> radioGroup(Parent parent, const std::string& name, Area area, float spacing = 10);
/// Words at the left, the value at the right.
Ref<Slider> slider(Parent parent, const std::string& name, Area area, const std::string& words, float from, float to,
                   float value);
Ref<Dropdown> dropdown(Parent parent, const std::string& name, Area area, const std::vector<std::string>& options,
                       int value = 0);
/// `hint` is shown while the field is empty. The limit counts UTF-16 units.
Ref<InputField> input(Parent parent, const std::string& name, Area area, const std::string& hint, int limit = 0,
                      InputField::Kind kind = InputField::Kind::Line);
Ref<InputField> search(Parent parent, const std::string& name, Area area, const std::string& hint);

}  // namespace look
