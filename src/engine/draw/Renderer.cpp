/*
 * Keeps the list of living renderers and works out where each one lies in the world and when its
 * turn to be drawn comes. `place` caches the world box, `turn` builds the sorting key from it, and
 * `covers` compares both for two renderers. Sprites and text add their own area and drawing on
 * top.
 */
#include "engine/draw/Renderer.h"

#include "engine/Json.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace engine {

static const Register<SpriteRenderer> registeredSprites;
static const Register<TextMesh> registeredMeshes;

namespace {

struct Registry {
  std::vector<Renderer*> list;  // with gaps where renderers have gone
  bool hasGaps = false;
};
Registry& registry() {
  // Never freed, so that renderers destroyed while the program ends still find it.
  static auto& r = *new Registry;
  return r;
}

}  // namespace

Renderer::Renderer() : index_(registry().list.size()) { registry().list.push_back(this); }

Renderer::~Renderer() {
  registry().list[index_] = nullptr;
  registry().hasGaps = true;
}

const std::vector<Renderer*>& Renderer::all() {
  Registry& r = registry();
  if (std::exchange(r.hasGaps, false)) {
    // Destructors leave a null in place, which keeps the other indices valid. Squeezing out the
    // gaps moves later entries, so they are numbered again: in (A, null, C), C goes from 2 to 1.
    // Creating or destroying a renderer while walking the returned list changes that list.
    std::erase(r.list, nullptr);
    for (size_t i = 0; i < r.list.size(); i++) r.list[i]->index_ = i;
  }
  return r.list;
}

const Renderer::Place& Renderer::place() {
  const GameObject& o = object();
  const Rect now = area();
  if (place_.version == o.version() && place_.canvases == Canvas::changes() && place_.area == now) return place_;
  place_ = {o.version(), Canvas::changes(), now, {}, {}, bool(o.getUpwards<Canvas>())};
  const Mat4& world = o.world();
  const Vec3 across = world.direction({now.width() / 2, 0, 0}), up = world.direction({0, now.height() / 2, 0});
  place_.middle = world.point(now.middle());
  // Adding the absolute parts of both half edges gives the upright box around a turned picture: 4
  // by 2, turned a quarter about z, has halves (1, 2, 0).
  place_.half = {std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y),
                 std::abs(across.z) + std::abs(up.z)};
  return place_;
}

Renderer::Turn Renderer::turn(float depth) {
  const Place& p = place();
  // Compared field by field. The third is the negated lower edge: a box with middle 3 and half 1
  // gives -2, one with middle 1 gives 0 and is drawn later. Flat pictures get the lowest float and
  // so come before standing ones at equal order and depth.
  return {order, -depth, stands ? p.half.y - p.middle.y : std::numeric_limits<float>::lowest(), object().id()};
}

bool Renderer::covers(Renderer& other) {
  if (order < other.order || !isRunning()) return false;
  const Place &own = place(), &its = other.place();
  const Vec3 away = own.middle - its.middle, reach = own.half + its.half;
  return !own.isInCanvas && std::abs(away.x) < reach.x && std::abs(away.y) < reach.y &&
         turn(object().worldPosition().z) > other.turn(other.object().worldPosition().z);
}

// Sprites

Rect SpriteRenderer::area() const { return Rect::around({}, size != Vec2() ? size : sprite ? sprite.size() : Vec2()); }

float SpriteRenderer::opacityAt(Vec2 point) const {
  const Rect all = area();
  if (!sprite || !all.contains(point)) return 0;
  // A tiled sprite repeats at its own size, and the fraction below finds the place within one
  // copy: 1.5 copies from the left is 0.5. Rows are measured from the top, as `alphaAt` expects.
  const Vec2 copy = fill == Fill::Tiled ? sprite.size() : all.size();
  Vec2 part{(point.x - all.left) / copy.x, (all.top - point.y) / copy.y};
  part = {part.x - std::floor(part.x), part.y - std::floor(part.y)};
  return color.a * sprite.alphaAt({flipX ? 1 - part.x : part.x, flipY ? 1 - part.y : part.y});
}

void SpriteRenderer::draw(Painter& painter) {
  if (!sprite) return;
  if (!material.empty()) painter.material(material, values_);
  painter.sprite(sprite, area(), {color, fill, flipX, flipY, 1 / sprite.pixelsPerUnit()});
  if (!material.empty()) painter.material("", {});
}

Color SpriteRenderer::value(std::string_view name) const {
  const auto found = values_.find(name);
  return found == values_.end() ? Color{0, 0, 0, 0} : found->second;
}

void SpriteRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("sprite", &SpriteRenderer::sprite);
  d.field("color", &SpriteRenderer::color);
  d.field("size", &SpriteRenderer::size);
  d.field("fill", &SpriteRenderer::fill);
  d.field("flipX", &SpriteRenderer::flipX);
  d.field("flipY", &SpriteRenderer::flipY);
  d.field("material", &SpriteRenderer::material);
  d.field("values", &SpriteRenderer::values_);
}

// Text

const TextLayout& TextMesh::layout() const { return cache_.of(text, *this, {}); }

void TextMesh::describe(Description& d) {
  Renderer::describe(d);
  d.field("text", &TextMesh::text);
  TextStyle::describe<TextMesh>(d);
}

}  // namespace engine
