/*
 * Keeps the practice threads in the save data, with one set of keys per slot. The object itself
 * holds only the slot number, so getters read the saved value each time and copies never disagree.
 */
#include "community/boards/PracticeThread.h"

#include "core/status/Possessions.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"
#include "save/SaveManager.h"

namespace {

constexpr int group = SG_TIME_MEMORY;

}  // namespace

// No item box or no expansion gives 1 slot, one expansion gives 2, and five are cut to 3.
int PracticeThread::slotCount() {
  const auto expansions = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName("Item00002") : nullptr;
  return int(std::clamp<int64_t>(1 + (expansions ? expansions->num : 0), 1, mostSlots));
}

// Slot 1 with "title" gives "keijibanData1_title". Changing the pattern would lose the threads
// players already have.
std::string PracticeThread::key(const char* suffix) const { return fmt::format("keijibanData{}_{}", slot, suffix); }

std::string PracticeThread::title() const { return SaveManager::secureLoadString(key("title"), group); }
std::string PracticeThread::naiyou() const { return SaveManager::secureLoadString(key("naiyou"), group); }
std::string PracticeThread::createDate() const { return SaveManager::secureLoadString(key("createDate"), group); }
int PracticeThread::resuCount(int ifAbsent) const {
  return SaveManager::secureLoadInt(key("resuCount"), ifAbsent, group);
}

void PracticeThread::start(const std::string& title, const std::string& naiyou) const {
  SaveManager::secureSave(key("title"), title, group);
  SaveManager::secureSave(key("naiyou"), naiyou, group);
  SaveManager::secureSave(key("createDate"), DateFunc::Now.text(), group);
  SaveManager::secureSave(fmt::format("lastTime_keijiban{}", slot), DateFunc::Now.text(), group);
  // Comes last, since its saveExec() also writes out the values set above.
  setResuCount(1);
}

void PracticeThread::setResuCount(int count) const {
  SaveManager::secureSave(key("resuCount"), std::min(count, mostReplies), group);
  SaveManager::saveExec(group);
}

void PracticeThread::clear() const {
  // Emptying the title is enough to free the slot; the next start() overwrites the rest.
  SaveManager::secureSave(key("title"), std::string(), group);
  SaveManager::saveExec(group);
}
