// A field that is walked in depth (`control3d`). Its map is one row of cells; the physics know nothing of z.
#include "engine/physics/Collider.h"
#include "field/DepthRange.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"

namespace {

/// Builds the floor and two rows of pillars, keeps the player between the ends, and aims the camera and the boss.
class FieldDepthHallScript : public Component {
public:
  Sprite floor, carpet, pillar;
  float width = 10, depth = 40;

  void started() override {
    player_ = World::any<FieldControl>();
    if (!player_) return;
    layFlat(floor, width + 4, -30);
    layFlat(carpet, carpet.size().x, -29);
    for (float z = 2; z < depth + overhang; z += pillarGap)
      for (const float side : {-1.0f, 1.0f})
        addPicture(pillar, {side * (width / 2 + 0.8f), feet + pillar.size().y / 2, z});

    for (const auto& boss : World::all<FieldBoss3DScript>())
      if (!boss->lookAtTarget) boss->lookAtTarget = player_->object();
    const auto ahead = GameObject::make("LookAhead", player_->object());
    ahead->setPosition({0, 2, 6});
    World::any<FieldCameraScript>()->object().add<FieldBoss3DCameraScript>()->lookAtTarget = ahead;
  }

  void tick() override {
    if (!player_) return;
    Vec3 place = player_->object().worldPosition();
    if (place.z >= -frontRoom && place.z <= depth) return;
    place.z = std::clamp(place.z, -frontRoom, depth);
    player_->object().setWorldPosition(place);
  }

  static void describe(Description& d) {
    d.field("floor", &FieldDepthHallScript::floor);
    d.field("carpet", &FieldDepthHallScript::carpet);
    d.field("pillar", &FieldDepthHallScript::pillar);
    d.field("width", &FieldDepthHallScript::width);
    d.field("depth", &FieldDepthHallScript::depth);
  }

private:
  static constexpr float feet = -0.4f, pillarGap = 5, frontRoom = 3;
  /// How far the floor goes on beyond both ends, so that the camera sees no edge.
  static constexpr float overhang = 12;

  Ref<SpriteRenderer> addPicture(const Sprite& sprite, Vec3 place) {
    const auto picture = GameObject::make("HallPart", object())->add<SpriteRenderer>();
    picture->sprite = sprite;
    picture->object().setPosition(place);
    return picture;
  }

  void layFlat(const Sprite& sprite, float wide, int order) {
    const auto picture = addPicture(sprite, {0, feet, depth / 2});
    picture->fill = Fill::Tiled;
    picture->size = {wide, depth + 2 * overhang};
    picture->order = order;
    picture->object().setWorldRotation(Quat::euler(90, 0, 0));
  }

  Ref<FieldControl> player_;
};

const Register<FieldDepthHallScript> registeredHall;
const Register<FieldDepthRangeScript> registeredRange;

}  // namespace

void FieldDepthRangeScript::tick() {
  if (!player_) player_ = World::find("Player");
  if (!player_) return;
  const float z = player_->worldPosition().z;
  enableColliders(z >= from && z <= to);
}

void FieldDepthRangeScript::enableColliders(bool isOn) {
  for (const auto& collider : object().getAllBelow<Collider>()) collider->setEnabled(isOn);
}

void FieldDepthRangeScript::describe(Description& d) {
  d.field("from", &FieldDepthRangeScript::from);
  d.field("to", &FieldDepthRangeScript::to);
}
