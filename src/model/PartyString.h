#pragma once

#include <cstdint>
#include <string>

/// A party as it travels to the web service and to other players: nine texts, "," between creatures or items and "/"
/// between the values of one creature.
struct PartyString {
  std::string chara_class_names, chara_lvs, chara_hoseis, chara_rep_skills, chara_mochimonos, item_class_names,
      item_hoseis, chara_hps, chara_pps;

  /// Calls `visit(name, text)` for each, in the order in which they are sent.
  template <class Visit>
  void each(Visit visit) const {
    visit("chara_class_names", chara_class_names);
    visit("chara_lvs", chara_lvs);
    visit("chara_hoseis", chara_hoseis);
    visit("chara_rep_skills", chara_rep_skills);
    visit("chara_mochimonos", chara_mochimonos);
    visit("item_class_names", item_class_names);
    visit("item_hoseis", item_hoseis);
    visit("chara_hps", chara_hps);
    visit("chara_pps", chara_pps);
  }
};
