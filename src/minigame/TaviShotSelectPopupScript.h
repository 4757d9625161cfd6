#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// The choice of a shooter stage, which field events open: "FieldTaviShot/TaviShotSelectPopup".
class TaviShotSelectPopupScript : public OrvithMonoBehaviour {
public:
  int selectIndex = -1;
  Ref<Text> selectSSTitle;
  std::vector<std::string> hideSSFileNames;
  std::vector<Ref<GameObject>> taviShotSelectSSs;

  /// Call it before the popup starts.
  void addHideSSFileNames(const std::string& fileName) { hideSSFileNames.push_back(fileName); }
  void updateList();
  void updateSelectShadow();
  void pushWarpButton();

  void started() override;
  static void describe(Description& d);
};

/// The card of a stage.
class TaviShotSelectSSScript : public OrvithMonoBehaviour {
public:
  int no = 0;  // sort key
  int needMoraraStoneNum = 0;
  std::string titleName, fieldName;
  float x = 0, y = 0;
  bool noSaveFieldName = false;
  int index = 0;
  Ref<TaviShotSelectPopupScript> mssps;

  void push();
};
