#pragma once

#include <cstdint>

#include "engine/draw/Atlas.h"
#include "engine/draw/Gl.h"

namespace engine {

/// Batches quads that share a texture and a material.
class Batch {
public:
  /// Texture coordinates are in pixels; the colour is premultiplied.
  struct Corner {
    float x, y, z, u, v;
    uint16_t r, g, b, a;
    float across, down;  // screen pixels that one pixel of pixel art takes; 1 where it is drawn smoothly
    bool operator==(const Corner&) const = default;
  };
  /// Colours reach up to this, so that they can brighten.
  static constexpr float brightest = 8;

  /// Space for a quad's four vertices, to be filled at once. Without a texture it is plain white, sampled at `white()`.
  Corner* add(const Texture* texture);
  float white() const { return atlas::white; }

  /// What follows is drawn with this material; an empty name is the usual one.
  void setMaterial(const std::string& name, const gl::Values& values);
  void draw(const Mat4& view) const;
  void clear();
  size_t pieces() const { return corners_.size() / 4; }
  bool operator==(const Batch&) const = default;

private:
  struct Run {
    const Texture* texture;
    const gl::Program* program;
    gl::Values values;
    size_t first;
    bool operator==(const Run&) const = default;
  };
  std::vector<Corner> corners_;
  std::vector<Run> runs_;
  const gl::Program* program_ = nullptr;
  gl::Values values_;
};

/// Custom sprite shaders with named values.
namespace materials {

/// `shade` is the body of `vec4 shade(vec4 color, vec2 place)`: the colour is multiplied with its alpha, the place in
/// texture pixels. The values, with their defaults, are vec4s there; a number is in the first part.
void define(std::string name, gl::Values values, std::string shade);
/// An unknown or broken one is logged, and the usual one drawn.
const gl::Program* find(const std::string& name);
gl::Values completed(const std::string& name, gl::Values values);

}  // namespace materials
}  // namespace engine
