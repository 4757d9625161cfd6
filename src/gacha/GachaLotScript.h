#pragma once

#include "gacha/Draw.h"

#include <memory>

class CharaBase;
class ItemBase;

// The results of the last draw, in their order, for the four result scenes.

struct GachaLotScript {
  static inline gacha::CharaGachaType charaGachaType = gacha::CharaGachaType::Nomal;
  static inline std::vector<std::shared_ptr<CharaBase>> lotCharas;
};

struct GachaLotForItemScript {
  static inline std::vector<std::shared_ptr<ItemBase>> lotItems;
};
