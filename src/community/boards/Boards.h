#pragma once

#include "core/look/Look.h"
#include "engine/net/Http.h"

/// The boards that there are, and the rules and widgets that their screens share.
namespace boards {

struct Board {
  int kind;
  const char *title, *message, *icon;
};
std::span<const Board> all();
/// The one of `KeijibanMenuMainScript::keijibanKind`.
const Board& current();
/// The current kind, as requests carry it.
engine::Form::value_type kindField();

// In UTF-16 units.
inline constexpr int longestTitle = 40, longestText = 1000;
/// A thread with more posts takes no reply.
inline constexpr int fullThread = 1000;
inline constexpr const char* fullThreadMessage =
    "このスレッドは１０００を超えました。\nもう書けないので、新しいスレッドを立ててくださいです。。。";

/// A post's text as it is sent; only the creative board takes it as typed.
std::string filteredText(const std::string& typed);
/// Tells the player what is missing.
bool checkTitle(const std::string& title);
bool checkText(const std::string& text);
/// A player who calls himself like the maker.
bool isImpostor(const std::string& playerName, bool isAdmin);
/// "AbCdeXXXXXX"
std::string maskedId(const std::string& playerId);
void logSkippedRecord(const std::exception& error);

/// A grid with a button "Board<kind>Button" for each board; the test board is for developers only.
void addBoardButtons(look::Parent parent, std::function<void(int kind)> pushed);
inline constexpr float boardButtonsHeight = 356;
void tintFavButton(Button& button, bool isOn);
/// A window that nearly fills the screen, whatever its height. Returns the area inside its frame.
Ref<GameObject> tallPopup(GameObject& root, const std::string& name, const std::string& title = "");
/// The same for the body of a menu scene.
Ref<GameObject> tallWindow(look::Parent body);
/// The mark of an administrator's thread, at the right end of a row.
Ref<Image> adminBadge(GameObject& row);

/// A popup in which a post is written.
struct PostForm {
  Ref<look::Plate> window;
  /// A reply has no title.
  Ref<InputField> title, naiyou;
  Ref<Button> send, close;
};
PostForm postForm(GameObject& root, const std::string& heading, const std::string& sendWords, bool hasTitle);

}  // namespace boards
