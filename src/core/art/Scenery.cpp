#include "core/art/Scenery.h"

#include "core/art/NameSeededRandom.h"
#include "core/art/PixelBook.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {
namespace {

constexpr int Width = 180, Height = 320;

using Words = std::vector<std::string>;
using Scenes = std::map<std::string, std::vector<Words>>;

const Scenes& scenes() {
  static const Scenes read = [] {
    Scenes result;
    const auto file = engine::resources::file("art", "scenery");
    std::istringstream lines(file ? engine::resources::read(*file) : "");
    std::string scene;
    for (std::string line; std::getline(lines, line);) {
      std::istringstream in(line);
      const Words words{std::istream_iterator<std::string>(in), {}};
      if (words.empty() || words[0] == "#") continue;
      if (words[0] == "scene" && words.size() == 2)
        result[scene = words[1]];
      else
        result[scene].push_back(words);
    }
    return result;
  }();
  return read;
}

/// A line of gentle hills: heights from 0 to 1, the same for the same seed.
class Hills {
public:
  Hills(const std::string& seed, float step) : random(seed), step(step) {
    for (float& point : points) point = float(random.below(1000)) / 1000;
  }
  float at(float x) const {
    float sum = 0, weight = 0;
    for (float part = 1, scale = 1; part > 0.2f; part /= 2.2f, scale *= 2.3f) {
      sum += part * smooth(x * scale / step);
      weight += part;
    }
    return sum / weight;
  }

private:
  float smooth(float x) const {
    const int left = int(std::floor(x));
    const float t = x - float(left), eased = t * t * (3 - 2 * t);
    return points[size_t(left & 63)] * (1 - eased) + points[size_t((left + 1) & 63)] * eased;
  }

  NameSeededRandom random;
  float step;
  std::array<float, 64> points{};
};

class Painter {
public:
  Drawing canvas{Width, Height, '0'};

  void paint(const Words& words) {
    step = &words;
    const std::string& what = words[0];
    if (what == "sky")
      sky();
    else if (what == "disc")
      disc(number(1), number(2), number(3), letter(4));
    else if (what == "stars")
      stars();
    else if (what == "clouds")
      clouds();
    else if (what == "hills")
      hills();
    else if (what == "peaks")
      peaks();
    else if (what == "field")
      field();
    else if (what == "scatter")
      scatter();
    else if (what == "wall")
      wall();
    else if (what == "teeth")
      teeth();
    else if (what == "arch")
      arch();
    else if (what == "lane")
      lane();
    else if (what == "put")
      put();
    else
      throw std::runtime_error("unknown word " + what);
  }

private:
  const std::string& word(size_t i) const { return step->at(i); }
  int number(size_t i) const { return std::stoi(word(i)); }
  char letter(size_t i, size_t at = 0) const { return word(i).at(std::min(at, word(i).size() - 1)); }
  void set(int x, int y, char color) {
    if (canvas.contains(x, y)) canvas.at(x, y) = color;
  }

  /// sky TOP BOTTOM LETTERS: even bands whose edges mix in a few rows
  void sky() {
    const int top = number(1), bottom = number(2);
    const std::string& colors = word(3);
    const float band = float(bottom - top) / float(colors.size());
    for (int y = top; y < bottom; ++y)
      for (int x = 0; x < Width; ++x) {
        static constexpr int order[2][4] = {{0, 2, 1, 3}, {3, 1, 2, 0}};
        const float shift = (float(order[y & 1][x & 3]) - 1.5f) * band * 0.09f;
        const int at = int((float(y - top) + shift) / band);
        set(x, y, colors[size_t(std::clamp(at, 0, int(colors.size()) - 1))]);
      }
  }

  void disc(int cx, int cy, int radius, char color) {
    for (int y = -radius; y <= radius; ++y)
      for (int x = -radius; x <= radius; ++x)
        if (x * x + y * y <= radius * radius + radius / 2) set(cx + x, cy + y, color);
  }

  /// stars COUNT BOTTOM LETTERS
  void stars() {
    NameSeededRandom random(word(3));
    for (int i = 0; i < number(1); ++i) {
      const int x = int(random.below(Width)), y = int(random.below(size_t(number(2))));
      const char color = letter(3, random.below(word(3).size()));
      set(x, y, color);
      if (i % 9) continue;
      for (const auto& [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) set(x + dx, y + dy, darker(color));
    }
  }

  /// clouds COUNT TOP BOTTOM LETTERS SEED: heaps with a flat foot, from light to shade
  void clouds() {
    NameSeededRandom random(word(5));
    for (int i = 0; i < number(1); ++i) {
      const int size = 12 + int(random.below(16)), cx = int(random.below(Width));
      const int foot = number(2) + int(random.below(size_t(number(3) - number(2))));
      std::vector<std::array<int, 3>> heaps;
      for (int x = -size; x <= size; x += 5) {
        const int radius = 3 + (size - std::abs(x)) * 6 / size + int(random.below(3));
        heaps.push_back({cx + x, foot - radius / 2, radius});
      }
      for (size_t tone = 0; tone < 2; ++tone)
        for (const auto& [x, y, radius] : heaps)
          for (int dy = -radius; dy <= radius; ++dy)
            for (int dx = -radius; dx <= radius; ++dx)
              if (dx * dx + dy * dy <= radius * radius && y + dy + int(tone) * 3 <= foot)
                set(x + dx - int(tone), y + dy, letter(4, 1 - tone));
    }
  }

  /// hills Y HEIGHT STEP LETTERS SEED: a ridge with a light edge; the letters go from the edge to the foot
  void hills() {
    const int top = number(1), height = number(2);
    const Hills line(word(5), float(number(3)));
    const std::string& colors = word(4);
    for (int x = 0; x < Width; ++x) {
      const int from = top - int(line.at(float(x)) * float(height));
      const int next = top - int(line.at(float(x + 2)) * float(height));
      for (int y = from; y < Height; ++y) {
        const int depth = y - from;
        const size_t tone =
            depth < (next <= from ? 2 : 1) ? 0 : std::min<size_t>(1 + size_t(depth) / 22, colors.size() - 1);
        set(x, y, colors[std::min(tone, colors.size() - 1)]);
      }
    }
  }

  /// peaks Y HEIGHT COUNT LETTERS SEED: mountains lit from the left; letters: cap, light side, dark side
  void peaks() {
    NameSeededRandom random(word(5));
    const int foot = number(1), count = number(3);
    for (int i = 0; i < count; ++i) {
      const int cx = Width * (2 * i + 1) / (2 * count) + int(random.below(20)) - 10;
      const int height = number(2) * int(60 + random.below(41)) / 100;
      for (int y = 0; y < height; ++y) {
        const int half = y * 3 / 4 + int(random.below(2)), fold = (y * 5 / 7) % 9 - 4;
        for (int x = -half; x <= half; ++x) {
          const bool lit = x < fold / 2;
          const bool cap = y < height / 4 + (x * 7 + 70) % 5;
          set(cx + x, foot - height + y, cap ? (lit ? letter(4) : darker(letter(4))) : letter(4, lit ? 1 : 2));
        }
      }
    }
  }

  /// field Y LETTERS SEED: level ground towards the viewer, in stripes that widen
  void field() {
    const int top = number(1);
    const std::string& colors = word(2);
    const Hills line(word(3), 34);
    for (int y = top; y < Height; ++y)
      for (int x = 0; x < Width; ++x) {
        const float near = float(y - top) / float(Height - top);
        const float wave = (line.at(float(x) / (0.5f + near) + float(y)) - 0.5f) * 0.5f;
        const size_t stripe = size_t(std::max(0.f, std::sqrt(near) * 7 + wave));
        set(x, y, colors[stripe % colors.size()]);
      }
  }

  /// scatter COUNT Y SHAPE SEED: a small pattern (rows parted by "/"), further apart towards the viewer
  void scatter() {
    NameSeededRandom random(word(4));
    const int top = number(2);
    for (int i = 0; i < number(1); ++i) {
      const float near = float(random.below(1000)) / 1000;
      const int x = int(random.below(Width)), y = top + int(near * near * float(Height - top));
      int dx = 0, dy = 0;
      for (const char color : word(3)) {
        if (color == '/') {
          dx = 0;
          ++dy;
          continue;
        }
        if (color != '.') set(x + dx, y + dy, color);
        ++dx;
      }
    }
  }

  /// wall TOP BOTTOM LETTERS: courses of stone; letters: joint, shade, stone, light
  void wall() {
    constexpr int High = 12, Wide = 24;
    NameSeededRandom random(word(3));
    std::array<size_t, 512> tones{};
    for (size_t& tone : tones) tone = random.below(5);
    for (int y = number(1); y < number(2); ++y)
      for (int x = 0; x < Width; ++x) {
        const int row = (y - number(1)) / High, j = (y - number(1)) % High, at = x + row % 2 * Wide / 2, i = at % Wide;
        const bool joint = i == 0 || j == High - 1, light = j == 0 || i == 1, shade = j == High - 2 || i == Wide - 1;
        const bool worn = tones[size_t(row * 16 + at / Wide) % tones.size()] == 0;
        set(x, y, letter(3, joint ? 0 : shade || worn ? 1 : light ? 3 : 2));
      }
  }

  /// teeth Y LENGTH DIRECTION LETTERS SEED: rock that hangs down (1) or stands up (-1); letters: light, middle, dark
  void teeth() {
    NameSeededRandom random(word(5));
    const int from = number(1), way = number(3);
    for (int x = -6; x < Width + 6;) {
      const int half = 4 + int(random.below(9)), length = number(2) * int(35 + random.below(66)) / 100;
      for (int y = 0; y < length; ++y) {
        const int wide = half * (length - y) / length;
        for (int dx = -wide; dx <= wide; ++dx)
          set(x + dx, from + way * y, letter(4, dx < -wide / 3 ? 0 : dx < wide / 2 ? 1 : 2));
      }
      x += half + 2 + int(random.below(8));
    }
  }

  /// arch X FOOT RADIUS LETTERS: a round opening on upright sides; letters: rim, joints of the rim, inside
  void arch() {
    const int cx = number(1), foot = number(2), radius = number(3), cy = foot - radius / 2;
    const float rim = std::max(float(radius) / 9, 1.0f);
    for (int y = cy - radius; y < foot; ++y)
      for (int x = cx - radius; x <= cx + radius; ++x) {
        const float dx = float(x - cx), dy = float(std::min(y - cy, 0)), in = float(radius) - std::hypot(dx, dy);
        if (in < 0) continue;
        const float along = y < cy ? std::atan2(-dy, std::abs(dx)) * float(radius) : float(y - cy);
        const bool joint = std::fmod(along, rim * 2) < 1 || in < 1;
        set(x, y, letter(4, in >= rim ? 2 : joint ? 1 : 0));
      }
  }

  /// lane X TOP LEFT RIGHT LETTER: a strip of ground from a point on the horizon to a part of the lower edge
  void lane() {
    const int x = number(1), top = number(2);
    for (int y = top; y < Height; ++y) {
      const auto edge = [&](int end) { return x + (end - x) * (y - top) / (Height - top); };
      for (int at = edge(number(3)); at <= edge(number(4)); ++at) set(at, y, letter(5));
    }
  }

  /// put FILE NAME X Y: a drawing of another file
  void put() { canvas.put(book(word(1)).drawing(word(2)), number(3), number(4)); }

  const Words* step = nullptr;
};

}  // namespace

bool hasScenery(const std::string& name) { return scenes().contains(name); }

Drawing drawScenery(const std::string& name) {
  Painter painter;
  for (const Words& words : scenes().at(name)) {
    try {
      painter.paint(words);
    } catch (const std::exception& error) {
      engine::log::error("scenery.txt, scene {}, {}: {}", name, words[0], error.what());
    }
  }
  return painter.canvas;
}

}  // namespace art
