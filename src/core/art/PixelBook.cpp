#include "core/art/PixelBook.h"

#include "core/art/EdgeTiles.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {

PixelBook::PixelBook(const std::string& text) {
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    try {
      std::istringstream in(line);
      const std::vector<std::string> words{std::istream_iterator<std::string>(in), {}};
      if (words.empty() || words[0] == "#") continue;
      if (words.size() == 1)
        row(words[0]);
      else
        command(words);
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("{}: {}", number, error.what()));
    }
  }
  finish();
}

const Drawing& PixelBook::drawing(const std::string& name) const {
  const auto found = byName.find(name);
  if (found == byName.end()) throw std::runtime_error("no drawing is called " + name);
  return found->second;
}

void PixelBook::row(const std::string& letters) {
  if (open.empty()) throw std::runtime_error("rows need a frame or part above them");
  for (const char letter : letters)
    if (!std::isupper(uint8_t(letter))) colorOf(letter);
  if (current.height && int(letters.size()) != current.width)
    throw std::runtime_error(fmt::format("the row has {} letters, not {}", letters.size(), current.width));
  current.width = int(letters.size());
  ++current.height;
  current.cells += letters;
}

void PixelBook::command(const std::vector<std::string>& words) {
  const std::string& what = words[0];
  if (what == "put") {
    Drawing top = drawing(words.at(1));
    for (size_t i = 4; i < words.size(); ++i) {
      if (words[i] == "mirror")
        top = top.mirrored();
      else if (words[i] == "turn")
        top = top.turned();
      else
        top = top.painted(words[i]);
    }
    const int x = std::stoi(words.at(2)), y = std::stoi(words.at(3));
    current.grow(x + top.width, y + top.height);
    return current.put(top, x, y);
  }
  finish();
  if (what == "use") {
    const auto file = engine::resources::file("art", words[1]);
    if (!file) throw std::runtime_error("no file is called " + words[1]);
    for (const auto& [name, drawing] : bookAt(*file).byName) byName.try_emplace(name, drawing);
  } else if (what == "frame" || what == "part") {
    open = words[1];
    isFrame = what == "frame";
  } else if (what == "tile") {
    tileWidth = std::stoi(words.at(1));
    tileHeight = std::stoi(words.at(2));
  } else if (what == "edges") {
    for (Drawing& tile : edgeTiles(drawing(words.at(2)), drawing(words.at(3)), drawing(words.at(4))))
      all.push_back({words[1], std::move(tile)});
  } else {
    throw std::runtime_error("unknown word " + what);
  }
}

void PixelBook::finish() {
  if (open.empty()) return;
  if (isFrame &&
      std::any_of(current.cells.begin(), current.cells.end(), [](char c) { return std::isupper(uint8_t(c)); }))
    throw std::runtime_error(open + " has capital letters that nothing paints");
  byName[open] = current;
  if (isFrame) {
    const int wide = tileWidth ? tileWidth : current.width, high = tileHeight ? tileHeight : current.height;
    for (int y = 0; y < current.height; y += high)
      for (int x = 0; x < current.width; x += wide) all.push_back({open, current.part(x, y, wide, high)});
  }
  open.clear();
  current = {};
}

const PixelBook& bookAt(const std::filesystem::path& file) {
  static const PixelBook faulty("frame fault\n0000000\n0ccccc0\n0cc0cc0\n0cc0cc0\n0ccccc0\n0cc0cc0\n0000000\n");
  static std::map<std::filesystem::path, PixelBook> books;
  if (const auto known = books.find(file); known != books.end()) return known->second;
  try {
    return books.try_emplace(file, engine::resources::read(file)).first->second;
  } catch (const std::exception& error) {
    engine::log::error("{}:{}", file.filename().string(), error.what());
    return books.emplace(file, faulty).first->second;
  }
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
  sheet.picture = engine::Picture(wide * std::min(count, Columns), high * ((count + Columns - 1) / Columns));
  for (int i = 0; i < count; ++i) {
    const Drawing& frame = frames[size_t(i)];
    const int left = i % Columns * wide, top = i / Columns * high;
    for (int y = 0; y < frame.height; ++y)
      for (int x = 0; x < frame.width; ++x) sheet.picture.at(left + x, top + y) = colorOf(frame.at(x, y));
    sheet.frames.push_back({left, top, frame.width, frame.height});
  }
  return sheet;
}

}  // namespace art
