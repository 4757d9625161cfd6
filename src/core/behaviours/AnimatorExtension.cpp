#include "core/behaviours/AnimatorExtension.h"

#include <map>

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"

static const Register<AnimationControlScript> animationControl;
static const Register<AnimStartTimeBuffer> animStartTimeBuffer;
static const Register<AnimationCommonScript> animationCommon;

namespace {

/// The properties of the animators on its object.
class EndWatcher : public Component {
public:
  std::map<std::pair<Animator*, int>, std::shared_ptr<AnimatorExtension::IsEndProperty>> properties;
};

void whenOver(Animator& animator, const AnimatorExtension::Action& endAction) {
  const auto property = AnimatorExtension::GetIsEndReactiveProperty(animator, 0);
  if (property->value) return endAction();
  property->onChanged.once(animator, [endAction](bool) { endAction(); });
}

}  // namespace

void AnimatorExtension::Play(Animator& animator, const std::string& stateName, int layer, float normalizedTime,
                             Action nextFrameAction, Action endAction) {
  animator.play(stateName, normalizedTime, layer);
  if (!nextFrameAction && !endAction) return;
  nextFrame(animator, [&animator, nextFrameAction, endAction] {
    if (nextFrameAction) nextFrameAction();
    if (endAction) whenOver(animator, endAction);
  });
}

std::shared_ptr<AnimatorExtension::IsEndProperty> AnimatorExtension::GetIsEndReactiveProperty(Animator& animator,
                                                                                              int layerIndex) {
  auto watcher = animator.get<EndWatcher>();
  if (!watcher) watcher = animator.object().add<EndWatcher>();
  auto& property = watcher->properties[{&animator, layerIndex}];
  if (property) return property;
  property = std::make_shared<IsEndProperty>();
  property->value = IsEnd(animator, layerIndex);
  // A timer, because streams pause while their object is inactive.
  every(animator, 0, [&animator, layerIndex, property = property.get()] {
    const bool now = IsEnd(animator, layerIndex);
    if (std::exchange(property->value, now) != now) property->onChanged.fire(now);
  });
  return property;
}

bool AnimatorExtension::IsEnd(const Animator& animator, int layerIndex) {
  return !animator.object().isActiveInTree() || animator.progress(layerIndex) >= 1;
}

void AnimationControlScript::enable(bool isEnabled) {
  if (anim) anim->setEnabled(isEnabled);
  if (animtor) animtor->setEnabled(isEnabled);
}

void AnimationControlScript::created() { startBuffer = CommonFunc::castTime(startBuffer); }

void AnimationControlScript::started() {
  if (startBuffer >= 1) enable(false);
}

void AnimationControlScript::frame() {
  if (startBufferCnt < startBuffer) {
    startBufferCnt++;
    return;
  }
  enable(true);
  remove();
}

void AnimationControlScript::describe(Description& d) {
  d.field("anim", &AnimationControlScript::anim);
  d.field("animtor", &AnimationControlScript::animtor);
  d.field("startBuffer", &AnimationControlScript::startBuffer);
}

void AnimStartTimeBuffer::created() {
  if (!anic) anic = get<Animator>();
  anic->setEnabled(false);
  after(object(), startTimeBuffer, [animator = anic] { animator->setEnabled(true); });
}

void AnimStartTimeBuffer::describe(Description& d) {
  d.field("anic", &AnimStartTimeBuffer::anic);
  d.field("startTimeBuffer", &AnimStartTimeBuffer::startTimeBuffer);
}

void AnimationCommonScript::PlaySE(const std::string& seName) {
  if (seName == "beam") coreHooks.sound("Beam1");
}

void AnimationCommonScript::describe(Description& d) {
  d.operation("CallDestoryThis", &AnimationCommonScript::CallDestoryThis);
  d.operation("PlaySE", &AnimationCommonScript::PlaySE);
}
