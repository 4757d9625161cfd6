/*
 * Reads the land's letters, roads and landmarks from a text resource once, and paints from them a
 * pixel picture that is made at its first request and then kept. The painter works on three layers
 * of equal size: the picture, the terrain letter of each pixel, and the pixels taken by roads and
 * landmarks. The land layer has to be filled first, because shores and plants test it. Roads and
 * landmarks are marked before plants are scattered, so that plants leave them free.
 */
#include "field/menu/WorldMap.h"

#include <algorithm>
#include <sstream>

#include "core/art/PixelBook.h"
#include "engine/Resources.h"

namespace worldMap {
namespace {

using art::Drawing;
using engine::Vec2;

// One letter of the land covers 8 by 8 pixels, so a picture of 248 by 312 needs 31 letters in each
// of 39 rows.
constexpr int cell = 8, width = int(size.x), height = int(size.y);
constexpr char sky = '^', sea = '~';

// `y` is the first row below the drawing: one of 8 by 6 pixels at (20, 30) covers columns 16 to 23
// and rows 24 to 29.
struct Stamp {
  std::string drawing;
  int x, y;  // the middle of its lower edge
};

struct Road {
  std::vector<Vec2> points;
  bool isDotted;
};

struct Source {
  std::vector<std::string> land;
  std::vector<Road> roads;
  std::vector<Stamp> landmarks;
  std::vector<Place> places;
};

const Drawing& drawingOf(const std::string& name) { return art::book("Chizu").drawing(name); }

// Words are split at spaces, so a row of land can't contain any, and a "#" must stand apart from
// its remark or the line throws as an unknown word.
void readLine(const std::string& line, Source& source) {
  std::istringstream words(line);
  std::string what;
  if (!(words >> what) || what == "#") return;
  if (what == "land") {
    words >> source.land.emplace_back();
  } else if (what == "road" || what == "trail") {
    Road& road = source.roads.emplace_back(Road{{}, what == "trail"});
    // Reads pairs until one is incomplete: "trail 10 20 30 20" gives two points, and a single
    // number left over is dropped.
    for (Vec2 point; words >> point.x >> point.y;) road.points.push_back(point);
  } else if (what == "put" || what == "place") {
    Place place;
    Stamp stamp{};
    if (what == "place") words >> place.name;
    if (!(words >> stamp.drawing >> stamp.x >> stamp.y)) throw std::runtime_error("world-map.txt: bad line " + line);
    source.landmarks.push_back(stamp);
    if (what == "put") return;
    words >> place.label;
    // Turns pixels from the top left, y down, into pixels from the middle, y up: (24, 56) becomes
    // (-100, 100).
    place.foot = {float(stamp.x) - size.x / 2, size.y / 2 - float(stamp.y)};
    place.height = float(drawingOf(stamp.drawing).height);
    source.places.push_back(place);
  } else {
    throw std::runtime_error("world-map.txt: unknown word " + what);
  }
}

const Source& source() {
  static const Source read = [] {
    Source result;
    std::istringstream lines(engine::resources::read(engine::resources::file("art", "world-map").value()));
    for (std::string line; std::getline(lines, line);) readLine(line, result);
    return result;
  }();
  return read;
}

/// What a letter of the land looks like.
struct Terrain {
  char letter;
  char ground, speck;
  const char* growth = nullptr;
  const char* smallGrowth = nullptr;  // where the large one has no room
  // How many plants are tried in a cell. A whole number gives just that many; 0.6 gives one in
  // about 60% of the cells. It must not exceed 4, the number of spots in scatterGrowth().
  float perCell = 0;
};
// Sky and sea must stay the first two, because terrainAt() adds up their weights by index.
constexpr Terrain terrains[] = {
    {sky, 'n', 'n'},
    {sea, 'n', 'n'},
    {'.', 'y', 'l', "tuft", nullptr, 0.6f},
    {'f', 'k', 'y', "tree", nullptr, 3},
    {'F', 'j', 'i', "deep-tree", nullptr, 4},
    {'c', 'y', 't', "blossom", nullptr, 2},
    {'t', 'y', 'y', "tea", nullptr, 1},
    {'d', 'z', 'j', "dead-tree", nullptr, 2},
    {'g', '4', '3'},
    {'s', 'x', '8', "dune", nullptr, 0.45f},
    {'b', '8', '6'},
    {'p', 'l', '8', "palm", nullptr, 2},
    {'w', '7', 'p'},
    {'W', '7', '5', "fir", nullptr, 2},
    {'m', 'w', '9', "mountain", "hill", 1},
    {'M', '5', '7', "snow-mountain", "snow-hill", 1},
};

const Terrain& terrainOf(int column, int row) {
  const auto& land = source().land;
  // Clamping repeats the border letters outwards. terrainAt() needs this, as it asks for column -1
  // at the left edge and column 31 at the right one.
  const std::string& letters = land.at(size_t(std::clamp(row, 0, int(land.size()) - 1)));
  const char letter = letters.at(size_t(std::clamp(column, 0, int(letters.size()) - 1)));
  const auto* found = std::ranges::find(terrains, letter, &Terrain::letter);
  if (found == std::end(terrains)) throw std::runtime_error(fmt::format("world-map.txt: unknown land {}", letter));
  return *found;
}

/// From 0 up to 1, the same at every call.
float noise(int x, int y, int salt) {
  // Unsigned products wrap, so overflow does no harm here. Each use passes its own salt to get a
  // pattern unrelated to the others at the same pixel.
  uint32_t mixed = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u + uint32_t(salt) * 2246822519u;
  mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
  return float((mixed ^ (mixed >> 16)) & 0xffff) / 0x10000;
}

/// From -0.5 to 0.5, changing over a few pixels.
float smoothNoise(int x, int y, int salt) {
  // Noise is taken at every fifth pixel and blended between: x = 12 lies 0.4 of the way from
  // column 2 to column 3. Coordinates must not be negative, since the division rounds towards
  // zero.
  constexpr int step = 5;
  const int column = x / step, row = y / step;
  const float right = float(x % step) / step, down = float(y % step) / step;
  const float upper = std::lerp(noise(column, row, salt), noise(column + 1, row, salt), right);
  const float lower = std::lerp(noise(column, row + 1, salt), noise(column + 1, row + 1, salt), right);
  return std::lerp(upper, lower, down) - 0.5f;
}

class MapPainter {
public:
  // The sky comes after the sea because terrainAt() turns sky into sea, so its pixels are first
  // coloured as water. Plants are sorted by their foot so that nearer ones cover those behind.
  Drawing paint() {
    paintLand();
    paintSea();
    paintSky();
    for (const Road& road : source().roads) paintRoad(road);
    for (const Stamp& landmark : source().landmarks) reserve(landmark);
    std::vector<Stamp> growth = scatterGrowth();
    std::ranges::stable_sort(growth, {}, &Stamp::y);
    for (const Stamp& stamp : growth) put(stamp);
    for (const Stamp& stamp : dots_) put(stamp);
    for (const Stamp& stamp : source().landmarks) put(stamp);
    return picture_;
  }

private:
  /// The terrain with the most weight among the four nearest cells, which rounds the cells' corners.
  static const Terrain& terrainAt(int x, int y) {
    // Measured in cells from the cells' middles, and shifted by up to 2.5 pixels to make borders
    // uneven. Without the shift, x = 12 gives 1.0625: column 1 weighs 0.9375 and column 2 weighs
    // 0.0625.
    const float u = (float(x) + 0.5f + 5 * smoothNoise(x, y, 1)) / cell - 0.5f;
    const float v = (float(y) + 0.5f + 5 * smoothNoise(x, y, 2)) / cell - 0.5f;
    const int column = int(std::floor(u)), row = int(std::floor(v));
    float weights[std::size(terrains)] = {};
    for (const int right : {0, 1})
      for (const int down : {0, 1})
        weights[&terrainOf(column + right, row + down) - terrains] +=
            (1 - std::abs(u - float(column + right))) * (1 - std::abs(v - float(row + down)));
    // Water is judged as a whole and then left out of the contest. With sea 0.5, 'f' 0.3 and '.'
    // 0.2 the pixel becomes 'f', though the sea weighs most.
    const float water = std::exchange(weights[0], 0.0f) + std::exchange(weights[1], 0.0f);
    return water > 0.55f ? terrains[1] : terrains[std::ranges::max_element(weights) - weights];
  }

  // Pixels outside the picture count as sea.
  bool isLand(int x, int y) const { return land_.contains(x, y) && land_.at(x, y) != sea; }

  void paintLand() {
    for (int y = 0; y < height; y++)
      for (int x = 0; x < width; x++) {
        const Terrain& terrain = terrainAt(x, y);
        land_.at(x, y) = terrain.letter;
        picture_.at(x, y) = noise(x, y, 3) < 0.06f ? terrain.speck : terrain.ground;
      }
  }

  // Gives 100 if no land is within reach. Land counts as lying one row lower than it does: three
  // rows above gives 4, three rows below gives 16.
  int squaredDistanceToLand(int x, int y) const {
    constexpr int reach = 7;
    int least = 100;
    for (int dy = -reach; dy <= reach; dy++)
      for (int dx = -reach; dx <= reach; dx++)
        if (dx * dx + dy * dy < least && isLand(x + dx, y + dy - 1)) least = dx * dx + dy * dy;
    return least;
  }

  /// Southern shores show a low cliff; the water is lighter near the land.
  char seaColour(int x, int y) const {
    if (isLand(x, y - 1)) return land_.at(x, y - 1) == 'b' ? 'x' : 'v';
    if (isLand(x, y - 2)) return land_.at(x, y - 2) == 'b' ? '7' : 'u';
    if (isLand(x - 1, y) || isLand(x + 1, y) || isLand(x, y + 1)) return 'm';
    const int distance = squaredDistanceToLand(x, y), dither = (x + y) % 2;
    if (distance <= 4) return 'p';
    // The limit is 16 or 36 on alternate pixels, so both colours mix in a checkerboard between
    // them: at 25, odd pixels get 'o' and even ones 'n'.
    return distance <= 16 + dither * 20 ? 'o' : 'n';
  }

  void paintSea() {
    for (int y = 0; y < height; y++)
      for (int x = 0; x < width; x++)
        if (!isLand(x, y)) picture_.at(x, y) = seaColour(x, y);
    for (int y = 0; y < height; y += 9)
      for (int x = y % 2 * 7; x < width; x += 14)
        if (noise(x, y, 4) < 0.5f && squaredDistanceToLand(x, y) > 49) put({"wave", x, y});
  }

  /// Night at the top, dawn at the horizon.
  void paintSky() {
    constexpr std::string_view bands = "001122rstp";
    // The first column alone decides how far down the sky reaches, in whole cells across the full
    // width.
    int horizon = 0;
    while (terrainOf(0, horizon / cell).letter == sky) horizon += cell;
    for (int y = 0; y < horizon; y++)
      for (int x = 0; x < width; x++) {
        // The 0.4 on every other pixel mixes neighbouring bands. With a horizon of 40, row 30
        // gives 6.75 or 7.15, so 'r' and 's' alternate. The depth stays below 9.4, within the ten
        // bands.
        const float depth = float(y) / float(horizon) * float(bands.size() - 1) + float((x + y) % 2) * 0.4f;
        const bool isStar = depth < 5 && noise(x, y, 5) < 0.012f;
        picture_.at(x, y) = isStar ? "7h4"[(x + y) % 3] : bands[size_t(depth)];
      }
  }

  void paintRoad(const Road& road) {
    // Counts on through all segments, so the dots keep their spacing round a bend.
    int step = 0;
    for (size_t i = 1; i < road.points.size(); i++) {
      const Vec2 from = road.points[i - 1], way = road.points[i] - from;
      // One step per pixel of the longer axis. The end point is left to the next segment, and two
      // equal points give no steps, hence no division by zero.
      const int steps = int(std::max(std::abs(way.x), std::abs(way.y)));
      for (int k = 0; k < steps; k++) {
        const Vec2 at = from + way * (float(k) / float(steps));
        if (!road.isDotted)
          paintRoadPixel(int(at.x), int(at.y));
        else if (step++ % 4 == 0)
          dots_.push_back({"dot", int(at.x), int(at.y)});
      }
    }
  }

  // Paints a square of 2 by 2 pixels with an edge below and to the right. The 'r' marks keep a
  // later edge from cutting into road already laid. All pixels from one before to one after (x, y)
  // must lie in the picture.
  void paintRoadPixel(int x, int y) {
    for (const int dx : {-1, 0}) {
      for (const int dy : {-1, 0}) {
        picture_.at(x + dx, y + dy) = '6';
        taken_.at(x + dx, y + dy) = 'r';
      }
      if (taken_.at(x + dx, y + 1) != 'r') picture_.at(x + dx, y + 1) = 'w';
    }
    if (taken_.at(x + 1, y) != 'r') picture_.at(x + 1, y) = 'w';
  }

  void reserve(const Stamp& stamp) {
    const Drawing& drawing = drawingOf(stamp.drawing);
    taken_.put(drawing, stamp.x - drawing.width / 2, stamp.y - drawing.height);
  }

  /// It covers no road or landmark, and its foot is on land.
  bool hasRoom(const Stamp& stamp) const {
    const Drawing& drawing = drawingOf(stamp.drawing);
    const int left = stamp.x - drawing.width / 2, top = stamp.y - drawing.height;
    for (int y = 0; y < drawing.height; y++)
      for (int x = 0; x < drawing.width; x++)
        if (drawing.at(x, y) != '.' && taken_.contains(left + x, top + y) && taken_.at(left + x, top + y) != '.')
          return false;
    // Tests the bottom row one pixel in from either side: for a width of 8 at x = 20, columns 17
    // and 22.
    return isLand(left + 1, stamp.y - 1) && isLand(left + drawing.width - 2, stamp.y - 1);
  }

  std::vector<Stamp> scatterGrowth() const {
    constexpr int spots[][2] = {{4, 7}, {0, 3}, {5, 2}, {0, 8}};
    std::vector<Stamp> stamps;
    for (int row = 0; row < height / cell; row++)
      for (int column = 0; column < width / cell; column++) {
        const Terrain& terrain = terrainOf(column, row);
        for (int i = 0; float(i) + noise(column, row, 6) < terrain.perCell; i++) {
          // Odd rows are shifted by 3 pixels to break up the grid. The salts 7 to 10 and 11 to 14
          // don't overlap for up to four plants.
          const int x = column * cell + spots[i][0] + row % 2 * 3 - 2 + int(noise(column, row, 7 + i) * 3);
          const int y = row * cell + spots[i][1] + int(noise(column, row, 11 + i) * 3);
          for (const char* drawing : {terrain.growth, terrain.smallGrowth})
            if (drawing && hasRoom({drawing, x, y})) {
              stamps.push_back({drawing, x, y});
              break;
            }
        }
      }
    return stamps;
  }

  void put(const Stamp& stamp) {
    const Drawing& drawing = drawingOf(stamp.drawing);
    picture_.put(drawing, stamp.x - drawing.width / 2, stamp.y - drawing.height);
  }

  Drawing picture_{width, height};
  Drawing land_{width, height};   // the terrain's letter at each pixel
  Drawing taken_{width, height};  // roads and landmarks
  std::vector<Stamp> dots_;       // of the trails, which lie over the mountains
};

}  // namespace

const std::vector<Place>& places() { return source().places; }

// The first place wins if a name occurs twice. The pointer stays valid, as the list isn't changed
// once read.
const Place* findPlace(const std::string& name) {
  const auto found = std::ranges::find(places(), name, &Place::name);
  return found == places().end() ? nullptr : &*found;
}

void registerPicture() {
  engine::pictures::addSource([](const std::string& name) -> std::optional<engine::Sheet> {
    if (name != picture) return {};
    // Painting waits for the first request, so registering needs neither the map text nor the
    // drawings.
    static const Drawing drawing = MapPainter().paint();
    return art::sheetOf({drawing});
  });
}

}  // namespace worldMap
