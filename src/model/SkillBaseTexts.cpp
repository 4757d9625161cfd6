/*
 * Builds the Japanese description of a move from its settings and joins the pieces in
 * getWazaRecordSetsumeiStr. An effect piece with nothing to say is an empty string and the others
 * end in a full-width blank, so they can be joined without separators.
 */
#include "core/look/Elements.h"
#include "model/CodeNames.h"
#include "model/SkillBase.h"

// A move's description texts.

namespace {

// Indexed by the move's phy code, so the order has to follow those codes.
constexpr Name phyNames[] = {"効果", "物理", "特殊", "回復"};

// Zero counts as no change and leaves no text; -20 gives the label and "-20%", while a raise gets
// no plus sign.
std::string percent(std::string_view label, int64_t value) {
  return value == 0 ? "" : std::string(label) + std::to_string(value) + "%　";
}

}  // namespace

Name SkillBase::getPhyStr() const { return nameOfCode(phyNames, phy); }
// This element has no name to show, so the record text keeps its 属性 label with nothing after it.
Name SkillBase::getEleStr() const { return ele == ELE_CRISTAL ? Name() : nameOfCode(eleNames, ele); }

engine::Color SkillBase::getEleColor() const { return look::elementTint(ele); }

std::string SkillBase::getEffectTypeStr() const {
  const Name effect = nameOfCode(ailNames, effectType);
  return effect.empty() ? "" : effect + std::to_string(effectPar) + "%　";
}

std::string SkillBase::getFluctParStr() const { return percent("効果発動率", fluctPar); }

std::string SkillBase::getFluctMyStr() const {
  return percent("自分のちから", fluctMyStr) + percent("自分のぼうぎょ", fluctMyDef) +
         percent("自分のはやさ", fluctMySpd) + percent("自分のまりょく", fluctMyMgc) +
         percent("自分のまほうぼうぎょ", fluctMyMdf) + percent("自分のめいちゅう", fluctMyHit) +
         percent("自分のかいひ", fluctMyAve) + percent("クリティカル", kyusyoPar);
}

std::string SkillBase::getFluctTargetStr() const {
  return percent("相手のちから", fluctTargetStr) + percent("相手のぼうぎょ", fluctTargetDef) +
         percent("相手のはやさ", fluctTargetSpd) + percent("相手のまりょく", fluctTargetMgc) +
         percent("相手のまほうぼうぎょ", fluctTargetMdf) + percent("相手のめいちゅう", fluctTargetHit) +
         percent("相手のかいひ", fluctTargetAve);
}

std::string SkillBase::getOtherSetsumei() const {
  std::string result;
  if (sensei) result += "先制　";
  if (koukou) result += "後攻　";
  if (ichigeki) result += "一撃　";
  if (meFluctReset) result += "自分の補助効果を打ち消す　";
  if (targetFluctReset) result += "相手の補助効果を打ち消す　";
  if (handou) result += "反動で次のターン動けない　";
  if (isBakuhatsu) result += "じめじめしていると不発する　";
  return result;
}

std::string SkillBase::getWazaRecordSetsumeiStr() const {
  // The first line is there whatever the settings are; the second may hold just setsumei.
  return getPhyStr() + "　属性 " + getEleStr() + "　威力 " + std::to_string(power) + "　命中 " +
         std::to_string(skillPar) + "　回数 " + std::to_string(pp) + "/" + std::to_string(getEnhedPPMax()) + "\n" +
         getEffectTypeStr() + getFluctParStr() + getFluctMyStr() + getFluctTargetStr() + getOtherSetsumei() + setsumei;
}
