#include "engine/device/Settings.h"

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Secure.h"

namespace engine {
namespace {

using nlohmann::json;

constexpr const char* fileName = "settings.json";
json settings;
std::filesystem::path loadedFrom;

/// Checks that the user's settings have the types of the defaults. Unknown names are ignored.
bool fits(const json& standard, const json& own) {
  if (!standard.is_object()) return own.is_string();
  const auto fitsToo = [&](const auto& field) {
    const auto found = standard.find(field.key());
    return found == standard.end() || fits(*found, field.value());
  };
  const auto fields = own.items();
  return own.is_object() && std::all_of(fields.begin(), fields.end(), fitsToo);
}

/// Generates the access codes that the user's file lacks. False when none was missing.
bool drawCodes(const json& lengths, json& own) {
  bool drawn = false;
  for (const auto& [name, length] : lengths.items()) {
    json& code = own["accessCodes"][name];
    if (code.is_string()) continue;
    code = secure::text(length.get<size_t>());
    drawn = true;
  }
  return drawn;
}

void load() {
  const auto folder = DataFolder::path();
  if (folder == loadedFrom) return;
  loadedFrom = folder;
  settings = json::parse(resources::read(resources::root() / fileName));

  // An invalid file is left for the user to fix: it is neither used nor replaced.
  const auto text = DataFolder::read(fileName);
  json own = text ? json::parse(*text, nullptr, false) : json::object();
  const bool readable = fits(settings, own);
  if (!readable) {
    log::error("{} in the data folder has a mistake and is not used", fileName);
    own = json::object();
  }
  if (drawCodes(settings.at("accessCodes"), own) && readable)
    guarded(std::string(fileName), "write", [&] { DataFolder::write(fileName, own.dump(2) + "\n"); });
  settings.merge_patch(own);
}

json::json_pointer pointer(std::string_view name) {
  std::string path = "/" + std::string(name);
  std::replace(path.begin(), path.end(), '.', '/');
  return json::json_pointer(path);
}

}  // namespace

const json& Settings::find(std::string_view name) {
  load();
  return settings.at(pointer(name));
}

void Settings::set(std::string_view name, json value) {
  load();
  settings[pointer(name)] = std::move(value);
}

std::map<std::string, std::string> Settings::accessCodes() {
  load();
  return settings.at("accessCodes").get<std::map<std::string, std::string>>();
}

}  // namespace engine
