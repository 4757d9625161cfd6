#pragma once

#include <string>

#include "field/FieldHazard.h"

class FieldPlayerFootAtariScript;

/// An area in which the player's foot rolls for encounters, or a visible foe that starts one when it is touched.
class FieldEncountScript : public FieldHazard {
public:
  std::string encountClassName;
  /// Each tick of walking has a chance of `encountPar` in `encountParMax` - 1.
  int encountPar = 0, encountParMax = 0;
  /// A foe: the parent object is its body, and goes after the encounter.
  bool isSymbolEncount = false;
  bool nigerarenai = false;

  bool isHazard() const override { return isSymbolEncount; }
  void encount(FieldPlayerFootAtariScript& fpfas);

  void contactStay(const Contact& contact) override;
  static void describe(Description& d);
};
