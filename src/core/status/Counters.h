/*
 * Reads and writes counts that are meant to last one day. No limit is checked here, so callers
 * have to compare a count before they raise it.
 */
#pragma once

/// What may be done only so often a day.
namespace CommonStatus {

int getRewardCnt();
void saveRewardCnt(int n);
int getHPKaihukuRewardCnt();
void saveHPKaihukuRewardCnt(int n);
int getPPKaihukuRewardCnt();
void savePPKaihukuRewardCnt(int n);
int getTogijoKyokaRewardCnt();
void saveTogijoKyokaRewardCnt(int n);
int getAdmobBannerCnt();
void saveAdmobBannerCnt(int n);
int getGoikenbakoCnt();
void saveGoikenbakoCnt(int n);
// Loads the stored count and saves it plus one, so 2 becomes 3 and a missing count becomes 1.
inline void addGoikenbakoCnt() { saveGoikenbakoCnt(getGoikenbakoCnt() + 1); }
int getFreeKeijibanSureCnt();
void saveFreeKeijibanSureCnt(int n);
inline void addFreeKeijibanSureCnt() { saveFreeKeijibanSureCnt(getFreeKeijibanSureCnt() + 1); }
int getFreeKeijibanResuCnt();
void saveFreeKeijibanResuCnt(int n);
inline void addFreeKeijibanResuCnt() { saveFreeKeijibanResuCnt(getFreeKeijibanResuCnt() + 1); }
int getRestoreCnt();
void saveRestoreCnt(int n);
void dayReset();

}  // namespace CommonStatus
