#pragma once

#include "service/RequestForm.h"

namespace service {

/// The lists of a player's save, which several endpoints are sent. One with everything in it has 100 KB of event flags,
/// and the other lists are shorter than 30 KB.
constexpr size_t longestSaveList = 100'000;
inline const RequestForm::LongFields saveLists{
    {"chara_class_names", longestSaveList},      {"chara_rep_skills", longestSaveList},
    {"item_class_names", longestSaveList},       {"zukan_found_charas", longestSaveList},
    {"zukan_collected_charas", longestSaveList}, {"event_flg", 4 * longestSaveList}};

}  // namespace service
