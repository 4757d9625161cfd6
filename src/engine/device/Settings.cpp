/*
 * Lays the player's settings.json over the defaults and looks values up by dotted name. Each
 * lookup goes through load(), which reads the files again only when the data folder is another
 * one, and checks the player's file before merging it. The defaults give the lengths of the access
 * codes, not the codes: these are derived from the secret, or taken from the player's file while
 * there is no secret.
 */
#include "engine/device/Settings.h"

#include <set>

#include "engine/Guard.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Secure.h"

namespace engine {
namespace {

using nlohmann::json;

constexpr const char* fileName = "settings.json";
constexpr size_t secretLength = 32;
// `codeLengths` has the "accessCodes" of the defaults; the section of that name in `settings` has
// only the codes that the player's file lists.
json settings, codeLengths;
std::filesystem::path loadedFrom;

Settings::Mistake mistakeAt(const std::string& name) {
  return Settings::Mistake(fmt::format("{}: {}", fileName, name));
}

/// The player's settings must have the names and types of the defaults. A misspelt one would go unnoticed.
void check(const json& standard, const json& own, const std::string& name) {
  // An object must stand where the defaults have one, and a string everywhere else. This refuses
  // null too, which merge_patch() would take as an order to remove the name.
  if (standard.is_object() != own.is_object() || (!standard.is_object() && !own.is_string())) throw mistakeAt(name);
  if (!own.is_object()) return;
  for (const auto& [key, value] : own.items()) {
    const std::string path = name.empty() ? key : name + "." + key;
    const auto found = standard.find(key);
    // Directly under "accessCodes" the file may have names that the defaults lack, as long as
    // their values are strings.
    const bool isOldCode = found == standard.end() && name == "accessCodes";
    if (found == standard.end() && !isOldCode) throw mistakeAt(path);
    check(isOldCode ? json("") : *found, value, path);
  }
}

/// Players write some with a "/" at the end, and some without "http://", which nothing could open.
void tidyAddress(json& address, const std::string& name) {
  std::string tidy = address;
  if (tidy.empty()) return;
  tidy.erase(tidy.find_last_not_of('/') + 1);
  // Without "://" find() gives npos, and npos + 3 wraps round to 2. The two characters left match
  // neither scheme, so the address is refused.
  const std::string scheme = text::lowerCase(tidy.substr(0, tidy.find("://") + 3));
  if ((scheme != "http://" && scheme != "https://") || scheme.size() == tidy.size()) throw mistakeAt(name);
  address = tidy;
}

/// Of two values with one name, one would go unnoticed.
json::parser_callback_t refuseRepeatedNames() {
  // One set of names for each object that is open, so the same name may stand in two different
  // objects.
  return [names = std::vector<std::set<std::string>>()](int, json::parse_event_t event, json& parsed) mutable {
    if (event == json::parse_event_t::object_start) names.emplace_back();
    if (event == json::parse_event_t::object_end) names.pop_back();
    if (event == json::parse_event_t::key && !names.back().insert(parsed.get<std::string>()).second)
      throw mistakeAt(parsed.get<std::string>());
    return true;
  };
}

json readOwn() {
  const auto text = DataFolder::read(fileName);
  if (!text || text::trimmed(*text).empty()) return json::object();  // who takes his line out plays alone
  try {
    return json::parse(*text, refuseRepeatedNames());
  } catch (const json::parse_error& error) {
    const size_t end = std::min(error.byte, text->size());
    const auto line = 1 + std::count(text->begin(), text->begin() + ptrdiff_t(end), '\n');
    throw Settings::Mistake(fmt::format("{}:{}", fileName, line));
  }
}

void load() {
  const auto folder = DataFolder::path();
  if (folder == loadedFrom) return;
  // Stays empty until all has gone well, so after a mistake the next lookup tries again instead of
  // using half-made settings.
  loadedFrom.clear();
  const json standard = json::parse(resources::read(resources::root() / fileName));
  const json own = readOwn();
  check(standard, own, "");
  settings = standard;
  // Has to come before the merge: the player's codes then land in an empty object and not among
  // the lengths.
  codeLengths = std::exchange(settings["accessCodes"], json::object());
  settings.merge_patch(own);
  for (const auto& [name, section] : settings.items())
    if (section.contains("address")) tidyAddress(section["address"], name + ".address");
  loadedFrom = folder;
}

// "service.address" becomes "/service/address".
json::json_pointer pointer(std::string_view name) {
  std::string path = "/" + std::string(name);
  std::replace(path.begin(), path.end(), '.', '/');
  return json::json_pointer(path);
}

void drawSecret() {
  const std::string secret = secure::text(secretLength);
  settings["service"]["secret"] = secret;
  guarded(std::string(fileName), "write", [&] {
    // Reads the player's own file again, so that the secret is added to what he wrote and the
    // defaults are not copied into it.
    json own = readOwn();
    own["service"]["secret"] = secret;
    DataFolder::write(fileName, own.dump(2) + "\n");
  });
}

std::string derivedCode(const std::string& name) {
  const auto length = codeLengths.find(name);
  if (length == codeLengths.end())
    throw std::logic_error("there is no access code " + name + ": add its length to assets/settings.json");
  return secure::derivedText(Settings::text("service.secret"), name, length->get<size_t>());
}

}  // namespace

Settings::Mistake::Mistake(const std::string& place)
    : std::runtime_error("a mistake in " + (DataFolder::path() / place).string()), place(place) {}

const json& Settings::find(std::string_view name) {
  load();
  return settings.at(pointer(name));
}

void Settings::set(std::string_view name, json value) {
  // Loads first, since a load after the change would overwrite it.
  load();
  settings[pointer(name)] = std::move(value);
}

std::string Settings::accessCode(const std::string& name) {
  // text() also loads the settings, which `settings.at` here relies on.
  return text("service.secret").empty() ? settings.at("accessCodes").value(name, "") : derivedCode(name);
}

// One name can have two codes, the derived one and one listed in the file, hence the multimap.
// Listed codes that are empty are left out.
std::multimap<std::string, std::string> Settings::accessCodes() {
  if (text("service.secret").empty()) drawSecret();
  std::multimap<std::string, std::string> codes;
  for (const auto& [name, length] : codeLengths.items()) codes.emplace(name, derivedCode(name));
  for (const auto& [name, code] : settings.at("accessCodes").items())
    if (code != "") codes.emplace(name, code);
  return codes;
}

}  // namespace engine
