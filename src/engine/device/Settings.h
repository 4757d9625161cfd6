#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace engine {

/// Values that can be changed without compiling: assets/settings.json has the defaults, a settings.json in the data
/// folder replaces what it names. Main thread only.
///
/// The defaults give only the lengths of the service's access codes. The codes are drawn at the first start and kept in
/// the data folder's file; to meet others at a service, put its codes there.
class Settings {
public:
  /// Names have dots: "service.address". Asking for one that the defaults don't have is an error.
  static std::string text(std::string_view name) { return find(name).get<std::string>(); }
  static double number(std::string_view name) { return find(name).get<double>(); }
  /// For this run only.
  static void set(std::string_view name, nlohmann::json value);

  static std::string accessCode(const std::string& name) { return accessCodes().at(name); }
  static std::map<std::string, std::string> accessCodes();

private:
  static const nlohmann::json& find(std::string_view name);
};

}  // namespace engine
