#pragma once

#include <cstdint>

#include "engine/draw/Atlas.h"
#include "engine/draw/Gl.h"

namespace engine {

/// Collects four-cornered pieces and draws as many of them at once as share a texture and a material.
class Batch {
public:
  /// Places in the texture are in its pixels; the colour is multiplied with its alpha.
  struct Corner {
    float x, y, z, u, v;
    uint16_t r, g, b, a;
    float across, down;  // screen pixels that one pixel of pixel art takes; 1 where it is drawn smoothly
  };
  /// Colours reach up to this, so that they can brighten.
  static constexpr float brightest = 8;

  /// Room for the four corners of a piece, to be filled at once. No texture: plain white, at `white()`.
  Corner* add(const Texture* texture);
  float white() const { return atlas::white; }

  /// What follows is drawn with this material; an empty name is the usual one.
  void setMaterial(const std::string& name, const gl::Values& values);
  void draw(const Mat4& view);
  size_t pieces() const { return corners_.size() / 4; }

private:
  struct Run {
    const Texture* texture;
    const gl::Program* program;
    gl::Values values;
    size_t first;
  };
  std::vector<Corner> corners_;
  std::vector<Run> runs_;
  const gl::Program* program_ = nullptr;
  gl::Values values_;
};

/// Ways to draw a sprite that differ from the usual one, with named values.
namespace materials {

/// `shade` is the body of `vec4 shade(vec4 color, vec2 place)`: the colour is multiplied with its alpha, the place in
/// texture pixels. The values, with their defaults, are vec4s there; a number is in the first part.
void define(std::string name, gl::Values values, std::string shade);
/// An unknown or broken one is logged, and the usual one drawn.
const gl::Program* find(const std::string& name);
gl::Values completed(const std::string& name, gl::Values values);

}  // namespace materials
}  // namespace engine
