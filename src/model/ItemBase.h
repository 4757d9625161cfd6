#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "model/Codes.h"
#include "model/Rule.h"
#include "model/SkillBase.h"

/// The fields of an item's catalogue row.
struct ItemData {
  int itemType = ITEM_TYPE_NONE;
  int mochimonoType = MOCHIMONOTYPE_NONE;
  int rare = 0;
  int cost = 0;

  int64_t incHp = 0, incStr = 0, incDef = 0, incSpd = 0, incMgc = 0, incMdf = 0, incSkillPar = 0;
  int64_t parHp = 0, parStr = 0, parDef = 0, parSpd = 0, parMgc = 0, parMdf = 0, parSkillPar = 0;

  int ele = ELE_NOTHING;
  int kyusyoPar = 0;
  int charaCost = 0;
  int encountPlusMax = 0;
  bool tokkouFire = false, tokkouWater = false, tokkouDark = false, tokkouBeast = false, tokkouGround = false,
       tokkouDensetsu = false;
  bool sensei = false, koukou = false;
  bool shieldBreak = false;
  std::initializer_list<Name> soubiOnlyClassNames = {};
  std::initializer_list<Name> soubiOnlyRaces = {};

  int syouhiType = SYOUHI_TYPE_KAIHUKU;
  int targetType = TARGET_TYPE_MIKATA;
  int64_t power = 0;
  int ppKaihukuValue = 0;
  bool battleUseOK = false, yousuUseOK = false, wazaBreakOK = false;
  bool hpMaxUseCheck = false, ailNoneUseCheck = false;
  Name popupSetsumei = {};

  int64_t maxNum = -1;
  bool listInvisible = false;
  bool isEventItem = false, isEventResetable = false;
  bool numDBRestoreable = false;
  bool isHeartClass = false;
  bool isEnogu = false;
  bool isFieldEventSRom = false;
  int musicTitle = -1;

  int actionItemOrder = 0;
  int actionItemType = ActionItemTypeNone;
  bool oshippanashi = false, fieldNotUse = false, yokoActionNotUse = false, shortcutHide = false;

  Name overrideFileName = {};
  int replaceSkillIndex = -1;

  // The moves that it carries: to use in battle, to lend to its holder, to teach.
  Name skillClassName = {}, addSkillClassName = {}, repSkillClassName = {};
  /// Power of the move to use, where it isn't the move's own.
  int64_t skillPower = 0;
  /// Only when it differs from the group that the class name's number gives.
  int saveGroup = 0;
};

struct ItemRow {
  Name className, name, setsumei;
  ItemData data = {};
  std::initializer_list<Rule> rules = {};
};

/// An item kind with its count. The item box has one for each class, shared with the creature that holds it.
class ItemBase : public ItemData, public std::enable_shared_from_this<ItemBase> {
public:
  /// Logs an error and returns null when no item has that name.
  static std::shared_ptr<ItemBase> create(std::string_view className, int64_t num);

  ItemBase() = default;
  ItemBase(const ItemBase&) = delete;
  ItemBase& operator=(const ItemBase&) = delete;
  virtual ~ItemBase() = default;
  void fill(const ItemRow& row, int64_t count);

  Name className, name, setsumei;
  bool isMine = false;
  int64_t num = 0;
  /// Refinement level.
  int64_t hosei = 0;
  bool isDisableHosei = false;
  bool numLoadComplete = false, hoseiLoadComplete = false;
  std::weak_ptr<CharaBase> owner;
  std::shared_ptr<SkillBase> skill, addSkill, repSkill;
  Name imagePath = "Item/";

  /// The `inc` values with the refinement.
  int64_t enhHp = 0, enhStr = 0, enhDef = 0, enhSpd = 0, enhMgc = 0, enhMdf = 0;

  // In this battle.
  bool portionUsedFlg = false;
  float battleUsableCnt = 0, freeCnt1 = 0, freeCnt2 = 0, freeCnt3 = 0;
  float battleUsableCntUpVal = 1, freeCnt2UpVal = 1, freeCnt3UpVal = 1;
  bool viewedItemEffectSuccessMessage = false;

  // Hooks that an item class may override. `me` always holds the item.

  /// Asked when a creature of an allowed class puts it on; its answer decides nothing.
  virtual bool soubiOnlyCustom(CharaBase& /*soubiChara*/) { return true; }
  virtual void battleStartApply(CharaBase& me);
  virtual float skillParCustomApply(float skillpar, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t attackValueCustomApply(int64_t attackValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t targetDefValueCustomApply(int64_t targetDefValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t skillPowerCustomApply(int64_t skillPower, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t damageCustomApply(int64_t damageValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual void paintCustomApply(CharaBase& me, CharaBase& target);
  virtual int64_t addKoteiDamageCustomApply(int64_t damageValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual void damageAfterCustomApply(SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual void execCustomHitOnly(SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual void execCustomHitAfterOnly(SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t hiEleDamageValueCustomApply(int64_t damageValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int64_t hiLastDamageValueCustomApply(int64_t lastDamageValue, SkillBase& skill, CharaBase& me,
                                               CharaBase& target);
  virtual int64_t hiTasukiCustom(int64_t lastDamageValue, SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual float hiBairitsuCustomApply(float bairitsu, SkillBase& /*skill*/, CharaBase& /*me*/, CharaBase& /*target*/) {
    return bairitsu;
  }
  /// True protects the holder from the ailment that the move brings.
  virtual bool hiEffectTaseiJudgeCustomApply(SkillBase& skill, CharaBase& me, CharaBase& target);
  virtual int hiKyusyoCustomApply(CharaBase& me, CharaBase& target, int par, SkillBase& skill);
  virtual void exUse(const std::function<void()>& endAct);
  virtual void exUse(CharaBase& chara, const std::function<void()>& endAct);
  virtual void initItemForSkillExecCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  /// True voids the healing of `target`.
  virtual bool recoverLimitCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  /// True keeps the bracelets of `me` from acting against `target`, who holds this item.
  virtual bool udewaLimitCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  /// Once in a battle, after a hit; sets `portionUsedFlg` when it acts.
  virtual void portionCustom(CharaBase& me, CharaBase& target, SkillBase& skill);
  virtual int attackEleCustom(CharaBase& me, CharaBase& target, SkillBase& skill, int attackEle);
  virtual int hiAttackEleCustom(CharaBase& me, CharaBase& target, SkillBase& skill, int attackEle);
  virtual int64_t kyusyoDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& skill);

  void enh();
  int64_t getHoseiStatus() const;
  void setAddSkill(std::shared_ptr<SkillBase> move);
  void setAddRepSkill(std::shared_ptr<SkillBase> move);
  void initItemStatus();
  void initItemForSkillExec(CharaBase& me, CharaBase& target, SkillBase& skill);
  /// Once in each execution of a move.
  void viewItemEffectSuccessMessage(CharaBase& chara);
  /// Does it hurt creatures of that element twice as much?
  bool isTokkou(int targetEle) const;
  /// False when an item of `target` seals bracelets.
  static bool udewaCheck(CharaBase& me, CharaBase& target, SkillBase& skill);

  std::string getImageFolderPath() const;
  std::string getImagePath() const;

  // Outside the move: using, consuming, equipping.

  bool use(CharaBase* chara, const std::function<void()>& endAct);
  void syouhi(CharaBase* chara, const std::function<void()>& endAct);
  bool useExec(CharaBase* target, const std::function<void()>& endAct);
  void noUseMessage();
  void syouhiDec(int64_t decNum);
  void saveNum();
  void saveItemSkillPP();
  void useInBattleOption(CharaBase& chara);
  void updateItemList();
  void saveOwner(CharaBase& chara);
  void deleteOwnerAndSave(CharaBase& chara);
  void replaceOwnerAndSave(CharaBase& chara, ItemBase& beforeItem);
  void loadOwner();

  std::string getHoseiText() const;
  std::string getListSetsumei() const;
  std::string getRomSetsumeiText() const;
  std::string getRomGaiyouText() const;

private:
  int64_t ruled(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* skill = nullptr) {
    return rules_.has(hook) ? run(hook, value, me, target, skill) : value;
  }
  int64_t run(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* skill);

  Rules rules_;
};
