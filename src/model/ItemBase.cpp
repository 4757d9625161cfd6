/*
 * Builds an item from its catalogue row and lets the row's rules act in battle. fill copies the
 * row, makes the carried moves and computes the refined stats. The hook methods pass a value
 * through ruled, which calls run only if the item has a rule for that hook. Use counts and the
 * message flag live in the item, so initItemStatus has to reset the counts for a battle and
 * initItemForSkillExec the flag for each execution of a move.
 */
#include "model/ItemBase.h"

#include <cmath>

#include "model/CharaBase.h"
#include "model/ModelHooks.h"
#include "model/SaveGroupOf.h"

void ItemBase::fill(const ItemRow& row, int64_t count) {
  static_cast<ItemData&>(*this) = row.data;
  className = row.className;
  name = row.name;
  setsumei = row.setsumei;
  num = count;
  saveGroup = saveGroupOf(row);
  rules_ = row.rules;
  if (!skillClassName.empty() && (skill = SkillBase::create(skillClassName))) {
    // A healing item gives the move its own power, even 0, and SYOUHI_TYPE_KAIHUKU is the default.
    // So skillPower counts only in rows that set another syouhiType.
    if (syouhiType == SYOUHI_TYPE_KAIHUKU) {
      skill->power = power;
      if (ppKaihukuValue > 0) skill->ppKaihukuValue = ppKaihukuValue;
    } else if (skillPower != 0) {
      skill->power = skillPower;
    }
  }
  // fill leaves hosei alone, so a fresh item gets its plain inc values here. Whoever changes hosei
  // later must call enh again.
  enh();
  if (!addSkillClassName.empty()) setAddSkill(SkillBase::create(addSkillClassName));
  if (!repSkillClassName.empty()) setAddRepSkill(SkillBase::create(repSkillClassName));
}

void ItemBase::setAddSkill(std::shared_ptr<SkillBase> move) {
  addSkill = std::move(move);
  if (!addSkill) return;
  // The item owns the move, so the move gets only a weak reference back; a shared one would keep
  // both alive for ever. The reference is empty unless a shared_ptr already owns the item.
  addSkill->skillAddItem = weak_from_this();
  addSkill->isItemSkill = true;
}

void ItemBase::setAddRepSkill(std::shared_ptr<SkillBase> move) {
  repSkill = std::move(move);
  if (repSkill) repSkill->isRepSkill = true;
}

// The root stops growing at level 100, and from there only the steps add. With rare 2 and level
// 20, sqrt(100) * 2 gives 20. With rare 3 and level 250, sqrt(500) * 3 is cut to 67, and the steps
// for 100 and 200 add 25 and 12, which makes 104.
int64_t ItemBase::getHoseiStatus() const {
  if (isEventItem || isDisableHosei || hosei <= 0) return 0;
  const double level = double(std::min<int64_t>(hosei, 100));
  int64_t result = int64_t(std::sqrt(level * 5.0) * rare);
  constexpr struct {
    int64_t from, more;
  } steps[] = {{100, 25}, {200, 12}, {300, 6}, {400, 3}, {500, 1}};
  for (const auto& step : steps)
    if (hosei >= step.from) result += step.more;
  return result;
}

void ItemBase::enh() {
  const int64_t more = getHoseiStatus();
  // Refinement lifts only stats that the item already raises: with 20 more, 5 becomes 25, while 0
  // and -5 stay as they are.
  const auto refined = [&](int64_t inc) { return inc < 1 ? inc : inc + more; };
  enhHp = refined(incHp);
  enhStr = refined(incStr);
  enhDef = refined(incDef);
  enhSpd = refined(incSpd);
  enhMgc = refined(incMgc);
  enhMdf = refined(incMdf);
}

void ItemBase::initItemStatus() {
  battleUsableCnt = freeCnt1 = freeCnt2 = freeCnt3 = 0;
  // battleUsableCntUpVal is what one use costs. At 0.5, a rule limited to one use acts twice, as
  // the count goes from 0 to 0.5 and then to 1.
  battleUsableCntUpVal = freeCnt2UpVal = freeCnt3UpVal = 1;
  portionUsedFlg = false;
}

void ItemBase::initItemForSkillExec(CharaBase& me, CharaBase& target, SkillBase& move) {
  // Cleared before the hook runs, because a BeforeHit rule may already show the message.
  viewedItemEffectSuccessMessage = false;
  initItemForSkillExecCustom(me, target, move);
}

void ItemBase::viewItemEffectSuccessMessage(CharaBase& chara) {
  if (viewedItemEffectSuccessMessage) return;
  // The holder's passive skill decides, even when the popup belongs to another creature, as with
  // Hook::Paint. A refusal leaves the flag unset, and an item without a living owner shows its
  // message.
  if (const auto holder = owner.lock(); holder && !holder->passiveSkill->itemEffectView()) return;
  battle::popup(chara, "Battle/ItemEffectMessage", name, className);
  viewedItemEffectSuccessMessage = true;
}

bool ItemBase::isTokkou(int targetEle) const {
  switch (targetEle) {
    case ELE_FIRE:
      return tokkouFire;
    case ELE_WATER:
      return tokkouWater;
    case ELE_DARK:
      return tokkouDark;
    case ELE_BEAST:
      return tokkouBeast;
    case ELE_GROUND:
      return tokkouGround;
    case ELE_DENSETSU:
      return tokkouDensetsu;
    default:
      return false;
  }
}

// The items asked are those of `target`, so in this hook the holder is `target` and not `me`.
// Asking runs their rules, which may spend a limited use or show a message.
bool ItemBase::udewaCheck(CharaBase& me, CharaBase& target, SkillBase& move) {
  for (const auto& item : target.items)
    if (item->udewaLimitCustom(me, target, move)) return false;
  return true;
}

std::string ItemBase::getImageFolderPath() const {
  switch (itemType) {
    case ITEM_TYPE_NONE:
      return "その他/";
    case ITEM_TYPE_SYOUHI:
      return "消費/";
    case ITEM_TYPE_MATERIAL:
      return "材料/";
    case ITEM_TYPE_ROM:
      return "S-ROM/";
  }
  // Types not handled above, such as equipment, are sorted by what kind of gear they are; an
  // unknown kind gives an empty folder.
  switch (mochimonoType) {
    case MOCHIMONOTYPE_BUKI:
      return "武器/";
    case MOCHIMONOTYPE_BOUGU:
      return "防具/";
    case MOCHIMONOTYPE_OTHER:
      return "アクセ/";
  }
  return "";
}

std::string ItemBase::getImagePath() const {
  return imagePath + getImageFolderPath() + (overrideFileName.empty() ? name : overrideFileName);
}

// Matching rules act in row order, each on the value that the one before returned, so the order
// matters: 100 with 10 added and then doubled is 220, the other way round 210.
int64_t ItemBase::run(Hook hook, int64_t value, CharaBase& me, CharaBase& target, SkillBase* move) {
  Act act{me, target, move ? *move : battle::noSkill()};
  for (const Rule& rule : rules_) {
    if (rule.hook != hook || !rule.when(act)) continue;
    if (rule.times) {
      // The count belongs to the whole item, so its limited rules share it: once one has raised it
      // to 1, another with a limit of 1 is skipped. It rises only after `when` has agreed, and 0
      // in `times` means no limit.
      if (battleUsableCnt >= float(rule.times)) continue;
      battleUsableCnt += battleUsableCntUpVal;
    }
    // Set anew for each rule, so that a quiet one doesn't silence the next.
    act.silent = rule.quiet;
    value = rule.change(act, value);
    if (hook == Hook::Portion) portionUsedFlg = true;
    if (!act.silent) viewItemEffectSuccessMessage(hook == Hook::Paint ? target : me);
  }
  return value;
}

// The default hooks, which run the row's rules.

void ItemBase::battleStartApply(CharaBase& me) { ruled(Hook::StartMe, 0, me, me); }
// Hit values are whole numbers at this point.
float ItemBase::skillParCustomApply(float skillpar, SkillBase& move, CharaBase& me, CharaBase& target) {
  // Without a Hit rule the float passes through untouched, whereas run would take 87.5 as 87.
  return rules_.has(Hook::Hit) ? float(run(Hook::Hit, int64_t(skillpar), me, target, &move)) : skillpar;
}
int64_t ItemBase::attackValueCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Attack, value, me, target, &move);
}
int64_t ItemBase::targetDefValueCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Defence, value, me, target, &move);
}
int64_t ItemBase::skillPowerCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Power, value, me, target, &move);
}
int64_t ItemBase::damageCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Damage, value, me, target, &move);
}
void ItemBase::paintCustomApply(CharaBase& me, CharaBase& target) { ruled(Hook::Paint, 0, me, target); }
int64_t ItemBase::addKoteiDamageCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::LastDamage, value, me, target, &move);
}
void ItemBase::damageAfterCustomApply(SkillBase& move, CharaBase& me, CharaBase& target) {
  ruled(Hook::DamageAfter, 0, me, target, &move);
}
void ItemBase::execCustomHitOnly(SkillBase& move, CharaBase& me, CharaBase& target) {
  ruled(Hook::OnHit, 0, me, target, &move);
}
void ItemBase::execCustomHitAfterOnly(SkillBase& move, CharaBase& me, CharaBase& target) {
  ruled(Hook::AfterHit, 0, me, target, &move);
}
int64_t ItemBase::hiEleDamageValueCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::EleDamage, value, me, target, &move);
}
int64_t ItemBase::hiLastDamageValueCustomApply(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::HiDamage, value, me, target, &move);
}
int64_t ItemBase::hiTasukiCustom(int64_t value, SkillBase& move, CharaBase& me, CharaBase& target) {
  return ruled(Hook::Tasuki, value, me, target, &move);
}
bool ItemBase::hiEffectTaseiJudgeCustomApply(SkillBase& move, CharaBase& me, CharaBase& target) {
  // In the yes-or-no hooks false goes in as 0, and a result other than 0 means true. Without a
  // rule the answer stays false.
  return ruled(Hook::HiEffect, false, me, target, &move);
}
int ItemBase::hiKyusyoCustomApply(CharaBase& me, CharaBase& target, int par, SkillBase& move) {
  return int(ruled(Hook::HiKyusyo, par, me, target, &move));
}
void ItemBase::exUse(const std::function<void()>&) { noUseMessage(); }
void ItemBase::exUse(CharaBase&, const std::function<void()>&) { noUseMessage(); }
void ItemBase::initItemForSkillExecCustom(CharaBase& me, CharaBase& target, SkillBase& move) {
  ruled(Hook::BeforeHit, 0, me, target, &move);
}
bool ItemBase::recoverLimitCustom(CharaBase& me, CharaBase& target, SkillBase& move) {
  return ruled(Hook::RecoverLimit, false, me, target, &move);
}
bool ItemBase::udewaLimitCustom(CharaBase& me, CharaBase& target, SkillBase& move) {
  return ruled(Hook::UdewaLimit, false, me, target, &move);
}
void ItemBase::portionCustom(CharaBase& me, CharaBase& target, SkillBase& move) {
  ruled(Hook::Portion, 0, me, target, &move);
}
int ItemBase::attackEleCustom(CharaBase& me, CharaBase& target, SkillBase& move, int attackEle) {
  return int(ruled(Hook::AttackEle, attackEle, me, target, &move));
}
int ItemBase::hiAttackEleCustom(CharaBase& me, CharaBase& target, SkillBase& move, int attackEle) {
  return int(ruled(Hook::HiAttackEle, attackEle, me, target, &move));
}
int64_t ItemBase::kyusyoDamageCustom(int64_t damage, CharaBase& me, CharaBase& target, SkillBase& move) {
  return ruled(Hook::KyusyoDamage, damage, me, target, &move);
}
