#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "field/FieldCameraArea.h"

/// Decoration for maps: pictures that drift away from its place one after the other, such as smoke, petals or the
/// shadows of clouds.
class FieldDriftScript : public Component {
public:
  Sprite picture;
  Vec2 way{1, 1};
  Vec2 spread;  // how far from the place one may start
  float everySec = 1, flightSec = 3, alpha = 1, sway = 0;
  int order = 90;

  void started() override {
    if (everySec <= 0) return;
    for (float age = 0; age < flightSec; age += everySec) release(age);
    every(this, everySec, [this] { release(0); });
  }

  /// Rooms lie beside their field in the same scene, and a cloud drifts far enough to reach them.
  void frame() override {
    if (!player_) player_ = World::find("Player");
    isShutOut_ = player_ && isIndoors(*player_) && !isIndoors(object());
  }

  static void describe(Description& d) {
    d.field("picture", &FieldDriftScript::picture);
    d.field("way", &FieldDriftScript::way);
    d.field("spread", &FieldDriftScript::spread);
    d.field("everySec", &FieldDriftScript::everySec);
    d.field("flightSec", &FieldDriftScript::flightSec);
    d.field("alpha", &FieldDriftScript::alpha);
    d.field("sway", &FieldDriftScript::sway);
    d.field("order", &FieldDriftScript::order);
  }

private:
  static bool isIndoors(const GameObject& object) {
    const auto area = FieldCameraArea::at(object.worldPosition().xy());
    return area && area->indoors;
  }

  void release(float age) {
    const auto part = GameObject::make("Drifting", object())->add<SpriteRenderer>();
    part->sprite = picture;
    part->order = order;
    part->color.a = 0;
    // Scattered by their count, so that decoration draws none of the game's rolls.
    const float count = float(++released_);
    const Vec2 start = Vec2{std::sin(count * 2.4f), std::sin(count * 1.7f)} * spread;
    eachFrame(*part, [this, part, start, count, age]() mutable {
      const float t = age / flightSec;
      part->object().setPosition(start + way * t + Vec2{std::sin(age * 2.2f + count) * sway, 0});
      part->color.a = isShutOut_ ? 0 : alpha * std::min(1.0f, std::min(t, 1 - t) * 6);
      age += Time::delta();
      if (t >= 1) part->object().destroy();
    });
  }

  Ref<GameObject> player_;
  bool isShutOut_ = false;
  int released_ = 0;
};

static const Register<FieldDriftScript> registered;
