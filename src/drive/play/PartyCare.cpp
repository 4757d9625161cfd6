/*
 * Works the status screen through its buttons and reads the game's model to see whether a press
 * had its effect. Both public functions check their arguments before the first press, go in
 * through openStatus, and leave through closeStatus once the work is done.
 */
#include "drive/play/PartyCare.h"

#include "core/status/Possessions.h"
#include "drive/play/Pressing.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "screens/status/MochimonoPopupScript.h"

namespace {

// Empty slots are dropped, so a place counts members, not slots: with slots A, null, B, place 2 is
// B.
CharaList party() {
  CharaList members = *CommonStatus::charaBox->boukenMember;
  std::erase(members, nullptr);
  return members;
}

void openStatus(GameDriver& driver, int place) {
  pressNewest(driver, "MemberButton");
  pressNewest(driver, "TavilonButton");
  pressObject(driver, World::findAll("CharaSyousaiButton").at(size_t(place - 1)));
}

void closeStatus(GameDriver& driver) {
  for (const char* button : {"ModoruButton", "CloseButton", "TojiruButton"}) pressNewest(driver, button);
}

/// Only the rows in view exist, so it scrolls on until this one does.
Ref<MochimonoSelectRecordScript> findRow(GameDriver& driver, const ItemBase& item) {
  constexpr int mostStrokes = 100;
  for (int strokes = 0; strokes < mostStrokes; strokes++) {
    driver.frames(10);
    // Rows are compared by the address of their item, so another item of the same class isn't
    // taken for it.
    for (const auto& row : World::all<MochimonoSelectRecordScript>())
      if (row->item.get() == &item) return row;
    driver.drag({0, -200}, {0, 200}, 30);
  }
  throw DriveError("the list does not offer " + item.className);
}

}  // namespace

int trainParty(GameDriver& driver, int level) {
  if (level > CharaBase::LV_MAX) throw DriveError(fmt::format("the highest level is {}", CharaBase::LV_MAX));
  openStatus(driver, 1);
  int taps = 0;
  for (const auto& member : party()) {
    // Stepping on is skipped where the screen already shows this member, as it may for the first.
    if (CommonStatus::charaBox->selectChara != member) pressNewest(driver, "NextButton");
    for (; member->lv < level; taps++) {
      // A tap may add experience without a new level, so both are compared. If neither changes,
      // the loop would never end.
      const auto before = std::pair(member->lv, member->exp);
      driver.press("CharaWindow");
      if (before == std::pair(member->lv, member->exp)) throw DriveError("a tap gives " + member->name + " nothing");
    }
  }
  closeStatus(driver);
  return taps;
}

void equipMember(GameDriver& driver, int place, const std::string& itemClassName) {
  const auto item = CommonStatus::itemBox->fiindItemForClassName(itemClassName);
  if (!item || item->itemType != ITEM_TYPE_MOCHIMONO) throw DriveError("he has no equipment " + itemClassName);
  if (place < 1 || place > std::ssize(party())) throw DriveError(fmt::format("the party has no member {}", place));
  const int kind = item->mochimonoType;
  openStatus(driver, place);
  pressNewest(driver, "MochimonoButton");
  driver.untilObject("MochimonoSelectButton", 10);
  // Third row for every kind but the two named. This relies on findAll giving the buttons in the
  // order of the rows.
  const size_t row = kind == MOCHIMONOTYPE_BUKI ? 0 : kind == MOCHIMONOTYPE_BOUGU ? 1 : 2;
  pressObject(driver, World::findAll("MochimonoSelectButton").at(row));
  pressObject(driver, findRow(driver, *item)->object().child("SoubiButton"));
  const auto member = party()[size_t(place - 1)];
  // The press alone proves nothing; the item's owner shows whether it was handed over.
  if (item->owner.lock() != member) throw DriveError(member->name + " can't hold " + itemClassName);
  pressNewest(driver, "CloseButton");
  closeStatus(driver);
}
