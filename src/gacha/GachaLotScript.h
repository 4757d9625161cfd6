#pragma once

#include "gacha/SingleDrawScript.h"

// The scripts of the scenes "GachaLot" and "GachaLotForItem". They hold the last results, also those of a ten-draw.

class GachaLotScript : public SingleDrawScript {
public:
  static inline gacha::CharaGachaType charaGachaType = gacha::CharaGachaType::Nomal;
  static inline std::vector<std::shared_ptr<CharaBase>> lotCharas;

  static void buildScene();
};

class GachaLotForItemScript : public SingleDrawScript {
public:
  static inline std::vector<std::shared_ptr<ItemBase>> lotItems;

  static void buildScene();
};
