/*
 * Holds the shared parts of the timeline screens: prepared requests, the paging window, the wait
 * between requests, and helpers for lists and popups. The list helpers find the ScrollView upwards
 * from the list, so they need a list that sits inside one.
 */
#include "community/timeline/TimelineKit.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"

namespace timeline {

// Sends nothing yet; the caller can still change the message or the failure handling before it
// calls read() or send().
ServiceCall call(const std::string& endpoint, const std::string& accessCode, engine::Form form) {
  return {.path = "Timeline/" + endpoint,
          .accessCode = accessCode,
          .form = std::move(form),
          .message = "通信に失敗しました",
          .onFailure = ServiceCall::OnFailure::Report};
}

void write(engine::Form form, std::function<void()> done, const std::string& newId) {
  ServiceCall request = call("CreateTimelineData_v3.php", "timelineWrite", std::move(form));
  request.newId = newId;
  // The reply handler returns the action to run, and an empty one for a reply other than
  // "success".
  request.send([done](const std::string& reply) { return reply == "success" ? done : [] {}; });
}

void RowWindow::turn(int step) {
  // From 0 to 50, a step of 1 gives 50 to 100. A step back on the first page stays at 0 to 50.
  start_row = std::max(start_row + step * viewRow, 0);
  end_row = start_row + viewRow;
}

void RowWindow::addTo(engine::Form& form) const {
  form.emplace_back("start_row", std::to_string(start_row));
  form.emplace_back("end_row", std::to_string(end_row));
}

// Pages count from 1: start_row 100 gives "3".
std::string RowWindow::text() const { return std::to_string(start_row / viewRow + 1); }

bool Cooldown::check() const {
  if (!updatableCheck()) TojiruPopupScript::create("少し時間をおいてください（ ・∀・）");
  return updatableCheck();
}

Ref<Image> icon(look::Parent parent, const std::string& name, Vec2 at, float side) {
  look::plate(parent, name + "Ground", {at.x, at.y, side, side}, look::Skin::Parchment);
  // The picture is 14 units smaller, which leaves a rim of 7 on each side: a side of 110 gives a
  // picture of 96.
  return look::picture(parent, name, {at.x, at.y, side - 14, side - 14}, "");
}

Ref<GameObject> listIn(const Ref<look::Plate>& window, float top, float bottom) {
  return look::list(look::anchored(window, "ListArea", 30, top, 30, bottom), "List");
}

void rewind(const Ref<GameObject>& list) { list->getUpwards<ScrollView>()->setOffset(0); }

void addEmptyHint(const Ref<GameObject>& list, const std::string& words) {
  look::emptyHint(list->getUpwards<ScrollView>(), words);
  // Hidden at first, so that the hint does not show before a reply has come.
  showIfEmpty(list, false);
}

void showIfEmpty(const Ref<GameObject>& list, bool isEmpty) {
  list->getUpwards<ScrollView>()->object().child("EmptyHint")->setActive(isEmpty);
}

void closeWithSound(GameObject& popup) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  popup.destroy();
}

}  // namespace timeline
