#include "core/status/Settings.h"
#include "engine/Engine.h"

namespace {

/// Marks a map's object as a light effect, which the settings can switch off.
class GlowScript : public Component {
public:
  void started() override {
    if (CommonStatus::growOffMode) object().setActive(false);
  }
};

const Register<GlowScript> registered;

}  // namespace
