/*
 * Loads pictures by name, cuts them into frames and hands out sprites that share ownership of
 * their sheet. `sprites::get` goes through a cache keyed by the plain name; missing or broken
 * pictures get a generated pattern there, so callers still receive something to draw. Pixels stay
 * in memory after loading, and `slot` copies a frame into the atlas when it is first asked for at
 * some size. `freeUnused` drops the sheets that no sprite holds any more.
 */
#include "engine/draw/Sprite.h"

#include <SDL_image.h>

#include <map>
#include <set>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace engine {
namespace {

struct LoadedSheet {
  std::string name;
  Sheet sheet;
  std::vector<Sprite::Part> parts;
  // `missing` marks a generated pattern; `lacksFrames` is set once a wrong index has been
  // reported.
  bool missing = false, lacksFrames = false;
};

}  // namespace

struct Sprite::Part {
  const LoadedSheet* sheet;
  int index;
  Sheet::Frame frame;
  // Mutable because sprites hold their part as const, yet fill this on demand. The slots go back
  // to the atlas with the part.
  mutable std::vector<atlas::Slot> slots = {};  // by halvings
  ~Part() {
    for (const auto& slot : slots) atlas::release(slot);
  }
};

const std::string& Sprite::name() const { return part_->sheet->name; }
int Sprite::index() const { return part_->index; }
Vec2 Sprite::pixels() const { return {float(part_->frame.width), float(part_->frame.height)}; }
float Sprite::pixelsPerUnit() const { return part_->sheet->sheet.pixelsPerUnit; }
int Sprite::border() const { return part_->sheet->sheet.border; }
bool Sprite::isSmooth() const { return part_->sheet->sheet.smooth; }

float Sprite::alphaAt(Vec2 point) const {
  const Sheet::Frame& f = part_->frame;
  // The clamp takes in the far edge: at a width of 16, a point of 1 would give column 16 and
  // becomes 15.
  const int x = std::clamp(int(point.x * float(f.width)), 0, f.width - 1);
  const int y = std::clamp(int(point.y * float(f.height)), 0, f.height - 1);
  return float(part_->sheet->sheet.picture.at(f.x + x, f.y + y).a) / 255;
}

namespace {

/// Half size; transparent pixels contribute no colour.
Picture halved(const Picture& from) {
  // Rounded up, so 5 pixels become 3; the last column or row is then paired with itself.
  Picture to((from.width + 1) / 2, (from.height + 1) / 2);
  for (int y = 0; y < to.height; y++)
    for (int x = 0; x < to.width; x++) {
      const int right = std::min(x * 2 + 1, from.width - 1), below = std::min(y * 2 + 1, from.height - 1);
      int r = 0, g = 0, b = 0, a = 0;
      for (const Pixel p : {from.at(x * 2, y * 2), from.at(right, y * 2), from.at(x * 2, below), from.at(right, below)})
        r += p.r * p.a, g += p.g * p.a, b += p.b * p.a, a += p.a;
      // Colours are weighted by alpha: one opaque red pixel among three clear ones stays full red,
      // with an alpha of (255 + 2) / 4 = 64. Where all four are clear, the division is skipped.
      if (a > 0) to.at(x, y) = {uint8_t(r / a), uint8_t(g / a), uint8_t(b / a), uint8_t((a + 2) / 4)};
    }
  return to;
}

}  // namespace

const atlas::Slot& Sprite::slot(int halvings) const {
  auto& slots = part_->slots;
  // Growing the list can move it, so a reference returned earlier for the same frame may no longer
  // be valid after a call with more halvings.
  if (slots.size() <= size_t(halvings)) slots.resize(size_t(halvings) + 1);
  atlas::Slot& slot = slots[size_t(halvings)];
  if (slot.texture) return slot;
  const Picture& sheet = part_->sheet->sheet.picture;
  const Sheet::Frame& f = part_->frame;
  // In a sheet 64 wide, a frame at (16, 8) begins at pixel 8 * 64 + 16 = 528; its rows lie a whole
  // sheet width apart.
  const Pixel* first = &sheet.pixels[size_t(f.y) * size_t(sheet.width) + size_t(f.x)];
  if (halvings == 0) return slot = atlas::add(first, f.width, f.height, sheet.width, atlas::Edge::Repeated);
  // The frame is copied out first, so that halving does not mix in pixels of its neighbours.
  Picture small(f.width, f.height);
  for (int y = 0; y < f.height; y++) std::copy_n(first + y * sheet.width, f.width, &small.at(0, y));
  while (halvings--) small = halved(small);
  return slot = atlas::add(small.pixels.data(), small.width, small.height, small.width, atlas::Edge::Repeated);
}

template struct detail::JsonCodec<Sprite>;
template struct detail::JsonCodec<std::vector<Sprite>>;

void to_json(json& j, const Sprite& sprite) {
  j = !sprite ? "" : sprite.index() == 0 ? sprite.name() : fmt::format("{}#{}", sprite.name(), sprite.index());
}

void from_json(const json& j, Sprite& sprite) {
  const auto text = j.get<std::string>();
  // The last hash separates the index: "coins#2" is frame 2 of "coins". What follows it has to
  // begin with a number, or `std::stoi` throws.
  const auto hash = text.rfind('#');
  if (text.empty())
    sprite = {};
  else if (hash == std::string::npos)
    sprite = sprites::get(text);
  else
    sprite = sprites::get(text.substr(0, hash), std::stoi(text.substr(hash + 1)));
}

namespace sprites {
namespace {

using Cache = std::map<std::string, std::shared_ptr<LoadedSheet>, std::less<>>;
// Never destroyed, since sprites can be held by statics.
Cache& cache() {
  static Cache& c = *new Cache;
  return c;
}

/// Logs each message once.
void complain(const std::string& text) {
  static std::set<std::string> said;
  if (said.insert(text).second) log::error("{}", text);
}

/// A symmetric pattern in a colour derived from the name.
Sheet patternOf(const std::string& name) {
  // An FNV-1a hash, so a name gets the same pattern in every run.
  uint32_t hash = 2166136261;
  for (const char c : name) hash = (hash ^ uint8_t(c)) * 16777619;
  hash ^= hash >> 15;
  // Seven bits of the hash give 90 to 217, which keeps the light colour from being very dark or
  // white.
  const auto part = [&](int shift) { return uint8_t(90 + (hash >> shift & 127)); };
  const Pixel light{part(0), part(7), part(14), 255};
  const Pixel dark{uint8_t(light.r / 3), uint8_t(light.g / 3), uint8_t(light.b / 3), 255};
  constexpr int side = 32, cell = 4;
  Sheet sheet{Picture(side, side, dark), {}, 32, cell};
  for (int y = 0; y < side; y++)
    for (int x = 0; x < side; x++) {
      const bool edge = x == 0 || y == 0 || x == side - 1 || y == side - 1;
      // Mirrored about the middle: x = 4 and x = 27 both fall into column 1. Columns 1 to 3 and
      // rows 1 to 6 each pick their own bit, at most bit 27.
      const int column = std::min(x, side - 1 - x) / cell, row = y / cell;
      const bool inside = column > 0 && row > 0 && row < 7;
      if (edge || (inside && (hash * 2654435761u) >> (column * 7 + row) & 1)) sheet.picture.at(x, y) = light;
    }
  return sheet;
}

bool isSound(const Sheet& sheet) {
  const Picture& p = sheet.picture;
  if (p.width <= 0 || p.height <= 0 || p.pixels.size() != size_t(p.width) * size_t(p.height)) return false;
  return std::all_of(sheet.frames.begin(), sheet.frames.end(), [&](const Sheet::Frame& f) {
    // Comparing with what is left beside the frame avoids the sum of x and width, which could
    // overflow for absurd numbers.
    return f.x >= 0 && f.y >= 0 && f.width > 0 && f.height > 0 && f.width <= p.width - f.x &&
           f.height <= p.height - f.y;
  });
}

/// Without a sheet it is a stand-in.
std::shared_ptr<LoadedSheet> loaded(const std::string& name, std::optional<Sheet> sheet) {
  auto made = std::make_shared<LoadedSheet>();
  made->name = name;
  made->missing = !sheet;
  made->sheet = sheet ? std::move(*sheet) : patternOf(name);
  auto& frames = made->sheet.frames;
  // A sheet without frames becomes a single one that covers the whole picture, so index 0 exists.
  if (frames.empty()) frames = {{0, 0, made->sheet.picture.width, made->sheet.picture.height}};
  made->parts.reserve(frames.size());
  // Each part points back to its sheet, whose address stays the same because it lives on the heap
  // under the shared pointer.
  for (const auto& frame : frames) made->parts.push_back({made.get(), int(made->parts.size()), frame});
  return made;
}

std::shared_ptr<LoadedSheet> sheetOf(const std::string& name) {
  auto found = cache().find(name);
  // Entries are stored under the plain name, so another spelling is found on this second try
  // without loading again.
  if (found == cache().end()) found = cache().find(resources::plain(name));
  if (found != cache().end()) return found->second;
  const std::string plain = resources::plain(name);
  auto sheet = pictures::load(plain);
  if (!sheet)
    complain("there is no picture " + plain);
  else if (!isSound(*sheet))
    complain("the picture " + plain + " is broken"), sheet.reset();
  return cache()[plain] = loaded(plain, std::move(sheet));
}

Sprite frameOf(const std::shared_ptr<LoadedSheet>& sheet, size_t index) {
  // The pointer leads to one part but shares ownership of the whole sheet, so a single sprite
  // keeps all frames alive and counts in the sheet's `use_count`.
  return Sprite(std::shared_ptr<const Sprite::Part>(sheet, &sheet->parts.at(index)));
}

/// The PNG files under assets/art.
std::optional<Sheet> fromFile(const std::string& name) {
  const auto file = resources::file("art", name);
  if (!file || file->extension() != ".png") return {};
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> read(IMG_Load(file->c_str()), SDL_FreeSurface);
  // A file that cannot be read gives an empty sheet, not none, so that `sheetOf` reports it as
  // broken and not as absent.
  if (!read) return Sheet{};
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> plain(
      SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  Sheet sheet{Picture(plain->w, plain->h), {}};
  // Copied row by row, since a surface may pad its rows beyond width times 4 bytes.
  for (int y = 0; y < plain->h; y++)
    std::memcpy(&sheet.picture.at(0, y), static_cast<char*>(plain->pixels) + y * plain->pitch, size_t(plain->w) * 4);
  return sheet;
}

// Initialising this constant is what registers the source; its value does not matter.
const bool filesAreASource = [] { return pictures::addSource(fromFile), true; }();

}  // namespace

Sprite get(const std::string& name) { return frameOf(sheetOf(name), 0); }

Sprite get(const std::string& name, int index) {
  const auto sheet = sheetOf(name);
  if (sheet->missing) return frameOf(sheet, 0);
  if (index >= 0 && index < int(sheet->parts.size())) return frameOf(sheet, size_t(index));
  // Reported once per sheet, even if further wrong indices follow.
  if (!std::exchange(sheet->lacksFrames, true))
    complain(fmt::format("the picture {} has {} frames, and no frame {}", sheet->name, sheet->parts.size(), index));
  return {};
}

// Bypasses the cache, so each call makes a new sheet, and two results for one name do not compare
// equal.
Sprite standIn(const std::string& name) { return frameOf(loaded(name, {}), 0); }

std::vector<Sprite> all(const std::string& name) {
  const auto sheet = sheetOf(name);
  std::vector<Sprite> result;
  for (size_t i = 0; i < sheet->parts.size(); i++) result.push_back(frameOf(sheet, i));
  return result;
}

void freeUnused() {
  // A count of 1 is the cache's own reference. Erasing the sheet destroys its parts, which release
  // their atlas slots.
  std::erase_if(cache(), [](const auto& entry) { return entry.second.use_count() == 1; });
}

size_t kept() { return cache().size(); }

}  // namespace sprites
}  // namespace engine
