#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"

namespace look {

/// The window of a popup, over a dark ground that covers and blocks everything beneath. It opens with a short bounce
/// and leaves a shrinking shadow when its root is destroyed. `root` is the popup's own object, at the middle of the
/// board.
Ref<Plate> popup(Parent root, const std::string& name, Area area, const std::string& title = "");
/// The round cross at a window's corner; the back key is it too.
Ref<Button> closeButton(const Ref<Plate>& window, const std::string& name = "CloseButton");

/// A popup that says or asks something. Its window is `prefix` + "BG", the words below it `prefix` + "Text"; it becomes
/// as high as they need. Of two buttons the first is the left one; a third stands above them.
struct DialogButton {
  std::string name{}, words{};
  Skin skin = Skin::Normal;
  bool takesBackKey = false;
};
Ref<Plate> dialog(Parent root, const std::string& prefix, const std::vector<DialogButton>& buttons);

/// Offers a list of things in a popup; hands out the number of the chosen one and closes.
void choose(Parent board, const std::string& title, const std::vector<std::string>& options,
            std::function<void(int)> chosen);

/// Covers everything while something is going on. Destroy it when it is over.
Ref<GameObject> busy(Parent board, const std::string& words = "処理中…");

/// Slides in from above and leaves by itself.
void notice(const std::string& words, const std::string& icon = "bell");
/// The name of a place, where one has just come to.
void placeName(const std::string& name);

/// The window at the bottom in which somebody speaks.
class MessageWindow : public Component {
public:
  Ref<Text> speaker, words;
  Ref<Image> face;
  /// Blinks when all is said.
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
