/*
 * Keeps the daily counts in SG_SUB_DATA, one save key each. The getters and setters go straight to
 * the store, with no copy in memory, and dayReset puts the whole set back to 0. No date is checked
 * here, so the counts run on until dayReset is called.
 */
#include "core/status/Counters.h"

#include "core/SavedValue.h"

namespace {

/// Starts at 0 each day.
struct Counter : SavedValue<int> {
  constexpr explicit Counter(const char* key) : SavedValue{key, 0, SG_SUB_DATA} {}
};
// The key spellings are what existing saves hold; a changed one would make its count start again
// from 0.
constexpr Counter reward("RewordCnt"), hpKaihuku("HPKaihukuRewordCnt"), ppKaihuku("PPKaihukuRewordCnt"),
    togijoKyoka("TogijoKyokaRewordCnt"), admobBanner("AdmobBanner"), goikenbako("GoikenbakoCnt"),
    keijibanSure("FreeKeijibanSureCnt"), keijibanResu("FreeKeijibanResuCnt"), restore("RestoreCnt");

}  // namespace

int CommonStatus::getRewardCnt() { return reward.load(); }
void CommonStatus::saveRewardCnt(int n) { reward.save(n); }
int CommonStatus::getHPKaihukuRewardCnt() { return hpKaihuku.load(); }
void CommonStatus::saveHPKaihukuRewardCnt(int n) { hpKaihuku.save(n); }
int CommonStatus::getPPKaihukuRewardCnt() { return ppKaihuku.load(); }
void CommonStatus::savePPKaihukuRewardCnt(int n) { ppKaihuku.save(n); }
int CommonStatus::getTogijoKyokaRewardCnt() { return togijoKyoka.load(); }
void CommonStatus::saveTogijoKyokaRewardCnt(int n) { togijoKyoka.save(n); }
int CommonStatus::getAdmobBannerCnt() { return admobBanner.load(); }
void CommonStatus::saveAdmobBannerCnt(int n) { admobBanner.save(n); }
int CommonStatus::getGoikenbakoCnt() { return goikenbako.load(); }
void CommonStatus::saveGoikenbakoCnt(int n) { goikenbako.save(n); }
int CommonStatus::getFreeKeijibanSureCnt() { return keijibanSure.load(); }
void CommonStatus::saveFreeKeijibanSureCnt(int n) { keijibanSure.save(n); }
int CommonStatus::getFreeKeijibanResuCnt() { return keijibanResu.load(); }
void CommonStatus::saveFreeKeijibanResuCnt(int n) { keijibanResu.save(n); }
int CommonStatus::getRestoreCnt() { return restore.load(); }
void CommonStatus::saveRestoreCnt(int n) { restore.save(n); }

void CommonStatus::dayReset() {
  // Zeroed key by key, because the group also holds settings such as the mute flags, which must
  // outlive the day. A new counter has to join this list or it would keep its count.
  for (const Counter& counter :
       {reward, hpKaihuku, ppKaihuku, togijoKyoka, admobBanner, goikenbako, keijibanSure, keijibanResu, restore})
    SaveManager::secureSave(counter.key, 0, counter.group);
  // One call covers all the zeroes above.
  SaveManager::saveExec(SG_SUB_DATA);
}
