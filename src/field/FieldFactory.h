#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"

/// Puts boxes on a conveyor at a steady rhythm. Times are frames.
class FieldFactoryCreateBoxScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> box;  // their parent; the spawner's own unless set
  std::string filePath = "Field/FactoryBox";
  bool loop = true;  // false: one box only
  int createStartBuf = 30, createSpanTime = 60;

  void createObj();

  void frame() override;
  static void describe(Description& d);

private:
  int createStartBufCnt_ = 0, createSpanTimeCnt_ = 0;
  bool startBufCreated_ = false;
};

/// A trigger that removes every box that reaches it.
class FieldFactoryDestroyBoxScript : public OrvithMonoBehaviour {
public:
  void contactEnter(const Contact& contact) override;
};
