#pragma once

#include <string>

#include "engine/Engine.h"
#include "engine/net/Fields.h"
#include "model/PartyString.h"

/// A party that a player has registered on the service.
struct MemberData {
  std::string member_id, member_name, member_setsumei, player_name;
  std::string chara_class_names, chara_lvs, chara_hoseis, chara_rep_skills, chara_mochimonos, item_class_names,
      item_hoseis;
  /// Who sees it: 0 the owner, 1 his friends too, 2 everyone.
  int koukai_type = 0;
  /// `my_fav_cnt` is not 0 for a favourite of the player who asked.
  int fav_cnt = 0, my_fav_cnt = 0;
  FIELDS(member_id, member_name, member_setsumei, player_name, chara_class_names, chara_lvs, chara_hoseis,
         chara_rep_skills, chara_mochimonos, item_class_names, item_hoseis, koukai_type, fav_cnt, my_fav_cnt)

  PartyString party() const;
  /// "「NAME」", without anything that a label would read as a tag.
  std::string quotedName() const;
  /// Lists the creatures in a popup, and hides `opener` meanwhile.
  void inspect(GameObject& opener) const;
};
