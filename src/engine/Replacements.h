#pragma once

#include "engine/Scenes.h"

/// For tests: these define a scene or template whether or not the name is taken.
namespace engine {

void replaceScene(const std::string& name, SceneBuilder builder);
void replaceTemplate(const std::string& path, Templates::Builder builder);

}  // namespace engine
