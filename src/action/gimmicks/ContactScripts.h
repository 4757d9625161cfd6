#pragma once

#include "core/OrvithMonoBehaviour.h"

// Small stage scripts that each answer one contact or one moment.

class FieldObjStatusScript;
class FieldTrapMoveGroundScript;

/// The player's touch clears the stage.
class ActionFieldGoalScript : public OrvithMonoBehaviour {
public:
  void contactEnter(const Contact& contact) override;
};

/// A checkpoint: saves the place where the player touches it.
class ActionFieldTyukanScript : public OrvithMonoBehaviour {
public:
  /// A checkpoint was reached in this run. The stage scene clears it.
  static inline bool IsTyukanSaved = false;

  void contactEnter(const Contact& contact) override;
};

/// Sends the player, projectiles and carried objects to the first other warp of its group.
class ActionFieldWarpScript : public OrvithMonoBehaviour {
public:
  /// Which kinds of contact start a warp.
  bool IsCollider = false, IsTrigger = false;
  std::string WarpGroup;
  /// What has arrived here, and has to leave before it is sent on.
  std::vector<Ref<GameObject>> WarpedObjList;

  void enter(GameObject& target);
  void warp(GameObject& target, bool SEPlay);

  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);
};

/// A trigger at one side of a kickable object: sets it moving away from whoever comes.
class ActionFieldKickScript : public OrvithMonoBehaviour {
public:
  Ref<FieldTrapMoveGroundScript> ftmgs;
  bool fromRightKick = false, fromLeftKick = false;
  float kickedMoveSpd = 0.2f;
  std::vector<Ref<GameObject>> kickedActiveObjs, kickedHideObjs;

  void showKicked() const;

  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  void kick(int direct, void (*sound)());
};

/// Destroys whatever it bumps into, except the player, ground and adamantite.
class ActionFieldBlackHoleScript : public OrvithMonoBehaviour {
public:
  void contactEnter(const Contact& contact) override;
};

/// Tells a solid pickup that an enemy or the player has run into it.
class ActionFieldItemScript : public OrvithMonoBehaviour {
public:
  Ref<FieldObjStatusScript> foss;

  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};

/// Counts its coins as collected when it starts.
class ActionFieldAutoStartObjScript : public OrvithMonoBehaviour {
public:
  int CoinNum = 0;

  void started() override;
  static void describe(Description& d) { d.field("CoinNum", &ActionFieldAutoStartObjScript::CoinNum); }
};
