/*
 * Renders tile layers far from the origin and reads the colours of single cells back from the
 * screen. The fixture supplies a sheet with a four-coloured frame and a blue one, a map with an
 * empty, a still and a moving kind, and a camera looking at cell (1000, 500). The tests put tile
 * numbers into the layer, step the world and compare seen(), which spells a cell's quarters as
 * letters.
 */
#include "engine/map/TileRenderer.h"

#include <gtest/gtest.h>

#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"

namespace {

constexpr Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, white{255, 255, 255, 255};
constexpr Pixel quarters[2][2] = {{red, green}, {blue, white}};  // from the top left

/// A camera that sees 4 tiles from the left to the right edge, its middle at the corner of cell (1000, 500).
class TileRendererTest : public testing::Test {
protected:
  void SetUp() override {
    pictures::addSource([](const std::string& name) -> std::optional<Sheet> {
      if (name != "Test/quarters") return {};
      Sheet sheet{Picture(32, 16), {{0, 0, 16, 16}, {16, 0, 16, 16}}};
      for (int y = 0; y < 16; y++)
        for (int x = 0; x < 32; x++) sheet.picture.at(x, y) = x < 16 ? quarters[y / 8][x / 8] : blue;
      return sheet;
    });
    World::reset();
    ASSERT_TRUE(App::open({.title = "test", .width = 450, .height = 800, .hidden = true}));
    // A fixed rate and scale make a step last 1/30 second, so the times of the frames can be
    // counted in steps.
    Time::setFps(30);
    Time::setScale(1);
    const auto camera = GameObject::make("camera")->add<Camera>();
    camera->object().setPosition({1000, 500, -10});
    camera->orthographic = true;
    // The window is 9 to 16, so a height of 4 * 16 / 9 tiles shows 4 of them across. Each is then
    // 450 / 4 = 112.5 pixels wide, the number that seen() uses.
    camera->height = 4 * 16 / 9.0f;

    const auto map = GameObject::make("map")->add<TileMap>();
    auto still = std::make_shared<TileKind>(), moving = std::make_shared<TileKind>();
    still->looks = {{"Test/quarters", 0}};
    moving->looks = {{"Test/quarters", 0, 0.1f}, {"Test/quarters", 1, 0.2f}};
    // The place in this list is the tile's number; 0 has no kind and leaves its cell empty.
    map->kinds = {nullptr, still, moving};
    layer = GameObject::make("layer", map->object())->add<TileLayer>();
    layer->object().add<TileRenderer>();
  }
  void TearDown() override { World::reset(); }

  /// The colours of the quarters of a cell as they stand on the screen, from the top left.
  static std::string seen(Cell cell) {
    const Picture picture = screen::read();
    std::string result;
    for (const Vec2 at : {Vec2{0.25f, 0.75f}, {0.75f, 0.75f}, {0.25f, 0.25f}, {0.75f, 0.25f}}) {
      const Vec2 place{float(cell.x - 1000) + at.x, float(cell.y - 500) + at.y};
      // The corner of cell (1000, 500) is the middle of the window, pixel (225, 400), and rows
      // count downwards. The upper left quarter of that cell is read at (253, 315).
      result += letter(picture.at(int(225 + place.x * 112.5f), int(400 - place.y * 112.5f)));
    }
    return result;
  }
  static char letter(Pixel p) { return p == red ? 'r' : p == green ? 'g' : p == blue ? 'b' : p == white ? 'w' : '.'; }

  Ref<TileLayer> layer;
};

TEST_F(TileRendererTest, TilesAreMirroredAsTheEditorShowsThem) {
  // Empty, but large enough to hold the cell under the camera.
  layer->fill({0, 0}, 1200, 600, std::vector<uint32_t>(1200 * 600));
  for (uint32_t bits = 0; bits < 8; bits++) {
    // The three highest bits of a tile hold its mirroring, the lower ones its number, here 1.
    layer->set({1000, 500}, 1 | bits << 29);
    World::step();
    std::string expected;
    for (int y = 0; y < 2; y++)
      for (int x = 0; x < 2; x++) {
        // Finds the quarter of the picture that shows at (x, y): the mirroring in x and y comes
        // first, then the swap of the axes. With bits 5 the upper left shows column 0, row 1,
        // which is blue; the whole cell reads "brwg", a quarter turn clockwise.
        int column = bits & 4 ? 1 - x : x, row = bits & 2 ? 1 - y : y;
        if (bits & 1) std::swap(column, row);
        expected += letter(quarters[row][column]);
      }
    EXPECT_EQ(seen({1000, 500}), expected) << bits;
    EXPECT_EQ(seen({999, 500}), "....");
  }
}

TEST_F(TileRendererTest, MovingTilesShowEachFrameForItsTime) {
  // The two moving tiles lie on a diagonal, which is the same whether the rows are given from the
  // top or the bottom.
  layer->fill({999, 499}, 2, 2, {2, 0, 0, 2});
  std::string shown;
  // One round takes 3 steps for 0.1 seconds and 6 for 0.2. Eighteen steps are two rounds, enough
  // for one whole round after the first change from blue to red, wherever the clock stood at the
  // start.
  for (int i = 0; i < 18; i++) {
    World::step();
    EXPECT_EQ(seen({999, 499}), seen({1000, 500}));
    shown += seen({1000, 500})[0];
  }
  const auto start = shown.find("br");
  ASSERT_NE(start, std::string::npos);
  EXPECT_EQ(shown.substr(start + 1, 9), "rrrbbbbbb");
}

}  // namespace
