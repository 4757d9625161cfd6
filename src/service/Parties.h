#pragma once

#include "service/Endpoint.h"

/// The seven texts in which the arena and the registered parties keep a party; see model/PartyString.h.
namespace service::parties {

inline const std::string columns =
    "chara_class_names, chara_lvs, chara_hoseis, chara_rep_skills, chara_mochimonos, item_class_names, item_hoseis";

/// Other players' games build what is stored here, so anything but one to six complete members of a level
/// that players reach is a bad request.
Database::Row take(const Call& call);
/// No party of these creatures and levels is weaker. The service has no catalogue, so this is a rough bound; a test
/// compares it with the creatures.
int64_t leastStrength(const std::string& names, const std::string& levels);
/// From a seed file's list, in which a member is its class and its equipment: "Chara00007/Item01008".
Database::Row fromSeed(const json& members, int64_t level);

}  // namespace service::parties
