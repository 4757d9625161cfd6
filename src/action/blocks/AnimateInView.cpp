/*
 * Switches an object's sprite animation on and off according to a count of the cameras that see
 * it.
 */
#include "action/blocks/AnimateInView.h"

static const Register<AnimateInView> registered;

void AnimateInView::stop(GameObject& object) {
  if (const auto inView = object.get<AnimateInView>()) inView->setEnabled(false);
  if (const auto animation = object.get<SpriteAnimeScript>()) animation->setEnabled(false);
}

void AnimateInView::deactivated() {
  // A leftover count would keep the animation running after the last camera leaves.
  cameras_ = 0;
  run(false);
}

void AnimateInView::run(bool isRunning) const {
  const auto animation = get<SpriteAnimeScript>();
  if (!animation) return;
  animation->isOutsideCameraActive = true;
  animation->setEnabled(isRunning);
}
