#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "gacha/Draw.h"

/// The transaction of a draw: confirmation, save check, user log, payment, results.
class GachaScript : public OrvithMonoBehaviour {
public:
  /// Both are set once the wallet has paid for a draw.
  static inline bool dbSuccess = false;
  static inline std::string gachaPass;

  static void paid();
  /// Asks whether to draw once or ten times.
  void pushGacha(gacha::Kind kind, int gachaNum);

  void created() override { clearPayment(); }
  void started() override;
  void frame() override;

private:
  static void clearPayment();
  void gachaExec();
  void sendUserLog();
  void ishiCheckAndUpdate();
  void gachaAddExec();

  gacha::Draw draw_;
  bool userLogSuccessed = false;
};
