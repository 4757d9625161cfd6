#pragma once

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

/// The disk is full, or the user may not write there.
struct WriteFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Where the game keeps its files. Only the user who plays may read them.
class DataFolder {
public:
  /// Ask before every load and save: the folder is made when it is missing, and tools move it.
  static std::filesystem::path path();
  /// For tests and tools; an empty path is the platform's folder again.
  static void use(std::filesystem::path folder);

  /// Empty when there is no such file.
  static std::optional<std::string> read(const std::string& name);
  static void write(const std::string& name, std::string_view text);
  /// Throws when there is no room or no permission for a file of 64 KiB.
  static void checkWritable();
};

/// Writes a temporary file, flushes it and renames it over the old one: a crash or a power cut leaves either of them
/// whole.
void writePrivateFile(const std::filesystem::path& path, std::string_view text);

/// The same for several files, in a fraction of the time. None is replaced before all are flushed.
struct PrivateFile {
  std::filesystem::path path;
  std::string text;
};
void writePrivateFiles(const std::vector<PrivateFile>& files);

/// "Company/Product". Every program sets it before it asks for its folders.
inline std::filesystem::path productFolder;

/// Until then a power cut can undo what was made or renamed in it.
void flushFolder(const std::filesystem::path& folder);

std::filesystem::path homeFolder();
/// For the player to read: "~/Pictures" within his home.
std::string shownPath(const std::filesystem::path& path);

/// The product's folder within one that the platform keeps for each user, such as XDG_DATA_HOME or else ".local/share"
/// in the home folder.
std::filesystem::path userFolder(const char* variable, const char* otherwise);

}  // namespace engine
