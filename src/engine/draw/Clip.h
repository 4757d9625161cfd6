#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"

namespace engine {

/// The interpolation to the next key.
enum class Ease { Linear, Smooth, Jump };

template <class T>
struct Key {
  float time;  // in seconds
  T value;
  Ease ease = Ease::Linear;
};

/// What an animation does to an object and those below it, which it finds by their path ("" is the object itself).
/// Places, scales and turns are local ones.
///
///   Clip(0.5f).loop().move("Image", {{0, {0, 0}}, {0.25f, {0, 8}}, {0.5f, {0, 0}}}).call(0.4f, "land");
class Clip {
public:
  explicit Clip(float seconds) : length(seconds) {}
  Clip& loop() { return loops = true, *this; }
  Clip& move(std::string path, std::vector<Key<Vec3>> keys);
  Clip& scale(std::string path, std::vector<Key<Vec3>> keys);
  /// About z, in degrees.
  Clip& turn(std::string path, std::vector<Key<float>> keys);
  Clip& tint(std::string path, std::vector<Key<Color>> keys);
  /// Switches an object on and off.
  Clip& show(std::string path, std::vector<Key<bool>> keys);
  /// An operation of the animated object's components.
  Clip& call(float time, std::string operation, Argument argument = {});

  enum class Kind { Move, Scale, Turn, Tint, Show };
  using Value = std::array<float, 4>;
  struct Track {
    std::string path;
    Kind kind;
    std::vector<Key<Value>> keys;
    Value at(float time) const;
  };
  struct Call {
    float time;
    std::string operation;
    Argument argument;
  };
  float length;
  bool loops = false;
  std::vector<Track> tracks;
  std::vector<Call> calls;  // in order of time

private:
  template <class T>
  Clip& add(std::string path, Kind kind, const std::vector<Key<T>>& keys);
};

}  // namespace engine
