#include "engine/map/MapLoader.h"

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/map/MapBuilder.h"

namespace engine::maps {
namespace {

/// By the beginning of the scene names: the template for a map that can't be shown.
std::map<std::string, std::string>& expected() {
  // Made on first use, so expect() also works from static initialisers that run before this file's
  // own; as it is never destroyed, it outlives other statics too.
  static auto& e = *new std::map<std::string, std::string>;
  return e;
}

// The map is sorted, so of two matching prefixes the shorter wins: "Town" is found before
// "TownHall" for "TownHall2".
const std::pair<const std::string, std::string>* expectation(const std::string& scene) {
  for (const auto& entry : expected())
    if (scene.starts_with(entry.first)) return &entry;
  return nullptr;
}

void buildStandIn(const std::string& name) {
  const auto* entry = expectation(name);
  if (entry && Templates::exists(entry->second)) Templates::create(entry->second);
  const auto canvas = GameObject::make("MissingMap");
  canvas->add<Canvas>()->order = 1000;
  const auto sign = GameObject::make("Sign", canvas);
  sign->setPosition({0, 500});
  sign->setSize({800, 160});
  sign->add<Image>()->color = Color::rgb(0x1b1a2e, 0.8f);
  const auto text = sign->add<Text>();
  text->text = "「" + name + "」の地図が読めません";
  text->align = Align::Center;
  text->rise = Rise::Middle;
}

const bool registered = [] {
  Scenes::addSource([](const std::string& name) -> SceneBuilder {
    if (!MapFile::exists(name) && !isMissing(name)) return {};
    return [name] { build(name); };
  });
  return true;
}();

}  // namespace

void expect(std::string prefix, std::string base) { expected()[std::move(prefix)] = std::move(base); }

bool isMissing(const std::string& scene) { return expectation(scene) && !MapFile::exists(scene); }

void build(const std::string& name) {
  std::optional<MapFile> file;
  try {
    file = MapFile::read(name);
  } catch (const std::exception& error) {
    log::error("{}", error.what());
    return buildStandIn(name);
  }
  MapBuilder(*file).build();
}

}  // namespace engine::maps
