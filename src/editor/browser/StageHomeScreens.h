#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "editor/StageData.h"

// The stage browser's two home screens, of which the player chooses one.

/// "StageMakeMenu": the genres and special lists.
class StageMakeMenuMainScript : public OrvithMonoBehaviour {
public:
  static inline StageKind CurrentStageKind = StageKind::All;

  static bool DateSearchble();
  static bool NinkiSearchable() { return CurrentStageKind == StageKind::Ninki; }

  void started() override;
};

/// "StageMakeTop": the stages that were last published or commented on.
class StageMakeTopMainScript : public OrvithMonoBehaviour {
public:
  /// Resets the list screen's mode, searches, page and favourites filter.
  static void StaticReset();
  /// Saves the other home screen as the player's, and goes there.
  static void StageHomeChange();

  void started() override;
};
