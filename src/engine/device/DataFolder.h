#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace engine {

/// Where the game keeps its files. Only the user who plays may read them.
class DataFolder {
public:
  /// Ask before every load and save: the folder is made when it is missing, and tools move it.
  static std::filesystem::path path();
  /// For tests and tools; an empty path is the platform's folder again.
  static void use(std::filesystem::path folder);

  /// Empty when there is no such file.
  static std::optional<std::string> read(const std::string& name);
  /// Writes a temporary file and renames it over the old one, so that a crash leaves a complete file.
  static void write(const std::string& name, std::string_view text);
};

/// The same for a file elsewhere.
void writePrivateFile(const std::filesystem::path& path, std::string_view text);

/// "Company/Product". Every program sets it before it asks for its folders.
inline std::filesystem::path productFolder;

/// The product's folder within one that the platform keeps for each user, such as XDG_DATA_HOME or else ".local/share"
/// in the home folder.
std::filesystem::path userFolder(const char* variable, const char* otherwise);

}  // namespace engine
