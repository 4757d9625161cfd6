#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "menu/ListKit.h"

/// A warp gate on a field. Stepping on it adds it to the found ones and opens the list of them, at once or when
/// `fieldCanBegin` allows it.
class FieldWarpGateScript : public OrvithMonoBehaviour {
public:
  std::string warpGateId;
  /// Frames in which a player who arrives on it doesn't open it.
  int triggerBufTime = 2;

  void started() override;
  void frame() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  int triggerBufTimeCnt = 0;
  bool isWaiting_ = false;
};

class WarpPopupScript;

/// One entry of the list: a row of assets/maps/warps.json.
class WarpSSScript : public OrvithMonoBehaviour {
public:
  std::string saveGateId, titleName, fieldName;
  int index = 0;  // on its page
  Ref<WarpPopupScript> wps;

  void push();
};

/// "Warp/WarpPopup". The player stays stopped until it is cancelled or he has warped.
class WarpPopupScript : public OrvithMonoBehaviour {
public:
  /// The list opens on the page that was seen last.
  static inline lists::Pages pages{.pageBunkatsuNum = 16};

  Ref<Text> selectSSTitle, pageText;
  Ref<GameObject> list;

  void select(int index);
  void pushLeftButton() { turnPage(-1); }
  void pushRightButton() { turnPage(1); }
  void pushWarpButton();
  void pushCancelButton();

  void started() override;

private:
  void updateList();
  void turnPage(int step);

  int selectIndex = -1;
  std::vector<Ref<WarpSSScript>> warpSSs;
};
