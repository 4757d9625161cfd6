#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "menu/ListKit.h"
#include "model/CharaBase.h"

/// The dex as numbered slots, twenty to a page: the popup "Zukan/ZukanBoad" and the scene "Zukan". It has a normal side
/// and a hidden one for the creatures numbered from 10001.
class ZukanListScript : public OrvithMonoBehaviour {
public:
  using Charas = std::vector<std::shared_ptr<CharaBase>>;

  /// Both sides, in stored order.
  Charas zukanFoundCharaList_Base, zukanCollectedCharaList_Base;
  /// The side that is shown, by number.
  Charas zukanFoundCharaList, zukanCollectedCharaList;
  /// The hidden side is shown.
  bool IsUra = false;
  /// The number before the side's first.
  int CharaCntBuf = 0;
  lists::Pages pages{.pageBunkatsuNum = 20};

  Ref<Text> titleText, setsumeiText, toubatsuText, pageText;
  Ref<Image> bgImage, popupBG;
  Ref<Button> closeButton, changeButton;
  Ref<GameObject> closeTarget;

  void initBoad();
  void updateList();
  void updatePageText();
  void pushRightButton() { turnPage(1); }
  void pushLeftButton() { turnPage(-1); }
  void ChangeOmoteUra();

  void created() override;
  void started() override;

private:
  void turnPage(int step);
  void createRecord(int zukanNo);
};
