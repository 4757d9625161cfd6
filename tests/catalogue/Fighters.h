/*
 * Shared helpers for the ability and item tests: one makes a plain creature and puts it on a side
 * of the battle, the other prints how far a creature has moved from that state.
 * CommonStatus::charaBox must be set before a fighter is made.
 */
#pragma once

#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "model/CharaBox.h"

/// A creature with 100 of everything, on one of the two sides.
inline std::shared_ptr<CharaBase> fighter(const char* className, bool mikata, const std::string& ability) {
  const auto chara = CharaBase::create(className);
  chara->passiveSkill = PassiveSkillBase::create(ability);
  chara->maxHp = chara->hp = chara->str = chara->def = chara->spd = chara->mgc = chara->mdf = 100;
  chara->mikataFlg = mikata;
  chara->initStatus();
  (mikata ? CommonStatus::charaBox->battleMember : CommonStatus::charaBox->battleEnemys)->push_back(chara);
  return chara;
}

/// What differs from a fresh one.
inline std::string changesOf(const CharaBase& chara) {
  // The order here is the order in the text, and each entry ends with a space, as in "def70 ele9
  // ". Ailment and element count from 0, the others from 100.
  const std::tuple<const char*, int64_t, int64_t> all[] = {
      {"str", chara.strPar, 100}, {"def", chara.defPar, 100}, {"spd", chara.spdPar, 100}, {"mgc", chara.mgcPar, 100},
      {"mdf", chara.mdfPar, 100}, {"hit", chara.hitPar, 100}, {"ave", chara.avePar, 100}, {"hp", chara.hp, 100},
      {"ail", chara.ail, 0},      {"ele", chara.ele, 0}};
  std::string text;
  for (const auto& [name, value, normal] : all)
    if (value != normal) text += name + std::to_string(value) + " ";
  return text;
}
