#pragma once

#include <deque>
#include <string>

#include "engine/Engine.h"

/// Messages about damaged saves. Most come up in the start-up scenes, which pass within frames, so each is shown again
/// in every scene until the player has closed it.
class SaveNotices : public Component {
public:
  static void add(const std::string& message);
  void late() override;

private:
  std::deque<std::string> waiting_;
  Ref<GameObject> popup_;
};
