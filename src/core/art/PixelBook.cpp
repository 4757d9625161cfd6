/*
 * Reads text files of pixel art into named drawings and packs frames into sheets. The constructor
 * hands each line that isn't blank or a remark to read, which adds to the drawing in current or
 * starts another; finish then stores it under the name in open and, for a frame, cuts it into all.
 * A drawing can be put only once it is finished. Books are cached, and one can take over the
 * drawings of another.
 */
#include "core/art/PixelBook.h"

#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {

PixelBook::PixelBook(const std::string& text, std::string file) : file(std::move(file)) {
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    std::istringstream in(line);
    const Words words{std::istream_iterator<std::string>(in), {}};
    if (words.empty() || words[0] == "#") continue;
    // Catching here, line by line, lets one bad line spoil a drawing without stopping the rest of
    // the file.
    try {
      read(words);
    } catch (const std::exception& error) {
      fault(number, error.what());
    }
  }
  // No further line closes the last drawing, so it is stored here.
  finish();
}

std::vector<Drawing> PixelBook::frames(const std::string& name) const {
  std::vector<Drawing> found;
  for (const Frame& frame : all)
    if (frame.name == name) found.push_back(frame.drawing);
  return found;
}

// For a name with several frames this is the last one finished, whole rather than cut into tiles.
const Drawing& PixelBook::drawing(std::string_view name) const {
  const auto found = byName.find(name);
  if (found == byName.end()) throw std::runtime_error(file + " has no drawing called " + std::string(name));
  return found->second;
}

void PixelBook::read(const Words& words) {
  const std::string& what = words[0];
  // A lone word is always a row of pixels, even if it spells a keyword.
  if (words.size() == 1) return row(what);
  if (what == "put") return put(words);
  if (what == "frame" || what == "part") return begin(words[1], what == "frame");
  // Closing the drawing before the tile size changes makes sure it is still cut by the old size.
  finish();
  if (what == "tile") {
    tileWidth = std::stoi(words.at(1));
    tileHeight = std::stoi(words.at(2));
  } else if (what == "use") {
    for (const auto& [name, drawing] : book(words[1]).byName) byName.try_emplace(name, drawing);
  } else {
    throw std::runtime_error("unknown word " + what);
  }
}

void PixelBook::row(const std::string& letters) {
  if (open.empty()) throw std::runtime_error("rows need a frame or part above them");
  // Only parts may hold capitals, since they can be painted when they are put. The checks come
  // before any change, so a bad row adds nothing.
  for (const char letter : letters)
    if (isFrame || !std::isupper(uint8_t(letter))) colorOf(letter);
  if (current.height && int(letters.size()) != current.width)
    throw std::runtime_error(fmt::format("the row has {} letters, not {}", letters.size(), current.width));
  current.width = int(letters.size());
  ++current.height;
  current.cells += letters;
}

void PixelBook::put(const Words& words) {
  // This is a copy, so the changes leave the stored drawing alone. They apply in the order
  // written: "quarter 32x16" turns first and then stretches to 32 by 16.
  Drawing top = drawing(words[1]);
  const int x = std::stoi(words.at(2)), y = std::stoi(words.at(3));
  for (size_t i = 4; i < words.size(); ++i) {
    // A size has an 'x' and no '=', which tells it from a paint that mentions the letter x. In
    // "80x48" the first stoi stops at the 'x' and gives 80.
    if (words[i] == "mirror")
      top = top.mirrored();
    else if (words[i] == "turn")
      top = top.turned();
    else if (words[i] == "quarter")
      top = top.quartered();
    else if (const size_t by = words[i].find('x'); by != std::string::npos && words[i].find('=') == std::string::npos)
      top = top.resized(std::stoi(words[i]), std::stoi(words[i].substr(by + 1)));
    else
      top = top.painted(words[i]);
  }
  // Throws if a placeholder is left unpainted in a frame, before anything is laid down.
  if (isFrame) std::for_each(top.cells.begin(), top.cells.end(), colorOf);
  current.grow(x + top.width, y + top.height);
  current.put(top, x, y);
}

void PixelBook::begin(const std::string& name, bool frame) {
  finish();
  open = name;
  isFrame = frame;
}

void PixelBook::finish() {
  // Nothing is open before the first drawing or after a finish, so extra calls do no harm.
  if (open.empty()) return;
  if (isFaulty) current = faultSign();
  byName[open] = current;
  if (isFrame) {
    // Without a tile size the frame stays whole. With 16 by 16, a frame of 48 by 32 gives six
    // entries, row by row from the top left; a remainder at the right or bottom is filled up with
    // clear pixels.
    const int wide = tileWidth ? tileWidth : current.width, high = tileHeight ? tileHeight : current.height;
    for (int y = 0; y < current.height; y += high)
      for (int x = 0; x < current.width; x += wide) all.push_back({open, current.part(x, y, wide, high)});
  }
  open.clear();
  current = {};
  isFaulty = false;
}

void PixelBook::fault(int line, const std::string& why) {
  engine::log::error("{}.txt:{}: {}", file, line, why);
  isFaulty = true;
}

const PixelBook& book(std::string_view name) {
  static std::map<std::string, PixelBook, std::less<>> books;
  // Entries are never removed and map nodes don't move, so returned references stay valid while
  // other books are added.
  if (const auto known = books.find(name); known != books.end()) return known->second;
  const auto file = engine::resources::file("art", name);
  if (!file) throw std::runtime_error("no file is called " + std::string(name));
  return books.try_emplace(std::string(name), engine::resources::read(*file), std::string(name)).first->second;
}

const Drawing& faultSign() {
  static const Drawing sign = [] {
    Drawing drawing(16, 16, '0');
    for (int y = 1; y < 15; ++y)
      for (int x = 1; x < 15; ++x) drawing.at(x, y) = x == y || x == 15 - y ? '7' : (x / 2 + y / 2) % 2 ? 's' : 'r';
    return drawing;
  }();
  return sign;
}

engine::Sheet sheetOf(const std::vector<Drawing>& frames, float pixelsPerUnit) {
  constexpr int Columns = 16;
  engine::Sheet sheet;
  sheet.pixelsPerUnit = pixelsPerUnit;
  int wide = 0, high = 0;
  for (const Drawing& frame : frames) {
    wide = std::max(wide, frame.width);
    high = std::max(high, frame.height);
  }
  const int count = int(frames.size());
  // Cells are as large as the widest and highest frame. Twenty frames of 16 by 16 need 256 by 32
  // pixels, and the seventeenth starts at 0, 16.
  sheet.picture = engine::Picture(wide * std::min(count, Columns), high * ((count + Columns - 1) / Columns));
  for (int i = 0; i < count; ++i) {
    const Drawing& frame = frames[size_t(i)];
    const int left = i % Columns * wide, top = i / Columns * high;
    for (int y = 0; y < frame.height; ++y) {
      engine::Pixel* out = &sheet.picture.at(left, top + y);
      for (int x = 0; x < frame.width; ++x) *out++ = colorOf(frame.at(x, y));
    }
    sheet.frames.push_back({left, top, frame.width, frame.height});
  }
  return sheet;
}

}  // namespace art
