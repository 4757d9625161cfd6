#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

class FreeKeijibanSureListScript;

/// The name of the board, its rules, and the way to a new thread.
class FreeKeijibanHeaderButtonsScript : public OrvithMonoBehaviour {
public:
  /// The thread power that a new thread and a reply need.
  static constexpr int SURE_NEED_SURERYOKU = 30, RESU_NEED_SURERYOKU = 20;
  /// New threads a day.
  static constexpr int SURE_MAX = 2;

  Ref<Text> headerTitle, headerMessage;
  Ref<FreeKeijibanSureListScript> fksls;

  void showBoard();
  void pushSuretateButton();
  void pushRuleButton();
};
