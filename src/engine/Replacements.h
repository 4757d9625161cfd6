#pragma once

#include "engine/Scenes.h"

/// For tests and tools.
namespace engine {

// These define a scene or template whether or not the name is taken.
void replaceScene(const std::string& name, SceneBuilder builder);
void replaceTemplate(const std::string& path, Templates::Builder builder);
/// Puts back the scenes and templates that were there before. The test program does it after each test.
void endReplacements();
/// From now on `device::openAddress` calls this instead of starting a program.
void replaceBrowser(std::function<void(const std::string& address)> browser);

// Sorted; without the names that only a source knows.
std::vector<std::string> definedScenes();
std::vector<std::string> definedTemplates();

}  // namespace engine
