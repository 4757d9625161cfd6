#pragma once

#include <optional>

#include "gacha/GachaPools.h"

namespace gacha {

enum GachaType { GACHA_TYPE_CHARA, GACHA_TYPE_ITEM };

/// One of the gachas on offer.
struct Kind {
  GachaType gachaType = GACHA_TYPE_CHARA;
  CharaGachaType charaGachaType = CharaGachaType::Nomal;

  bool isItem() const { return gachaType == GACHA_TYPE_ITEM; }
  const Pool& pool() const { return isItem() ? getLotGachaItems() : getLotGachaCharas(charaGachaType); }
};

/// A draw that the player has confirmed. It is in the save from before its payment until its results are, so that a
/// game that was killed in between can finish it: the server keeps the receipt with the reduced count of stones.
struct Draw {
  Kind kind{};
  int gachaNum = 1;
  std::string receipt{};
  /// Some of the results may be owned already, so it must not be drawn again.
  bool isBeingAdded = false;
  /// Saved before the first is added. `held` is how many of its class the player has once it is.
  struct Result {
    std::string className;
    int64_t held = 0;
  };
  std::vector<Result> results{};

  int cost() const { return gachaNum == 10 ? 45 : 5; }
  std::string resultScene() const;

  void save() const;
  static std::optional<Draw> load();
  static void clear();

  /// Draws unless it has results, stores those that are not owned yet, and hands all to the result scenes. Only for a
  /// paid draw. False after a failure: a save that failed is made good by the next start, anything else is reported.
  bool deliver();
};

}  // namespace gacha
