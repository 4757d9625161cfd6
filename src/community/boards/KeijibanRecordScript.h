/*
 * Declares the card of a practice thread; whoever creates it sets the index, then calls
 * updateInfo() to draw it from that slot's saved values.
 */
#pragma once

#include "community/boards/PracticeThread.h"
#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// The card of one practice thread.
class KeijibanRecordScript : public OrvithMonoBehaviour {
public:
  static void build(GameObject& root);

  int index = 0;
  PracticeThread thread() const { return {index}; }
  void updateInfo();

private:
  void sureSakuseiPush();
  void pushOwnThreadButton();
  void sureKaisyuPush();

  Ref<Text> keijibanText, resuCount;
  Ref<Slider> progress;
  Ref<GameObject> emptySlot, kaisyuButton;
};
