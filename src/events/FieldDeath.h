#pragma once

#include "events/FieldEventBase.h"

/// The last words of the player's character when his hearts have run out.
class FieldEvent_FieldDeath : public FieldEventBase {
public:
  /// Counts the starts of a stage's test play; the editor resets it.
  static inline int testPlayDeathCnt = 0;

  void ManualConstractor() override;
  void originalExec() override;
};

class FieldEvent_CliffDeath : public FieldEventBase {
public:
  FieldEvent_CliffDeath();
};

/// The last step of both deaths: it leaves the field.
class FieldEvent_FieldDeath_2 : public FieldEventBase {
public:
  static void GameOverToScene();
  void originalExec() override;
};
