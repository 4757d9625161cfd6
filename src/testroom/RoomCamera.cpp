/*
 * Keeps the camera on the player without showing what lies beyond the map. build() places it at a
 * fixed distance, and late() then moves only x and y, by a share of the way to the wished place.
 */
#include "testroom/RoomCamera.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/ScreenPass.h"
#include "engine/map/TileLayer.h"
#include "testroom/RoomPlayer.h"

namespace {

constexpr float tilesHigh = 20;  // on the lowest canvas; 11.25 across

/// Where the view's middle may be, so that nothing beyond the ends is seen.
float kept(float wish, float low, float high, float half) {
  // A map smaller than the view is centred, as clamp needs its low bound not above the high one.
  // From 0 to 30 with half 10, a wish of 4 becomes 10.
  return high - low < 2 * half ? (low + high) / 2 : std::clamp(wish, low + half, high - half);
}

}  // namespace

void RoomCamera::build(GameObject& root) {
  const auto object = GameObject::make("MapCamera", root);
  const auto camera = object->add<Camera>();
  // The distance at which tilesHigh units fill the view's height at z = 0: half of them over the
  // tangent of half the angle.
  object->setPosition({0, 0, -tilesHigh / 2 / std::tan(radians(camera->fov / 2))});
  for (const char* effect : {"OldTelevision", "Monochrome"}) {
    const auto pass = object->add<ScreenPass>();
    pass->effect = effect;
    pass->setEnabled(false);
  }
  object->add<RoomCamera>();
}

void RoomCamera::late() {
  const auto player = World::any<RoomPlayer>();
  const auto ground = World::find("地面");
  if (!player || !ground) return;
  const TileLayer& map = *ground->get<TileLayer>();
  const Vec2 half = canvas::size() * (tilesHigh / 2 / canvas::minHeight);
  // Without the solid cells around the map.
  const Vec2 low{float(map.low().x + 1), float(map.low().y + 1)};
  const Vec2 high = low + Vec2{float(map.width() - 2), float(map.height() - 2)};
  const Vec3 now = object().position();
  Vec2 wish = player->object().worldPosition().xy() + Vec2{0, -0.8f};
  wish = {kept(wish.x, low.x, high.x, half.x), kept(wish.y, low.y, high.y, half.y)};
  // The first time it jumps to the player. Later the share depends on the time passed, not on the
  // frame rate: about 14% in 1/60 s.
  const float share = isThere_ ? 1 - std::exp(-9 * Time::delta()) : 1;
  isThere_ = true;
  object().setPosition({now.x + (wish.x - now.x) * share, now.y + (wish.y - now.y) * share, now.z});
}
