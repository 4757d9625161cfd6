/*
 * Moves the field camera after its target and keeps it within what may be seen of the map. Each
 * late step adds the authored offsets, the start zoom and a zone's offset to the target's place,
 * then applies locks, ranges, bounds and shake in that order. Zones reach the camera through the
 * player and set an offset that is eased in, while edge markers set lock flags as they come into
 * view and leave it. The mask reads the camera's bounds and paints all around them. The boss
 * scripts stand apart and only turn their object toward a target.
 */
#include "field/FieldCameraScript.h"

#include "core/behaviours/ScreenEffects.h"
#include "core/look/Palette.h"
#include "core/status/Battle.h"
#include "engine/Numbers.h"
#include "engine/draw/Canvas.h"
#include "engine/physics/Contact.h"
#include "field/FieldCameraArea.h"
#include "field/FieldControl.h"

static const Register<FieldCameraScript> registeredCamera;
static const Register<FieldCameraCtrlScript> registeredZone;
static const Register<FieldCameraStopper> registeredStopper;
static const Register<FieldBoss3DScript> registeredBoss;
static const Register<FieldBoss3DCameraScript> registeredBossCamera;

namespace {

// The camera comes this close to fill the screen with an island. Smaller ones, such as rooms, stand in the dark.
constexpr float closestFit = 13.5f;

/// Paints over all that lies outside the camera's bounds.
class OutsideMask : public Renderer {
public:
  Ref<FieldCameraScript> camera;

  // Large enough to count as in view wherever the camera goes on a map.
  Rect area() const override { return Rect::around({}, {2 * far, 2 * far}); }
  void draw(Painter& painter) override {
    if (!camera || !camera->bounds()) return;
    const Rect in = *camera->bounds(), seen = painter.seen();
    // Left, right, bottom and top. Where the bounds reach beyond the view, a strip turns out
    // negative and is skipped: a view of 0 to 10 and bounds of 2 to 12 give a left strip of 2 and
    // a right one of -2.
    const Rect strips[] = {{seen.left, seen.bottom, in.left, seen.top},
                           {in.right, seen.bottom, seen.right, seen.top},
                           {seen.left, seen.bottom, seen.right, in.bottom},
                           {seen.left, in.top, seen.right, seen.top}};
    for (const Rect& strip : strips)
      if (strip.width() > 0 && strip.height() > 0) painter.fill(strip, palette::ink);
  }

private:
  static constexpr float far = 10000;
};

// Lands exactly on the target instead of passing it: from 0 to 0.25 at 0.1 it gives 0.1, 0.2,
// 0.25. The end test in easeZoneOffset relies on this.
float approached(float value, float target, float speed) {
  return value < target ? std::min(value + speed, target) : std::max(value - speed, target);
}

// The check also keeps reversed ends from std::clamp, which is undefined for them.
float keptInRange(float value, Vec2 range) { return range.x <= range.y ? std::clamp(value, range.x, range.y) : value; }

/// The middle of a view that stays between two ends, or is centred on them where it is larger.
float between(float middle, float half, float low, float high) {
  // With ends 0 and 10, a half of 3 moves a middle of 1 to 3, and a half of 6 gives 5.
  return high - low <= 2 * half ? (low + high) / 2 : std::clamp(middle, low + half, high - half);
}

std::optional<Rect> boundsOfMap() {
  const auto layer = World::any<TileLayer>();
  if (!layer) return {};
  // From the middle of the lowest tile to its corner, as tiles are one unit wide.
  const Vec2 low = layer->middle(layer->low()).xy() - Vec2{0.5f, 0.5f};
  return Rect{low.x, low.y, low.x + float(layer->width()), low.y + float(layer->height())};
}

const DefineTemplate zone("Field/CameraZone", [](GameObject& root) {
  root.add<BoxCollider>()->trigger = true;
  root.add<FieldCameraCtrlScript>();
});

}  // namespace

void FieldCameraScript::created() {
  // The flag is static, so it would otherwise keep its value from the field before until the first
  // tick.
  PostEffect::isOnInField = false;
  const auto mask = GameObject::make("OutsideMask", object().parent())->add<OutsideMask>();
  mask->camera = this;
  mask->order = 10000;
}

void FieldCameraScript::started() {
  // Late does nothing while this is set, so the camera would stand still.
  CommonStatus::battleFlg = false;
  fieldCamera = get<Camera>();
  if (!cameraObject) cameraObject = object();
  if (useCameraBuf && cameraPositionBufUsePreview) {
    const Vec3 placed = cameraObject->worldPosition();
    cameraXBuf = placed.x;
    cameraYBuf = placed.y;
    cameraZBuf = placed.z;
  }
  // Comes on top of cameraZBuf: -14.320508 - 3 is a distance of 17.320508, from which a fov of 60
  // sees 10 units to either side of the middle over canvas::minHeight.
  cameraZoom = startZoom;
  fieldCamera->fov = fct == FieldCameraType::Rade ? 105 : 60;
  cameraPos = cameraObject->worldPosition();
}

void FieldCameraScript::tick() {
  if (const auto effect = get<PostEffect>()) PostEffect::isOnInField = effect->isEnabled();
}

void FieldCameraScript::late() {
  if (!cameraTarget) initCameraTarget();
  // A stopped camera also holds its zone easing and its last shake offset.
  if (!cameraTarget || CommonStatus::battleFlg || isCameraStop) return;
  easeZoneOffset();
  const Vec3 target = cameraTarget->worldPosition();
  // Without the last shake, or a held axis would wander off.
  const Vec3 now = cameraObject->worldPosition() - shaken_;
  Vec3 next = target + Vec3{cameraXBuf, cameraYBuf, cameraZBuf + cameraZoom} + ctrlPosBuf;
  // A side lock stops movement one way only. With the right one set and now.x at 5, a next.x of 6
  // becomes 5, but 4 is let through.
  if (IsLockPosX || (lockingPosX_Right && next.x > now.x) || (lockingPosX_Left && next.x < now.x)) next.x = now.x;
  if (IsLockPosY || (lockingPosY_Up && next.y > now.y) || (lockingPosY_Down && next.y < now.y)) next.y = now.y;
  if (IsLockPosZ) next.z = now.z;
  // After the locks, so a range wins over a held axis.
  next.x = keptInRange(next.x, cameraXMinMax);
  next.y = keptInRange(next.y, cameraYMinMax);
  // Judged by the target's place, not the camera's, which may be held back far from it.
  findBounds(target.xy());
  // Remembered so that the next frame can take it off again. The shake is added after the bounds
  // and may pass them; the mask covers what then shows.
  shaken_ = shakeBuf;
  cameraPos = keptInBounds(next) + shakeBuf;
  cameraObject->setWorldPosition(cameraPos);
}

/// Along z a zone only ever eases its own way, and jumps the other.
void FieldCameraScript::easeZoneOffset() {
  if (!isEasing_) return;
  ctrlPosBuf.x = approached(ctrlPosBuf.x, ctrlZoom_.x, ctrlZoomSpd_.x);
  ctrlPosBuf.y = approached(ctrlPosBuf.y, ctrlZoom_.y, ctrlZoomSpd_.y);
  // Zooming in from 0 to 3 at 0.1 takes about 30 frames, but from 5 the minimum is 3 at once.
  ctrlPosBuf.z = isZoomingIn_ ? std::min(ctrlPosBuf.z + ctrlZoomSpd_.z, ctrlZoom_.z)
                              : std::max(ctrlPosBuf.z - ctrlZoomSpd_.z, ctrlZoom_.z);
  isEasing_ = ctrlPosBuf != ctrlZoom_;
}

void FieldCameraScript::findBounds(Vec2 place) {
  if (fct != FieldCameraType::Field) return bounds_.reset();
  // A door at the edge of an island lets him step a little beyond it.
  constexpr float margin = 1.5f;
  const auto found = FieldCameraArea::at(place);
  // An island found here always replaces the old one. Where none is found, the old one holds up to
  // the margin: with its right edge at 20, he keeps it at 21 and loses it at 22.
  if (found || !area_ || !area_->bounds().inset(-margin).contains(place)) area_ = found;
  bounds_ = area_ ? area_->bounds() : boundsOfMap();
}

Vec3 FieldCameraScript::keptInBounds(Vec3 position) const {
  if (!bounds_) return position;
  // Half of what is seen from a distance of 1.
  const Vec2 spread = canvas::size() * (std::tan(radians(fieldCamera->fov / 2)) / canvas::minHeight);
  // The greatest distance at which the view is no larger than the island on either axis.
  const float fit = std::min(bounds_->width() / spread.x, bounds_->height() / spread.y) / 2;
  // With a fit of 15, a distance of 17.3 shrinks to 15. With a fit of 8 it stays at 17.3, and
  // between() centres the island on an axis where the view is larger.
  const float distance = fit >= closestFit ? std::min(-position.z, fit) : -position.z;
  return {between(position.x, spread.x * distance, bounds_->left, bounds_->right),
          between(position.y, spread.y * distance, bounds_->bottom, bounds_->top), -distance};
}

void FieldCameraScript::zoomInCtrl(Vec3 zoom, Vec3 zoomSpd) {
  ctrlZoom_ = zoom;
  ctrlZoomSpd_ = zoomSpd;
  isEasing_ = isZoomingIn_ = true;
}

void FieldCameraScript::zoomOutCtrl(Vec3 zoom, Vec3 zoomSpd) {
  // Shares the setup, with z turned round: a zoom.z of 5 eases toward -5. The flag has to be
  // cleared afterwards, since zoomInCtrl sets it.
  zoomInCtrl({zoom.x, zoom.y, -zoom.z}, zoomSpd);
  isZoomingIn_ = false;
}

void FieldCameraScript::Shake(float shakeValue, int shakeFrame) {
  // Two shakes at once would both write shakeBuf.
  shake_.end();
  shake_ = eachFrame(this, [this, shakeValue, shakeFrame, count = 0]() mutable {
    const auto offset = [&] { return random::range(-shakeValue, shakeValue); };
    // Every other frame is at rest. For a shakeFrame of 4, counts 0 and 2 are random, 1 and 3 are
    // zero, and a last call at 4 leaves the buffer at zero.
    shakeBuf = count < shakeFrame && count % 2 == 0 ? Vec3{offset(), offset(), offset()} : Vec3();
    return count++ < shakeFrame;
  });
}

void FieldCameraScript::describe(Description& d) {
  d.field("cameraXBuf", &FieldCameraScript::cameraXBuf);
  d.field("cameraYBuf", &FieldCameraScript::cameraYBuf);
  d.field("cameraZBuf", &FieldCameraScript::cameraZBuf);
  d.field("useCameraBuf", &FieldCameraScript::useCameraBuf);
  d.field("cameraPositionBufUsePreview", &FieldCameraScript::cameraPositionBufUsePreview);
  d.field("IsLockPosX", &FieldCameraScript::IsLockPosX);
  d.field("IsLockPosY", &FieldCameraScript::IsLockPosY);
  d.field("IsLockPosZ", &FieldCameraScript::IsLockPosZ);
  d.field("isCameraStop", &FieldCameraScript::isCameraStop);
  d.field("fct", &FieldCameraScript::fct);
}

// Zones, markers and bosses

void FieldCameraCtrlScript::contactEnter(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  if (!player || !contact.trigger) return;
  zoomIn ? player->fieldCamera->zoomInCtrl(zoomValue, zoomSpd) : player->fieldCamera->zoomOutCtrl(zoomValue, zoomSpd);
}

void FieldCameraCtrlScript::contactExit(const Contact& contact) {
  const auto player = contact.get<FieldControl>();
  if (!player || !contact.trigger || !player->fieldCamera) return;
  // The opposite call with no offset, so that z eases back to 0 instead of jumping there. All
  // zones share the camera's one offset, so the latest enter or exit decides.
  zoomIn ? player->fieldCamera->zoomOutCtrl({}, zoomSpd) : player->fieldCamera->zoomInCtrl({}, zoomSpd);
}

void FieldCameraCtrlScript::describe(Description& d) {
  d.field("zoomIn", &FieldCameraCtrlScript::zoomIn);
  d.field("zoomValue", &FieldCameraCtrlScript::zoomValue);
  d.field("zoomSpd", &FieldCameraCtrlScript::zoomSpd);
}

void FieldCameraStopper::created() {
  // A marker needs some renderer to be told of the view, so its picture is made transparent, not
  // removed.
  if (const auto picture = get<SpriteRenderer>())
    picture->color.a = 0;
  else
    object().add<ViewSensor>();
}

void FieldCameraStopper::lock(Camera& camera, bool isLocked) {
  const auto script = camera.get<FieldCameraScript>();
  // Other cameras may see the marker too; they have no locks to set.
  if (!script) return;
  inCamera = isLocked;
  if (isRightStopper) script->lockingPosX_Right = isLocked;
  if (isLeftStopper) script->lockingPosX_Left = isLocked;
  if (isUpStopper) script->lockingPosY_Up = isLocked;
  if (isDownStopper) script->lockingPosY_Down = isLocked;
}

void FieldCameraStopper::describe(Description& d) {
  d.field("isRightStopper", &FieldCameraStopper::isRightStopper);
  d.field("isLeftStopper", &FieldCameraStopper::isLeftStopper);
  d.field("isUpStopper", &FieldCameraStopper::isUpStopper);
  d.field("isDownStopper", &FieldCameraStopper::isDownStopper);
}

void FieldBoss3DScript::tick() {
  if (!lookAtTarget) return;
  const Vec3 way = lookAtTarget->worldPosition() - object().worldPosition();
  // Pitch is negative for a target above: one that is 1 up and 1 ahead gives -45 degrees, and one
  // straight along +x gives a yaw of 90.
  const float pitch = std::atan2(-way.y, std::hypot(way.x, way.z)), yaw = std::atan2(way.x, way.z);
  object().setWorldRotation(Quat::euler(degrees(pitch), degrees(yaw), 0));
}
