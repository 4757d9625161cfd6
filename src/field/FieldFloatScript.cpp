#include "engine/Engine.h"

namespace {

/// Decoration that floats to and fro about its place, and may turn.
class FieldFloatScript : public Component {
public:
  Vec2 way{0, 0.15f};
  float everySec = 3;
  /// Degrees a second.
  float spin = 0;

  void started() override { home_ = object().position(); }

  void frame() override {
    age_ += Time::delta();
    // Neighbours swing out of step.
    const float phase = age_ / everySec * 2 * std::numbers::pi_v<float> + home_.x * 1.7f + home_.y;
    object().setPosition(home_ + way * std::sin(phase));
    if (spin != 0) object().setAngle(age_ * spin);
  }

  static void describe(Description& d) {
    d.field("way", &FieldFloatScript::way);
    d.field("everySec", &FieldFloatScript::everySec);
    d.field("spin", &FieldFloatScript::spin);
  }

private:
  Vec3 home_;
  float age_ = 0;
};

const Register<FieldFloatScript> registered;

}  // namespace
