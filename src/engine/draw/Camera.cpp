/*
 * Works out what a camera shows, tells components when they come into its view or leave it, and
 * paints the visible renderers. One half extent feeds both the lens matrix and the box test, so
 * culling agrees with projection. Painting lists the renderers that pass the layer and box tests,
 * sorts them by turn and hands them to the batch.
 */
#include "engine/draw/Camera.h"

#include "engine/Guard.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"

namespace engine {

static const Register<Camera> registered;

namespace {

constexpr float nearest = 0.1f, farthest = 1000;

struct Extent {
  float x, y;  // half the view's extent; at distance 1 in a perspective view
};

// The canvas keeps its width, so a taller one only adds height: for an orthographic height of 0, a
// canvas of 900 by 1600 gives 450 and 800, one of 900 by 2000 gives 450 and 1000.
Extent extentOf(const Camera& camera) {
  const Vec2 canvas = canvas::size();
  const float lowest = camera.orthographic ? (camera.height > 0 ? camera.height : canvas::minHeight) / 2
                                           : std::tan(radians(camera.fov) / 2);
  const float y = lowest * canvas.y / canvas::minHeight;
  return {y * canvas.x / canvas.y, y};
}

}  // namespace

/// Tests boxes against a camera's view.
class Sight {
public:
  // Place and turn are read once, so a Sight has to be made anew after its camera has moved.
  explicit Sight(const Camera& camera)
      : camera_(camera),
        position_(camera.object().worldPosition()),
        turn_(camera.object().worldRotation().inverse()),
        isTurned_(turn_ != Quat()),
        extent_(extentOf(camera)) {
    const Vec3 axes[] = {turn_ * Vec3{1, 0, 0}, turn_ * Vec3{0, 1, 0}, turn_ * Vec3{0, 0, 1}};
    for (int i = 0; i < 3; i++) axes_[i] = {std::abs(axes[i].x), std::abs(axes[i].y), std::abs(axes[i].z)};
  }

  /// How far a point lies along the camera's look; plain z where it looks straight.
  float depth(Vec3 p) const { return isTurned_ ? (turn_ * (p - position_)).z : p.z; }

  bool has(Vec3 middle, Vec3 half) const {
    Vec3 p = middle - position_;
    if (isTurned_) {
      p = turn_ * p;
      // Sums of absolute parts give the smallest upright box around a turned one: half sizes of 1
      // and 1, turned by 45 degrees about z, become 1.41 each.
      half = axes_[0] * half.x + axes_[1] * half.y + axes_[2] * half.z;
    }
    const float back = p.z + half.z;
    if (back < nearest || p.z - half.z > farthest) return false;
    // A perspective view widens with distance, so it is measured at the box's far side. A box just
    // outside may pass, but none that is visible is lost.
    const float reach = camera_.orthographic ? 1 : back;
    return std::abs(p.x) - half.x <= extent_.x * reach && std::abs(p.y) - half.y <= extent_.y * reach;
  }

private:
  const Camera& camera_;
  Vec3 position_;
  Quat turn_;
  bool isTurned_;
  Extent extent_;
  Vec3 axes_[3];  // what a box grows to in the turned view
};

View Camera::view() const {
  const Extent e = extentOf(*this);
  // The angle is taken back from the extent, since the canvas may be taller: 60 degrees on 900 by
  // 1600 become about 71.6 on 900 by 2000.
  const Mat4 lens = orthographic ? Mat4::orthographic(-e.x, e.x, -e.y, e.y, nearest, farthest)
                                 : Mat4::perspective(2 * degrees(std::atan(e.y)), e.x / e.y, nearest, farthest);
  const Mat4 place = Mat4::place(object().worldPosition(), object().worldRotation(), {1, 1, 1});
  const Vec3 look = place.direction({0, 0, 1});
  return {lens * place.inverse(), canvas::screenArea().size(), look.x == 0 && look.y == 0};
}

Vec3 Camera::toScreen(Vec3 world) const {
  const Rect area = canvas::screenArea();
  const Vec3 p = view().toPixel(world);
  const float distance = (object().worldRotation().inverse() * (world - object().worldPosition())).z;
  return {p.x + area.left, p.y + area.bottom, distance};
}

Vec3 Camera::toWorld(Vec3 screen) const {
  const Rect area = canvas::screenArea();
  const Vec3 p = view().fromPixel({screen.x - area.left, screen.y - area.bottom, screen.z});
  if (!orthographic) return p;
  const Vec3 look = object().worldRotation() * Vec3{0, 0, 1};
  const Vec3 from = p - object().worldPosition();
  // Moves the point along the look until it is screen.z away: one that lies 3 in front moves 7
  // further for a z of 10.
  return p + look * (screen.z - (from.x * look.x + from.y * look.y + from.z * look.z));
}

std::vector<Ref<Camera>> Camera::inOrder() {
  auto all = World::all<Camera>();
  std::erase_if(all, [](const auto& c) { return !c->isRunning(); });
  std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a->order < b->order; });
  return all;
}

void Camera::notifySeen() {
  // Handlers run only after the loop over the renderers, since they may create or destroy some;
  // the notices hold object and camera until then.
  struct Notice {
    std::shared_ptr<GameObject> object;
    std::shared_ptr<Camera> camera;
    bool seen;
  };
  std::vector<Notice> notices;
  const auto cameras = inOrder();
  std::vector<Sight> sights;
  for (const auto& camera : cameras) sights.emplace_back(*camera);

  for (Renderer* r : Renderer::all()) {
    if (!r->isRunning() && r->seenBy_.empty()) continue;
    if (r->isDestroyed() || !r->object().isActiveInTree()) {
      r->seenBy_.clear();  // no components are left to notify
      continue;
    }
    const auto& parts = r->object().components();
    if (std::none_of(parts.begin(), parts.end(), [](const auto& c) { return c->type().handlers & HandlesView; }))
      continue;
    std::vector<Ref<Camera>> now;
    for (size_t i = 0; i < cameras.size(); i++) {
      const Renderer::Place& place = r->place();
      // Layers wrap at 32: layer 33 uses bit 1.
      const bool drawn = r->isRunning() && !place.isInCanvas && cameras[i]->layers >> (r->object().layer & 31) & 1;
      if (drawn && sights[i].has(place.middle, place.half)) now.push_back(cameras[i]);
    }
    if (now == r->seenBy_) continue;
    // Lists that differ only in the order of cameras give no notice, and neither does a camera
    // that has become null.
    const auto tell = [&](const auto& these, const auto& those, bool seen) {
      for (const auto& camera : these)
        if (camera && std::find(those.begin(), those.end(), camera) == those.end())
          notices.push_back({hold(&r->object()), hold(camera.get()), seen});
    };
    tell(r->seenBy_, now, false);
    tell(now, r->seenBy_, true);
    r->seenBy_ = std::move(now);
  }

  // Goes over a copy, as a handler may add or remove components, and asks each one whether it
  // still runs, as an earlier handler may have stopped it.
  for (const Notice& notice : notices)
    for (const auto& part : std::vector(notice.object->components()))
      if (part->isRunning() && part->type().handlers & HandlesView)
        guarded(*part, notice.seen ? "seen" : "unseen",
                [&] { notice.seen ? part->seen(*notice.camera) : part->unseen(*notice.camera); });
}

void Camera::draw(Batch& batch) {
  struct Entry {
    Renderer::Turn turn;
    Renderer* renderer;
  };
  std::vector<Entry> entries;
  const Sight sight(*this);
  for (Renderer* r : Renderer::all()) {
    if (!r->isRunning() || !(layers >> (r->object().layer & 31) & 1)) continue;
    const Renderer::Place& place = r->place();
    if (place.isInCanvas || !sight.has(place.middle, place.half)) continue;
    entries.push_back({r->turn(sight.depth(r->object().worldPosition())), r});
  }
  // Stable, so renderers with equal turns keep the order of Renderer::all().
  std::ranges::stable_sort(entries, {}, &Entry::turn);
  Painter painter(batch, view());
  for (const Entry& entry : entries) {
    const Painter::At at(painter, entry.renderer->object().world());
    guarded(*entry.renderer, "draw", [&] { entry.renderer->draw(painter); });
  }
}

void Camera::describe(Description& d) {
  d.field("order", &Camera::order);
  d.field("orthographic", &Camera::orthographic);
  d.field("fov", &Camera::fov);
  d.field("height", &Camera::height);
  d.field("background", &Camera::background);
  d.field("layers", &Camera::layers);
}

}  // namespace engine
