#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"

namespace look {

/// A popup window over a dark backdrop that blocks input. It animates when it opens and when its root is destroyed.
/// `root` is the popup's own object, centred on the board.
Ref<Plate> popup(Parent root, const std::string& name, Area area, const std::string& title = "");
/// The round close button at a window's corner; it also takes the back key.
Ref<Button> closeButton(const Ref<Plate>& window, const std::string& name = "CloseButton");

/// A message or question popup. Its window is named `prefix` + "BG" and its text `prefix` + "Text"; the height fits the
/// text. Of two buttons the first is on the left; a third goes above them.
struct DialogButton {
  std::string name{}, words{};
  Skin skin = Skin::Normal;
  bool takesBackKey = false;
};
Ref<Plate> dialog(Parent root, const std::string& prefix, const std::vector<DialogButton>& buttons);

/// A popup with a list of choices; it reports the chosen index and closes.
void choose(Parent board, const std::string& title, const std::vector<std::string>& options,
            std::function<void(int)> chosen);

/// A blocking overlay for work in progress. Destroy it when the work is done.
Ref<GameObject> busy(Parent board, const std::string& words = "処理中…");

/// Slides in from above and leaves by itself.
void notice(const std::string& words, const std::string& icon = "bell");
/// Shows the name of the place that the player has entered.
void placeName(const std::string& name);

/// The dialogue window at the bottom of the screen.
class MessageWindow : public Component {
public:
  Ref<Text> speaker, words;
  Ref<Image> face;
  /// Blinks when the text is complete.
  Ref<GameObject> nextSign;
  float charactersPerSecond = 30;

  /// Types the text; without a name or picture their places stay empty.
  void say(const std::string& text, const std::string& speaker = "", const std::string& picture = "", int index = 0);
  bool isDone() const;
  void showAll();
  void frame() override;

private:
  float shown_ = 0;
};
Ref<MessageWindow> messageWindow(Parent parent, const std::string& name = "MessageWindow");

}  // namespace look
