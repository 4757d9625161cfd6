#pragma once

#include "gacha/GachaCommonScript.h"

/// The scenes "GachaLot" and "GachaLotForItem", which show the result of a single draw.
class GachaLotScript : public GachaCommonScript {
public:
  /// The last draw of creatures, single or tenfold, in its order.
  static inline gacha::CharaGachaType charaGachaType = gacha::CharaGachaType::Nomal;
  static inline std::vector<std::shared_ptr<CharaBase>> lotCharas;

  static void build(gacha::GachaType type);
  void frame() override;

private:
  void tap() override;
  void reveal();

  int frames_ = 0;
  Ref<PrizeBox> box_;
  Ref<GameObject> modoruButton, hint_;
};

struct GachaLotForItemScript {
  /// The last draw of items.
  static inline std::vector<std::shared_ptr<ItemBase>> lotItems;
};
