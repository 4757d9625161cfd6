#pragma once

#include <string>

/// Every map under assets/maps is a scene of its file's name.
namespace engine::maps {

/// Scenes whose names begin like this are maps too where the file is missing. A missing or broken map is logged, and a
/// stand-in appears that stands on the template `base`, where there is one.
void expect(std::string prefix, std::string base);
/// An expected map without a file.
bool isMissing(const std::string& scene);

/// Makes the objects of a map; for the scene source, and for tests.
void build(const std::string& name);

}  // namespace engine::maps
