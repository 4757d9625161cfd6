#pragma once

#include "core/look/Look.h"
#include "online/ServiceCall.h"

/// What the screens of the timeline and of friends share.
namespace timeline {

/// A request below "Timeline/" whose failure is only reported.
ServiceCall call(const std::string& endpoint, const std::string& accessCode, engine::Form form = {});
/// Runs `done` on "success"; any other reply changes nothing, silently. `newId`: see ServicePost.
void write(engine::Form form, std::function<void()> done, const std::string& newId = "");

/// The window of 50 rows that a list asks for.
struct RowWindow {
  static constexpr int viewRow = 50;
  int start_row = 0, end_row = viewRow;

  /// One page on (1) or back (-1). There is no last page.
  void turn(int step);
  void addTo(engine::Form& form) const;
  std::string text() const;
};

/// Keeps requests 15 frames apart.
struct Cooldown {
  static constexpr int updateButtonTime = 15;
  int updateButtonTimeCnt = 0;

  void frame() { updateButtonTimeCnt = std::min(updateButtonTimeCnt + 1, updateButtonTime + 1); }
  bool updatableCheck() const { return updateButtonTimeCnt >= updateButtonTime; }
  /// Asks the player to wait when it is too early.
  bool check() const;
};

/// A player's icon on a framed ground. The frame is its sibling, so the image is found by its name alone.
Ref<Image> icon(look::Parent parent, const std::string& name, Vec2 at, float side);
/// A scrolling list inside a popup window, between what stands at its top and bottom.
Ref<GameObject> listIn(const Ref<look::Plate>& window, float top, float bottom);
/// Scrolls a `look::list` to its top.
void rewind(const Ref<GameObject>& list);
/// A hint over a `look::list`; `showIfEmpty` switches it.
void addEmptyHint(const Ref<GameObject>& list, const std::string& words);
void showIfEmpty(const Ref<GameObject>& list, bool isEmpty);

/// The close button of a popup: the back sound, and the popup is gone.
void closeWithSound(GameObject& popup);

}  // namespace timeline
