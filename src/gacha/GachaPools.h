#pragma once

#include <string>
#include <vector>

/// What can be drawn, and the lots that choose from it.
namespace gacha {

enum class CharaGachaType { Nomal, Kamikourin, NewFacePickup };

struct Entry {
  std::string className, name;
  int rare = 0;
};
/// The rarest first, then by name. A class that stands several times is drawn that much more often.
using Pool = std::vector<Entry>;

const Pool& getLotGachaCharas(CharaGachaType kind);
const Pool& getLotGachaItems();

/// The last result of a ten-draw has a lot of its own.
enum class Lot { Ordinary, Tenth };
/// Rolls go from 1 to 9,999.
int rarityOf(int roll, Lot lot);
/// Rolls a rarity, then one of the pool's entries of that rarity.
const Entry& rareLot(const Pool& pool, Lot lot);

}  // namespace gacha
