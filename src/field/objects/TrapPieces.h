#pragma once

#include <map>

#include "field/FieldHazard.h"

/// An object that stays gone once it was destroyed: until the game ends, or with `isSaveFileFlg` for good.
class FieldTrapSaveDestroyScript : public OrvithMonoBehaviour {
public:
  bool isSaveFileFlg = false;
  std::string flgName;
  static inline std::map<std::string, bool> saveDic;

  /// Called by what destroys the object. The save file gets "on" whatever `gone` is.
  void SaveFlg(bool gone);

  void started() override;
  static void describe(Description& d);
};

/// A block whose mass and body type depend on whether the player owns an item.
class FieldTrapBreceletScript : public OrvithMonoBehaviour {
public:
  std::string itemClassName;
  int baseMass = 2, afterMass = 2;
  /// As `BodyType`; any other value keeps the body's own.
  int baseBodyType = 0, afterBodyType = 0;

  void created() override;
  static void describe(Description& d);
};

/// Pushes the side-view player who stands on it the way he faces.
class FieldTrapIceBlockScript : public FieldHazard {
public:
  static constexpr float ICE_SLIP_VELOCITY = 100;

  void contactStay(const Contact& contact) override;
};
