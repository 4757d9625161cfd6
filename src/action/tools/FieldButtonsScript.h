#pragma once

#include "action/gimmicks/FieldBeamScript.h"
#include "engine/ui/Button.h"

class ActionFieldShortcutButtonsScript;
class FieldControl;

/// The tools on a top-down field, on "FieldButtons": A uses the red slot, B the yellow one.
class FieldButtonsScript : public OrvithMonoBehaviour {
public:
  Ref<FieldControl> fc;
  Ref<Button> jumpButton, attackButton, changeButton;
  Ref<ActionFieldShortcutButtonsScript> afsbs;
  bool openedChangeMenu = false;
  /// Where the boomerang has been, tick by tick.
  std::vector<Vec3> boomerangV3;
  int attackBufTime = 10, attackBufTimeCnt = 0;  // frames between projectiles

  void pushAButton();
  void pushBButton();
  void pushChangeButton();
  void openChangeMenu();
  void updateButtonImage();
  /// An item without an action of its own fires the cannon.
  void buttonExec(const std::string& itemClassName);

  void started() override;
  void tick() override;
  void frame() override;

private:
  /// The way he faces, unless the cool-down is running.
  Ref<FieldBeamScript> createBeam(const std::string& tool, Vec2 offset, float speed, int lifeTicks, int damage);
  void swing(const std::string& tool, float reach);
  void attachOnce(const std::string& tool);

  void taviHou();
  void freezeRod();
  void syabon();
  void meltRod();
  void huloagura();
  void magicBoomerang();
  void testunoken() { swing("鉄の剣", 0.5f); }
  void wip() { swing("ウィップ", 1.5f); }
  void hammer();
  void zetsubou() { attachOnce("絶望"); }
  void shield() { attachOnce("バリアー"); }
};
