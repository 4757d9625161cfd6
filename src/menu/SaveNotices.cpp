/*
 * Queues messages on one object that survives scene changes and shows them one at a time, wherever
 * a "Boad" exists.
 */
#include "menu/SaveNotices.h"

#include "menu/TojiruPopupScript.h"

void SaveNotices::add(const std::string& message) {
  auto object = World::find("SaveNotices");
  if (!object) {
    object = GameObject::make("SaveNotices");
    object->surviveScenes();
    object->add<SaveNotices>();
  }
  auto& waiting = object->get<SaveNotices>()->waiting_;
  if (std::ranges::find(waiting, message) == waiting.end()) waiting.push_back(message);
}

void SaveNotices::late() {
  if (waiting_.empty() || popup_ || !World::find("Boad")) return;
  // The message leaves the queue in the popup's callback, not here; until then it stays first.
  popup_ = TojiruPopupScript::create(waiting_.front(), [this] { waiting_.pop_front(); });
}
