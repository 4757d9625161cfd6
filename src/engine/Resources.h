#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files under assets/, found by name. Names come in either Unicode form and from outside, so they are looked up,
/// never turned into a path.
namespace engine::resources {

/// The composed Unicode form, in which all names are compared.
std::string plain(std::string_view name);

/// The file of `folder` ("art", "music", ...) whose path below it, without the ending, is `name`.
std::optional<std::filesystem::path> file(std::string_view folder, std::string_view name);
/// All names of a folder, sorted.
std::vector<std::string> names(std::string_view folder);
/// Where assets/ is: beside the program or above it, or in the folder that the build was made from.
const std::filesystem::path& root();
/// Reads the folders anew.
void refresh();

std::string read(const std::filesystem::path& path);

}  // namespace engine::resources
