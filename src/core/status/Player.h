#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/SyougouBase.h"

/// Who plays, with which party, and what others see of him.
namespace CommonStatus {

inline std::string playerId, playerName;
inline int64_t sureRyoku = 0;
inline std::shared_ptr<SyougouBase> Syougou = std::make_shared<SyougouBase>();

/// Repaired from its backups when the first store has lost it; empty for a new player.
std::string getId();
void saveId(const std::string& id);
/// The part of the id that other players see.
inline std::string getKaniId() { return playerId.substr(0, 7); }
std::string getPlayerName();
void setPlayerName(const std::string& name);
std::string getDeviceId();
std::string getDataPath();
int64_t getSureRyoku();
void saveSureRyoku(int64_t v);
/// One of the names that see no adverts.
bool IsKOR();

enum BanType { BAN_TYPE_NONE, BAN_TYPE_NOMAL, BAN_TYPE_STRONG };
inline int banType = BAN_TYPE_NONE;
inline int getBanType() { return banType; }
inline void setBanType(int value) { banType = value; }

inline int memberGroupNum = 1;
void loadMemberGroupNum();
inline int getMemberGroupNum() { return memberGroupNum; }
void setAndSaveMemberGroupNum(int v);
/// The prefix of the party members' save keys.
inline std::string getMemberSaveKeyPrefix() { return "BoukenMember_" + std::to_string(memberGroupNum) + "_"; }

std::string getProfile();
void setProfile(const std::string& text);
std::string getIconId();
void setIconId(const std::string& text);
std::string getIconName();
void setIconName(const std::string& text);
std::string getIconPath();
void setIconPath(const std::string& text);
int getIconSpriteIndex();
void setIconSpriteIndex(int n);
bool getTimelineSettingFlg();
void setTimelineSettingFlg(bool b);

}  // namespace CommonStatus
