#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// The entries of a family, sorted by class name: every authored field under its own name, defaults left out. Throws
/// when there is no such family.
nlohmann::ordered_json catalogueJson(const std::string& family);
/// One entry a line.
void writeCatalogue(const std::string& family, const std::string& file);
