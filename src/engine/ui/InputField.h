#pragma once

#include <string>

#include "engine/Signal.h"
#include "engine/draw/Text.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Text that the player writes, with the system's keyboard and input methods. Lengths count UTF-16 units.
class InputField : public TouchTarget {
public:
  enum class Kind { Line, Lines, Password };
  Kind kind = Kind::Line;
  /// Longest text; 0: any.
  int limit = 0;
  bool interactable = true;

  const std::string& text() const { return text_; }
  /// Cut to the limit. Notifies the listeners of a change.
  void setText(const std::string& text);
  /// Fired at every change, and when editing ends.
  Signal<const std::string&> onChanged, onEnd;

  /// The label shows the text; the placeholder is shown while it is empty.
  Ref<Text> label;
  Ref<GameObject> hint;

  void focus();
  void leave();
  bool isFocused() const;
  static Ref<InputField> focused();

  bool isInteractable() const override { return interactable; }
  void clicked(const Finger& finger) override;
  void started() override;
  void late() override;
  void deactivated() override;
  static void describe(Description& d);

private:
  friend class Caret;
  friend class Keyboard;
  void insert(std::string text);
  void erase(int from, int to);
  void key(int symbol, bool withControl);
  void moveTo(int unit);
  void moveByLine(int lines);
  void change(std::string text, int caret);
  std::string shown() const;
  void show();
  void follow();

  std::string text_, composed_;  // the input method's unfinished composition
  int caret_ = 0;
  float blink_ = 0;
  Vec3 home_;  // of the label
  bool hasHome_ = false;
};

/// The blinking line in the label of an input field.
class Caret : public Drawable {
public:
  Color color;
  void draw(Painter& painter) override;
  static void describe(Description& d) { d.field("color", &Caret::color); }
};

}  // namespace engine
