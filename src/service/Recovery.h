#pragma once

#include <filesystem>

namespace service {

/// Checks a database file before the service opens it, and returns the path.
///
/// A sound file is copied to FILE.good. A damaged one is kept as FILE.broken and rebuilt: from every row that can still
/// be read, and where a table can't be read whole, from that last good copy too. That copy also takes the place of a
/// missing file.
std::filesystem::path checkedDatabase(const std::filesystem::path& file);

}  // namespace service
