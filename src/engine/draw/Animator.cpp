/*
 * Plays clips on an object and its children, one state at a time in each layer, and puts the
 * animated values back afterwards. activated() begins the first state of each layer; late() then
 * moves the time on, makes the calls that are due and writes the values of the tracks. Before a
 * value is first written, show() keeps the original in `originals_`, which all layers share, and
 * begin() and deactivated() restore from there. Layers are written in order, so the later one wins
 * where two animate the same value.
 */
#include "engine/draw/Animator.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/draw/Painter.h"

namespace engine {

static const Register<Animator> registered;

namespace {

using Kind = Clip::Kind;
using Value = Clip::Value;

// The first drawable that offers a colour stands for the whole object. Without one, read() answers
// white and write() changes nothing.
Color* colorOf(const GameObject& object) {
  for (const auto& drawable : object.getAll<Drawable>())
    if (Color* color = drawable->animatedColor()) return color;
  return nullptr;
}

Value read(const GameObject& object, Kind kind) {
  const auto plain = [](Vec3 v) { return Value{v.x, v.y, v.z, 0}; };
  switch (kind) {
    case Kind::Move:
      return plain(object.position());
    case Kind::Scale:
      return plain(object.scale());
    case Kind::Turn:
      return {object.angle(), 0, 0, 0};
    case Kind::Show:
      return {object.isActive() ? 1.0f : 0.0f, 0, 0, 0};
    case Kind::Tint:
      break;
  }
  const Color* color = colorOf(object);
  return color ? Value{color->r, color->g, color->b, color->a} : Value{1, 1, 1, 1};
}

void write(GameObject& object, Kind kind, const Value& v) {
  switch (kind) {
    case Kind::Move:
      return object.setPosition({v[0], v[1], v[2]});
    case Kind::Scale:
      return object.setScale({v[0], v[1], v[2]});
    case Kind::Turn:
      return object.setAngle(v[0]);
    case Kind::Show:
      return object.setActive(v[0] > 0.5f);
    case Kind::Tint:
      break;
  }
  if (Color* color = colorOf(object)) *color = {v[0], v[1], v[2], v[3]};
}

Ref<GameObject> below(GameObject& object, const std::string& path) {
  return path.empty() ? Ref<GameObject>(object) : object.child(path);
}

}  // namespace

void Animator::add(std::string state, Clip clip, int layer) {
  // Adding to layer 2 first also makes layers 0 and 1. They stay without states, and late() passes
  // over them.
  if (layers_.size() <= size_t(layer)) layers_.resize(size_t(layer) + 1);
  layers_[size_t(layer)].states.push_back({std::move(state), std::make_shared<Clip>(std::move(clip))});
}

void Animator::play(const std::string& state, float from, int index) {
  if (index >= 0 && index < int(layers_.size())) {
    Layer& layer = layers_[size_t(index)];
    for (int i = 0; i < int(layer.states.size()); i++) {
      if (layer.states[size_t(i)].name != state) continue;
      // With the default of -1 a running state goes on undisturbed; 0 or more starts it again from
      // that point.
      if (i != layer.now || from >= 0) begin(layer, i, std::max(from, 0.0f));
      return;
    }
  }
  log::error("{} has no animation {}", object().name(), state);
}

const std::string& Animator::state(int index) const {
  static const std::string none;
  const Layer& layer = layers_.at(size_t(index));
  return layer.now < 0 ? none : layer.states[size_t(layer.now)].name;
}

float Animator::progress(int index) const {
  const Layer& layer = layers_.at(size_t(index));
  if (layer.now < 0) return 0;
  const float length = layer.states[size_t(layer.now)].clip->length;
  return length > 0 ? layer.time / length : 1;
}

void Animator::begin(Layer& layer, int state, float from) {
  const Clip& clip = *layer.states[size_t(state)].clip;
  // Must run before `layer.now` changes, since the condition looks up the old clip through it.
  restore([&](const Original& o) {
    // Only what the old clip of this layer changed and the new one doesn't.
    const auto changes = [&](const Clip::Track& t) { return t.path == o.path && t.kind == o.kind; };
    const auto has = [&](const Clip& c) { return std::any_of(c.tracks.begin(), c.tracks.end(), changes); };
    return layer.now >= 0 && has(*layer.states[size_t(layer.now)].clip) && !has(clip);
  });
  layer.now = state;
  // From a share of the clip to its time: 0.5 of a clip of length 2 begins at 1. Calls before that
  // point are skipped, and one exactly at it is still made.
  layer.time = from * clip.length;
  layer.nextCall = 0;
  while (layer.nextCall < clip.calls.size() && clip.calls[layer.nextCall].time < layer.time) layer.nextCall++;
  // Tells runCalls() that a state has begun, even when it is the same one again.
  layer.starts++;
  layer.isFresh = true;
}

void Animator::restore(const std::function<bool(const Original&)>& which) {
  // The record goes together with the restoring, so the next animation of the value notes a new
  // original. If the child is gone, only the record is dropped.
  std::erase_if(originals_, [&](const Original& original) {
    if (!which(original)) return false;
    if (const auto target = below(object(), original.path)) write(*target, original.kind, original.value);
    return true;
  });
}

void Animator::activated() {
  // A layer that still has a state keeps its place; that happens when only this component was
  // switched off.
  for (Layer& layer : layers_)
    if (layer.now < 0 && !layer.states.empty()) begin(layer, 0, 0);
}

void Animator::deactivated() {
  if (object().isActiveInTree()) return;  // only this component was switched off, and goes on later
  restore([](const Original&) { return true; });
  for (Layer& layer : layers_) layer.now = -1;
}

void Animator::late() {
  for (size_t i = 0; i < layers_.size(); i++) {
    if (layers_[i].now < 0) continue;
    // A state that has just begun shows its starting point first, and time is added from the next
    // frame on.
    if (!std::exchange(layers_[i].isFresh, false)) layers_[i].time += Time::delta() * speed;
    // If an event started another state, apply that state's first frame too.
    for (int round = 0; round < 10 && !runCalls(i); round++) layers_[i].isFresh = false;
    if (layers_[i].now >= 0) show(layers_[i]);
  }
}

// Makes the calls that are due and stops as soon as one of them begins a state. late() then runs
// it again for the new state, at most ten times a frame, so states that keep starting each other
// can't hang the game.
bool Animator::runCalls(size_t index) {
  const int start = layers_[index].starts;
  while (true) {
    Layer& layer = layers_[index];
    if (layer.now < 0) return true;
    // Holds its own share of the clip, since a call may change the layers while the loop still
    // needs it.
    const auto clip = layer.states[size_t(layer.now)].clip;
    const size_t count = clip->calls.size();
    const bool repeats = clip->loops && clip->length > 0;
    if (count == 0 || (layer.nextCall >= count && !repeats)) return true;
    const Clip::Call& call = clip->calls[layer.nextCall % count];
    // In a loop of length 2 with calls at 0.5 and 1.5, `nextCall` 3 is the second call of the
    // second round, due at 1.5 + 1 * 2 = 3.5. The small margin allows for rounding.
    if (call.time + float(layer.nextCall / count) * clip->length > layer.time + 1e-4f) return true;
    // Counted before the call is made, because a call that begins a state sets `nextCall` anew.
    layer.nextCall++;
    bool isKnown = false;
    // Goes through a copy, since an operation may add or remove components. Every component is
    // asked, even after one has known the operation.
    for (const auto& part : std::vector(object().components())) isKnown |= part->call(call.operation, call.argument);
    if (!isKnown) log::error("{} has no operation {} for its animation", object().name(), call.operation);
    if (layers_[index].starts != start) return false;
  }
}

void Animator::show(const Layer& layer) {
  const auto clip = layer.states[size_t(layer.now)].clip;
  // The layer's time grows without end, so a loop of length 2 at time 5 shows 1. A length of 0 is
  // kept away from fmod(), which would give NaN.
  const float time = clip->loops && clip->length > 0 ? std::fmod(layer.time, clip->length) : layer.time;
  for (const Clip::Track& track : clip->tracks) {
    const auto target = below(object(), track.path);
    if (!target) continue;
    const auto isThis = [&](const Original& o) { return o.path == track.path && o.kind == track.kind; };
    // An object that deactivates itself stays inactive until something else activates it.
    const bool isOwnEnd = track.kind == Kind::Show && target == object();
    // Noted only once for each path and kind, so what is kept is the value from before any layer
    // changed it.
    if (!isOwnEnd && std::none_of(originals_.begin(), originals_.end(), isThis))
      originals_.push_back({track.path, track.kind, read(*target, track.kind)});
    write(*target, track.kind, track.at(time));
  }
}

void Animator::describe(Description& d) {
  d.field("speed", &Animator::speed);
  Field states;  // built in code; only copied, never authored
  // Copies the states but not the playing, so the copy begins with its defaults. The clips
  // themselves are shared.
  states.copy = [](const Component& from, Component& to, const CopyMap&) {
    for (const Layer& layer : static_cast<const Animator&>(from).layers_) {
      static_cast<Animator&>(to).layers_.emplace_back().states = layer.states;
    }
  };
  d.fields.push_back(std::move(states));
}

}  // namespace engine
