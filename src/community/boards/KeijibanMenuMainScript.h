#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The scene "KeijibanMenu", which leads to the boards, the timeline and the practice threads.
class KeijibanMenuMainScript : public OrvithMonoBehaviour {
public:
  enum {
    KEIJIBAN_KIND_FREE,
    KEIJIBAN_KIND_KOURYAKU,
    KEIJIBAN_KIND_TAISEN,
    KEIJIBAN_KIND_SOUSAKU,
    KEIJIBAN_KIND_GEMUBARA,
    KEIJIBAN_KIND_TEIAN,
    KEIJIBAN_KIND_CUSTOM_STAGE,  // the comments on users' stages
    KEIJIBAN_KIND_TEST = 100,
  };
  /// The board that every list, view and request is about.
  static inline int keijibanKind = KEIJIBAN_KIND_FREE;

  void push(int kind);
  void pushSureikuButton();

  void created() override;
};
