#pragma once

#include "engine/ui/Region.h"
#include "gacha/Lights.h"

class CharaBase;
class ItemBase;

namespace gacha {

/// What the result scenes show of a drawn creature or item.
struct Prize {
  enum class Mark { None, New, Owned };

  explicit Prize(const CharaBase& chara);
  /// With a capsule of a random colour.
  explicit Prize(const ItemBase& item);

  bool isItem;
  std::string name, imagePath;
  int rare;
  Mark mark;
  int element = 0;
  Color ballColor;
};

template <class Record>
std::vector<Prize> prizesOf(const std::vector<std::shared_ptr<Record>>& records) {
  std::vector<Prize> prizes;
  for (const auto& record : records) prizes.emplace_back(*record);
  return prizes;
}

/// A creature's picture in the tint of its element, no larger than `side`.
Ref<GameObject> creaturePicture(look::Parent parent, const std::string& imagePath, int element, float side);

void playResultSound(int rare);

}  // namespace gacha

/// One result: a silhouette or a closed capsule at first, then the prize in its light, with stars, name and mark.
class PrizeBox : public Component {
public:
  static Ref<PrizeBox> build(look::Parent parent, const std::string& name, const gacha::Prize& prize);

  /// Shows how the prize arrives, at a point between 0 and 1.
  void approach(float part);
  /// Harmless when repeated.
  void reveal();
  bool isRevealed() const { return isRevealed_; }

  void frame() override;

private:
  void buildCapsule(const gacha::Prize& prize);
  void buildTexts(const gacha::Prize& prize);

  int rare_ = 0;
  bool isRevealed_ = false;
  float sinceReveal_ = 0;
  Ref<gacha::Halo> halo_;
  Ref<GameObject> center_, figure_, texts_, ballTop_, ballBottom_, item_;
  Ref<Tint> shadow_;
  Ref<Text> stars_;
};
