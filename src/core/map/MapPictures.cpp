/*
 * Finds the drawings that a map names and collects the pixels of a scene's tiles in one sheet.
 * MapPictures looks names up in the art files and remembers the result; the tile pixels cut from
 * those pictures go to SceneTiles, which numbers the tiles and stores equal pixels once. publish()
 * comes last: it uses up the SceneTiles and registers the sheet under a new name, by which the
 * engine can load it through publishedSheet().
 */
#include "core/map/MapPictures.h"

#include "core/art/PixelBook.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace textmap {
namespace {

using engine::TileKind;

// Kinds and drawings sit in one object, so that a pointer to one kind can keep the whole sheet
// alive.
struct Published {
  std::vector<TileKind> kinds;
  std::vector<art::Drawing> drawings;
};

// Holds weak pointers, so the registry does not keep old scenes in memory. The map is created on
// first use, which makes it independent of the order of static initialisation, and is never
// destroyed.
std::map<std::string, std::weak_ptr<const Published>>& publishedSheets() {
  static auto& sheets = *new std::map<std::string, std::weak_ptr<const Published>>;
  return sheets;
}

std::optional<engine::Sheet> publishedSheet(const std::string& name) {
  const auto found = publishedSheets().find(name);
  const auto published = found == publishedSheets().end() ? nullptr : found->second.lock();
  return published ? std::optional(art::sheetOf(published->drawings)) : std::nullopt;
}

// The initialiser is run for its side effect: it makes published sheets known to the engine's
// picture lookup.
const bool registered = [] {
  engine::pictures::addSource(publishedSheet);
  return true;
}();

// The last slash separates the art file from the frame. A missing file gives an empty result, not
// an error, so callers can probe for names.
std::vector<art::Drawing> drawingsOf(const std::string& fullName) {
  const size_t slash = fullName.rfind('/');
  const std::string file = fullName.substr(0, slash);
  if (!engine::resources::file("art", file)) return {};
  return art::book(file).frames(fullName.substr(slash + 1));
}

/// The sides on which the same item stands, as letters of "nesw".
std::string joinedSides(const Item& item, const Area& area, int x, int y, std::string_view among) {
  std::string sides;
  for (int side = 0; side < 4; side++) {
    // The letters are paired with steps by index, so steps must run north, east, south, west.
    // Items are compared by address: two separate items with equal contents do not join.
    const auto& covers = area.nearest(x + steps[side].x, y + steps[side].y).covers;
    if (among.find("nesw"[side]) != among.npos && std::ranges::count(covers, &item)) sides += "nesw"[side];
  }
  return sides;
}

}  // namespace

TilePixels Variant::tileAt(int x, int y, size_t number) const {
  const art::Drawing& drawing = frame(number);
  if (drawing.width % tileSize || drawing.height % tileSize)
    throw std::runtime_error("the size of the picture " + name + " must be a multiple of 16");
  // The picture is laid from the area's origin: with tiles of 16 and a width of 48, column 4
  // starts at 64 % 48 = 16. The size check above keeps each copied run within its row.
  const int left = x * tileSize % drawing.width, top = y * tileSize % drawing.height;
  TilePixels tile;
  for (int row = 0; row < tileSize; row++)
    std::copy_n(&drawing.cells[size_t((top + row) * drawing.width + left)], tileSize, &tile[size_t(row * tileSize)]);
  return tile;
}

std::optional<std::string> MapPictures::fullName(const Value& name) const {
  if (name.text.find('/') != std::string::npos)
    return drawingsOf(name.text).empty() ? std::nullopt : std::optional(name.text);
  for (const std::string& file : legend_.artFiles()) {
    if (!engine::resources::file("art", file)) throw MapError(name.at, "there is no art file " + file);
    if (art::book(file).has(name.text) && !art::book(file).frames(name.text).empty()) return file + "/" + name.text;
  }
  return {};
}

const Variants& MapPictures::find(const Value& names) {
  Variants& variants = known_[names.kind == Value::List ? names.signature() : names.text];
  // An empty entry has not been filled yet. References handed out earlier stay valid, since a
  // std::map does not move its entries.
  if (!variants.all.empty()) return variants;
  for (const Value& name : names.list()) {
    const auto full = fullName(name);
    if (!full) throw MapError(name.at, "no art file of the legend has a frame called " + name.text);
    std::vector<art::Drawing> later;
    // Asks for ".2", ".3" and so on until one is missing, so a gap ends the animation. Only the
    // first drawing of each later frame is used, and all variants of the name share it.
    for (std::vector<art::Drawing> next; !(next = drawingsOf(fmt::format("{}.{}", *full, later.size() + 2))).empty();)
      later.push_back(next[0]);
    int index = 0;
    for (const art::Drawing& first : drawingsOf(*full)) {
      Variant& variant = variants.all.emplace_back(Variant{*full, index++, {first}});
      variant.frames.insert(variant.frames.end(), later.begin(), later.end());
    }
  }
  if (variants.all.empty()) throw MapError(names.at, "expected the name of a picture");
  return variants;
}

const Variant& MapPictures::of(const Item& item, const Area& area, int x, int y) {
  const Value* names = item.find("picture") ? item.find("picture") : item.find("name");
  if (!names) throw MapError(item.at, item.kind + " needs a name");
  if (item.flag("joined"))
    for (const char* among : {"nesw", "ew", "ns"}) {
      // Tries the most exact picture first. A fence with neighbours to the east, south and west
      // asks for "fence-esw", then "fence-ew", then "fence-s", and falls back to "fence".
      const Value joined{.text = names->text + "-" + joinedSides(item, area, x, y, among), .at = names->at};
      if (known_.contains(joined.text) || fullName(joined)) return find(joined).at(x, y);
    }
  return find(*names).at(x, y);
}

std::vector<TileKind::Look> SceneTiles::looks(const std::vector<TilePixels>& frames) {
  // Frames that are all equal become a single look. There must be at least one frame.
  const bool moves = std::ranges::count(frames, frames[0]) < long(frames.size());
  std::vector<TileKind::Look> result;
  for (size_t i = 0; i < (moves ? frames.size() : 1); i++) {
    // The number for new pixels is the index that their drawing gets in the next line; known
    // pixels return the number they have.
    const auto [entry, isNew] = frames_.try_emplace({frames[i].data(), frames[i].size()}, int(drawings_.size()));
    if (isNew) drawings_.emplace_back(tileSize, tileSize).cells = entry->first;
    result.push_back({"", entry->second, secondsPerFrame});
  }
  return result;
}

uint32_t SceneTiles::plain(const std::vector<TilePixels>& frames) {
  TileKind kind;
  // Air gets no picture, so that it costs nothing to draw.
  const auto isClear = [](const TilePixels& pixels) { return std::ranges::count(pixels, '.') == long(pixels.size()); };
  if (!std::ranges::all_of(frames, isClear)) kind.looks = looks(frames);
  std::vector<int> key;
  for (const auto& look : kind.looks) key.push_back(look.frame);
  // Clear tiles all have the empty key and so share one number. Zero means not yet added, which
  // works because the constructor reserves kind 0.
  uint32_t& number = plain_[key];
  if (!number) number = add(std::move(kind));
  return number;
}

uint32_t SceneTiles::add(TileKind kind) {
  kinds_.push_back(std::move(kind));
  return uint32_t(kinds_.size() - 1);
}

std::vector<std::shared_ptr<const TileKind>> SceneTiles::publish(const std::string& scene) && {
  // Sprites are cached by name, and the same scene may be painted differently the next time.
  static int count = 0;
  const std::string name = fmt::format("MapTiles/{}-{}", scene, ++count);
  for (TileKind& kind : kinds_) {
    for (auto& look : kind.looks)
      if (look.picture.empty()) look.picture = name;
    // Done after the names are filled in, so that the look of an invisible tile keeps an empty
    // picture and does not show frame 0 of the sheet.
    if (kind.looks.empty()) kind.looks = {{"", 0}};
  }
  const auto published = std::make_shared<const Published>(Published{std::move(kinds_), std::move(drawings_)});
  std::erase_if(publishedSheets(), [](const auto& entry) { return entry.second.expired(); });
  publishedSheets()[name] = published;
  // Index 0 stays null, so the tile numbers given out by add() index this vector directly.
  std::vector<std::shared_ptr<const TileKind>> kinds(1);
  // Each pointer refers to one kind but shares ownership of the whole Published, drawings
  // included.
  for (size_t i = 1; i < published->kinds.size(); i++) kinds.emplace_back(published, &published->kinds[i]);
  return kinds;
}

}  // namespace textmap
