#pragma once

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

/// Values that can be changed without compiling: assets/settings.json has the defaults, a settings.json in the data
/// folder replaces what it names. Main thread only.
///
/// Each endpoint of the service has an access code. It follows from the secret "service.secret", which the first start
/// of a service draws and keeps in the data folder's file; those who join that service put the same secret into theirs.
class Settings {
public:
  /// Thrown by a data folder's file that can't be read as settings. It is left for the player to correct, since going
  /// on without it would start the game on another service.
  struct Mistake : std::runtime_error {
    explicit Mistake(const std::string& place);
    std::string place;  // "settings.json:3", a line, or "settings.json: service.adress"; never a value
  };

  /// Names have dots: "service.address". Asking for one that the defaults don't have is an error. An address has no
  /// "/" at its end.
  static std::string text(std::string_view name) { return find(name).get<std::string>(); }
  /// For this run only.
  static void set(std::string_view name, nlohmann::json value);

  /// What is sent to an endpoint.
  static std::string accessCode(const std::string& name);
  /// What a service takes, by name. Files from before there was a secret list the codes themselves: they stay good.
  static std::multimap<std::string, std::string> accessCodes();

private:
  static const nlohmann::json& find(std::string_view name);
};

}  // namespace engine
