#pragma once

#include <string>
#include <vector>

#include "events/FieldEventBase.h"

// Trainers that a map describes by an id of assets/maps/trainers.json instead of an event class.

struct FieldMessageData {
  enum ChipIndex { None = -1, Up = 1, Right = 4, Down = 7, Left = 10 };
  /// The speaker's number; see `getChipPath`.
  int chipPath = None;
  int chipIndex = None;
  std::string message;

  /// Empty for a number without a sheet.
  static std::string getChipPath(int chipPath);
};

struct TavilonData {
  std::string charaClassName = "Chara00001";
  int64_t charaLv = 1, charaHosei = 0;
};

struct BattleData {
  BattleBGMType battleBGMType = BattleBGMType::Taisen2;
  std::vector<TavilonData> tavilonDataList;
};

struct BattleEventData {
  /// Without a group or a key the win is not recorded, and he fights at every talk.
  int eventFlgGroup = FieldEventBase::NONE;
  std::string battleFlgKey = "bat_1";
  std::vector<FieldMessageData> battleMessageDataList;
  BattleData battleData;
  std::vector<FieldMessageData> battleAfterMessageDataList, battleEndedMessageDataList;
};

namespace trainers {

/// Nothing where the file has no such id.
const BattleEventData* find(const std::string& id);
std::vector<std::string> ids();
/// Makes an event the challenge of this trainer, with the battle and what he says afterwards behind it.
void BattleEventInit(FieldEventBase& challenge, const BattleEventData& data);

}  // namespace trainers

class BattleEvent : public FieldEventBase {};
class BattleEvent_Ended : public FieldEventBase {};

class BattleEvent_Battle : public FieldEventBase {
public:
  void originalExec() override { battle(); }
};

class BattleEvent_AfterBattle : public FieldEventBase {
public:
  void originalExec() override;
};
