#pragma once

#include "engine/GameObject.h"
#include "engine/draw/Gl.h"

namespace engine {

/// Changes the whole picture up to and with the camera on the same object. Several work in the order in which they were
/// added; one is switched with `setEnabled`. On a topmost orthographic camera the interface is part of the picture.
///
/// "OldTelevision": curvature, scanlines, noise, split (of the colours), corners (how dark they are).
/// "Monochrome": amount, color.
/// "AfterRender": color, fade (0 to 1), blend (0: the colour covers, 1: it tints).
class ScreenPass : public Component {
public:
  std::string effect = "AfterRender";

  void setValue(const std::string& name, float value) { values_[name] = {value, 0, 0, 0}; }
  void setValue(const std::string& name, Color value) { values_[name] = value; }
  /// As it was set, or the effect's own.
  Color color(std::string_view name) const;
  float value(std::string_view name) const { return color(name).r; }

  /// Draws `texture` through the effect over the whole viewport.
  void draw(unsigned texture, Vec2 pixels) const;

  static void describe(Description& d);
  /// A further effect: `shade` is the body of `vec3 shade(vec2 at, vec2 pixel)`, from the place in the picture (0 to 1)
  /// and on it to a colour. It may use `picture(at)`, `size`, `moment` (seconds) and the values, which are vec4s.
  static void define(std::string effect, gl::Values values, std::string shade);

private:
  gl::Values values_;
};

}  // namespace engine
