#pragma once

#include "engine/GameObject.h"
#include "engine/draw/Clip.h"

namespace engine {

/// Plays one clip of each layer, in scaled time; an object that is activated again begins with the default states. What
/// a state no longer animates goes back to what it was before.
class Animator : public Component {
public:
  /// The first state of a layer is its default.
  void add(std::string state, Clip clip, int layer = 0);

  /// From a point of the clip, 0 to 1; without one a state that is already running goes on. An unknown state is logged.
  void play(const std::string& state, float from = -1, int layer = 0);
  /// Empty before the first activation.
  const std::string& state(int layer = 0) const;
  /// 1 at the end of the clip; goes on growing, also for one that loops.
  float progress(int layer = 0) const;

  float speed = 1;

  void activated() override;
  void late() override;
  void deactivated() override;
  static void describe(Description& d);

private:
  struct State {
    std::string name;
    std::shared_ptr<const Clip> clip;
  };
  struct Layer {
    std::vector<State> states;
    int now = -1;
    float time = 0;
    size_t nextCall = 0;  // counts on through the rounds of a loop
    int starts = 0;
    bool isFresh = false;  // its first picture is still to come
  };
  /// An animated value and its original.
  struct Original {
    std::string path;
    Clip::Kind kind;
    Clip::Value value;
  };
  void begin(Layer& layer, int state, float from);
  /// False when a call has begun another state.
  bool runCalls(size_t layer);
  void show(const Layer& layer);
  void restore(const std::function<bool(const Original&)>& which);

  std::vector<Layer> layers_;
  std::vector<Original> originals_;
};

}  // namespace engine
