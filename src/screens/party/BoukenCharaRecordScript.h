#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "screens/party/PartySlots.h"

/// One slot of the adventure party as a script of its own; every change reloads "Bouken". That scene itself uses
/// `MemberSelectScript`. The row needs a child "AA" for the picture.
class BoukenCharaRecordScript : public OrvithMonoBehaviour {
public:
  int memberIndex = 0;
  Ref<Text> label;
  std::shared_ptr<CharaBase> chara;

  void updateRecord();
  void pushIrekaeButton();
  void hazusuButtonPush();
  void pushSyousaiButton();
  /// Opens the picker.
  void push();

  void started() override;
  static void describe(Description& d);

private:
  static void switchButton(Button& button, bool isEnabled);

  /// The row that waits for its swap partner; the reload ends it.
  static inline Ref<BoukenCharaRecordScript> irekaeFirstPushBCRS;
};
