#include "engine/draw/Screen.h"

#include <GLES3/gl3.h>

#include "engine/Guard.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace engine::screen {
namespace {

constexpr Color edge = Color::rgb(0x1b1a2e);

void drawTree(const GameObject& object, Painter& painter, bool isCanvas) {
  if (!object.isActiveInTree() || object.isDying()) return;
  const auto& parts = object.components();
  const auto isOwnCanvas = [](const auto& part) { return &part->type() == &typeOf<Canvas>(); };
  if (!isCanvas && std::any_of(parts.begin(), parts.end(), isOwnCanvas)) return;  // it has its own turn
  const Painter::At at(painter, object.world());
  for (const auto& part : parts)
    if (auto* drawable = part->isRunning() ? dynamic_cast<Drawable*>(part.get()) : nullptr)
      guarded(*part, "draw", [&] { drawable->draw(painter); });
  for (const auto& child : object.rawChildren()) drawTree(*child, painter, false);
}

void drawCanvases(Batch& batch) {
  const Vec2 half = canvas::size() / 2;
  const View view{Mat4::orthographic(-half.x, half.x, -half.y, half.y, -1000, 1000), canvas::screenArea().size()};
  Painter painter(batch, view);
  for (const auto& canvas : Canvas::inOrder()) drawTree(canvas->object(), painter, true);
  batch.draw(view.matrix);
}

void clear(Color color) {
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

}  // namespace

void draw() {
  static Batch& batch = *new Batch;
  const Rect area = canvas::screenArea();
  const Vec2 window = canvas::windowSize();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, int(window.x), int(window.y));
  glDisable(GL_SCISSOR_TEST);
  clear(edge);
  const int left = int(std::lround(area.left)), width = int(std::lround(area.width()));
  glViewport(left, 0, width, int(window.y));
  glScissor(left, 0, width, int(window.y));
  glEnable(GL_SCISSOR_TEST);
  for (const auto& camera : Camera::inOrder()) {
    if (camera->background.a > 0) clear(camera->background);
    camera->draw(batch);
    batch.draw(camera->view().matrix);
  }
  drawCanvases(batch);
}

Picture read() {
  const Vec2 window = canvas::windowSize();
  Picture picture(int(window.x), int(window.y)), flipped = picture;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      flipped.at(x, picture.height - 1 - y) = picture.at(x, y);
      flipped.at(x, picture.height - 1 - y).a = 255;
    }
  return flipped;
}

}  // namespace engine::screen
