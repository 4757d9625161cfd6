#include "model/CodeNames.h"
#include "model/SkillBase.h"

// A move's description texts.

namespace {

constexpr Name phyNames[] = {"効果", "物理", "特殊", "回復"};

std::string percent(std::string_view label, int64_t value) {
  return value == 0 ? "" : std::string(label) + std::to_string(value) + "%　";
}

}  // namespace

Name SkillBase::getPhyStr() const { return nameOfCode(phyNames, phy); }
Name SkillBase::getEleStr() const { return ele == ELE_CRISTAL ? Name() : nameOfCode(eleNames, ele); }

engine::Color SkillBase::getEleColor() const {
  static constexpr engine::Color colors[] = {{0.74f, 0.74f, 0.74f}, {0.95f, 0.52f, 0.59f}, {0.81f, 0.77f, 0.97f},
                                             {0.04f, 0.68f, 0.17f}, {0.28f, 0.95f, 0.88f}, {0.61f, 0.65f, 0.78f},
                                             {0.87f, 0.94f, 0.28f}, {0.69f, 0.70f, 0.31f}, {0.85f, 0.87f, 0.63f},
                                             {0.71f, 0.31f, 0.74f}, {0.88f, 0.66f, 0.04f}, {0.43f, 0.27f, 0.83f}};
  return ele >= 0 && ele < int(std::size(colors)) ? colors[ele] : engine::Color();
}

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
  return getPhyStr() + "　属性 " + getEleStr() + "　威力 " + std::to_string(power) + "　命中 " +
         std::to_string(skillPar) + "　回数 " + std::to_string(pp) + "/" + std::to_string(getEnhedPPMax()) + "\n" +
         getEffectTypeStr() + getFluctParStr() + getFluctMyStr() + getFluctTargetStr() + getOtherSetsumei() + setsumei;
}
