#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// The encounter index: on which fields a creature turns up. The crystal tower's floors don't count.
namespace DebugData {

struct EncountFileData {
  struct EncountPositionData {
    std::string chara;
    /// Captions in the order of their first table, each once.
    std::vector<std::string> fields;
  };
  /// Only the creatures that have a field.
  std::vector<EncountPositionData> epds;
};

inline constexpr const char* EncountJsonPath = "JsonData/EncountData";

/// Empty where none is known. The index is computed from the tables at the first call.
const std::vector<std::string>& GetEncountFieldNames(std::string_view charaClassName);

/// For developers: writes the index as JSON below the asset folder, reads it back and logs it. The game doesn't read
/// that file. Throws where it can't be written.
void CreateEncountFileData();
void CreateEncountFileData(const std::filesystem::path& folder);

}  // namespace DebugData
