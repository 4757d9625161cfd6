#pragma once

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
