#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "model/Codes.h"
#include "model/ItemBase.h"
#include "model/ItemDrop.h"
#include "model/PassiveSkillBase.h"
#include "model/SkillBase.h"

namespace engine {
class GameObject;
}

/// The six stats, in the order of all tables.
struct CharaStats {
  int64_t hp = 0, str = 0, def = 0, spd = 0, mgc = 0, mdf = 0;
};

/// Another picture while it holds an item.
struct ItemPicture {
  Name itemClassName, imageName;
};

/// The fields of a creature's catalogue row.
struct CharaData {
  int rare = 0;
  int cost = 0;
  int ele = ELE_NONE;
  CharaStats base = {};
  CharaStats inc = {};
  std::initializer_list<Name> skills = {};
  Name passiveSkill = "PassiveSkill00000";
  int dropItemPar = 25;
  std::initializer_list<ItemDrop::Entry> itemDrop = {};
  Name race = {};
  bool isTabemono = false;
  bool isYaseiDoubutsu = false;
  int64_t enemyExpPar = 100;

  Name imagePathName = {};
  int hensin1CntMax = 1;
  Name hensin1AAName = {};
  int hensin2CntMax = 2;
  Name hensin2AAName = {};
  /// The first one whose item it holds counts.
  std::initializer_list<ItemPicture> customImages = {};
  /// Its name on iPhones, where another is needed there.
  Name iphoneName = {};
  /// Only when it differs from the group that the class name's number gives.
  int saveGroup = 0;
};

struct CharaRow {
  Name className, name;
  CharaData data = {};
};

/// One creature: owned, met or sent by another player. Always held by a shared pointer; what it holds points back
/// weakly.
class CharaBase : public std::enable_shared_from_this<CharaBase> {
public:
  static constexpr int LV_MAX = 100;
  static constexpr int DROP_ITEM_PAR_BASE = 25, DROP_ITEM_PAR_RARE = 10, DROP_ITEM_PAR_RARE_1 = 5,
                       DROP_ITEM_PAR_RARE_2 = 1;
  static inline int64_t aveParMin = 20, aveParMax = 150, hitParMin = 50, hitParMax = 500;

  /// With full HP. Logs an error and returns null when no creature has that name.
  static std::shared_ptr<CharaBase> create(std::string_view className, int64_t lv = 1, int64_t hosei = 0);

  CharaBase() = default;
  CharaBase(const CharaBase&) = delete;
  CharaBase& operator=(const CharaBase&) = delete;
  virtual ~CharaBase() = default;
  void fill(const CharaRow& row, int64_t level, int64_t bonus);

  bool isMine = false;
  int saveGroup = 0;
  int zukanNo = 0;
  Name className, name;
  /// Its own name and picture while it is disguised.
  Name baseName, imagePathBaseName;
  int disguiseEle = ELE_NONE;  // of whom it looks like
  Name imagePathName;
  Name imagePath = "AA/";
  int favIndex = -1;
  int memberIndex = 0;
  /// Where its pop-ups appear in battle.
  engine::Ref<engine::GameObject> taisenGraphicBox;
  bool mikataFlg = false;

  int rare = 0, cost = 0;
  int64_t lv = 1;
  int64_t maxHp = 0, hp = 0, str = 0, def = 0, spd = 0, mgc = 0, mdf = 0;
  int64_t baseHp = 0, baseStr = 0, baseDef = 0, baseSpd = 0, baseMgc = 0, baseMdf = 0;
  int64_t incHp = 0, incStr = 0, incDef = 0, incSpd = 0, incMgc = 0, incMdf = 0;
  /// The bonus: how often it was obtained again.
  int64_t hosei = 0;
  bool isDisableHosei = false;
  int64_t exp = 0, nextExp = 0;
  int64_t enemyExpPar = 100;
  Name race;
  bool isTabemono = false, isYaseiDoubutsu = false, isOnigiri = false;
  ItemDrop itemDrop;
  int dropItemPar = 0, dropItemParMax = 100;

  std::vector<std::shared_ptr<SkillBase>> skills;
  /// Taught moves; the first four take the place of the learned ones.
  std::array<std::shared_ptr<SkillBase>, 5> repSkills;
  std::vector<std::shared_ptr<ItemBase>> items;
  /// Taken from `items` for the rest of a battle.
  std::vector<std::shared_ptr<ItemBase>> disabledItems;
  /// Never empty.
  std::unique_ptr<PassiveSkillBase> passiveSkill;

  // In this battle.
  int baseEle = ELE_NONE, ele = ELE_NONE;
  int ail = AIL_NONE;
  bool handou = false;
  bool riraise = false;
  bool kiaiFlg = false;
  bool mamoriFlg = false;
  int64_t strPar = 100, defPar = 100, spdPar = 100, mgcPar = 100, mdfPar = 100, hitPar = 100, avePar = 100;
  std::shared_ptr<SkillBase> beforeUseSkill, beforeHitSkill, beforeHiUseSkill, beforeHiHitSkill;
  int64_t beforeHidamage = 0;
  int beforeHidamagePhy = PHY_NONE;
  int hidamgeCnt = 0;
  Name beforeSkillClassName;
  int hensin1Cnt = 0, hensin1CntMax = 1, hensin2Cnt = 0, hensin2CntMax = 2;
  Name hensin1AAName, hensin2AAName;

  // Values

  /// Recomputes the stats and restores full HP.
  void enh();
  /// Recomputes the stats and clamps the current HP.
  void enhNoHp();
  void enhNoHpAndHpNonLimit();
  static int64_t getLvStatus(int64_t baseNum, int64_t incNum, int64_t enhNum, int64_t hoseiNum);
  int64_t getHoseiStatus() const;
  int64_t getHoseiEnhValue() const { return isDisableHosei ? 0 : std::max<int64_t>(hosei, 0); }
  void ppEnh();
  int64_t getNextExp() const;
  /// True when it went up a level; never more than one.
  bool addExp(int64_t addValue);
  void levelUp();
  void levelTo(int64_t afterLv);
  void hoseiUp();
  int64_t getEnemyExp() const;
  float getDisplayLoveExpForBar() const;
  int64_t getHiDamage() const { return maxHp - hp; }
  int64_t getStrength() const { return maxHp + str + def + spd + mgc + mdf; }
  int getCost() const;

  std::string getImagePath() const;
  /// Which colours the picture.
  int getImageEle() const { return baseName.empty() ? ele : disguiseEle; }
  virtual Name getCustomImageName() const;
  Name getEleStr() const;
  Name getAilText() const;
  std::string getRecordStatusText() const;
  void setFavIndex(int value) { favIndex = value; }
  int getFavIndex() const { return favIndex; }
  void setRaise(bool b) { riraise = b; }
  bool getReraise() const { return riraise; }

  void save();
  void saveHp() { save(); }
  void saveHosei() { save(); }
  void savePP() { save(); }

  // Battle

  int64_t getStr() const;
  int64_t getDef() const;
  int64_t getSpd() const;
  int64_t getMgc() const;
  int64_t getMdf() const;
  void resetAllPar();
  void parHead();
  void statusHead();
  void hpHeadHpMaxAndLowHp1();
  bool isAllPar100() const;
  bool isBuffed() const;
  bool isDebuffed() const;
  /// Applies the ailment before the creature acts; true if it acts unaffected.
  bool ailCheck();
  int getMahiPar() const { return 25; }
  /// The moves it can choose from.
  std::vector<std::shared_ptr<SkillBase>> getBattleSkills() const;
  /// All moves whose PP it keeps.
  std::vector<std::shared_ptr<SkillBase>> getAllSkills() const;
  /// Notifies its usable moves that a move of `attacker` missed.
  void evaded(CharaBase& attacker);
  void initStatus();
  void enhForItems();
  const CharaList& getMyBattleMember() const;
  const CharaList& getTargetBattleMember() const;
  int getKyusyoPar(const SkillBase& skill) const;

  // Equipment and drops

  /// Shows the reason in a popup when it refuses.
  bool soubiItem(ItemBase* beforeItem, ItemBase& item);
  bool checkSoubiableForChara(ItemBase& item);
  bool checkSoubiableForRace(const ItemBase& item) const;
  bool checkCost(const ItemBase* beforeItem, const ItemBase& item);
  int getItemsCost() const;
  void allSoubiHazusu();
  /// Rolls the drop of a defeated creature; the result is already added to the item box.
  std::shared_ptr<ItemBase> dropItemCheck();

private:
  void computeStats();
  void ownBattleSkills(std::vector<std::shared_ptr<SkillBase>>& result) const;

  std::initializer_list<ItemPicture> customImages_;
};

/// There is a creature, and it can fight.
inline bool isStanding(const std::shared_ptr<CharaBase>& one) { return one && one->hp > 0; }
