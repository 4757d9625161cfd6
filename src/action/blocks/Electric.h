#pragma once

#include "core/behaviours/SpriteAnimeScript.h"
#include "field/objects/FieldDamageScript.h"

/// A source of current, or a conductor that takes it by contact and passes it on.
class ActionFieldElectricShockScript : public OrvithMonoBehaviour {
public:
  enum class ShockType { Electric, Energization };
  enum class OrbType { None, Yellow };

  ShockType ElectricShockType = ShockType::Electric;
  Ref<FieldDamageScript> damageScript;
  Ref<SpriteRenderer> biribiriSr;
  Ref<GameObject> onObject, offObject;
  /// The charge, in ticks.
  int tyudenTime = 0, tyudenTimeMax = 10;
  /// Ticks for which the on look outlasts the charge.
  int ToOffBuffer = 0;
  bool isTyudenTyokugo = false;
  OrbType EnergizationOrbType = OrbType::None;

  void tick() override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  void showCharge(bool charged);
  void showLook(bool on);
  Running toOffBufferDispo;
  std::optional<bool> shownCharge_;
};

/// Shows the power level that the electro switches have set.
class ActionFieldElectroScript : public OrvithMonoBehaviour {
public:
  Ref<SpriteRenderer> spriteRenderer;
  Ref<SpriteAnimeScript> spriteAnimeScript;
  float hiElectroMagneRate = 1, electroMagneRate = 1, offElectroMagneRate = 0;
  /// The factor of the present level, for magnets.
  float MangeRate = 0;
  bool isSwitchOn_HiElectro = false, isSwitchOn_Electro = false;
  Ref<GameObject> OffElectroObj, ElectroObj, HiElectroObj;
  bool isInited = false;

  void started() override;
  static void describe(Description& d);

private:
  void applyLevel();
};

/// A knob that turns its wire to the next angle at each strong punch.
class ActionFieldTsudenSwitchScript : public OrvithMonoBehaviour {
public:
  std::vector<float> Angles;
  int AngleIndex = 0;
  Ref<GameObject> nobRotate, wireRotate;
  /// Ticks after a turn in which punches are ignored.
  int changedBuffer = 10, changedCnt = 0;
  bool switchRefleshing = false;
  /// What punched last, for as long as it stays in contact.
  Ref<GameObject> switchAttacker;
  float changeSpeed = 10;  // degrees a tick

  void switchChange(GameObject& g);

  void started() override;
  void tick() override;
  void contactEnter(const Contact& contact) override { exec(contact); }
  void contactStay(const Contact& contact) override { exec(contact); }
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);

private:
  void exec(const Contact& contact);
  void reflesh();
  void turn();
  float angle_ = 0;
};
