/*
 * Sets up the layers of a menu scene, its navigation bar and the full-screen fades. `screen`
 * creates the layers in order, scenery first, and anchors each to the canvas; header and body then
 * go on the board. The bar keeps its selection in the plates of its items. Fades share one curtain
 * object outside the scene: a new fade replaces the current curtain, and a covering one stays
 * until that happens.
 */
#include "core/look/Screens.h"

#include <cmath>

#include "core/look/Motion.h"
#include "core/look/Widgets.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"

namespace look {
namespace {

/// A painted view that covers its object in whole pixels, dimmed from below and above.
class View : public Image {
public:
  float dim = 0.5f;

  void draw(Painter& painter) override {
    const PixelGrid grid(painter, object());
    const Vec2 own = sprite.pixels(), size = object().size();
    // Takes the larger of the two ratios so that no side stays uncovered. A view of 100 x 200
    // pixels on 1000 x 1600 units has the ratios 10 and 8; at 10 it is 2000 high and reaches 200
    // beyond the top and the bottom.
    const float unit = grid.covering(std::max(size.x / own.x, size.y / own.y));
    const Rect area = Rect::around({}, own * unit), snapped = grid.snap(area);
    // Moves the area to the snapped corner but keeps its size, as snapping each edge by itself
    // could stretch the pixels unevenly.
    painter.sprite(sprite, area + Vec2{snapped.left - area.left, snapped.bottom - area.bottom}, {color});
    const Rect all = Rect::around({}, size);
    // The two gradients meet at half height with the same colour, so no seam shows. A `dim` of 0.5
    // gives 0.55 at the top, 0.5 in the middle and 0.6 at the bottom.
    painter.gradient({all.left, 0, all.right, all.top}, palette::ink.withAlpha(dim * 1.1f),
                     palette::night.withAlpha(dim));
    painter.gradient({all.left, all.bottom, all.right, 0}, palette::night.withAlpha(dim),
                     palette::ink.withAlpha(dim * 1.2f));
  }
  static void describe(Description& d) {
    Image::describe(d);
    d.field("dim", &View::dim);
  }
};

}  // namespace

Ref<Image> scenery(Parent parent, const std::string& scenery, float dim) {
  const auto view = anchored(parent, "Scenery", 0, 0, 0, 0)->add<View>();
  view->sprite = sprites::get("Scenery/" + scenery);
  view->dim = dim;
  return view;
}

Screen screen(const ScreenOptions& options) {
  constexpr float header = 130, bar = 170;
  Screen screen;
  screen.canvas = GameObject::make("Canvas");
  screen.canvas->add<Canvas>();
  screen.canvas->setSize(canvas::size());
  scenery(screen.canvas, options.scenery);
  screen.under = anchored(screen.canvas, "UnderBoad", 0, 0, 0, 0);
  screen.board = anchored(screen.canvas, "Boad", 0, 0, 0, 0);
  // This layer is not part of the returned `Screen`; it can be reached by its name under the
  // canvas.
  anchored(screen.canvas, "StrongBoad", 0, 0, 0, 0);
  if (!options.title.empty()) {
    const auto band = anchored(screen.board, "Header", 0, 0, 0, Anchor::loose);
    band->setSize({canvas::width, header - 20});
    band->get<Anchor>()->arrange();
    text(band, "TitleText", {0, -4, 620, 90}, options.title, Type::Title, Align::Center);
    if (options.hasBack) iconButton(band, "BackButton", {-380, -8}, "arrow-left", Skin::Quiet)->takesBackKey = true;
  }
  // The header is 110 high and the bottom bar 150, so the distances 130 and 170 leave a gap of 20
  // to each.
  screen.body =
      anchored(screen.board, "Body", 20, options.title.empty() ? 20 : header, 20, options.hasBottomBar ? bar : 20);
  return screen;
}

Ref<GameObject> bottomBar(Parent parent, const std::string& name, const std::vector<BarItem>& items, int chosen) {
  const auto bar = anchored(parent, name, 0, Anchor::loose, 0, 0);
  bar->setSize({canvas::width, 150});
  bar->get<Anchor>()->arrange();
  // Wider than the canvas by 20, which puts the side edges of the frame 10 units off the screen.
  const auto ground = plate(bar, "Ground", {0, 0, canvas::width + 20, 156}, Skin::Window);
  const float width = (canvas::width - 20) / float(items.size());
  for (size_t i = 0; i < items.size(); i++) {
    const float x = (float(i) + 0.5f) * width - (canvas::width - 20) / 2;
    const auto plate = look::plate(ground, items[i].name, {x, 0, width - 8, 126}, Skin::Quiet);
    plate->object().add<Button>();
    icon(plate, "Icon", {0, 22}, items[i].icon);
    text(plate, "Text", {0, -34, width - 20, 40}, items[i].words, Type::Heading, Align::Center)->size = 26;
  }
  chooseInBar(bar, chosen);
  bar->add<Slides>()->from = {0, -200};
  return bar;
}

// Goes by the order of the children, so each child of "Ground" must be an item's plate. An index
// outside the items, such as -1, highlights none.
void chooseInBar(const Ref<GameObject>& bar, int chosen) {
  int i = 0;
  for (const auto& item : bar->child("Ground")->children()) item->get<Plate>()->isChosen = i++ == chosen;
}

// Fades

namespace {

class Curtain : public Component {
public:
  float seconds = 0.4f;
  bool opens = false;
  std::function<void()> then;

  void frame() override {
    time_ = std::min(time_ + Time::realDelta() / seconds, 1.0f);
    // Rounds up to sixths, so the cover changes in six visible steps: a time of 0.51 gives 4/6.
    const float part = std::ceil(time_ * 6) / 6;
    get<Image>()->color = palette::ink.withAlpha(opens ? 1 - part : part);
    if (time_ < 1) return;
    // `frame` goes on running under a curtain that stays closed, so the callback is taken out
    // before the call and runs once.
    if (const auto call = std::exchange(then, {})) call();
    // The component sits on "Cloth"; its parent is the curtain's root, which has to go as a whole.
    if (opens) object().parent()->destroy();
  }

private:
  float time_ = 0;
};

Ref<GameObject> curtain;

void draw(bool opens, float seconds, std::function<void()> then) {
  if (curtain) curtain->destroy();
  curtain = GameObject::make("Curtain");
  // The curtain must still cover the screen when the callback changes the scene.
  curtain->surviveScenes();
  curtain->add<Canvas>()->order = 2000;
  const auto cloth = anchored(curtain, "Cloth", 0, 0, 0, 0);
  cloth->add<Image>()->color = palette::ink.withAlpha(opens ? 1 : 0);
  // Takes the touches, so that nothing beneath is tapped during a fade.
  cloth->add<TouchTarget>();
  const auto moves = cloth->add<Curtain>();
  moves->opens = opens;
  // `frame` divides by this, so a duration of 0 becomes a very short one.
  moves->seconds = std::max(seconds, 0.01f);
  moves->then = std::move(then);
}

}  // namespace

void fadeOut(std::function<void()> then, float seconds) { draw(false, seconds, std::move(then)); }
void fadeIn(float seconds) { draw(true, seconds, {}); }

}  // namespace look
