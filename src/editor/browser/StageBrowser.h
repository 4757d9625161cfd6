#pragma once

#include <span>

#include "core/look/Look.h"
#include "editor/StageData.h"
#include "online/ServiceCall.h"

/// What the stage browser's screens share.
namespace stageBrowser {

/// A genre, or a special list.
struct Kind {
  StageKind kind;
  const char *title, *icon;
};
std::span<const Kind> kinds();
/// Null for a value that is none.
const Kind* findKind(StageKind kind);
/// "ふつう"; "なし" for 0, and empty for what is no genre.
std::string genreName(int kind);

/// Forgets the last run and its story mode, and makes comments open on the stages' board.
void enter(bool isListScreen);

/// A request below "Stage/" whose failure only shows the message.
ServiceCall call(const std::string& endpoint, std::string accessCode, std::string message, engine::Form form = {});
/// The `kind` field of a list request.
engine::Form::value_type kindField();
/// Counts the player's stages and runs `then` if there are fewer than `limit`; tells him otherwise.
void checkRoomForStage(int limit, const std::string& errorMessage, std::function<void()> then);

/// A scrolling list of stages, each of which opens its detail popup.
class StageRows : public Component {
public:
  static Ref<StageRows> build(look::Parent parent);

  struct Page {
    int skip = 0;
    size_t mostRows = SIZE_MAX;
    std::string emptyWords;
    /// Rows say whether they are published, in place of their genre.
    bool isOwn = false;
  };
  void clear();
  /// Requests the list and shows it; `shown` gets the number of records in the reply.
  void load(engine::Form form, const Page& page, std::function<void(size_t count)> shown = {});

private:
  void addRow(const StageData& stage, int number, bool isOwn);

  Ref<Text> emptyHint_;
  /// Counts the requests, so that a late reply is dropped.
  int loads_ = 0;
};

}  // namespace stageBrowser
