#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"

/// A block that the player pushes around and that presses plates.
class FieldTrapSwitchPushScript : public OrvithMonoBehaviour {
public:
  /// How hard it presses the switch blocks of side-view stages.
  int switchPanchLv = 100;

  void created() override;
  static void describe(Description& d) { d.field("switchPanchLv", &FieldTrapSwitchPushScript::switchPanchLv); }
};

/// Hides its object until a puzzle is solved.
class FieldTrapHousyuScript : public OrvithMonoBehaviour {
public:
  void syutsugen();
  void started() override;

private:
  bool revealed_ = false;
};

/// A pressure plate. It gives its rewards at each change that leaves it and all its brothers pressed.
class FieldTrapSwitchScript : public OrvithMonoBehaviour {
public:
  Ref<SpriteRenderer> image;
  Sprite offImage, onImage;
  std::vector<Ref<FieldTrapHousyuScript>> housyuObjs;
  std::vector<Ref<GameObject>> housyuHideObjs, housyuShowObjs;
  std::vector<Ref<FieldTrapSwitchScript>> brothersTrap;
  bool flg = false;

  void started() override;
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);

private:
  void updateSwitch();
  void giveHousyu();

  std::vector<Ref<FieldTrapSwitchPushScript>> ftwpsList;
};
