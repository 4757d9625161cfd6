#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/Math.h"
#include "model/Codes.h"
#include "model/Rule.h"

class BattleSide;
class ItemBase;

/// The fields of a move's catalogue row.
struct SkillData {
  /// For a recovery move what it heals.
  int64_t power = 0;
  int skillPar = 0;
  int ppMax = 0;
  int ele = ELE_NONE;
  int phy = PHY_NONE;
  int skillType = SKILL_TYPE_DAMAGE;

  int effectType = EFFECT_TYPE_NONE, effectPar = 0;
  int effectTypeForMe = EFFECT_TYPE_NONE, effectParForMe = 0;

  int fluctPar = 0;
  int64_t fluctMyStr = 0, fluctMyDef = 0, fluctMySpd = 0, fluctMyMgc = 0, fluctMyMdf = 0, fluctMyHit = 0,
          fluctMyAve = 0;
  int64_t fluctTargetStr = 0, fluctTargetDef = 0, fluctTargetSpd = 0, fluctTargetMgc = 0, fluctTargetMdf = 0,
          fluctTargetHit = 0, fluctTargetAve = 0;
  bool meFluctReset = false, targetFluctReset = false;

  int kyusyoPar = 0;
  bool sensei = false, koukou = false;
  bool handou = false;
  bool ichigeki = false;
  bool shieldBreak = false;
  /// Fails in the rain.
  bool isBakuhatsu = false;
  bool eleIsRandom = false;
  bool damageMirror = false;
  int damageMirrorPar = 0, damageMirrorPhy = PHY_NONE;

  bool kaihukuIsMaxHpWariai = false;
  int ppKaihukuValue = 0;
  bool recoverDoku = false, recoverKisei = false, recoverSekika = false, recoverMahi = false, recoverNoroi = false,
       recoverHuin = false, recoverYakedo = false, recoverTosyo = false, recoverHaijin = false, recoverTojikome = false,
       recoverKonran = false, recoverAllAil = false;

  bool itemDropable = true;
  int luckFinishSkillBounus = 100;
  int skillTime = 32;
  Name motionName = "Panchi";

  Name sRomClassName = {};
  int repSkillCost = 0;
  Name setsumei = {};
  /// Its name on iPhones, where another is needed there.
  Name iphoneName = {};
};

struct SkillRow {
  Name className, name;
  SkillData data = {};
  std::initializer_list<Rule> rules = {};
};

/// One move of one holder: a copy of its row with its own PP, which the move may modify.
class SkillBase : public SkillData, public std::enable_shared_from_this<SkillBase> {
public:
  /// Logs an error and returns null when no move has that name.
  static std::shared_ptr<SkillBase> create(std::string_view className);

  SkillBase() = default;
  SkillBase(const SkillBase&) = delete;
  SkillBase& operator=(const SkillBase&) = delete;
  virtual ~SkillBase() = default;
  void fill(const SkillRow& row);

  Name className, name;
  int pp = 0, enhPP = 0;
  bool isRepSkill = false;
  bool isItemSkill = false;
  std::weak_ptr<ItemBase> skillAddItem;

  /// Used as an item.
  bool itemFlg = false;
  Name itemName;

  // In this battle.
  int useCntInSentou = 0;
  bool ichijiSensei = false;
  int64_t ichijiPlusPower = 0;
  bool copyed = false;
  Name beforeCopyName, beforeCopySetsumei;
  bool beforeCopySensei = false, beforeCopyKoukou = false;

  // In this use.
  bool meityuFlg = false;
  bool kyusyoFlg = false;
  std::string effectMsg, effectMsgForMe;
  int skillTimeCnt = 0;

  // Hooks that a move class may override; `me` uses the move.

  /// The row's values are in place.
  virtual void made() {}
  virtual void initSkillCustom() {}
  virtual void execCustomHitOnly(CharaBase& me, CharaBase& target);
  virtual void execCustomHitAfter(CharaBase& me, CharaBase& target);
  virtual void execBeforeCustom(CharaBase& me, CharaBase& target);
  virtual void execAfterCustom(CharaBase& me, CharaBase& target);
  virtual void execHpMotionAfterCustom(BattleSide&, CharaBase& /*me*/, CharaBase& /*target*/) {}
  /// `me`, its owner, has evaded a move of `target`.
  virtual void execCustomKaihi(CharaBase& /*me*/, CharaBase& /*target*/) {}
  virtual float customHitValue(float skillRandJude, CharaBase& me, CharaBase& target);
  virtual void customFluct(CharaBase& /*me*/, CharaBase& /*target*/) {}
  virtual void fluctApplyEndExec(CharaBase& /*me*/, CharaBase& /*target*/) {}
  virtual int64_t skillPowerCustom(int64_t skillPower, CharaBase& me, CharaBase& target);
  virtual int64_t getAttackValue(CharaBase& me, CharaBase& target);
  virtual int64_t getDefValue(CharaBase& me, CharaBase& target);
  virtual int64_t hiDamageValueCustomApply(int64_t beforeDamage, CharaBase& me, CharaBase& target);
  virtual int64_t lastDamageCustomApply(int64_t lastDamage, CharaBase& me, CharaBase& target);
  virtual void recoverBeforeCustom(CharaBase& me, CharaBase& target);

  // A battle runs `exec` or `recover`, then `effect` and `effectForMe`.

  /// True if it hit and is a damaging move.
  bool exec(CharaBase& me, CharaBase& target);
  void recover(CharaBase& me, CharaBase& target);
  bool effect(CharaBase& me, CharaBase& target);
  bool effectForMe(CharaBase& me, CharaBase& target);
  void fluctApply(CharaBase& me, CharaBase& target);
  void ailRecover(CharaBase& chara);
  /// Another living creature of the user's side comes in.
  void tonbogaeri(BattleSide& side, CharaBase& me, CharaBase& target);

  void initSkill();
  /// Whether it strikes first; a one-time first strike is used up by the call.
  bool getSenei();
  int getEnhedPPMax() const;
  /// Up to that.
  void addPp(int uses) { pp = int(std::min<int64_t>(int64_t(pp) + uses, getEnhedPPMax())); }
  /// The same where it lacks some; true when it did.
  bool regainPp(int uses) {
    if (pp >= getEnhedPPMax()) return false;
    addPp(uses);
    return true;
  }
  /// In frames of the running rate.
  int getSkillTime() const;
  void skillMotionInit() { skillTimeCnt = 0; }

  Name getPhyStr() const;
  Name getEleStr() const;
  engine::Color getEleColor() const;
  std::string getEffectTypeStr() const;
  std::string getFluctParStr() const;
  std::string getFluctMyStr() const;
  std::string getFluctTargetStr() const;
  std::string getOtherSetsumei() const;
  std::string getWazaRecordSetsumeiStr() const;

private:
  int64_t ruled(Hook hook, int64_t value, CharaBase& me, CharaBase& target) {
    return rules_.has(hook) ? run(hook, value, me, target) : value;
  }
  int64_t run(Hook hook, int64_t value, CharaBase& me, CharaBase& target);
  bool rollHit(CharaBase& me, CharaBase& target);
  void damage(CharaBase& me, CharaBase& target);
  int64_t baseDamage(CharaBase& me, CharaBase& target);
  int64_t critical(int64_t value, CharaBase& me, CharaBase& target);
  int64_t getApplyEleDamage(int64_t beforeDamage, CharaBase& me, CharaBase& target);
  bool checkTargetHiFluctPassive(CharaBase& me, CharaBase& target);

  Rules rules_;
};
