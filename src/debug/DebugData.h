#pragma once

#include <filesystem>
#include <string>

/// Operations on the player's data for developers: `debug NAME [ARGUMENT]` in `drive`. They save as the game does.
namespace DebugData {

/// Writes the encounter index as "JsonData/EncountData.json" below the asset folder, reads it back and logs it. The
/// game doesn't read that file. Throws where it can't be written.
void CreateEncountFileData();
void CreateEncountFileData(const std::filesystem::path& folder);

/// Sets the thread power; it does not add.
void sureRyokuUp(int val);
void tutorialReset();
void tutorialFinish();
void syuseiPlayerId(const std::string& id);
void debugRes(const std::string& res);
inline void freeKeijibanIkou() {}

/// In memory only: the creature is back at the next load.
void charaDelete(const std::string& charaClassName);
void debugCreateChara();
void createAllChara();
void charaHoseiReset();

void createAllItem();
void customItem();
void itemNumAndHoseiReset();

void clearZukanData();
/// Marks every creature of the encounter tables as met and beaten.
void completeZukanData();
void completeWarpGate();
void clearTakarabakoFlg();
void resetEventFlg();
/// As if a new day had begun.
void resetDayEvent();
/// A load test: adds 4,001 keys to the save group of the creature list.
void createHukasiken();

}  // namespace DebugData
