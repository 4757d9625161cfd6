/*
 * Builds small scenes in a hidden window, steps the world once or twice and compares the colours
 * read back from the screen. The fixture empties the world and opens the window before a test; its
 * helpers make a black camera, tinted white sprites and interface images. A change to an object
 * shows only after the next World::step(), so most tests go round in the same way: change, step,
 * at(). Sprites are placed in units of the world and images in units of the canvas, while at()
 * takes canvas points for both.
 */
#include <GLES3/gl3.h>
#include <SDL_events.h>
#include <gtest/gtest.h>

#include "drive/LoggedErrors.h"
#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/Picture.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraMargins.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPass.h"
#include "engine/draw/Text.h"
#include "engine/draw/Utf16.h"

namespace {

// Channels of 0 and 1 come back from a screen byte without rounding (255 / 255 is 1), so these
// colours can be compared exactly; mixed ones need EXPECT_NEAR.
constexpr Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

/// A window of 450 x 800 pixels, so that one pixel is two units of the canvas.
class DrawingTest : public testing::Test {
protected:
  // Added once for the whole suite, since the source holds no state. An unknown name gives an
  // empty optional, and the tests of missing pictures rely on that.
  static void SetUpTestSuite() {
    pictures::addSource([](const std::string& name) -> std::optional<Sheet> {
      if (name == "white") return Sheet{Picture(32, 32, {255, 255, 255, 255}), {}};
      if (name == "grey") return Sheet{Picture(32, 32, {100, 100, 100, 255}), {}};
      if (name == "frames") return Sheet{Picture(8, 4, {255, 0, 0, 255}), {{0, 0, 4, 4}, {4, 0, 4, 4}}};
      if (name == "flag") {  // red, green, blue, one pixel each
        Sheet flag{Picture(3, 1), {}, 1, 1};
        flag.picture.pixels = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
        return flag;
      }
      // The frame of 5 x 5 doesn't fit into the picture of 4 x 4, so this name is found but can't
      // be used as it stands.
      if (name == "broken") return Sheet{Picture(4, 4), {{0, 0, 5, 5}}};
      return {};
    });
  }
  // The world is emptied before the window is opened, so a test doesn't depend on what an earlier
  // one left behind. ASSERT_TRUE keeps the test body from running without a window.
  void SetUp() override {
    World::reset();
    ASSERT_TRUE(App::open({.title = "test", .width = 450, .height = 800, .hidden = true}));
  }
  void TearDown() override { World::reset(); }

  /// The colour at a point of the canvas.
  static Color at(Vec2 point) {
    const Vec2 pixel = canvas::toScreen(point);
    const Picture picture = screen::read();
    // Screen points count upwards from the bottom, rows of the picture downwards from the top. The
    // middle of the canvas is pixel (225, 400) and thus row 800 - 1 - 400 = 399.
    const Pixel p = picture.at(int(pixel.x), picture.height - 1 - int(pixel.y));
    return {float(p.r) / 255, float(p.g) / 255, float(p.b) / 255};
  }
  // The camera stands at z = -10 and looks towards larger z, so of two sprites the one with the
  // smaller z is nearer. The black background makes whatever is not covered easy to tell from the
  // test colours.
  static Ref<Camera> camera() {
    auto object = GameObject::make("camera");
    object->setPosition({0, 0, -10});
    auto camera = object->add<Camera>();
    camera->background = {0, 0, 0, 1};
    return camera;
  }
  // The picture is white, so the tint alone decides the colour on the screen.
  static Ref<SpriteRenderer> sprite(Color color, int order, float z) {
    auto renderer = GameObject::make("sprite")->add<SpriteRenderer>();
    renderer->sprite = sprites::get("white");
    renderer->color = color;
    renderer->order = order;
    renderer->object().setPosition({0, 0, z});
    return renderer;
  }
  // The position is that of the image's middle, relative to its parent: 200 units of width at x =
  // 50 reach from -50 to 150.
  static Ref<Image> image(const Ref<GameObject>& parent, Vec2 position, Vec2 size, Color color) {
    auto image = GameObject::make("image", parent)->add<Image>();
    image->object().setPosition(position);
    image->object().setSize(size);
    image->color = color;
    return image;
  }
};

TEST_F(DrawingTest, SpritesLieInOrderThenZThenAge) {
  camera();
  // Both have the same order and z, so age alone decides at first. Each later change gives the
  // upper hand to the other sprite by a stronger rule: z beats age, then order beats z.
  const auto first = sprite(red, 0, 1), second = sprite(green, 0, 1);
  World::step();
  EXPECT_EQ(at({}), green) << "the younger is above";
  first->object().setPosition({0, 0, 0.5f});
  World::step();
  EXPECT_EQ(at({}), red) << "the nearer is above";
  second->order = 1;
  World::step();
  EXPECT_EQ(at({}), green) << "the higher order is above";
  // Half transparent blue over the opaque red of the first sprite leaves half of each; were the
  // order lost, the result would be plain red.
  second->color = {0, 0, 1, 0.5f};
  World::step();
  EXPECT_NEAR(at({}).r, 0.5f, 0.01f);
  EXPECT_NEAR(at({}).b, 0.5f, 0.01f);
}

TEST_F(DrawingTest, StandingSpritesAreSortedByTheirFeet) {
  camera();
  const auto tree = sprite(red, 0, 0), walker = sprite(green, 0, 0);
  tree->stands = walker->stands = true;
  sprite(blue, 0, 0);  // the ground, though it is the youngest
  // The feet decide by their height: at y = 0.2 the walker is further up and so behind the tree,
  // at -0.2 in front of it. The ground doesn't stand and stays below both at the same order and z.
  walker->object().setPosition({0, 0.2f});
  World::step();
  EXPECT_EQ(at({}), red);
  walker->object().setPosition({0, -0.2f});
  World::step();
  EXPECT_EQ(at({}), green);
}

TEST_F(DrawingTest, ColoursAboveOneBrighten) {
  camera();
  // The tint multiplies the picture and isn't cut to 1 beforehand: 100 * 2 gives 200 for red,
  // while 100 * 1 leaves green as it was.
  const auto bright = sprite({2, 1, 1, 1}, 0, 0);
  bright->sprite = sprites::get("grey");
  World::step();
  EXPECT_NEAR(at({}).r, 200 / 255.0f, 0.01f);
  EXPECT_NEAR(at({}).g, 100 / 255.0f, 0.01f);
}

TEST_F(DrawingTest, InterfaceLiesAboveCamerasInTreeOrder) {
  camera();
  // A high order and a place close to the camera count only among sprites; the canvases still
  // cover this one.
  sprite(red, 1000, -5);
  auto top = GameObject::make("top"), bottom = GameObject::make("bottom");
  top->add<Canvas>()->order = 1;
  bottom->add<Canvas>();
  // The squares overlap in steps: green covers x from -100 to 100, its blue child -50 to 150, and
  // the white one -50 to 50 but only y from 0 to 100. So (-90, -40) meets green alone, (20, -40)
  // green and blue, and (20, 40) all three.
  const auto under = image(bottom, {}, {200, 200}, green);
  image(under->object(), {50, 0}, {200, 200}, blue);
  const auto over = image(bottom, {0, 50}, {100, 100}, {1, 1, 1, 1});
  World::step();
  EXPECT_EQ(at({-90, -40}), green);
  EXPECT_EQ(at({20, -40}), blue) << "a child lies above its parent";
  EXPECT_EQ(at({20, 40}), (Color{1, 1, 1})) << "and below its parent's next sibling";
  // As the first sibling the white image is drawn before the green one and its blue child, which
  // now cover it.
  over->object().setSiblingIndex(0);
  image(top, {-90, -40}, {10, 10}, red);
  World::step();
  EXPECT_EQ(at({20, 40}), blue);
  EXPECT_EQ(at({-90, -40}), red);
  // Hiding the canvas hides the images below it too, so the green of the other canvas shows again.
  top->get<Canvas>()->visible = false;
  World::step();
  EXPECT_EQ(at({-90, -40}), green);
}

TEST_F(DrawingTest, SpritesFillTheirAreaAsTold) {
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  const auto flag = image(canvas, {}, {600, 60}, {});
  flag->sprite = sprites::get("flag");
  flag->pixelSize = 40;
  // Samples 30 points, each in the middle of a strip 20 units wide. The flag is 600 wide, so
  // stretched over it each of its three pixels takes 200 units, or ten letters.
  const auto row = [&] {
    World::step();
    std::string colors;
    for (float x = -290; x < 300; x += 20) {
      const Color c = at({x, 0});
      colors += c == red ? 'r' : c == green ? 'g' : c == blue ? 'b' : '?';
    }
    return colors;
  };
  EXPECT_EQ(row(), "rrrrrrrrrrggggggggggbbbbbbbbbb");
  flag->flipX = true;
  EXPECT_EQ(row(), "bbbbbbbbbbggggggggggrrrrrrrrrr");
  // The flag is still mirrored here. The outer pixels keep their size of 40 units, two letters
  // each, and the middle one is stretched over the remaining 520, which are 26 letters.
  flag->fill = Fill::Sliced;
  EXPECT_EQ(row(), "bbggggggggggggggggggggggggggrr");
  // One copy is 3 * 40 = 120 units wide, so five fit exactly into 600.
  flag->fill = Fill::Tiled;
  flag->flipX = false;
  EXPECT_EQ(row(), "rrggbbrrggbbrrggbbrrggbbrrggbb");
  // The image now reaches from -280 to 280, so the samples at -290 and 290 miss it. Tiling starts
  // at the left edge: four whole copies take 480 units and the last gets 80, enough for red and
  // green.
  flag->object().setSize({560, 60});
  EXPECT_EQ(row(), "?rrggbbrrggbbrrggbbrrggbbrrgg?") << "the last one is cut";
}

TEST_F(DrawingTest, TintAndClipHoldForTheTreeBelow) {
  class Window : public Drawable {
  public:
    void draw(Painter& painter) override {
      painter.tint({1, 1, 1, 0.5f});
      painter.clip({-50, -50, 50, 50});
    }
  };
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  // A black ground over the whole canvas, so a clipped point reads 0.
  image(canvas, {}, {900, 1600}, {0, 0, 0, 1});
  auto outer = GameObject::make("outer", canvas), inner = GameObject::make("inner", outer);
  outer->add<Window>();
  outer->setAngle(45);
  inner->add<Window>();
  inner->setPosition({40, 0});
  image(inner, {}, {800, 800}, {1, 1, 1, 1});
  image(canvas, {0, 300}, {100, 100}, {1, 1, 1, 1});
  World::step();
  // What both turned squares share is 60 wide and 100 high; its middle is 20 along the slope.
  EXPECT_NEAR(at({14, 14}).r, 0.25f, 0.01f);
  // Along the slope the shared part reaches from -10 to 50. This point lies at about -28 and the
  // next at about 71, each inside one of the squares at most. At (14, 14), about 20 along, both
  // tints apply: 0.5 * 0.5 = 0.25.
  EXPECT_EQ(at({-20, -20}).r, 0);
  EXPECT_EQ(at({50, 50}).r, 0);
  // Across the slope the shared part ends at 50 on either side: a shift of (-32, 32) is about 45
  // and still inside, (-39, 39) is about 55 and outside.
  EXPECT_NEAR(at({14 - 32, 14 + 32}).r, 0.25f, 0.01f);
  EXPECT_EQ(at({14 - 39, 14 + 39}).r, 0);
  EXPECT_EQ(at({0, 300}).r, 1) << "the neighbours are as before";
}

TEST_F(DrawingTest, PassesChangeTheirCameraAndAreSwitched) {
  const auto field = camera();
  sprite(red, 0, 0)->size = {20, 20};
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  image(canvas, {0, 300}, {100, 100}, red);
  // Passes work in the order in which they were added. Red first becomes a grey of 0.3, then goes
  // halfway to green: red 0.15, green 0.15 + 0.5 = 0.65. The other way round the result would be
  // grey, with red and green equal.
  const auto grey = field->object().add<ScreenPass>(), fade = field->object().add<ScreenPass>();
  grey->effect = "Monochrome";
  fade->setValue("color", green);
  fade->setValue("fade", 0.5f);
  World::step();
  EXPECT_NEAR(at({}).r, 0.15f, 0.01f);
  EXPECT_NEAR(at({}).g, 0.65f, 0.01f);
  EXPECT_EQ(at({0, 300}), red) << "the interface is above";
  // A pass that is switched off keeps its values but no longer takes part, so the plain grey of
  // 0.3 is left.
  fade->setEnabled(false);
  EXPECT_EQ(fade->value("fade"), 0.5f);
  EXPECT_EQ(grey->value("amount"), 1);
  World::step();
  EXPECT_NEAR(at({}).g, 0.3f, 0.01f);
  const auto interface = GameObject::make("interface camera")->add<Camera>();
  interface->orthographic = true;
  interface->order = 1;
  // With no layers this camera adds no sprites, and its higher order puts it after the first one.
  // Its pass reaches the interface, which the passes of the first camera left red.
  interface->layers = 0;
  interface->object().add<ScreenPass>()->effect = "Monochrome";
  // Switched off so that the grey below can only come from the second camera.
  grey->setEnabled(false);
  World::step();
  EXPECT_NEAR(at({0, 300}).g, 0.3f, 0.01f);
}

TEST_F(DrawingTest, MaterialsTakeNamedValuesAndBrokenShadersAreReplaced) {
  const ExpectedError expected("Broken is broken");
  // With an amount of 0.5, opaque red (1, 0, 0) goes halfway to white and its green becomes 0.5.
  // The default of 0 returns the colour unchanged, which is why the plain sprite stays red with
  // the same material.
  materials::define("Paler", {{"_Amount", {0, 0, 0, 0}}}, "return mix(color, vec4(color.a), _Amount.r);");
  materials::define("Broken", {}, "return nothing;");
  ScreenPass::define("Broken", {}, "return nothing;");
  camera();
  const auto plain = sprite(red, 0, 0), paler = sprite(red, 0, 0), broken = sprite(blue, 0, 0);
  plain->object().setPosition({-2, 0, 0});
  broken->object().setPosition({2, 0, 0});
  plain->material = paler->material = "Paler";
  paler->setValue("_Amount", 0.5f);
  broken->material = "Broken";
  // Two steps and two errors, one for the material and one for the pass: a broken shader is
  // reported once and not again in each step. The sprite is then drawn in its own colour, and the
  // broken pass leaves the picture alone.
  int errors = 0;
  // The listener refers to a local variable, so end() has to be called before the test returns.
  const auto end = log::listen([&](log::Level, const std::string&) { errors++; });
  World::any<Camera>()->object().add<ScreenPass>()->effect = "Broken";
  World::step();
  World::step();
  end();
  EXPECT_EQ(errors, 2);
  // Half the canvas is 800 units high and half the angle of view 30 degrees. At a distance of 10
  // one unit of the world is thus 800 / 0.577 / 10, about 139 units of the canvas.
  const float unit = 800 / std::tan(radians(30)) / 10;  // of the canvas
  EXPECT_EQ(at({-2 * unit, 0}), red);
  EXPECT_NEAR(at({}).g, 0.5f, 0.01f);
  EXPECT_EQ(at({2 * unit, 0}), blue);
  EXPECT_EQ(paler->value("_Amount").r, 0.5f);
}

TEST_F(DrawingTest, WhatIsMissingIsLoggedOnceAndSeen) {
  const ExpectedError expected("picture ");
  std::vector<std::string> lines;
  const auto end = log::listen([&](log::Level, const std::string& line) { lines.push_back(line); });
  // A missing picture still gives a usable sprite, whatever frame is asked for. A frame outside a
  // picture that exists gives an empty one instead, as the checks of "frames" show.
  const Sprite a = sprites::get("missing a"), b = sprites::get("missing b", 3);
  sprites::get("missing a");
  EXPECT_TRUE(a && b && sprites::get("broken"));
  EXPECT_EQ(sprites::get("frames", 1).pixels(), (Vec2{4, 4}));
  EXPECT_EQ(sprites::all("frames").size(), 2u);
  EXPECT_FALSE(sprites::get("frames", 2));
  EXPECT_FALSE(sprites::get("frames", -1));
  // The four are "missing a", "missing b", "broken" and "frames"; the second request for "missing
  // a" and the second wrong frame of "frames" add nothing.
  EXPECT_EQ(lines.size(), 4u) << "one line for each picture";
  end();

  camera();
  const auto shown = sprite({}, 0, 0);
  const auto look = [&](const Sprite& sprite) {
    shown->sprite = sprite;
    World::step();
    return screen::read().pixels;
  };
  EXPECT_NE(look(a), look(b)) << "stand-ins tell names apart";
}

TEST_F(DrawingTest, PicturesGoWithTheSceneThatUsedThem) {
  Scenes::define("uses", [] { sprite(red, 0, 0)->sprite = sprites::get("grey"); });
  Scenes::define("empty", [] {});
  const auto load = [](const char* scene) { Scenes::load(scene), World::step(), World::step(); };
  load("empty");
  // Counted in an empty scene, so the checks don't depend on what is kept anyway. Loading "uses"
  // twice must neither add the picture again nor lose it.
  const size_t before = sprites::kept();
  load("uses");
  EXPECT_EQ(sprites::kept(), before + 1);
  load("uses");
  EXPECT_EQ(sprites::kept(), before + 1);
  load("empty");
  EXPECT_EQ(sprites::kept(), before);
}

// Asks for the names 1 to 999 one by one, as OpenGL has no call that counts textures. It needs the
// current context of the window.
size_t textures() {
  size_t count = 0;
  for (GLuint id = 1; id < 1000; id++) count += glIsTexture(id);
  return count;
}

/// Such as a post on the boards.
TEST_F(DrawingTest, ThousandsOfLargeLettersTakeLittleMemory) {
  const auto post = GameObject::make("post")->add<Text>();
  post->object().setSize({900, 0});
  std::u32string letters;
  // The characters are all different, so none can share the shape of another.
  for (char32_t c = 0; c < 3900; c++) letters += U'一' + c;
  post->text = "<size=1000>" + utf16::text(letters) + "</size>";
  World::step();
  const size_t before = textures();
  const float height = post->preferredHeight();
  for (float y = 0; y < height; y += 400) {
    post->object().setPosition({0, y});
    World::step();
  }
  EXPECT_LE(textures(), before + 3);
}

TEST_F(DrawingTest, ARunWithoutPicturesCanStillBeCaptured) {
  const ExpectedError expected("can't be written");
  // Opens the window anew over the one from SetUp(), this time without pictures. Capturing must
  // still yield the scene as at() and the file show, and a path that can't be written makes it
  // return false.
  App::open({.title = "test", .width = 450, .height = 800, .hidden = true, .pictures = false});
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  image(canvas, {}, {100, 100}, green);
  World::step();
  const auto file = std::filesystem::temp_directory_path() / "tavilon-capture-test.png";
  ASSERT_TRUE(App::capture(file));
  EXPECT_EQ(at({}), green);
  EXPECT_GT(std::filesystem::file_size(file), 0u);
  std::filesystem::remove(file);
  EXPECT_FALSE(App::capture("/no such folder/a.png"));
}

TEST_F(DrawingTest, AWindowThatGrowsIsDrawnWhole) {
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  const auto whole = image(canvas, {}, {}, green);
  App::resize(900, 1950);
  // The first step gives the canvas the height of the new window; only then can the image take its
  // size, and the second step draws it. At 900 pixels of width one pixel is one unit, so the
  // points checked lie just inside two opposite corners.
  World::step();
  whole->object().setSize(canvas->size());
  World::step();
  EXPECT_EQ(canvas->size(), (Vec2{900, 1950}));
  EXPECT_EQ(at({-449, -974}), green);
  EXPECT_EQ(at({449, 974}), green);
}

TEST_F(DrawingTest, OnlyAChangedPictureIsDrawnAgain) {
  const auto field = camera();
  const auto shown = sprite({}, 0, 0);
  shown->sprite = sprites::standIn("first");
  // Paints the target blue behind the engine's back and steps once. If the step draws, the blue at
  // the right edge is gone; if it finds nothing changed, the blue stays.
  const auto isDrawn = [] {
    screen::read();  // what is painted now goes into the same picture
    glClearColor(0, 0, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    World::step();
    return at({400, 0}) != blue;
  };
  EXPECT_TRUE(isDrawn());
  EXPECT_FALSE(isDrawn());
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a colour", [&] { shown->color = red; }},
      {"the camera's place", [&] { field->object().setPosition({1, 0, -10}); }},
      {"the background", [&] { field->background = red; }},
      {"margins", [&] { field->object().add<CameraMargins>()->top = 10; }},
      {"another picture at the same place of the atlas",
       [&] { shown->sprite = {}, shown->sprite = sprites::standIn("second"); }},
      {"an uncovered window",
       [] {
         // Nothing in the scene changes here, so the event alone has to bring about the drawing.
         SDL_Event event{};
         event.type = SDL_WINDOWEVENT;
         event.window.event = SDL_WINDOWEVENT_EXPOSED;
         SDL_PushEvent(&event);
       }},
  };
  // The changes pile up in the order of the table. Each must cause one drawing and then none, so a
  // change that is noticed in every step fails as well as one that goes unnoticed.
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_TRUE(isDrawn()) << what;
    EXPECT_FALSE(isDrawn()) << what;
  }
  const auto pass = field->object().add<ScreenPass>();
  EXPECT_TRUE(isDrawn() && isDrawn()) << "passes can move by themselves";
  // Switching the pass off is itself a change: the picture is drawn once more without it and then
  // rests.
  pass->setEnabled(false);
  EXPECT_TRUE(isDrawn());
  EXPECT_FALSE(isDrawn());
}

TEST(Canvas, KeepsItsWidthInEveryWindow) {
  // The canvas is 900 wide and at least 1600 high. A window of 1080 x 2340 has 1.2 pixels to the
  // unit, so the canvas grows to 2340 / 1.2 = 1950. In one of 1600 x 1600 the height sets the
  // scale to 1, and the 900 units stand in the middle with (1600 - 900) / 2 = 350 pixels on either
  // side.
  struct {
    int width, height;
    float canvasHeight, left;
  } table[] = {{540, 960, 1600, 0}, {1080, 2340, 1950, 0}, {1600, 1600, 1600, 350}, {900, 1600, 1600, 0}};
  for (const auto& row : table) {
    canvas::setWindow(row.width, row.height);
    EXPECT_EQ(canvas::size(), (Vec2{900, row.canvasHeight}));
    EXPECT_EQ(canvas::screenArea().left, row.left);
    const Vec2 corner = canvas::fromScreen({row.left, 0});
    EXPECT_NEAR(corner.x, -450, 0.01f);
    EXPECT_NEAR(corner.y, -row.canvasHeight / 2, 0.01f);
    // The way there and back must hold outside the canvas too: in the square window x = 12 lies
    // left of its edge at 350.
    const Vec2 back = canvas::toScreen(canvas::fromScreen({12, 34}));
    EXPECT_NEAR(back.x, 12, 0.01f);
    EXPECT_NEAR(back.y, 34, 0.01f);
    // Turns a point counted from the top of the window into one counted from the bottom: y = 5
    // becomes 955 in a window 960 high.
    EXPECT_EQ(canvas::screenPoint(3, 5), (Vec2{3, float(row.height) - 5}));
  }
}

}  // namespace
