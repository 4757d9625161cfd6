#include "core/art/Scenery.h"

#include "core/art/NameSeededRandom.h"
#include "core/art/PixelBook.h"
#include "engine/Log.h"
#include "engine/Math.h"
#include "engine/Resources.h"

namespace art {
namespace {

using Words = std::vector<std::string>;
using Scenes = std::map<std::string, std::vector<Words>>;

const Scenes& scenes() {
  static const Scenes read = [] {
    Scenes result;
    std::string text;
    for (const char* name : {"scenery", "stage-scenery", "vistas"})
      if (const auto file = engine::resources::file("art", name)) text += engine::resources::read(*file) + "\n";
    std::istringstream lines(text);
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
  Drawing canvas{180, 320, '0'};

  void paint(const Words& words) {
    static const std::map<std::string, void (Painter::*)()> verbs = {
        {"strip", &Painter::strip},       {"like", &Painter::like},   {"sky", &Painter::sky},
        {"disc", &Painter::plainDisc},    {"stars", &Painter::stars}, {"clouds", &Painter::clouds},
        {"hills", &Painter::hills},       {"peaks", &Painter::peaks}, {"field", &Painter::field},
        {"scatter", &Painter::scatter},   {"wall", &Painter::wall},   {"teeth", &Painter::teeth},
        {"arch", &Painter::arch},         {"lane", &Painter::lane},   {"put", &Painter::put},
        {"sprinkle", &Painter::sprinkle}, {"ridge", &Painter::ridge}, {"heaps", &Painter::heaps},
        {"pines", &Painter::pines},       {"weed", &Painter::weed},   {"rays", &Painter::rays},
        {"globe", &Painter::globe},       {"haze", &Painter::haze},   {"crystals", &Painter::crystals},
        {"pillars", &Painter::pillars}};
    step = &words;
    const auto verb = verbs.find(words[0]);
    if (verb == verbs.end()) throw std::runtime_error("unknown word " + words[0]);
    (this->*verb->second)();
  }

private:
  const std::string& word(size_t i) const { return step->at(i); }
  int number(size_t i) const { return std::stoi(word(i)); }
  char letter(size_t i, size_t at = 0) const { return word(i).at(std::min(at, word(i).size() - 1)); }
  void set(int x, int y, char color) {
    if (repeatsAcross) x = (x % width_ + width_) % width_;
    if (repeatsDown) y = (y % height_ + height_) % height_;
    if (canvas.contains(x, y)) canvas.at(x, y) = color;
  }
  /// Whether a pixel belongs to a dithered tint of that strength, from 0 to 1.
  static bool isDithered(int x, int y, float strength) {
    static constexpr int order[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};
    return strength * 16 > float(order[y & 3][x & 3]) + 0.5f;
  }
  /// On a strip, the line's end meets its beginning.
  float heightAt(const Hills& line, int x) const {
    if (!repeatsAcross) return line.at(float(x));
    const float along = float(x % width_), part = std::clamp((along / float(width_) - 0.8f) * 5, 0.0f, 1.0f);
    return std::lerp(line.at(along), line.at(along - float(width_)), part);
  }
  /// The place of the `index`th of `count` things that are spread across, a little unevenly.
  int spread(NameSeededRandom& random, int index, int count) const {
    return width_ * index / count + int(random.below(size_t(std::max(width_ * 2 / (3 * count), 1))));
  }

  /// strip WIDTH HEIGHT [tiled]: begins anew on a clear picture that repeats sideways, or both ways
  void strip() {
    width_ = number(1);
    height_ = number(2);
    canvas = Drawing(width_, height_);
    repeatsAcross = true;
    repeatsDown = step->size() > 3;
  }

  /// like SCENE CHANGE: another scene in other colours, such as "kj=cb"
  void like() { canvas = drawScenery(word(1)).painted(word(2)); }

  /// sky TOP BOTTOM LETTERS: even bands whose edges mix in a few rows
  void sky() {
    const int top = number(1), bottom = number(2);
    const std::string& colors = word(3);
    const float band = float(bottom - top) / float(colors.size());
    for (int y = top; y < bottom; ++y)
      for (int x = 0; x < width_; ++x) {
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

  /// disc X Y RADIUS LETTER
  void plainDisc() { disc(number(1), number(2), number(3), letter(4)); }

  /// stars COUNT BOTTOM LETTERS
  void stars() {
    NameSeededRandom random(word(3));
    for (int i = 0; i < number(1); ++i) {
      const int x = int(random.below(size_t(width_))), y = int(random.below(size_t(number(2))));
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
      const int size = 12 + int(random.below(16)), cx = int(random.below(size_t(width_)));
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
    for (int x = 0; x < width_; ++x) {
      const int from = top - int(heightAt(line, x) * float(height));
      const int next = top - int(heightAt(line, x + 2) * float(height));
      for (int y = from; y < height_; ++y) {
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
      const int cx = width_ * (2 * i + 1) / (2 * count) + int(random.below(20)) - 10;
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
    for (int y = top; y < height_; ++y)
      for (int x = 0; x < width_; ++x) {
        const float near = float(y - top) / float(height_ - top);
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
      stamp(int(random.below(size_t(width_))), top + int(near * near * float(height_ - top)), word(3));
    }
  }

  /// sprinkle COUNT TOP BOTTOM SHAPE SEED: the same, evenly
  void sprinkle() {
    NameSeededRandom random(word(5));
    for (int i = 0; i < number(1); ++i) {
      const int x = int(random.below(size_t(width_)));
      stamp(x, number(2) + int(random.below(size_t(number(3) - number(2)))), word(4));
    }
  }

  void stamp(int x, int y, const std::string& shape) {
    int dx = 0;
    for (const char color : shape) {
      if (color == '/') {
        dx = 0;
        ++y;
        continue;
      }
      if (color != '.') set(x + dx, y, color);
      ++dx;
    }
  }

  /// wall TOP BOTTOM LETTERS: courses of stone; letters: joint, shade, stone, light
  void wall() {
    constexpr int High = 12, Wide = 24;
    NameSeededRandom random(word(3));
    std::array<size_t, 512> tones{};
    for (size_t& tone : tones) tone = random.below(5);
    for (int y = number(1); y < number(2); ++y)
      for (int x = 0; x < width_; ++x) {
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
    for (int x = -6; x < width_ + 6;) {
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
    for (int y = top; y < height_; ++y) {
      const auto edge = [&](int end) { return x + (end - x) * (y - top) / (height_ - top); };
      for (int at = edge(number(3)); at <= edge(number(4)); ++at) set(at, y, letter(5));
    }
  }

  /// put FILE NAME X Y: a drawing of another file
  void put() { canvas.put(book(word(1)).drawing(word(2)), number(3), number(4)); }

  /// ridge FOOT HEIGHT COUNT LETTERS SEED: jagged mountains; letters: lit cap, shaded cap, lit rock, shaded rock
  void ridge() {
    NameSeededRandom random(word(5));
    const int count = number(3);
    for (int i = 0; i < count; ++i) {
      const int height = number(2) * int(i == 0 ? 100 : 55 + random.below(46)) / 100, top = number(1) - height;
      const int cx = spread(random, i, count);
      const Hills left(word(5) + "l" + std::to_string(i), 14), right(word(5) + "r" + std::to_string(i), 14);
      for (int y = 0; top + y < height_; ++y) {
        const float depth = float(y), rough = std::min(depth, 16.0f);
        const int from = -int(depth * 0.95f + (left.at(depth) - 0.3f) * rough);
        const int to = int(depth * 0.95f + (right.at(depth) - 0.3f) * rough);
        const int fold = int(depth * 0.15f + (left.at(depth * 1.4f + 200) - 0.5f) * rough * 2);
        for (int x = from; x <= to; ++x) {
          const float gully = right.at(float(x) * 2.5f + 300);
          const bool isCap = top + y < number(1) - int(float(number(2)) * (0.85f - 0.4f * gully));
          const bool isLit = x <= fold && left.at(float(x) * 1.6f + depth * 1.1f + 400) > 0.27f;
          set(cx + x, top + y, letter(4, (isCap ? 0 : 2) + (isLit ? 0 : 1)));
        }
      }
    }
  }

  /// heaps Y RADIUS LETTERS SEED: a bank of clouds or treetops; letters: light, middle, and what lies below
  void heaps() {
    NameSeededRandom random(word(4));
    const int size = number(2);
    const Hills line(word(4), float(size) * 5);
    std::vector<std::array<int, 3>> balls;
    for (int x = 0; x < width_; x += size * 2 / 3 + int(random.below(size_t(size) / 2 + 1))) {
      const int y = number(1) - int(heightAt(line, x) * float(size) * 2) + int(random.below(size_t(size) / 2 + 1));
      balls.push_back({x, y, size * int(60 + random.below(41)) / 100});
    }
    std::ranges::stable_sort(balls, {}, [](const auto& ball) { return ball[1]; });
    for (const auto& [x, y, radius] : balls) {
      disc(x, y, radius, letter(3, 0));
      disc(x + 1, y + 1 + radius / 5, radius - 1, letter(3, 1));
    }
    for (const auto& [x, y, radius] : balls) disc(x + 2, y + radius + 1, radius, letter(3, 2));
    for (const auto& [x, y, radius] : balls)
      for (int below = y + radius; below < height_; ++below)
        for (int dx = -radius; dx <= radius; ++dx) set(x + 2 + dx, below, letter(3, 2));
  }

  /// pines COUNT FOOT HEIGHT LETTERS SEED: letters: light side, dark side and ground
  void pines() {
    NameSeededRandom random(word(5));
    for (int i = 0; i < number(1); ++i) {
      const int cx = spread(random, i, number(1)), height = number(3) * int(55 + random.below(46)) / 100;
      const int tier = std::max(height / 6, 3);
      for (int y = 0; y < height; ++y) {
        const int half = y / 5 + y % tier * 2 / 3;
        for (int x = -half; x <= half; ++x) {
          const bool isLit = x < 0 && y % tier > 0 && y < height * 3 / 4;
          set(cx + x, number(2) - height + y, letter(4, isLit ? 0 : 1));
        }
      }
    }
    for (int y = number(2); y < height_; ++y)
      for (int x = 0; x < width_; ++x) set(x, y, letter(4, 1));
  }

  /// weed COUNT FOOT HEIGHT LETTERS SEED: waving stalks; letters: light, dark
  void weed() {
    NameSeededRandom random(word(5));
    for (int i = 0; i < number(1); ++i) {
      const int cx = int(random.below(size_t(width_))), height = number(3) * int(35 + random.below(66)) / 100;
      const auto phase = float(random.below(60));
      for (int y = 0; y < height; ++y) {
        const int x = cx + int(std::round(std::sin((float(y) + phase) / 7) * 2.5f));
        const int wide = std::min(height - y, 6) / 2 + (y / 4 % 2);
        for (int dx = 0; dx <= wide; ++dx) set(x + dx, number(2) - y, letter(4, dx == 0 ? 0 : 1));
      }
    }
  }

  /// rays COUNT LETTER SEED: slanting light from the upper edge, which fades on its way down
  void rays() {
    NameSeededRandom random(word(3));
    for (int i = 0; i < number(1); ++i) {
      const int from = spread(random, i, number(1)), wide = 4 + int(random.below(12));
      const int length = height_ * int(65 + random.below(36)) / 100;
      for (int y = 0; y < length; ++y)
        for (int x = from + y / 3; x < from + y / 3 + wide + y / 20; ++x)
          if (isDithered(x, y, 2.2f * (1 - float(y) / float(length)))) set(x, y, letter(2));
    }
  }

  /// globe X Y RADIUS LETTERS [RING]: a banded ball, with its letters from light to dark
  void globe() {
    const int cx = number(1), cy = number(2);
    const auto radius = float(number(3));
    const Hills bands(word(4), radius / 2.5f);
    const int reach = number(3) * 2;
    for (int y = -reach; y <= reach; ++y)
      for (int x = -reach; x <= reach; ++x) {
        const float u = float(x) / radius, v = float(y) / radius, tilted = v + u * 0.3f;
        const float ring = std::hypot(u, tilted * 4);
        const bool isBall = u * u + v * v <= 1;
        if (step->size() > 5 && ring > 1.35f && ring < 1.9f && (!isBall || tilted > 0)) {
          set(cx + x, cy + y, letter(5, ring > 1.65f));
        } else if (isBall) {
          const float light = 0.6f * std::sqrt(std::max(1 - u * u - v * v, 0.0f)) - 0.55f * (u + v);
          const float band = (bands.at((tilted + 2) * radius + u * u * 3) - 0.5f) * 0.6f;
          const float tone = std::clamp(0.68f - light * 0.62f + band, 0.0f, 1.0f) * float(word(4).size() - 1);
          set(cx + x, cy + y, letter(4, size_t(tone) + isDithered(x, y, (tone - std::floor(tone)) * 3 - 1)));
        }
      }
  }

  /// haze COUNT RADIUS LETTERS SEED: soft patches along a slanting band, with their letters from the rim inwards
  void haze() {
    NameSeededRandom random(word(4));
    std::vector<float> density(canvas.cells.size());
    for (int i = 0; i < number(1); ++i) {
      const int radius = number(2) * int(40 + random.below(61)) / 100, cx = int(random.below(size_t(width_)));
      const int cy = height_ - cx * height_ / width_ + int(random.below(size_t(number(2)) * 2));
      for (int y = -radius; y <= radius; ++y)
        for (int x = -radius; x <= radius; ++x)
          density[size_t((cy + y + height_) % height_ * width_ + (cx + x + width_) % width_)] +=
              std::max(1 - std::hypot(float(x), float(y)) / float(radius), 0.0f);
    }
    for (int y = 0; y < height_; ++y)
      for (int x = 0; x < width_; ++x) {
        const float level = density[size_t(y * width_ + x)];
        const size_t tone = size_t(level) + isDithered(x, y, level - std::floor(level));
        if (tone > 0) set(x, y, letter(3, tone - 1));
      }
  }

  /// crystals COUNT FOOT HEIGHT LETTERS SEED: clusters of prisms; letters: edge, lit face, shaded face
  void crystals() {
    NameSeededRandom random(word(5));
    for (int i = 0; i < number(1); ++i) {
      const int cx = spread(random, i, number(1)), tallest = number(3) * int(55 + random.below(46)) / 100;
      for (const int lean : {-1, 1, 0}) {
        const int height = lean == 0 ? tallest : tallest * int(50 + random.below(25)) / 100, wide = 2 + height / 12;
        for (int y = 0; y < height; ++y) {
          const int half = std::min(wide, (height - y) * 2 / 3), middle = cx + lean * (4 + y / 3);
          for (int x = -half; x <= half; ++x)
            set(middle + x, number(2) - y, letter(4, x == -half || x == 0 ? 0 : x < 0 ? 1 : 2));
        }
      }
    }
  }

  /// pillars COUNT WIDTH LETTERS SEED: columns of rock from edge to edge; letters: light, middle, dark
  void pillars() {
    NameSeededRandom random(word(4));
    for (int i = 0; i < number(1); ++i) {
      const int cx = spread(random, i, number(1));
      const auto phase = float(random.below(100)), wide = float(number(2)) * float(60 + random.below(41)) / 200;
      for (int y = 0; y < height_; ++y) {
        // Whole waves, so that the column repeats; rock breaks in steps of a few rows.
        const float turn = engine::radians(360 * float(y / 4 * 4) / float(height_));
        const float swell = 1 + 0.45f * std::sin(turn + phase) + 0.15f * std::sin(5 * turn + 2 * phase);
        const int half = int(wide * swell), middle = cx + int(3 * std::sin(3 * turn + phase));
        const int fold = int(float(half) * (0.35f + 0.2f * std::sin(13 * turn + phase)));
        for (int x = -half; x <= half; ++x) set(middle + x, y, letter(3, x < fold - half ? 0 : x < fold ? 1 : 2));
      }
    }
  }

  int width_ = 180, height_ = 320;
  bool repeatsAcross = false, repeatsDown = false;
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
