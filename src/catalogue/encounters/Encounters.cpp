/*
 * Turns an encounter row into a table in use and creates enemies from it. Drawing an index and
 * creating the creature are separate steps, so an index can be kept and used later.
 */
#include "catalogue/encounters/Encounters.h"

#include "catalogue/Catalogue.h"
#include "engine/Log.h"
#include "engine/Numbers.h"

std::shared_ptr<FieldEncountBase> FieldEncountBase::create(std::string_view className) {
  const auto* row = catalogue::findRow<EncountRow>(className);
  if (!row) log::error("there is no encounter table {}", className);
  return row ? std::make_shared<FieldEncountBase>(*row) : nullptr;
}

FieldEncountBase::FieldEncountBase(const EncountRow& row) : fieldName(row.fieldName), encountLimit(row.encountLimit) {
  // Each level becomes an entry of its own: Chara00064 with the levels 1, 2 and 3 takes three
  // places, and so three chances, in the draw.
  for (const EncountGroup& group : row.charas)
    for (const int level : group.levels) encountCharas.push_back({group.charaClassName, level, group.imagePathName});
}

int FieldEncountBase::drawIndex() const { return random::range(0, int(encountCharas.size())); }

std::shared_ptr<CharaBase> FieldEncountBase::createEnemy(int index) const {
  // Comes before the range check, because an empty table has no entry that a new draw could find.
  if (encountCharas.empty()) return nullptr;
  if (index < 0 || index >= int(encountCharas.size())) {
    log::error("{} has no entry {}", std::string_view(fieldName), index);
    index = drawIndex();
  }
  const Entry& entry = encountCharas[size_t(index)];
  auto chara = CharaBase::create(entry.charaClassName, entry.lv);
  // An entry without a picture leaves the creature the one it was created with.
  if (chara && !entry.imagePathName.empty()) chara->imagePathName = entry.imagePathName;
  return chara;
}
