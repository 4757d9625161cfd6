/*
 * Arranges pictures in rows on one canvas and saves it as a PNG. entry() loads and measures each
 * picture, then writeContactSheet() goes through them twice: once to find their places, and once
 * to paint them with lay(), as the canvas height is known only after the last row. Names, entries
 * and places share one index.
 */
#include "core/art/ContactSheet.h"

#include <SDL_image.h>

#include "core/art/TextArt.h"
#include "engine/Log.h"

namespace art {
namespace {

using engine::Picture;
using engine::Pixel;

constexpr int Gap = 6, LabelHeight = 14;

void lay(Picture& on, const Picture& picture, engine::Sheet::Frame part, int x, int y, int zoom) {
  for (int row = 0; row < part.height * zoom; ++row)
    for (int column = 0; column < part.width * zoom; ++column) {
      if (!on.contains(x + column, y + row)) continue;
      // Whole-number division repeats each source pixel: at zoom 4, columns 0 to 3 all show source
      // column 0.
      const Pixel over = picture.at(part.x + column / zoom, part.y + row / zoom);
      Pixel& under = on.at(x + column, y + row);
      // With 100 below, 200 above and an alpha of 51 this gives (100 * 204 + 200 * 51) / 255 =
      // 120.
      const auto mix = [&](uint8_t a, uint8_t b) { return uint8_t((a * (255 - over.a) + b * over.a) / 255); };
      under = {mix(under.r, over.r), mix(under.g, over.g), mix(under.b, over.b), 255};
    }
}

Picture shrunk(const Picture& picture, int times) {
  // Columns and rows that don't fill a whole block are dropped: 100 pixels shrunk 3 times become
  // 33.
  Picture result(picture.width / times, picture.height / times);
  for (int y = 0; y < result.height; ++y)
    for (int x = 0; x < result.width; ++x) {
      int sum[4] = {};
      for (int i = 0; i < times * times; ++i) {
        const Pixel from = picture.at(x * times + i % times, y * times + i / times);
        // Colours count by their alpha, so that the hidden colour of clear pixels doesn't tint the
        // edges. One opaque pixel among eight clear ones keeps its colour and gets alpha 255 / 9 =
        // 28.
        for (const auto& [part, value] : {std::pair{0, from.r}, {1, from.g}, {2, from.b}}) sum[part] += value * from.a;
        sum[3] += from.a;
      }
      const auto part = [&](int i) { return uint8_t(sum[3] ? sum[i] / sum[3] : 0); };
      result.at(x, y) = {part(0), part(1), part(2), uint8_t(sum[3] / (times * times))};
    }
  return result;
}

struct Entry {
  std::string name;
  engine::Sheet sheet;
  int zoom, width, height;  // drawn
};

Entry entry(const std::string& name, const ContactSheet& how) {
  Entry result{name, engine::pictures::load(name).value_or(engine::Sheet{}), how.zoom, 0, LabelHeight};
  engine::Sheet& sheet = result.sheet;
  if (sheet.smooth) {
    result.zoom = 1;
    sheet.picture = shrunk(sheet.picture, how.shrink);
  }
  if (sheet.frames.empty() || !how.frames) sheet.frames = {{0, 0, sheet.picture.width, sheet.picture.height}};
  // Two frames of 16 by 20 at zoom 4 take 2 * (64 + 2) = 132 by 80 + 16 = 96 pixels with a label.
  for (const auto& frame : sheet.frames) {
    result.width += frame.width * result.zoom + 2;
    result.height = std::max(result.height, frame.height * result.zoom + (how.labels ? LabelHeight + 2 : 0));
  }
  if (how.labels) result.width = std::max(result.width, int(textWidth(name) * LabelHeight / 16) + 4);
  return result;
}

}  // namespace

bool writePng(const Picture& picture, const std::filesystem::path& file) {
  // The surface borrows the pixels instead of copying them, so the picture must outlive it.
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(picture.pixels.data()), picture.width, picture.height, 32,
                                         picture.width * 4, SDL_PIXELFORMAT_RGBA32);
  const bool written = surface && IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!written) engine::log::error("can't write {}: {}", file.string(), SDL_GetError());
  return written;
}

bool writeContactSheet(const std::vector<std::string>& names, const std::filesystem::path& file, ContactSheet how) {
  std::vector<Entry> entries;
  std::vector<std::pair<int, int>> places;
  int x = Gap, y = Gap, rowHeight = 0;
  for (const std::string& name : names) {
    entries.push_back(entry(name, how));
    const Entry& last = entries.back();
    // The first picture of a row stays even if it is too wide; lay() then cuts it off at the edge.
    if (x > Gap && x + last.width > how.width) {
      x = Gap;
      y += rowHeight + Gap;
      rowHeight = 0;
    }
    places.emplace_back(x, y);
    x += last.width + Gap;
    rowHeight = std::max(rowHeight, last.height);
  }

  Picture sheet(how.width, y + rowHeight + Gap, {0x6e, 0x86, 0x7c, 255});
  for (size_t i = 0; i < entries.size(); ++i) {
    auto [left, top] = places[i];
    for (const auto& frame : entries[i].sheet.frames) {
      lay(sheet, entries[i].sheet.picture, frame, left, top, entries[i].zoom);
      left += frame.width * entries[i].zoom + 2;
    }
    if (!how.labels) continue;
    const Picture label = drawWords(entries[i].name, LabelHeight, {255, 255, 255, 255});
    // The label sits at the foot of its entry: with a height of 96 it starts at row 80, just below
    // the tallest frame.
    lay(sheet, label, {0, 0, label.width, label.height}, places[i].first, top + entries[i].height - LabelHeight - 2, 1);
  }
  return writePng(sheet, file);
}

}  // namespace art
