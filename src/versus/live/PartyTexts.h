/*
 * Carries a party as seven texts that can be compared, sent and turned into a `PartyString` and
 * back.
 */
#pragma once

#include <string>

#include "engine/net/Packet.h"
#include "model/PartyString.h"

/// A party as avatars and versus tiles carry it: a `PartyString` without HP and PP.
struct PartyTexts {
  std::string charaClassNames, charaLvs, charaHoseis, charaMochimonos, itemClassNames, itemHoseis, repSkillClassNames;

  // A versus tile compares its party with the claimant's avatar by this before it counts as ready.
  bool operator==(const PartyTexts&) const = default;

  void setParty(const PartyString& party) {
    charaClassNames = party.chara_class_names;
    charaLvs = party.chara_lvs;
    charaHoseis = party.chara_hoseis;
    charaMochimonos = party.chara_mochimonos;
    itemClassNames = party.item_class_names;
    itemHoseis = party.item_hoseis;
    repSkillClassNames = party.chara_rep_skills;
  }
  PartyString party() const {
    // Filled by position: here `repSkillClassNames` comes before `charaMochimonos`, unlike in the
    // fields above. The empty ends are HP and PP.
    return {charaClassNames, charaLvs, charaHoseis, repSkillClassNames, charaMochimonos, itemClassNames,
            itemHoseis,      "",       ""};
  }

  // Must keep the order of readParty(). All values are strings, so a swap would go unnoticed.
  void writeParty(engine::ValueList& list) const {
    list.write(charaClassNames, charaLvs, charaHoseis, charaMochimonos, itemClassNames, itemHoseis, repSkillClassNames);
  }
  void readParty(engine::ValueList& list) {
    list.read(charaClassNames, charaLvs, charaHoseis, charaMochimonos, itemClassNames, itemHoseis, repSkillClassNames);
  }
};
