#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Collider.h"

/// The hit box of a loose object: conveyors move `obj`, and it falls off cliffs.
class FieldObjAtariScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> obj;  // the parent, unless set
  /// How hard it presses the switch blocks of side-view stages.
  int switchImpactLv = 50;

  void created() override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);
};

/// The same without conveyors and without a sound.
class FieldCllifDestroyScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> obj;

  void created() override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d) { d.field("obj", &FieldCllifDestroyScript::obj); }
};

/// Its object isn't there for a player who owns the item.
class FieldDestroyScript : public OrvithMonoBehaviour {
public:
  std::string itemClassName;

  void created() override;
  static void describe(Description& d) { d.field("itemClassName", &FieldDestroyScript::itemClassName); }
};

/// A cracked wall or iron door. Only the player's first touch in a scene can open it.
class HibiwareScript : public Component {
public:
  enum class HibiwareType { NitoroBomb, KouryuRoom };

  Ref<GameObject> closeObj, openObj;
  std::string openEffectPrefab;  // a template's path
  HibiwareType hibiwareType = HibiwareType::NitoroBomb;
  Ref<Collider> hibiwareCollider;

  /// The player has run into `hibiwareCollider`.
  void touch();

  void created() override;
  void started() override;
  static void describe(Description& d);

private:
  void setOpen(bool open);
  bool touched_ = false;
};

/// Plays a sound when an object of a certain name enters its trigger.
class FieldAudioAyeScript : public OrvithMonoBehaviour {
public:
  enum AudioType { NONE, CAR, BEAM };

  int audioType = NONE;
  std::string targetGameObjName = "Player";
  int playCountMax = 1;  // 0: no limit
  int playCount = 0;

  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};
