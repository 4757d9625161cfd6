#pragma once

#include "service/RequestForm.h"

namespace service {

/// The lists of a player's save, which several endpoints are sent.
inline const RequestForm::LongFields saveLists{
    {"chara_class_names", 50'000},   {"chara_lvs", 50'000},           {"chara_hoseis", 50'000},
    {"chara_rep_skills", 100'000},   {"item_class_names", 50'000},    {"item_nums", 50'000},
    {"item_hoseis", 50'000},         {"zukan_found_charas", 50'000},  {"zukan_collected_charas", 50'000},
    {"found_warp_gate_ids", 50'000}, {"syougou_class_names", 50'000}, {"event_flg", 500'000},
};

}  // namespace service
