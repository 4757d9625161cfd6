/*
 * Adds a title's stat bonus to the creature it names; each further call adds the bonus again.
 */
#include "catalogue/titles/Titles.h"

void SyougouRow::changeCharaStatus(CharaBase& chara) const {
  // A title without a creature name changes nobody, not even a creature whose name is empty.
  if (charaName.empty() || chara.name != charaName) return;
  chara.maxHp += plus.hp;
  chara.str += plus.str;
  chara.def += plus.def;
  chara.spd += plus.spd;
  chara.mgc += plus.mgc;
  chara.mdf += plus.mdf;
}
