#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Collider.h"

/// The thin probe in front of the player.
class FieldAyeAtariScript : public OrvithMonoBehaviour {
public:
  /// The collider of "物マップ", once for each of its tiles that the probe is in.
  std::vector<Ref<Collider>> monoSessyokuList;
  bool touches(const Ref<Collider>& collider) const;

  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
};
