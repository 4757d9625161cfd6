#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// Uncovers a field: "FieldChange/FieldStartAnime".
class FieldStartAnimeScript : public OrvithMonoBehaviour {
public:
  static inline bool fieldStartAnimeFlg = false, fieldStartAnimeEndFlg = false;
  int fieldStartAnimeTime = 40, fieldStartAnimeCnt = 0;

  void started() override;
  void frame() override;
  void destroyed() override;

private:
  static inline const FieldStartAnimeScript* newest_ = nullptr;
};

/// Covers a field and then leaves it: "FieldChange/FieldChangeAnime".
class FieldChangeAnimeScript : public OrvithMonoBehaviour {
public:
  static inline bool fieldChangeAnimeFlg = false, fieldChangeAnimeEndFlg = false;
  int fieldChangeAnimeTime = 16, fieldChangeAnimeCnt = 0;

  std::string nextSceneName;
  float nextX = 0, nextY = 0;
  int direct = 0;
  bool sameField = false;        // a warp inside this field
  bool noSaveFieldName = false;  // no place is saved or passed on

  void created() override;
  void started() override;
  void frame() override;
  void destroyed() override { fieldChangeAnimeFlg = false; }

private:
  void changeScene();
};

/// Meanwhile the player can't act and no contact counts.
inline bool isFieldTransition() {
  return FieldStartAnimeScript::fieldStartAnimeFlg || FieldChangeAnimeScript::fieldChangeAnimeFlg;
}

/// Do figures and shots move, and do they hurt? Not during a transition or a battle, nor behind its curtain or a menu.
bool fieldRuns();

/// May anything begin: an encounter, a talk, a trainer's challenge, a chest, a menu? Whatever begins something asks
/// this first. A cover that comes too late would otherwise lie over the other for good.
///
/// By design, only currents go on meanwhile. They carry the player no further than to what waits for him; see
/// `FieldControl::await`. Doors also open to a player who is led by an event.
bool fieldCanBegin();

/// On a popup: the field stands still behind it until it closes.
class FieldPause : public Component {
public:
  std::function<void()> onClose;

  void close();
  /// For whatever covers the field by itself, such as a battle that an opponent begins.
  static void closeAll();

  void created() override;
  void destroyed() override { end(); }

private:
  void end();
  bool hasEnded_ = false;
};
