#include "core/art/TextArt.h"

#include <SDL_ttf.h>
#include <utf8proc.h>

#include "core/look/Palette.h"
#include "engine/Log.h"

namespace art {
namespace {

constexpr int Em = 16;    // the size that text art is written in
constexpr int Scale = 3;  // pixels drawn for each of its pixels

struct Glyph {
  int width = 0, height = 0, x = 0, y = 0;  // place of the bitmap, from the top left of its line
  float advance = 0;
  std::vector<uint8_t> cover;
};

/// The font in one size, with every glyph kept once drawn.
class Font {
public:
  explicit Font(int size) : bold(size >= 2 * Em) {
    if (!TTF_WasInit()) TTF_Init();
    for (const char* path : {"/usr/share/fonts/truetype/monapo/monapo.ttf", "/usr/local/share/fonts/monapo.ttf"})
      if (!font && std::filesystem::exists(path)) font = TTF_OpenFont(path, size);
    if (!font) engine::log::error("the font Monapo is missing: install fonts-monapo");
  }

  const Glyph& glyph(int32_t letter) {
    const auto known = glyphs.find(letter);
    if (known != glyphs.end()) return known->second;
    // The font shows a yen sign for the backslash, but outlines need a slash that leans the other way.
    Glyph drawn = letter == '\\' ? mirrored(glyph('/')) : draw(uint32_t(letter));
    return glyphs.emplace(letter, std::move(drawn)).first->second;
  }

private:
  static Glyph mirrored(Glyph glyph) {
    for (int y = 0; y < glyph.height; ++y)
      std::reverse(glyph.cover.begin() + y * glyph.width, glyph.cover.begin() + (y + 1) * glyph.width);
    glyph.x = int(glyph.advance) - glyph.x - glyph.width;
    return glyph;
  }

  Glyph draw(uint32_t letter) const {
    Glyph result;
    int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
    if (!font || TTF_GlyphMetrics32(font, letter, &left, &right, &bottom, &top, &advance) != 0) return result;
    result.advance = float(advance);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
    if (!surface) return result;
    result.width = surface->w;
    result.height = surface->h;
    result.x = std::min(left, 0);
    result.cover.resize(size_t(surface->w) * size_t(surface->h));
    for (int y = 0; y < surface->h; ++y)
      for (int x = 0; x < surface->w; ++x)
        result.cover[size_t(y * surface->w + x)] = uint8_t(
            reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch)[x] >>
            24);
    SDL_FreeSurface(surface);
    if (bold) thicken(result);
    return result;
  }

  static void thicken(Glyph& glyph) {
    const std::vector<uint8_t> thin = glyph.cover;
    for (int y = 0; y < glyph.height; ++y)
      for (int x = 0; x < glyph.width; ++x) {
        uint8_t& cover = glyph.cover[size_t(y * glyph.width + x)];
        for (int row = std::max(0, y - 1); row <= std::min(glyph.height - 1, y + 1); ++row)
          for (int column = std::max(0, x - 1); column <= std::min(glyph.width - 1, x + 1); ++column)
            cover = std::max(cover, thin[size_t(row * glyph.width + column)]);
      }
  }

  bool bold;
  TTF_Font* font = nullptr;
  std::unordered_map<int32_t, Glyph> glyphs;
};

Font& font(int size) {
  static auto& fonts = *new std::map<int, Font>;  // outlives the font library
  return fonts.try_emplace(size, size).first->second;
}

template <class F>
void eachLetter(std::string_view text, F&& use) {
  for (size_t at = 0; at < text.size();) {
    utf8proc_int32_t letter = 0;
    const auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at,
                                         utf8proc_ssize_t(text.size() - at), &letter);
    if (length < 1) {
      ++at;
      continue;
    }
    at += size_t(length);
    use(letter);
  }
}

/// A grey picture: how much ink, or how much body, lies on each pixel.
struct Mask {
  int width, height;
  std::vector<uint8_t> cover;
  Mask(int width, int height) : width(width), height(height), cover(size_t(width) * size_t(height)) {}
  uint8_t& at(int x, int y) { return cover[size_t(y) * size_t(width) + size_t(x)]; }
  uint8_t at(int x, int y) const { return cover[size_t(y) * size_t(width) + size_t(x)]; }

  /// The run's place is in pixels of the 16-pixel font, from (left, top) on.
  void write(const Run& run, int size, float left, float top) {
    Font& letters = font(size);
    const float scale = float(size) / Em;
    const int y = int(std::lround((run.y - top) * scale));
    float x = (run.x - left) * scale;
    if (run.over) clear(int(x), y, int(textWidth(run.text) * scale), size);
    if (run.mirrored) x += textWidth(run.text) * scale;
    eachLetter(run.text, [&](int32_t letter) {
      const Glyph& glyph = letters.glyph(letter);
      if (run.mirrored) x -= glyph.advance;
      const int from =
          int(std::lround(run.mirrored ? x + glyph.advance - float(glyph.x + glyph.width) : x + float(glyph.x)));
      for (int row = std::max(0, -y); row < glyph.height && y + row < height; ++row)
        for (int column = std::max(0, -from); column < glyph.width && from + column < width; ++column) {
          const int glyphColumn = run.mirrored ? glyph.width - 1 - column : column;
          uint8_t& under = at(from + column, y + row);
          under = std::max(under, glyph.cover[size_t(row * glyph.width + glyphColumn)]);
        }
      if (!run.mirrored) x += glyph.advance;
    });
  }

  /// By one pixel, to the left and upwards.
  void broaden() {
    for (const size_t step : {size_t(1), size_t(width)})
      for (size_t i = 0; i + step < cover.size(); ++i) cover[i] = std::max(cover[i], cover[i + step]);
  }

  void clear(int x, int y, int wide, int high) {
    for (int row = std::max(0, y); row < std::min(height, y + high); ++row)
      for (int column = std::max(0, x); column < std::min(width, x + wide); ++column) at(column, row) = 0;
  }
};

constexpr int Cell = 6;     // pixels of the ink for each cell of the body
constexpr int Margin = 12;  // around the ink, in pixels of the 16-pixel font
constexpr int Gap = 2 * 3;  // thirds of a cell around the ink that count as line

struct Grid {
  int width, height;
  std::vector<int> cells;
  Grid(int width, int height, int fill) : width(width), height(height), cells(size_t(width * height), fill) {}
  int& at(int x, int y) { return cells[size_t(y * width + x)]; }
  int at(int x, int y) const { return cells[size_t(y * width + x)]; }
  int near(int x, int y) const { return at(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1)); }
};

/// Turns zeros into distances to the nearest zero, in thirds of a cell.
void spread(Grid& grid) {
  const int width = grid.width, height = grid.height;
  const auto lower = [](int& value, int other) { value = std::min(value, other); };
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      int& here = grid.at(x, y);
      if (x) lower(here, grid.at(x - 1, y) + 3);
      if (!y) continue;
      lower(here, grid.at(x, y - 1) + 3);
      if (x) lower(here, grid.at(x - 1, y - 1) + 4);
      if (x + 1 < width) lower(here, grid.at(x + 1, y - 1) + 4);
    }
  for (int y = height - 1; y >= 0; --y)
    for (int x = width - 1; x >= 0; --x) {
      int& here = grid.at(x, y);
      if (x + 1 < width) lower(here, grid.at(x + 1, y) + 3);
      if (y + 1 == height) continue;
      lower(here, grid.at(x, y + 1) + 3);
      if (x) lower(here, grid.at(x - 1, y + 1) + 4);
      if (x + 1 < width) lower(here, grid.at(x + 1, y + 1) + 4);
    }
}

/// Counts for each cell from how many of eight sides a line shields it; a side straight on counts 10.
Grid shelter(const Grid& toInk) {
  const int width = toInk.width, height = toInk.height;
  Grid sides(width, height, 0);
  const auto walk = [&](int x, int y, int dx, int dy) {
    const int weight = dx && dy ? 1 : 10;
    for (bool met = false; x >= 0 && y >= 0 && x < width && y < height; x += dx, y += dy) {
      met = met || toInk.at(x, y) <= Gap;
      if (met) sides.at(x, y) += weight;
    }
  };
  for (int y = 0; y < height; ++y)
    for (int dy = -1; dy <= 1; ++dy) {
      walk(0, y, 1, dy);
      walk(width - 1, y, -1, dy);
    }
  for (int x = 0; x < width; ++x)
    for (int dx = -1; dx <= 1; ++dx) {
      if (dx == 0 || x != (dx > 0 ? 0 : width - 1)) {
        walk(x, 0, dx, 1);
        walk(x, height - 1, dx, -1);
      }
    }
  return sides;
}

/// Sums over a square around each cell.
Grid blur(const Grid& from, int reach) {
  const int width = from.width, height = from.height;
  Grid across(width, height, 0), result(width, height, 0);
  for (int y = 0; y < height; ++y)
    for (int x = 0, sum = 0; x < width + reach; ++x) {
      if (x < width) sum += from.at(x, y);
      if (x > 2 * reach) sum -= from.at(x - 2 * reach - 1, y);
      if (x >= reach) across.at(x - reach, y) = sum;
    }
  for (int x = 0; x < width; ++x)
    for (int y = 0, sum = 0; y < height + reach; ++y) {
      if (y < height) sum += across.at(x, y);
      if (y > 2 * reach) sum -= across.at(x, y - 2 * reach - 1);
      if (y >= reach) result.at(x, y - reach) = sum;
    }
  return result;
}

/// Zero on every line and on what it encloses: an open spot between two figures belongs to neither.
Grid joinedTo(const Grid& toInk, const Grid& inside) {
  Grid body(toInk.width, toInk.height, 1 << 20);
  std::vector<std::pair<int, int>> next;
  const auto take = [&](int x, int y) {
    if (body.at(x, y)) next.emplace_back(x, y);
    body.at(x, y) = 0;
  };
  for (int y = 0; y < body.height; ++y)
    for (int x = 0; x < body.width; ++x)
      if (toInk.at(x, y) == 0) take(x, y);
  while (!next.empty()) {
    const auto [x, y] = next.back();
    next.pop_back();
    for (const auto& [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
      if (x + dx >= 0 && y + dy >= 0 && x + dx < body.width && y + dy < body.height && inside.at(x + dx, y + dy))
        take(x + dx, y + dy);
  }
  return body;
}

/// Narrow gaps become part of the rim.
void bridge(Grid& body) {
  constexpr int Reach = 3 * 4, White = 5;  // in thirds of a cell
  Grid toOpen(body.width, body.height, 1 << 20);
  for (size_t i = 0; i < body.cells.size(); ++i)
    if (body.cells[i] > Reach) toOpen.cells[i] = 0;
  spread(toOpen);
  for (size_t i = 0; i < body.cells.size(); ++i)
    if (toOpen.cells[i] > Reach - White) body.cells[i] = std::min(body.cells[i], White);
}

/// Distance of each cell from the body that the lines enclose, smoothed, in 75ths of a cell. Text art has gaps
/// everywhere, so what counts is being shielded from all sides.
Grid bodyOf(const Mask& ink) {
  Grid toInk(ink.width / Cell, ink.height / Cell, 1 << 20);
  for (int y = 0; y < ink.height; ++y)
    for (int x = 0; x < ink.width; ++x)
      if (ink.at(x, y) > 100) toInk.at(x / Cell, y / Cell) = 0;
  spread(toInk);
  Grid inside = shelter(toInk);
  for (int& sides : inside.cells) sides = sides >= 43;
  constexpr int Reach = 2, Area = (2 * Reach + 1) * (2 * Reach + 1);
  inside = blur(inside, Reach);
  for (int& sheltered : inside.cells) sheltered = sheltered * 2 > Area;
  Grid body = joinedTo(toInk, inside);
  spread(body);
  bridge(body);
  Grid smooth = blur(body, 2);
  for (int y = 0; y < smooth.height; ++y)
    for (int x = 0; x < smooth.width; ++x)
      if (std::min({x, y, smooth.width - 1 - x, smooth.height - 1 - y}) < 2) smooth.at(x, y) = 1000;
  return smooth;
}

constexpr int Rim = 150;  // where the figure ends, as `bodyOf` counts
constexpr int Shade = 5;  // cells to the lower right that a shaded edge lies away

engine::Pixel pixel(engine::Color color) {
  const auto part = [](float value) { return uint8_t(std::lround(value * 255)); };
  return {part(color.r), part(color.g), part(color.b), part(color.a)};
}

/// The colour under the lines, by distance from the body: paper, then a white rim, then nothing.
const std::vector<engine::Pixel>& grounds() {
  static const std::vector<engine::Pixel> table = [] {
    std::vector<engine::Pixel> colors;
    for (int away = 0; away <= Rim; ++away) {
      colors.push_back(pixel(away < Rim / 2 ? palette::paper : palette::white));
      colors.back().a = uint8_t(std::min((Rim - away) * 12, 255));
    }
    return colors;
  }();
  return table;
}

/// Bytes of the spaces that a line begins with.
size_t indentOf(std::string_view line) {
  size_t indent = 0;
  for (bool more = true; more;) {
    more = false;
    for (const std::string_view space : {" ", "\u3000", "\u2009"})
      if (line.substr(indent).starts_with(space)) {
        indent += space.size();
        more = true;
      }
  }
  return indent;
}

}  // namespace

float textWidth(std::string_view text) {
  float width = 0;
  eachLetter(text, [&](int32_t letter) { width += font(Em).glyph(letter).advance; });
  return width;
}

std::vector<std::string> lettersOf(const std::string& text) {
  std::vector<std::string> letters;
  for (const char c : text) {
    if ((c & 0xc0) != 0x80) letters.emplace_back();
    if (!letters.empty()) letters.back() += c;
  }
  return letters;
}

std::vector<Run> runsOf(std::string_view text) {
  std::vector<Run> result;
  for (float y = 0; !text.empty(); y += Em) {
    const size_t end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    const size_t indent = indentOf(line);
    if (indent < line.size())
      result.push_back({textWidth(line.substr(0, indent)), y, std::string(line.substr(indent))});
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return result;
}

engine::Sheet drawFigure(const std::vector<Run>& runs) {
  float left = 1e9f, top = 1e9f, right = 0, bottom = 0;
  for (const Run& run : runs) {
    const size_t first = run.text.find_first_not_of(" ");
    if (first == std::string::npos) continue;
    left = std::min(left, run.x);
    top = std::min(top, run.y);
    right = std::max(right, run.x + textWidth(run.text));
    bottom = std::max(bottom, run.y + Em);
  }
  if (right <= left) return {};
  left -= Margin;
  top -= Margin;
  const auto cells = [](float size) { return int(std::ceil((size + Margin) * Scale / Cell)) * Cell; };
  Mask ink(cells(right - left), cells(bottom - top));
  for (const Run& run : runs) ink.write(run, Em * Scale, left, top);
  // Every figure is shown in a box of the same size, so a large one needs a broader pen.
  constexpr int Large = 17 * Em * Scale;
  if (std::max(ink.width, ink.height) > Large) ink.broaden();

  const Grid body = bodyOf(ink);
  engine::Sheet sheet;
  sheet.smooth = true;
  sheet.picture = engine::Picture(ink.width, ink.height);
  const std::vector<engine::Pixel>& ground = grounds();
  const engine::Pixel line = pixel(palette::ink), shade = pixel(palette::cloud);
  const auto mix = [](engine::Pixel under, engine::Pixel over, int cover) {
    const auto part = [cover](int a, int b) { return uint8_t(a + (b - a) * cover / 255); };
    return engine::Pixel{part(under.r, over.r), part(under.g, over.g), part(under.b, over.b),
                         uint8_t(std::max<int>(under.a, cover))};
  };
  const uint8_t* cover = ink.cover.data();
  engine::Pixel* out = sheet.picture.pixels.data();
  for (int y = 0; y < ink.height; ++y) {
    // Distances are read between the centres of four cells.
    const int row = (y + Cell / 2) / Cell, fy = (y + Cell / 2) % Cell;
    const auto distance = [&](int x, int down = 0) {
      return body.near(x, row + down - 1) * (Cell - fy) + body.near(x, row + down) * fy;
    };
    for (int x = 0; x < ink.width;) {
      const int column = (x + Cell / 2) / Cell, left = distance(column - 1), right = distance(column);
      const int shadeLeft = distance(column - 1 + Shade, Shade), shadeRight = distance(column + Shade, Shade);
      for (int fx = (x + Cell / 2) % Cell; fx < Cell && x < ink.width; ++fx, ++x, ++cover, ++out) {
        const int away = (left * (Cell - fx) + right * fx) / (Cell * Cell);
        *out = ground[size_t(std::min(away, Rim))];
        const int beyond = (shadeLeft * (Cell - fx) + shadeRight * fx) / (Cell * Cell);
        if (away < Rim / 2 && beyond > 0) *out = mix(*out, shade, std::min(beyond, 2 * Rim) * 200 / (2 * Rim));
        if (*cover) *out = mix(*out, line, *cover);
      }
    }
  }
  return sheet;
}

engine::Picture drawWords(std::string_view text, int pixelHeight, engine::Pixel color) {
  const float width = textWidth(text) * float(pixelHeight) / Em;
  Mask ink(int(std::ceil(width)) + 2, pixelHeight + 2);
  ink.write({0, 0, std::string(text)}, pixelHeight, -1, -1);
  engine::Picture picture(ink.width, ink.height);
  for (size_t i = 0; i < picture.pixels.size(); ++i)
    picture.pixels[i] = {color.r, color.g, color.b, uint8_t(ink.cover[i] * color.a / 255)};
  return picture;
}

}  // namespace art
