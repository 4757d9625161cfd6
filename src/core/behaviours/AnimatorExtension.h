#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Animator.h"
#include "engine/draw/SpriteAnimation.h"

/// Plays animator states and reports their end.
class AnimatorExtension {
public:
  using Action = std::function<void()>;

  /// A value that notifies only when it changes.
  class IsEndProperty {
  public:
    bool value = false;
    Signal<bool> onChanged;
  };

  /// The second action runs when layer 0's state ends, whichever layer was played. Neither runs if the animator is
  /// destroyed first.
  static void Play(Animator& animator, const std::string& stateName, int layer = 0, float normalizedTime = 0,
                   Action nextFrameAction = {}, Action endAction = {});
  /// Updated every frame and shared by all callers, until the animator is destroyed.
  static std::shared_ptr<IsEndProperty> GetIsEndReactiveProperty(Animator& animator, int layerIndex);
  /// An animator that is switched off counts as being at its end.
  static bool IsEnd(const Animator& animator, int layerIndex);
};

/// Delays its animations by some frames, then removes itself.
class AnimationControlScript : public OrvithMonoBehaviour {
public:
  Ref<SpriteAnimation> anim;
  Ref<Animator> animtor;
  int startBuffer = 0, startBufferCnt = 0;  // at 60 a second

  void created() override;
  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void enable(bool isEnabled);
};

/// Delays an animator by some seconds; by default the one on its own object.
class AnimStartTimeBuffer : public OrvithMonoBehaviour {
public:
  Ref<Animator> anic;
  float startTimeBuffer = 1;

  void created() override;
  static void describe(Description& d);
};

/// What clips call.
class AnimationCommonScript : public Component {
public:
  void CallDestoryThis() { object().destroy(); }
  /// Knows only "beam".
  void PlaySE(const std::string& seName);
  static void describe(Description& d);
};
