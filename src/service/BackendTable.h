#pragma once

#include "service/Endpoint.h"

namespace service {

/// A table of backend records, registered from a static object. The column "PlayerID" names a record's owner.
struct BackendTable {
  /// Sees the columns that `owner` wants to save. It may change them, or refuse with BadRequest.
  using Prepare = void (*)(Call& call, const std::string& owner, json& changes);

  enum class Readers { Owner, Everyone, Nobody };  // whoever runs the service reads all
  static constexpr size_t wholeSave = 500'000;     // bytes; one with everything in it has 150 KB

  explicit BackendTable(std::string name, Prepare prepare = nullptr, Readers readers = Readers::Owner,
                        size_t largestRecord = wholeSave);
  /// Raises BadRequest for an unknown name.
  static const BackendTable& named(const std::string& name);

  std::string name;
  Prepare prepare;
  Readers readers;
  size_t largestRecord;
};

}  // namespace service
