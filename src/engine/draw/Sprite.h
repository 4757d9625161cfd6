#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/draw/Atlas.h"

namespace engine {

/// One frame of a picture; cheap to copy. An empty one draws nothing.
class Sprite {
public:
  struct Part;
  Sprite() = default;
  explicit Sprite(std::shared_ptr<const Part> part) : part_(std::move(part)) {}

  explicit operator bool() const { return part_ != nullptr; }
  bool operator==(const Sprite&) const = default;

  /// These need a sprite.
  const std::string& name() const;
  int index() const;
  Vec2 pixels() const;
  /// In fields and stages.
  float pixelsPerUnit() const;
  Vec2 size() const { return pixels() / pixelsPerUnit(); }
  /// Pixels at each edge that keep their size when the sprite is sliced.
  int border() const;
  bool isSmooth() const;
  /// From 0 to 1, at a point between (0, 0), the top left, and (1, 1).
  float alphaAt(Vec2 point) const;
  /// In the interface: how large one pixel is there.
  float pixelSize() const { return isSmooth() ? 1 : 3; }

  /// For drawing; needs the window. A smooth picture comes in half, a quarter ... of its size for each `halving`.
  const atlas::Slot& slot(int halvings = 0) const;

private:
  std::shared_ptr<const Part> part_;
};

/// "name", or "name#index" for another frame than the first.
void to_json(json& j, const Sprite& sprite);
void from_json(const json& j, Sprite& sprite);
template <>
inline constexpr bool isText<Sprite> = true;

/// Pictures are loaded once and kept until a scene change finds them unused.
namespace sprites {

/// The first frame. A missing picture is logged and replaced by a placeholder derived from its name.
Sprite get(const std::string& name);
/// A missing frame is logged once and gives an empty sprite.
Sprite get(const std::string& name, int index);
std::vector<Sprite> all(const std::string& name);
/// The placeholder for a missing picture.
Sprite standIn(const std::string& name);

void freeUnused();
/// How many pictures are kept.
size_t kept();

}  // namespace sprites
}  // namespace engine
