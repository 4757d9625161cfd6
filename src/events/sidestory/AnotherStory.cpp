/*
 * Lends the player a party for a side story and keeps its state between visits. InitMember()
 * builds the party fresh from the story's table; LoadAnotherStoryMember() then lays the stored hit
 * points and move points over it, so it has to come second. Saving and loading share three text
 * lists and must agree on their form.
 */
#include "events/sidestory/AnotherStory.h"

#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "events/FieldEventBase.h"
#include "events/UtilityEvents.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "online/DateFunc.h"

namespace {

// Three lists with one entry per creature, in the same order. Names and hit points are parted by
// commas; the points of one creature's moves are joined by slashes. Two creatures could be stored
// as "A,B", "30,12" and "10/5,8".
constexpr const char *namesKey = "chara_class_names", *hpsKey = "chara_hps", *ppsKey = "chara_pps";

// A reference to the live party, so changes through it take effect at once.
CharaList& party() { return *CommonStatus::charaBox->boukenMember; }

std::vector<std::string> stored(const char* key) {
  return text::split(SaveManager::secureLoadString(key, SG_ANOTHER_MEMBER), ',');
}

}  // namespace

void AnotherStory::InitMember() const {
  party().clear();
  for (const Member& member : members) {
    const auto chara = CharaBase::create(member.className, member.lv);
    // at() throws for a slot that the creature doesn't have, rather than writing past the end.
    for (const auto& [slot, move] : member.moves) chara->repSkills.at(slot) = SkillBase::create(move);
    for (const char* item : member.items) chara->items.push_back(newItem(item, 1));
    party().push_back(chara);
  }
}

void AnotherStory::eventFlgReset() const {
  if (useMemberSave) {
    SaveManager::clearSaveData(SG_ANOTHER_MEMBER);
    SaveManager::saveExec(SG_ANOTHER_MEMBER);
  }
  // The flags lie in one group per mode, which is why stories of the same mode lose theirs
  // together.
  SaveManager::clearEventSaveData(mode == CommonStatus::StoryMode::AnotherStory ? FieldEventBase::EVENT_DATA_1001_1100
                                                                                : FieldEventBase::EVENT_DATA_1101_1200);
}

bool AnotherStory::startDateCheck() const {
  const auto start = DateTime::parse(startDate);
  // A date that can't be read doesn't lock the story. With a readable one the time must be past
  // it; the very moment of the start is still too early.
  if (!start || DateFunc::getNow() > *start) return true;
  TojiruPopupScript::create("このイベントは" + startDate + "から入ることができます");
  return false;
}

void AnotherStory::SaveAnotherStoryMember() const {
  // One creature of the player's own in the party stops the whole save, so the stored lent party
  // isn't overwritten by a mixed or a normal one.
  if (!useMemberSave || std::ranges::any_of(party(), &CharaBase::isMine)) return;
  std::vector<std::string> names, hps, pps;
  for (const auto& chara : party()) {
    names.push_back(chara->className);
    hps.push_back(std::to_string(chara->hp));
    std::vector<std::string> points;
    for (const auto& move : chara->getAllSkills()) points.push_back(std::to_string(move->pp));
    pps.push_back(text::join(points, "/"));
  }
  SaveManager::secureSave(namesKey, text::join(names, ","), SG_ANOTHER_MEMBER);
  SaveManager::secureSave(hpsKey, text::join(hps, ","), SG_ANOTHER_MEMBER);
  SaveManager::secureSave(ppsKey, text::join(pps, ","), SG_ANOTHER_MEMBER);
  SaveManager::saveExec(SG_ANOTHER_MEMBER);
}

void AnotherStory::LoadAnotherStoryMember() const {
  if (!useMemberSave) return;
  const auto names = stored(namesKey), hps = stored(hpsKey), pps = stored(ppsKey);
  for (size_t i = 0; i < names.size(); i++) {
    // Looked up by class, not by position, so the order of the party doesn't matter. Names no
    // longer in the party and the player's own creatures are passed over.
    const auto chara = std::ranges::find(party(), std::string_view(names[i]), &CharaBase::className);
    if (chara == party().end() || (*chara)->isMine) continue;
    // at() and value() throw on a list that is too short or a number that can't be read. The guard
    // is set around each creature, not around the whole loop.
    guarded("lent " + names[i], "load", [&] {
      (*chara)->hp = numbers::readLong(hps.at(i)).value();
      // The points were written in the order of getAllSkills(), so they are handed back by
      // counting through the same list.
      const auto moves = (*chara)->getAllSkills();
      for (size_t slot = 0; const std::string& pp : text::split(pps.at(i), '/'))
        moves.at(slot++)->pp = int(numbers::readLong(pp).value());
    });
  }
}
