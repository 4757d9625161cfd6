#pragma once

#include <set>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// Shows one gacha page at a time.
class GachaSelectButtontScript : public OrvithMonoBehaviour {
public:
  /// The gacha pages that the service hides.
  static inline std::set<std::string> HideGachaNames;
  /// Among the pages that are not hidden.
  static inline int index = 0;

  std::vector<Ref<GameObject>> gachaSelectList;
  /// Gets the page's number, from 1, and the number of pages; both are 0 when all are hidden.
  std::function<void(int page, int pages)> pageShown;

  void leftButtonPush() { turn(-1); }
  void rightButtonPush() { turn(1); }

  void started() override;

private:
  void turn(int step);
  void show();
};
