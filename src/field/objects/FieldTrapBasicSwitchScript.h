#pragma once

#include "field/FieldHazard.h"
#include "save/SaveManager.h"

/// The flag group of switches and of objects that stay destroyed.
inline constexpr int trapSaveGroup = 600009;

/// A switch that toggles when something that it accepts touches it, and shows or hides objects.
class FieldTrapBasicSwitchScript : public FieldHazard {
public:
  enum class AudioType { SelectSE, SelectSE_AND_Water };

  Ref<GameObject> targetObj;       // shown while the switch is on
  Ref<GameObject> OnObj;           // shown while it is off
  Ref<GameObject> switchGroupObj;  // of the switches below it, one at most is on
  Ref<GameObject> offImageObj, onImageObj;
  bool defaultFlg = false;
  bool judgeBody = false, judgeBeam = false, judgePuhch = false, judgePhoton = false;
  /// The state is saved under this name; empty: it lasts for the scene.
  std::string flgName;
  AudioType audioType = AudioType::SelectSE;

  bool isHazard() const override { return judgeBody; }
  void switchOn();
  void switchOff();
  /// The bare state: no save, picture or sound.
  void setFlg(bool on) { ev.isFlg = on; }
  bool getFlg() const { return ev.isFlg; }

  void created() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

protected:
  virtual void initCustom() { applyTargets(); }
  virtual void collisionEnter(GameObject&) { toggle(); }
  virtual void triggerEnter(GameObject&) { toggle(); }
  virtual bool judgeAtari(const GameObject& other) const;
  virtual void switchOffCustom() { switchTargets(); }
  virtual void switchOnCustom() { switchTargets(); }
  virtual void startOnSE();
  virtual void startOffSE() { startOnSE(); }

private:
  void toggle() { getFlg() ? switchOff() : switchOn(); }
  void save();
  void applyImage();
  void applyTargets();
  void switchTargets();

  EventFlag ev;
  Running suiihendouSeDispo;
};

/// Moves the water surface, its `targetObj`, to its own height.
class FieldTrapWaterSwitchScript : public FieldTrapBasicSwitchScript {
public:
  float downSpd = 0.1f, upSpd = 0.1f;  // a tick at 60 frames per second

  void started() override;
  static void describe(Description& d);

protected:
  void initCustom() override;
  void collisionEnter(GameObject& other) override;
  void triggerEnter(GameObject& other) override;
  void switchOffCustom() override {}
  void switchOnCustom() override;
  void startOnSE() override;
  void startOffSE() override {}
};
