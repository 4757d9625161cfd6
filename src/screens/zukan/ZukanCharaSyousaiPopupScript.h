#pragma once

#include "screens/zukan/ZukanListScript.h"

/// The dex's details of one creature on three pages: status and growth, drops and habitat, moves.
class ZukanCharaSyousaiPopupScript : public OrvithMonoBehaviour {
public:
  /// The page, from 0; it is kept from one popup to the next.
  static inline int textBoxMode = 0;

  std::shared_ptr<CharaBase> syousaiChara;
  /// What the previous and next buttons walk through.
  ZukanListScript::Charas foundCharas;
  Ref<GameObject> window;

  static void open(std::shared_ptr<CharaBase> chara, ZukanListScript::Charas foundCharas);

  void updateCharaSyousaiPopup();
  void pushChangeTextBoxButton();
  void pushPrevButton() { browse(-1); }
  void pushNextButton() { browse(1); }
  void pushWazaButton();
  void pushDropItemButton();
  void copyButton();
  void pushTojiruButton();

private:
  void showPage();
  void browse(int step);
};
