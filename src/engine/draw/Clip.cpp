/*
 * Builds an animation from tracks of keys and evaluates them. Each kind of value is stored as four
 * floats, unused ones being 0, so that one interpolation serves them all.
 */
#include "engine/draw/Clip.h"

namespace engine {
namespace {

Clip::Value plain(Vec3 v) { return {v.x, v.y, v.z, 0}; }
Clip::Value plain(float v) { return {v, 0, 0, 0}; }
Clip::Value plain(Color c) { return {c.r, c.g, c.b, c.a}; }

}  // namespace

template <class T>
Clip& Clip::add(std::string path, Kind kind, const std::vector<Key<T>>& keys) {
  Track track{std::move(path), kind, {}};
  for (const auto& key : keys) track.keys.push_back({key.time, plain(key.value), key.ease});
  // A track without keys is left out, as at() reads a key in any case.
  if (!keys.empty()) tracks.push_back(std::move(track));
  return *this;
}

Clip& Clip::move(std::string path, std::vector<Key<Vec3>> keys) { return add(std::move(path), Kind::Move, keys); }
Clip& Clip::scale(std::string path, std::vector<Key<Vec3>> keys) { return add(std::move(path), Kind::Scale, keys); }
Clip& Clip::turn(std::string path, std::vector<Key<float>> keys) { return add(std::move(path), Kind::Turn, keys); }
Clip& Clip::tint(std::string path, std::vector<Key<Color>> keys) { return add(std::move(path), Kind::Tint, keys); }

Clip& Clip::show(std::string path, std::vector<Key<bool>> keys) {
  std::vector<Key<float>> jumps;
  for (const auto& key : keys) jumps.push_back({key.time, key.value ? 1.0f : 0.0f, Ease::Jump});
  return add(std::move(path), Kind::Show, jumps);
}

Clip& Clip::call(float time, std::string operation, Argument argument) {
  // Goes behind calls of the same time, which so keep the order they were added in.
  const auto later = std::find_if(calls.begin(), calls.end(), [&](const Call& c) { return c.time > time; });
  calls.insert(later, {time, std::move(operation), std::move(argument)});
  return *this;
}

Clip::Value Clip::Track::at(float time) const {
  // Needs keys in order of time. Before the first and after the last, their values hold; between
  // two, the divisor is above 0, as only the next one is later than `time`.
  const auto next = std::find_if(keys.begin(), keys.end(), [&](const auto& key) { return key.time > time; });
  if (next == keys.begin()) return next->value;
  const auto& last = next[-1];
  if (next == keys.end() || last.ease == Ease::Jump) return last.value;
  float t = (time - last.time) / (next->time - last.time);
  // A quarter of the way from 0 to 8 gives 2, or 1.25 when smooth.
  if (last.ease == Ease::Smooth) t = t * t * (3 - 2 * t);
  Value value;
  for (size_t i = 0; i < value.size(); i++) value[i] = last.value[i] + (next->value[i] - last.value[i]) * t;
  return value;
}

}  // namespace engine
