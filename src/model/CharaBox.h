#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "model/CharaBase.h"

/// Every creature that the player owns, and the lists that battles work on.
class CharaBox {
public:
  /// Loads what is owned.
  CharaBox();
  /// An empty box, for battles between strangers.
  struct Empty {};
  explicit CharaBox(Empty) {}

  bool loading = false, initComplete = false;
  CharaList charas;
  std::shared_ptr<CharaBase> selectChara;

  // Lists that others fill and replace. They may hold empty places until they are compacted; a battle uses the very
  // lists, not copies.
  std::shared_ptr<CharaList> boukenMember = std::make_shared<CharaList>(), boukenEnemys = std::make_shared<CharaList>(),
                             onlineMember = std::make_shared<CharaList>(), battleMember = std::make_shared<CharaList>(),
                             battleEnemys = std::make_shared<CharaList>();

  /// The boost of the next arena match, and percentages on top of its points.
  static inline int togijoKyokaBai = 0, togijoScoreBai = 0;
};
