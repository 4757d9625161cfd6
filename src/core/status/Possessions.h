#pragma once

#include <memory>

class CharaBox;
class ItemBox;

/// What the player owns.
namespace CommonStatus {

// Empty until the start has loaded them.
inline std::shared_ptr<CharaBox> charaBox;
inline std::shared_ptr<ItemBox> itemBox;

// While one is locked, time restores none of its points.
inline bool charaUpdateLockFlg = false, itemUpdateLockFlg = false;
inline void charaUpdateLock(bool b) { charaUpdateLockFlg = b; }
inline bool checkCharaUpdateLock() { return charaUpdateLockFlg; }
inline void itemUpdateLock(bool b) { itemUpdateLockFlg = b; }
inline bool checkItemUpdateLock() { return itemUpdateLockFlg; }
/// Runs the real-time regeneration of HP and PP.
void updateTimerScript();

}  // namespace CommonStatus
