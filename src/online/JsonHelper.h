#pragma once

#include "engine/net/Records.h"

namespace JsonHelper {

/// The records of a reply; see Fields.h. Throws when it is no JSON list.
template <class T>
std::vector<T> ListFromJson(const std::string& json) {
  return engine::records::list<T>(json);
}

}  // namespace JsonHelper
