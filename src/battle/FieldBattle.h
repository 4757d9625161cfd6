#pragma once

#include "core/OrvithMonoBehaviour.h"

// Battles over a field: the mask that covers it, the battle above it, and the way back.

/// Closes over the field and then opens the battle whose enemies `CharaBox::boukenEnemys` holds.
class EncountMaskScript : public OrvithMonoBehaviour {
public:
  /// One is running; the player stands still.
  static inline bool encountAnimeFlg = false;
  /// Under "Boad", with the name "EncountMask".
  static void encountMaskCreate();

  void started() override;
  void tick() override;
  void destroyed() override;

private:
  int encountAnimeTime_ = 0, encountAnimeTimeCnt_ = 0;
};

/// Runs what an event goes on with, in the first tick without the battle.
class BattleReturnScript : public OrvithMonoBehaviour {
public:
  void tick() override;
};

namespace battle {

void openOverField();
/// The field stands as before.
void backFieldScene();
/// An error is kept and stops nothing.
void saveMembers();

}  // namespace battle
