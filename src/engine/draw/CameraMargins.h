#pragma once

#include "engine/Component.h"

namespace engine {

/// Beside a camera: bands of the screen that an opaque interface hides, in canvas units. The camera leaves them out,
/// which saves software drawing their pixels; what it shows between them stays where it is.
class CameraMargins : public Component {
public:
  float top = 0, bottom = 0;
};

}  // namespace engine
