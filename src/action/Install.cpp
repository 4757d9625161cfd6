/*
 * When steering starts and the player's `transTarget` carries a beam, stops the beam and, if the
 * beam asks, points the camera at that target.
 */
#include "action/Install.h"

#include "action/gimmicks/FieldBeamScript.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/FieldHooks.h"

void installAction() {
  fieldHooks.startSteering = [](FieldControl& player) {
    const auto beam = player.transTarget->get<FieldBeamScript>();
    if (!beam) return;
    beam->stop = true;
    if (beam->cameraLockOnControlAfter) player.fieldCamera->setCameraTarget(player.transTarget);
  };
}
