#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The classroom's blackboard. A tap shows another of its texts, "School/Kokuban/1" and so on.
class SchoolKokubanScript : public OrvithMonoBehaviour {
public:
  static constexpr int KOKUBAN_TEXT_MAXNAME = 6;

  Ref<GameObject> kokubanTextObj;
  int kokubanTextIndexName = 0, kokubanTextIndexNameBefore = 0;

  void started() override;
  void late() override;
  void destroyed() override;
  static void describe(Description& d) { d.field("kokubanTextIndexName", &SchoolKokubanScript::kokubanTextIndexName); }

private:
  void randomCreate();
  void tap();

  /// Buttons live on the canvas, so this one follows the blackboard there.
  Ref<GameObject> button_;
};

/// Gone once the tutorial has been finished.
class SchoolGateScript : public OrvithMonoBehaviour {
public:
  void started() override;
};

/// Writes the name of one of the player's creatures from the top down, as the one on class duty.
class SchoolNittyokuTextScript : public OrvithMonoBehaviour {
public:
  static std::string dutyText(const std::string& name);

  void started() override;
};
