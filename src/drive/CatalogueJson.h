#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// The entries of a family, sorted by class name: every authored field under its own name, defaults left out. Raises an
/// error where there is no such family.
nlohmann::ordered_json catalogueJson(const std::string& family);
/// One entry a line.
void writeCatalogue(const std::string& family, const std::string& file);
