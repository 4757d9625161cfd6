#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Animator.h"
#include "engine/draw/SpriteAnimation.h"

/// Plays states of animators and tells when they are over.
class AnimatorExtension {
public:
  using Action = std::function<void()>;

  /// A value that tells only its changes.
  class IsEndProperty {
  public:
    bool value = false;
    Signal<bool> onChanged;
  };

  /// The second action runs once the state of layer 0 has run to its end, whichever layer was played. Neither runs
  /// when the animator goes before.
  static void Play(Animator& animator, const std::string& stateName, int layer = 0, float normalizedTime = 0,
                   Action nextFrameAction = {}, Action endAction = {});
  /// Kept up to date in every frame, one for all who ask, until the animator goes.
  static std::shared_ptr<IsEndProperty> GetIsEndReactiveProperty(Animator& animator, int layerIndex);
  /// An animator that is switched off counts as being at its end.
  static bool IsEnd(const Animator& animator, int layerIndex);
};

/// Holds its animations back for some frames, then removes itself.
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

/// Holds an animator back for some seconds; its object's own where none is named.
class AnimStartTimeBuffer : public OrvithMonoBehaviour {
public:
  Ref<Animator> anic;
  float startTimeBuffer = 1;

  void created() override;
  void started() override { OrvithStart(); }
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
