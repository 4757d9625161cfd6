#include "core/art/Art.h"

#include "core/art/CreatureComposer.h"
#include "core/art/Folk.h"
#include "core/art/Items.h"
#include "core/art/PixelBook.h"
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

/// "CharaChip/タビーチップ": the walking figure of that name.
std::optional<Sheet> folk(const std::string& name) {
  constexpr std::string_view End = "チップ";
  if (!name.ends_with(End)) return {};
  const size_t slash = name.rfind('/');
  if (slash == name.npos) return {};
  return art::sheetOf(art::drawFolk(name.substr(slash + 1, name.size() - slash - 1 - End.size())));
}

/// "Item/武器/鉄の剣": folder and name of an item.
std::optional<Sheet> item(const std::string& name) {
  if (!name.starts_with("Item/")) return {};
  const size_t slash = name.rfind('/');
  return art::sheetOf({art::drawItem(slash > 5 ? name.substr(5, slash - 5) : "", name.substr(slash + 1))});
}

/// "Tiles/Meadow" is all of Tiles/Meadow.txt, "Icon/heart" the frames of that name in Icon.txt.
std::optional<Sheet> pixels(const std::string& name) {
  const auto whole = file("art", name);
  const size_t slash = name.rfind('/');
  const auto book = whole ? whole : slash == name.npos ? std::nullopt : file("art", name.substr(0, slash));
  if (!book) return {};
  std::vector<art::Drawing> frames;
  for (const auto& frame : art::bookAt(*book).frames())
    if (whole || frame.name == name.substr(slash + 1)) frames.push_back(frame.drawing);
  if (frames.empty()) return {};
  return art::sheetOf(frames);
}

}  // namespace

void registerArt() {
  engine::pictures::addSource(creature);
  engine::pictures::addSource(pixels);
  engine::pictures::addSource(folk);
  engine::pictures::addSource(item);
}
