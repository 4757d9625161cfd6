#pragma once

#include <string>
#include <vector>

/// A set of ids kept as one text with commas under a key: found gates, titles, favourites, muted players.
namespace CollectFunc {

/// Adds an id that is not there yet, and writes the group.
void write(const std::string& value, const std::string& key, int saveGroup);
/// Removes an id wherever it stands, and writes the group.
void remove(const std::string& value, const std::string& key, int saveGroup);
void writeAll(const std::string& data, const std::string& key, int saveGroup);
std::vector<std::string> getList(const std::string& key, int saveGroup);
std::string getAllStr(const std::string& key, int saveGroup);

}  // namespace CollectFunc
