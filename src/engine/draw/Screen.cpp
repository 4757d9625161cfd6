/*
 * Puts a frame together in two steps. First `gather` records every camera, and after them the
 * canvases, as layers of batches without drawing them; then `draw` compares the result with the
 * last frame and either stops or sends the layers to GL. While screen passes are pending, `Ground`
 * directs drawing into two offscreen pictures in turn, and the last pass lands in the final frame
 * buffer. `shown` remembers that buffer, so `read` has to follow a `draw`.
 */
#include "engine/draw/Screen.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/Guard.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CameraMargins.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/ScreenPass.h"

namespace engine::screen {
namespace {

constexpr Color edge = Color::rgb(0x1b1a2e);
unsigned shown = 0;  // the frame buffer of the window, or of the picture in its place

/// The picture that is kept at this place, made anew where the size has changed.
gl::Target& target(int place, int width, int height) {
  // Places 0 and 1 are the two pictures that `Ground` alternates between; 2 takes the place of a
  // hidden window.
  static std::unique_ptr<gl::Target> targets[3];
  auto& one = targets[place];
  if (!one || one->width != width || one->height != height) one = std::make_unique<gl::Target>(width, height);
  return *one;
}

void drawTree(const GameObject& object, Painter& painter, bool isCanvas) {
  // Leaving here skips the children too, so an inactive object hides its whole subtree.
  if (!object.isActiveInTree() || object.isDying()) return;
  const auto& parts = object.components();
  const auto isOwnCanvas = [](const auto& part) { return &part->type() == &typeOf<Canvas>(); };
  if (!isCanvas && std::any_of(parts.begin(), parts.end(), isOwnCanvas)) return;  // a nested canvas is drawn separately
  const Painter::At at(painter, object.world());
  for (const auto& part : parts)
    if (auto* drawable = part->isRunning() ? dynamic_cast<Drawable*>(part.get()) : nullptr)
      guarded(*part, "draw", [&] { drawable->draw(painter); });
  // Children come after their parent's own parts, and so are recorded above them. Passing false
  // makes the walk stop at canvases further down.
  for (const auto& child : object.rawChildren()) drawTree(*child, painter, false);
}

/// What a camera or the canvases show.
struct Layer {
  Batch batch;
  Mat4 view{};
  Color background{0, 0, 0, 0};
  float bottom = 0, top = 0;  // margins, in canvas units
  bool operator==(const Layer&) const = default;
};

/// All that a picture is made of, except for what passes do.
struct Frame {
  std::vector<Layer> layers;  // of the cameras, then of the canvases
  size_t passes = 0;
  Vec2 window;
  unsigned atlas = 0;
  bool operator==(const Frame&) const = default;
};

void gatherCamera(Camera& camera, Layer& layer) {
  camera.draw(layer.batch);
  layer.view = camera.view().matrix;
  layer.background = camera.background;
  if (const auto margins = camera.get<CameraMargins>()) layer.bottom = margins->bottom, layer.top = margins->top;
}

void gatherCanvases(Layer& layer) {
  // The canvas has its origin in the middle: a size of 800 by 600 spans -400 to 400 and -300 to
  // 300.
  const Vec2 half = canvas::size() / 2;
  const View view{Mat4::orthographic(-half.x, half.x, -half.y, half.y, -1000, 1000), canvas::screenArea().size()};
  layer.view = view.matrix;
  Painter painter(layer.batch, view);
  for (const auto& canvas : Canvas::inOrder()) drawTree(canvas->object(), painter, true);
}

void drawLayer(const Layer& layer) {
  int whole[4];  // left, bottom, width, height
  glGetIntegerv(GL_SCISSOR_BOX, whole);
  // The scissor box set by `Ground` spans the full height of the picture, which turns canvas units
  // into pixels: 1080 pixels for 540 units make 2 per unit, so a margin of 50 cuts off 100 pixels.
  // The viewport stays as it is, so margins crop the layer and do not squeeze it.
  const float perUnit = float(whole[3]) / canvas::size().y;
  const int bottom = int(layer.bottom * perUnit), top = int(layer.top * perUnit);
  // GL refuses a negative height, which margins larger than the picture would give.
  glScissor(whole[0], whole[1] + bottom, whole[2], std::max(whole[3] - bottom - top, 0));
  layer.batch.draw(layer.view);
  // Put back, since the next layer measures its margins from this box and passes need all of it.
  glScissor(whole[0], whole[1], whole[2], whole[3]);
}

void clear(Color color) {
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

/// The render target: the window, or an offscreen picture while passes are pending.
class Ground {
public:
  // `passes` has to equal the number of `apply` calls that follow, or the last picture ends up in
  // the wrong place.
  explicit Ground(int passes) : left_(passes) { passes > 0 ? useTarget() : useWindow(); }

  void apply(const ScreenPass& pass) {
    const gl::Target& drawn = target(now_);
    // A texture cannot be read while it is drawn into, so source and destination swap. With two
    // passes, the cameras draw into 0, the first pass reads 0 and writes 1, and the second reads 1
    // and writes to `shown`.
    now_ = 1 - now_;
    --left_ > 0 ? useTarget() : useWindow();
    pass.draw(drawn.texture(), {float(drawn.width), float(drawn.height)});
  }

private:
  static gl::Target& target(int index) {
    return screen::target(index, int(std::lround(canvas::screenArea().width())), int(canvas::windowSize().y));
  }
  static void use(unsigned frame, int left) {
    const int width = int(std::lround(canvas::screenArea().width())), height = int(canvas::windowSize().y);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glViewport(left, 0, width, height);
    glScissor(left, 0, width, height);
  }
  void useTarget() { use(target(now_).frame(), 0); }
  // Offscreen pictures are only as wide as the screen area and start at 0; here the area is
  // shifted past the edge beside it.
  void useWindow() { use(shown, int(std::lround(canvas::screenArea().left))); }

  int left_, now_ = 0;
};

std::vector<Ref<ScreenPass>> passesOf(const Camera& camera) {
  auto passes = camera.object().getAll<ScreenPass>();
  std::erase_if(passes, [](const auto& pass) { return !pass->isRunning(); });
  return passes;
}

void gather(const std::vector<Ref<Camera>>& cameras, Frame& frame) {
  frame.layers.resize(cameras.size() + 1);
  for (Layer& layer : frame.layers) {
    layer.batch.clear();
    // Resets view, background and margins, which would otherwise remain from an earlier frame.
    layer = {.batch = std::move(layer.batch)};  // its memory is used again
  }
  frame.passes = 0;
  for (size_t i = 0; i < cameras.size(); i++) {
    gatherCamera(*cameras[i], frame.layers[i]);
    frame.passes += passesOf(*cameras[i]).size();
  }
  gatherCanvases(frame.layers.back());
  frame.window = canvas::windowSize();
  // Equal batches can still look different once the atlas has changed, so its count takes part in
  // the comparison.
  frame.atlas = atlas::changes();
}

}  // namespace

bool draw(bool isHidden, bool isKept) {
  static Frame &now = *new Frame, &last = *new Frame;
  // `last` now holds what was gathered in the previous call, and `now` an older frame whose memory
  // is filled again.
  std::swap(now, last);
  const auto cameras = Camera::inOrder();
  gather(cameras, now);
  // Frames with passes are drawn each time, since an effect may depend on the time, which the
  // comparison does not see.
  if (isKept && now.passes == 0 && now == last) return false;

  const Vec2 window = canvas::windowSize();
  shown = isHidden ? target(2, int(window.x), int(window.y)).frame() : 0;
  glBindFramebuffer(GL_FRAMEBUFFER, shown);
  // `glClear` obeys the scissor box, which would keep the strips beside the screen area from being
  // cleared.
  glDisable(GL_SCISSOR_TEST);
  if (canvas::screenArea().left > 0) {
    glViewport(0, 0, int(window.x), int(window.y));
    clear(edge);
  }
  glEnable(GL_SCISSOR_TEST);

  Ground ground(int(now.passes));
  clear(edge);
  bool areCanvasesDrawn = false;
  for (size_t i = 0; i < cameras.size(); i++) {
    if (now.layers[i].background.a > 0) clear(now.layers[i].background);
    drawLayer(now.layers[i]);
    // Drawn before the passes of the last camera, so that its effects take in the interface. After
    // a perspective camera, or with no camera, the canvases follow below, untouched by effects.
    if (i + 1 == cameras.size() && cameras[i]->orthographic) drawLayer(now.layers.back()), areCanvasesDrawn = true;
    for (const auto& pass : passesOf(*cameras[i])) ground.apply(*pass);
  }
  if (!areCanvasesDrawn) drawLayer(now.layers.back());
  return true;
}

Picture read() {
  const Vec2 window = canvas::windowSize();
  Picture picture(int(window.x), int(window.y)), flipped = picture;
  glBindFramebuffer(GL_FRAMEBUFFER, shown);
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      // GL returns the bottom row first, while a `Picture` starts at the top: of 3 rows, row 0
      // goes to 2.
      flipped.at(x, picture.height - 1 - y) = picture.at(x, y);
      flipped.at(x, picture.height - 1 - y).a = 255;
    }
  return flipped;
}

}  // namespace engine::screen
