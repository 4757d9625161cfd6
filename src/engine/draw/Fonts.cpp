/*
 * Chooses a face for a character and draws its glyph into the atlas, once for as long as it is
 * kept. shape() answers which face has the character and how wide it is, in parts of the font's
 * size, and remembers that for good; raster() turns such a shape into pixels for one size and
 * outline. Rasters count towards `kept`, are marked with the frame of their last use, and go in
 * freeUnused(), after which references to them no longer hold.
 */
#include "engine/draw/Fonts.h"

#include <SDL_ttf.h>

#include <memory>
#include <unordered_map>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "engine/draw/Emoji.h"

namespace engine::fonts {
namespace {

constexpr int measured = 1000;      // pixels at which advances are read
constexpr float emojiWidth = 1.2f;  // in parts of the font's size; they have a margin

// Texts of other players can have thousands of different characters, in any size.
constexpr size_t muchMemory = 8 << 20;  // in pixels: two textures of the atlas
// Above this, raster() draws nothing new until freeUnused() has made room.
constexpr size_t mostMemory = 4 * muchMemory;
size_t kept = 0;

// Remembers the settings last given to the font, so that open() changes only what differs.
struct Face {
  const char* file;
  TTF_Font* font = nullptr;
  bool tried = false;
  int pixels = 0, outline = 0;
  bool thick = false;
};

// The values index `faces`, so both keep one order; None ends a chain.
enum : uint8_t { None, Medium, Bold, Gothic, Art, Emoji, Symbols, Count };
Face faces[Count] = {
    {""},
    {"/usr/share/fonts/opentype/mplus/Mplus1-Medium.otf"},
    {"/usr/share/fonts/opentype/mplus/Mplus1-Bold.otf"},
    {"/usr/share/fonts/truetype/vlgothic/VL-PGothic-Regular.ttf"},
    {"/usr/share/fonts/truetype/monapo/monapo.ttf"},
    {"/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"},
};
constexpr uint8_t chains[3][6] = {{Medium, Gothic, Art, Emoji, Symbols, None},
                                  {Bold, Gothic, Art, Emoji, Symbols, None},
                                  {Art, Gothic, Medium, Emoji, Symbols, None}};

/// The face at a size; nothing when its file is missing.
TTF_Font* open(uint8_t index, int pixels, int outline = 0, bool thick = false) {
  Face& face = faces[index];
  if (!face.tried) {
    // Set before the attempt, so a missing file is logged once and not tried again.
    face.tried = true;
    if (!TTF_WasInit()) TTF_Init();
    face.font = TTF_OpenFont(face.file, pixels);
    if (face.font)
      TTF_SetFontHinting(face.font, TTF_HINTING_LIGHT);
    else
      log::error("the font {} is missing or broken", face.file);
    face.pixels = pixels;
  }
  if (!face.font) return nullptr;
  // All callers share one font object per face: the settings hold only until the next open() of
  // that face, so a glyph is measured and drawn right after it.
  if (face.pixels != pixels) TTF_SetFontSize(face.font, face.pixels = pixels);
  if (face.outline != outline) TTF_SetFontOutline(face.font, face.outline = outline);
  if (face.thick != thick) TTF_SetFontStyle(face.font, (face.thick = thick) ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
  return face.font;
}

bool has(uint8_t face, char32_t c) {
  TTF_Font* font = open(face, measured);
  return font && TTF_GlyphIsProvided32(font, c);
}

float advanceOf(uint8_t face, char32_t c) {
  int advance = 0;
  TTF_GlyphMetrics32(open(face, measured), c, nullptr, nullptr, nullptr, nullptr, &advance);
  return float(advance) / measured;
}

Shape find(Font font, char32_t c) {
  // The Latin faces have these on the baseline; Japanese wants them in the middle.
  if (font != Font::Art && (c == U'…' || c == U'‥') && has(Gothic, c))
    return {Gothic, false, c, advanceOf(Gothic, c), 0};
  // The text fonts have a few of these, in black and white.
  constexpr char32_t firstPictograph = 0x1f300;
  if (c >= firstPictograph && has(Emoji, c)) return {Emoji, false, c, emojiWidth, 0};
  const auto& chain = chains[int(font)];
  for (int i = 0; chain[i] != None; i++) {
    if (chain[i] == Emoji && has(Emoji, c)) return {Emoji, false, c, emojiWidth, 0};
    // Only the first face of the bold chain is bold; those after it are thickened.
    if (has(chain[i], c)) return {chain[i], font == Font::Bold && i > 0, c, advanceOf(chain[i], c), 0};
    const bool wide = c > 0xff00 && c < 0xff5f;
    // A full-width form that the face lacks is drawn from its plain one: U+FF21 becomes U+0041,
    // and an advance of 0.6 leaves 0.2 on both sides of a full width of 1.
    if (wide && has(chain[i], c - 0xfee0)) {
      const float advance = advanceOf(chain[i], c - 0xfee0);
      return {chain[i], false, c - 0xfee0, 1, (1 - advance) / 2};
    }
  }
  return {None, false, c, 1, 0};
}

struct CachedGlyph {
  Raster raster;
  long used = 0;
};
std::unordered_map<uint64_t, CachedGlyph>& rasters() {
  static auto& all = *new std::unordered_map<uint64_t, CachedGlyph>;
  return all;
}

/// The glyph for a character that no font has.
Raster box(int pixels) {
  // For 20 pixels this is 14 by 16; at least 3, so that the frame keeps a hole.
  const int width = std::max(pixels * 7 / 10, 3), height = std::max(pixels * 8 / 10, 3);
  Picture picture(width, height);
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++)
      if (x == 0 || y == 0 || x == width - 1 || y == height - 1) picture.at(x, y) = {255, 255, 255, 255};
  return {atlas::add(picture.pixels.data(), width, height, width, atlas::Edge::Clear), pixels / 10, height};
}

/// The font has each emoji in one large size.
Raster drawEmoji(char32_t character, int pixels) {
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> large(
      TTF_RenderGlyph32_Blended(open(Emoji, pixels), character, {255, 255, 255, 255}), SDL_FreeSurface);
  if (!large) return {};
  const int width = std::max(int(float(pixels) * emojiWidth), 1);
  Picture small(width, std::max(width * large->h / large->w, 1));
  for (int y = 0; y < small.height; y++)
    for (int x = 0; x < small.width; x++) {
      // Each small pixel averages the large ones it covers: from 136 to 24 wide, pixel 1 takes the
      // columns 5 to 10. When enlarging, the range could be empty without the lower limit of one
      // pixel.
      const int left = x * large->w / small.width, top = y * large->h / small.height;
      const int right = std::max((x + 1) * large->w / small.width, left + 1);
      const int bottom = std::max((y + 1) * large->h / small.height, top + 1);
      uint32_t r = 0, g = 0, b = 0, a = 0;
      for (int v = top; v < bottom; v++) {
        const auto* row = reinterpret_cast<const uint32_t*>(static_cast<char*>(large->pixels) + v * large->pitch);
        for (int u = left; u < right; u++) {
          const uint32_t alpha = row[u] >> 24;
          // Colours are weighted by alpha, or clear pixels would darken the edge: an opaque red
          // beside a clear one gives full red with alpha 127.
          r += (row[u] >> 16 & 255) * alpha, g += (row[u] >> 8 & 255) * alpha, b += (row[u] & 255) * alpha, a += alpha;
        }
      }
      const auto area = uint32_t((right - left) * (bottom - top));
      if (a > 0) small.at(x, y) = {uint8_t(r / a), uint8_t(g / a), uint8_t(b / a), uint8_t(a / area)};
    }
  constexpr float middle = 0.37f;  // of a Japanese letter, over the baseline
  return {atlas::add(small.pixels.data(), small.width, small.height, small.width, atlas::Edge::Clear), 0,
          int(float(pixels) * middle) + small.height / 2};
}

Raster draw(const Shape& shape, int pixels, int outline) {
  if (shape.face == None) return box(pixels);
  if (isEmoji(shape)) return outline > 0 ? Raster() : drawEmoji(shape.character, pixels);
  TTF_Font* font = open(shape.face, pixels, outline, shape.thickened);
  int minX = 0, maxY = 0;
  TTF_GlyphMetrics32(font, shape.character, &minX, nullptr, nullptr, &maxY, nullptr);
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(
      TTF_RenderGlyph32_Blended(font, shape.character, {255, 255, 255, 255}), SDL_FreeSurface);
  if (!drawn) return {};
  // Only the part that is not empty goes into the atlas.
  Picture picture(drawn->w, drawn->h, {255, 255, 255, 0});
  // Starts inside out, so the first visible pixel sets all four; `right` stays -1 for a blank such
  // as a space, which gives an empty raster.
  int left = drawn->w, right = -1, top = drawn->h, bottom = -1;
  for (int y = 0; y < drawn->h; y++) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<char*>(drawn->pixels) + y * drawn->pitch);
    for (int x = 0; x < drawn->w; x++) {
      const auto alpha = uint8_t(row[x] >> 24);
      if (!alpha) continue;
      picture.at(x, y).a = alpha;
      left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = y;
    }
  }
  if (right < 0) return {};
  const int ascent = TTF_FontAscent(font);
  // A glyph that reaches left of the pen moves the pen into the surface: a minX of -2 puts it at
  // column 2 without an outline.
  const int penX = std::max(-minX, 0) + outline, penY = std::max(ascent, maxY) - outline;
  // The picture's full width is the stride, as only a part of it is taken.
  return {atlas::add(&picture.at(left, top), right - left + 1, bottom - top + 1, picture.width, atlas::Edge::Clear),
          left - penX, penY - top};
}

}  // namespace

bool isEmoji(const Shape& shape) { return shape.face == Emoji; }

const Shape& shape(Font font, char32_t c) {
  static auto& known = *new std::unordered_map<uint64_t, Shape>;
  const auto [found, isNew] = known.try_emplace(uint64_t(font) << 32 | c);
  if (isNew) found->second = find(font, c);
  return found->second;
}

static size_t pixelsOf(const Raster& raster) { return size_t(raster.slot.width) * size_t(raster.slot.height); }

const Raster& raster(const Shape& shape, int pixels, int outline) {
  static const Raster nothing;
  // Each part has its own bits: a code point fits into 21, the face gets 8, and the size 16, so it
  // has to stay below 65536.
  const uint64_t key = uint64_t(shape.character) | uint64_t(shape.face) << 21 | uint64_t(shape.thickened) << 29 |
                       uint64_t(pixels) << 30 | uint64_t(outline) << 46;
  auto found = rasters().find(key);
  if (found == rasters().end()) {
    // Not stored, so the glyph is tried again with the next call.
    if (kept > mostMemory) return nothing;
    found = rasters().emplace(key, CachedGlyph{draw(shape, pixels, outline), 0}).first;
    kept += pixelsOf(found->second.raster);
  }
  found->second.used = Time::frame();
  return found->second.raster;
}

void freeUnused() {
  static long changes = 0;
  // Both are worked out every time, so a scene change is noted even when memory is short.
  const bool isMuch = kept > muchMemory, sceneChanged = std::exchange(changes, Scenes::changes()) != Scenes::changes();
  if (!isMuch && !sceneChanged) return;
  // At frame 1000, a glyph used at 999 stays and one at 998 goes; after a scene change alone, the
  // limit is 700.
  const long recent = isMuch ? 1 : 300;  // frames
  std::erase_if(rasters(), [&](const auto& entry) {
    const CachedGlyph& glyph = entry.second;
    if (glyph.used + recent >= Time::frame()) return false;
    kept -= pixelsOf(glyph.raster);
    atlas::release(glyph.raster.slot);
    return true;
  });
}

}  // namespace engine::fonts
