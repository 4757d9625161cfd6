#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

// Hazards that act on their own once they are set off. Damage sources on their templates do the harm.

class ActionFieldUnitScript;
class FieldCameraScript;

/// A crusher: drops on the player, waits, and climbs back.
class ActionFieldAramakiScript : public OrvithMonoBehaviour {
public:
  enum class ActPhase { Wait, Drop, DropEnd, Up };

  Vec3 basePos;
  float DropSpd = 0.1f, UpSpd = 0.02f;  // a tick
  int DropEndWait = 30;
  /// Drops again only from the top.
  bool UpedWaitDrop = false;
  Ref<SpriteRenderer> sr;
  Sprite waitSprite, dropSprite, dropEndSprite, upSprite;
  ActPhase actPhase = ActPhase::Wait;
  bool inCamera = false;
  Ref<FieldCameraScript> fcs;

  void drop();
  void dropEnd();
  void up();
  void wait() { enter(ActPhase::Wait, waitSprite); }

  void created() override;
  void started() override;
  void tick() override;
  void contactEnter(const Contact& contact) override;
  void seen(Camera&) override { inCamera = true; }
  void unseen(Camera&) override { inCamera = false; }
  static void describe(Description& d);

private:
  void enter(ActPhase phase, const Sprite& picture);
  int ticks_ = 0;  // in this phase
};

/// The trigger below a crusher.
class ActionFieldAramakiAyeScript : public OrvithMonoBehaviour {
public:
  Ref<ActionFieldAramakiScript> aramaki;

  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
  static void describe(Description& d) { d.field("aramaki", &ActionFieldAramakiAyeScript::aramaki); }
};

/// Sends `hassyaTarget` off in a straight line, for good, once the player is in the search box.
class ActionFieldHassyaHariScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> hassyaTarget;
  Ref<BoxCollider> SearchCollider;
  /// Degrees counter-clockwise from straight up; the two are added.
  float HassyaAngle = 0, HentekoAngle = 0;
  float HassyaSpd = 0;  // a tick
  Ref<ActionFieldUnitScript> searchAfus;
  bool isHassyaed = false;
  /// Stops being solid in flight.
  Ref<Collider> hassyaAfterToTrigger;

  void Hassya();

  void tick() override;
  static void describe(Description& d);
};

/// A damaging projectile lights it, and it explodes after its fuse.
class ActionFieldBombScript : public OrvithMonoBehaviour {
public:
  enum BombMode { BOMB_MODE_OFF, BOMB_MODE_ON, BOMB_MODE_BOMB };

  /// The present look.
  Ref<GameObject> bombAnimeObj;
  /// Template paths of the burning look and of the explosion.
  std::string bombOnPrefab, bakuhatsuPrefab;
  int bombTime = 0, bombTimeCnt = 0;
  int bombMode = BOMB_MODE_OFF;

  void bombOn();
  void syougeki() { bombOn(); }
  void bomb();

  void created() override;
  void tick() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};
