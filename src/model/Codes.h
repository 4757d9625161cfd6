#pragma once

#include "model/Name.h"

// The codes that creatures, moves and items share. They appear in saves and on the network.

enum Ele {
  ELE_NONE,
  ELE_FIRE,
  ELE_WATER,
  ELE_PLANT,
  ELE_WIND,
  ELE_ICE,
  ELE_THUNDER,
  ELE_GROUND,
  ELE_LIGHT,
  ELE_DARK,
  ELE_BEAST,
  ELE_DENSETSU,
  ELE_CRISTAL,       // creatures only
  ELE_NOTHING = 99,  // an item that gives no element
};

enum Ail {
  AIL_NONE,
  AIL_MAHI,
  AIL_DOKU,
  AIL_KISEI,
  AIL_SEKIKA,
  AIL_NOROI,
  AIL_HUIN,
  AIL_YAKEDO,
  AIL_TOUSYOU,
  AIL_HAIJIN,
  AIL_TOJIKOME,
  AIL_KONRAN,
};

/// The ailment that a move brings, by the numbers of `Ail`.
enum EffectType {
  EFFECT_TYPE_NONE,
  EFFECT_TYPE_MAHI,
  EFFECT_TYPE_DOKU,
  EFFECT_TYPE_KISEI,
  EFFECT_TYPE_SEKIKA,
  EFFECT_TYPE_NOROI,
  EFFECT_TYPE_HUIN,
  EFFECT_TYPE_YAKEDO,
  EFFECT_TYPE_TOUSYOU,
  EFFECT_TYPE_HAIJIN,
  EFFECT_TYPE_TOJIKOME,
  EFFECT_TYPE_KONRAN,
};

enum Phy { PHY_NONE, PHY_BUTSURI, PHY_TOKUSYU, PHY_KAIHUKU };
enum SkillType { SKILL_TYPE_DAMAGE, SKILL_TYPE_RECOVER };

enum ItemType {
  ITEM_TYPE_NONE,
  ITEM_TYPE_SYOUHI,
  ITEM_TYPE_ISHI,
  ITEM_TYPE_MOCHIMONO,
  ITEM_TYPE_MATERIAL,
  ITEM_TYPE_ROM,
};
enum MochimonoType {
  MOCHIMONOTYPE_NONE,
  MOCHIMONOTYPE_BUKI,
  MOCHIMONOTYPE_BOUGU,
  MOCHIMONOTYPE_OTHER,
  MOCHIMONOTYPE_SKILL_ROM,
};
enum SyouhiType { SYOUHI_TYPE_KAIHUKU, SYOUHI_TYPE_DAMAGE, SYOUHI_TYPE_EX, SYOUHI_TYPE_CHARA_USE };
enum TargetType { TARGET_TYPE_MIKATA, TARGET_TYPE_ENEMY };
enum ActionItemType { ActionItemTypeNone, ActionItemTypeRed, ActionItemTypeYellow };

// A creature without a race has an empty one, which is none of these.
inline constexpr Name RACE_NONE = "種族なし", RACE_TAVI = "タビー族", RACE_SHI = "しぃ族", RACE_GIKO = "ギコ族",
                      RACE_MORAL = "モララー族", RACE_ANIJA = "兄者族", RACE_HAHAJA = "母者族", RACE_UNKO = "ソフト族",
                      RACE_BOON = "ブーン族", RACE_YAKIU = "やきう民", RACE_HAGE = "ハゲ族",
                      RACE_SAITAMA = "さいたま族", RACE_DOKUO = "ドクオ族", RACE_MELON = "メロン族",
                      RACE_SYOBON = "しょぼーん族", RACE_TIMPO = "てぃむぽっぽ族";

/// The five digits in a class name: "Item10201DebugTest" has 10201.
constexpr int numberOf(std::string_view className) {
  int result = 0, digits = 0;
  for (const char c : className)
    if (c >= '0' && c <= '9' && digits < 5) result = result * 10 + (c - '0'), digits++;
  return result;
}
