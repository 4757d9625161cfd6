#include "core/art/Art.h"

#include "core/art/CharacterSprites.h"
#include "core/art/CreatureComposer.h"
#include "core/art/Items.h"
#include "core/art/PixelBook.h"
#include "core/art/PlainText.h"
#include "core/art/Scenery.h"
#include "core/art/TextArt.h"
#include "engine/Guard.h"
#include "engine/Resources.h"

namespace {

using engine::Sheet;
using engine::resources::file;

std::string folderOf(const std::string& name) { return name.substr(0, name.rfind('/') + 1); }
std::string lastOf(const std::string& name) { return name.substr(name.rfind('/') + 1); }

/// "AA/タビー": the drawing of that name, or one composed from the name.
std::optional<Sheet> creature(const std::string& name) {
  if (folderOf(name) != "AA/") return {};
  if (const auto drawing = file("art", "creatures/" + lastOf(name)))
    return art::drawFigure(art::runsOf(engine::resources::read(*drawing)));
  return art::drawFigure(art::composeCreature(lastOf(name)));
}

/// The frames of that name in the first file of the folder that has any.
std::vector<art::Drawing> framesInFolder(const std::string& folder, const std::string& name) {
  for (const std::string& book : engine::resources::names("art"))
    if (folderOf(book) == folder && art::book(book).has(name)) return art::book(book).frames(name);
  return {};
}

/// "Tiles/Meadow" is all of Tiles/Meadow.txt, "Icon/heart" the frames of that name in Icon.txt, "Effect/fire" those in
/// any file of the folder Effect.
std::optional<Sheet> pixels(const std::string& name) {
  const std::string folder = folderOf(name);
  if (folder.empty()) return {};
  std::vector<art::Drawing> frames;
  if (file("art", name))
    for (const auto& frame : art::book(name).frames()) frames.push_back(frame.drawing);
  else if (const std::string whole = folder.substr(0, folder.size() - 1); file("art", whole))
    frames = art::book(whole).frames(lastOf(name));
  else if (folder == "Effect/")
    frames = framesInFolder(folder, lastOf(name));
  if (frames.empty()) return {};
  return art::sheetOf(frames);
}

/// "CharaChip/タビーチップ": the walking figure of that name.
std::optional<Sheet> character(const std::string& name) {
  if (!folderOf(name).ends_with("Chip/")) return {};
  constexpr std::string_view End = "チップ";
  std::string who = lastOf(name);
  if (who.ends_with(End)) who.resize(who.size() - End.size());
  return art::sheetOf(art::drawCharacterSprites(who));
}

/// "Item/武器/鉄の剣": folder and name of an item.
std::optional<Sheet> item(const std::string& name) {
  if (!name.starts_with("Item/")) return {};
  return art::sheetOf({art::drawItem(folderOf(name), lastOf(name))});
}

/// "Scenery/meadow": a view to stand behind battles and menus.
std::optional<Sheet> scenery(const std::string& name) {
  if (folderOf(name) != "Scenery/" || !art::hasScenery(lastOf(name))) return {};
  return art::sheetOf({art::drawScenery(lastOf(name))});
}

/// Logs a failure and substitutes the placeholder picture.
engine::pictures::Source shown(engine::pictures::Source source) {
  return [source = std::move(source)](const std::string& name) {
    std::optional<Sheet> sheet;
    if (!engine::guarded("picture " + name, "draw", [&] { sheet = source(name); }))
      sheet = art::sheetOf({art::faultSign()});
    return sheet;
  };
}

}  // namespace

void registerArt() {
  static bool registered = false;
  if (std::exchange(registered, true)) return;
  for (const auto source : {creature, pixels, character, item, scenery}) engine::pictures::addSource(shown(source));
}

namespace art {

std::string creatureText(const std::string& picture) {
  if (const auto drawing = file("art", "creatures/" + lastOf(picture))) return engine::resources::read(*drawing);
  return plainText(composeCreature(lastOf(picture)));
}

std::vector<std::string> frameNames(const std::string& sheet) {
  std::vector<std::string> names;
  for (const PixelBook::Frame& frame : book(sheet).frames()) names.push_back(frame.name);
  return names;
}

}  // namespace art
