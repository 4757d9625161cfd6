#pragma once

#include "action/blocks/ActionFieldUnitScript.h"

/// The area of the static rod, which freezes the units in it, or of the dimension rod, which takes them out of the
/// stage. A unit can be held by both at once; its bodies move again when neither holds it.
class ActionFieldStopScript : public OrvithMonoBehaviour {
public:
  bool isDimension = false;
  /// It catches nothing more.
  bool OnTriggerEnd = false;
  /// How far from their old place a dimension area puts its units back.
  Vec3 DimentionReturnV3;

  /// Catches an object, if it is a unit that can be caught.
  void exec(GameObject& g);
  /// Releases all.
  void GravityRetrun();

  void created() override;
  void contactEnter(const Contact& contact) override;
  void destroyed() override { GravityRetrun(); }

private:
  struct Entry {
    Ref<GameObject> g;
    Vec3 localPosition;
  };
  struct Hold {
    Ref<ActionFieldUnitScript> unit;
    std::vector<Entry> entries;  // the unit's object and what is below it
  };

  bool& flagOf(ActionFieldUnitScript& unit) const;
  bool holds(const GameObject& g) const;
  bool holdsParentOf(const GameObject& g) const;
  void keep(Hold& hold) const;
  void release(const Hold& hold) const;

  std::vector<Hold> disps;
};

/// An object and its active descendants, without the player and his children.
std::vector<Ref<GameObject>> partsApartFromPlayer(GameObject& object);
