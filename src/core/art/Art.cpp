#include "core/art/Art.h"

#include "core/art/CreatureComposer.h"
#include "core/art/TextArt.h"
#include "engine/Resources.h"

namespace {

using engine::Sheet;
using engine::resources::file;

/// "AA/タビー": the drawing of that name, or one made up from it.
std::optional<Sheet> creature(const std::string& name) {
  if (!name.starts_with("AA/")) return {};
  const std::string creature = name.substr(3);
  if (const auto drawing = file("art", "creatures/" + creature))
    return art::drawFigure(art::runsOf(engine::resources::read(*drawing)));
  return art::drawFigure(art::composeCreature(creature));
}

}  // namespace

void registerArt() { engine::pictures::addSource(creature); }
