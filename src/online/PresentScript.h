#pragma once

#include "core/OrvithMonoBehaviour.h"

/// What a menu screen does as it opens: it restores the menu's frame rate and music, uploads the server copy when that
/// is due, and has the day's login bonus put into the mailbox.
class PresentScript : public OrvithMonoBehaviour {
public:
  /// Allows one login bonus check; the server's clock sets it again each minute.
  static inline bool presentCheck = true;
  /// The first menu after a start asks for the present that the last run left pending.
  static inline bool resumesPresent = true;
  /// Filled by the stage browser.
  static inline std::function<void()> resetStageFilters = [] {};

  void created() override;
  void started() override;

private:
  void presentCheckExec();
  void checkLogbo();
  void selectPresentedLogbo();
  void insertLogbo();
  void insertLogboSuccess();
  static void appUpdateCheck();

  /// The server's date when the check began.
  std::string today;
};
