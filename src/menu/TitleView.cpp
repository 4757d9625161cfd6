/*
 * Builds the animated title picture and moves it in every frame. `build` creates the layers from
 * back to front: scenery, clouds, friends, then the letters of the name. Each add method records
 * its objects with a home position or a start and speed, and `frame` computes every position anew
 * from the clock and these values, so no error adds up. `frame` needs `cat_`, so it may run only
 * after `addName`.
 */
#include "menu/TitleView.h"

#include <cmath>

#include "core/look/Plate.h"
#include "engine/ui/Layout.h"

using look::pixel;

namespace {

Ref<Image> drawing(look::Parent parent, const std::string& name, Vec2 at) {
  const Sprite sprite = sprites::get("Title/" + name);
  // The size follows from the sprite's own pixels, so all drawings share one pixel scale.
  const Vec2 size = sprite.pixels() * pixel;
  const auto image = look::group(parent, name, {at.x, at.y, size.x, size.y})->add<look::PixelImage>();
  image->sprite = sprite;
  return image;
}

/// Up and down once, then a rest; `time` counts rounds.
float hop(float time, float part) {
  // With a part of 0.1, time 3.05 is the top of the hop (1), and from 3.1 to 4 it rests at 0.
  // `floor` also keeps negative times in range: -0.03 becomes 0.97, a rest.
  const float at = time - std::floor(time);
  return at < part ? std::sin(at / part * std::numbers::pi_v<float>) : 0;
}

}  // namespace

void TitleView::build(const Ref<GameObject>& canvas) {
  const auto ground = look::anchored(canvas, "TitleView", 0, 0, 0, 0);
  // First among the siblings, so it is drawn behind them.
  ground->setSiblingIndex(0);
  const auto view = ground->add<TitleView>();
  look::scenery(ground, "title", 0);
  view->addSky();
  view->addFriends();
  view->addName();
  // Puts everything in place at once; the clouds, for one, are created at x 0.
  view->frame();
}

void TitleView::addSky() {
  static constexpr struct {
    const char* name;
    float height, start, speed;
  } all[] = {{"cloud-small", 260, 100, 9},
             {"cloud-large", 330, 700, 14},
             {"cloud-small", 420, 480, 11},
             {"cloud-large", 560, 160, 20},
             {"cloud-large", 700, 900, 26}};
  // Spreads the clouds on taller screens, the higher ones more. At a height of 2000 the rise is
  // 200: the cloud at 700 moves to 900, the one at 260 to about 334.
  const float rise = object().size().y / 2 - 800;
  for (const auto& [name, height, start, speed] : all)
    clouds_.push_back({drawing(object(), name, {0, height + rise * height / 700})->object(), start, speed});
}

void TitleView::addFriends() {
  static constexpr struct {
    const char* name;
    Vec2 foot;
    float height, below, phase;  // how much of the picture is below its middle
  } all[] = {{"しぃ", {-330, -74}, 176, 0.3f, 0.35f},
             {"モララー", {336, -78}, 196, 0.47f, 0.7f},
             {"ギコ", {112, -136}, 206, 0.48f, 0.1f},
             {"タビー", {-124, -150}, 262, 0.4f, 0}};
  for (const auto& [name, foot, height, below, phase] : all) {
    look::picture(object(), "Shadow", {foot.x, foot.y + 4, height * 0.8f, 24}, "Title/shadow")->keepsAspect = false;
    // Turns the foot into the picture's middle: for タビー, -150 + 262 * 0.4 = -45.2.
    const look::Area area{foot.x, foot.y + height * below, height * 2, height};
    const auto figure = look::picture(object(), name, area, std::string("AA/") + name);
    friends_.push_back({figure->object(), figure->object().position(), phase});
  }
}

void TitleView::addName() {
  static constexpr struct {
    const char* name;
    Vec2 at;
  } all[] = {{"ta", {-288, 0}}, {"bi", {-98, 10}}, {"ro", {94, 24}}, {"n", {280, -6}}};
  const auto name = look::anchored(object(), "Name", 50, 140, 50, Anchor::loose);
  name->setSize({800, 220});
  // Arranged again because the size has changed since the anchor was set.
  name->get<Anchor>()->arrange();
  for (const auto& [letter, at] : all) {
    const auto image = drawing(name, letter, at);
    letters_.push_back({image->object(), {at.x, at.y, 0}});
    // Compared as a string; two `const char*` would compare addresses.
    if (letter == std::string("ro")) cat_ = image;
  }
}

void TitleView::frame() {
  // Wrapped to an hour while still a double, since a large time would lose its fractions as a
  // float.
  const float now = float(std::fmod(Time::realNow(), 3600.0));
  // A round takes 5 seconds and the hop half a second of it. Each letter starts 0.15 seconds after
  // the one before, which makes a wave.
  for (size_t i = 0; i < letters_.size(); i++)
    letters_[i].object->setPosition(letters_[i].home + Vec3(0, 22 * hop(now / 5 - float(i) * 0.03f, 0.1f)));
  // The eyes are shut for the first 0.14 of every 3.7 seconds.
  const float blink = std::fmod(now, 3.7f);
  cat_->sprite = sprites::get("Title/ro", blink < 0.14f ? 1 : 0);

  // The extra 240 lets a cloud's middle go 120 past either edge before it wraps to the other side.
  const float width = object().size().x + 240;
  for (const Cloud& cloud : clouds_) {
    const float x = std::fmod(cloud.start + now * cloud.speed, width) - width / 2;
    cloud.object->setPosition({x, cloud.object->position().y});
  }
  for (const auto& [figure, home, phase] : friends_) {
    const float breath = 0.012f * std::sin((now / 2.2f + phase) * 2 * std::numbers::pi_v<float>);
    figure->setScale({1 - breath, 1 + breath, 1});
    // Scaling works from the middle, so half of the added height is given back as lift and the
    // lower edge stays put: 262 high at a breath of 0.012 rises by about 1.6. The hop comes on
    // top.
    const float lift = figure->size().y / 2 * breath + 26 * hop(now / 6.5f + phase, 0.06f);
    figure->setPosition(home + Vec3(0, lift));
  }
}
