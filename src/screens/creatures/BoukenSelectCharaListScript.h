#pragma once

#include "screens/creatures/CharaListBase.h"

/// The creature picker. Its opener sets restrictions and callbacks right after `open`, and closes or refreshes it.
class BoukenSelectCharaListScript : public CharaListBase {
public:
  using CharaAction = std::function<void(const std::shared_ptr<CharaBase>&)>;
  /// The numbers are those of `mochimonoType`.
  enum ViewInfoType { VIEW_INFO_TYPE_NONE, VIEW_INFO_TYPE_BUKI, VIEW_INFO_TYPE_BOUGU, VIEW_INFO_TYPE_OTHER };

  static inline int sortType = SORT_TYPE_LV;
  static inline lists::Pages pages;

  /// Creates "CharaSelectPopup" on the scene's "Boad".
  static Ref<BoukenSelectCharaListScript> open();

  Ref<GameObject> charaSelectPopup;
  /// After the cancel button has closed the popup.
  std::function<void()> closeAct;
  /// A row has a button for each of these that is set.
  CharaAction selectAct, yousuAct;
  /// Left out.
  std::vector<std::string> NotfilterClassNames;
  /// Only these, where the list is not empty.
  std::vector<std::string> filterClassNames, filterRaces;
  /// The kind of held item that the rows name.
  int addViewInfoType = VIEW_INFO_TYPE_NONE;

  BoukenSelectCharaListScript() : CharaListBase(sortType, pages, "BoukenSelectChara/CharaRecord") {}
  /// Sets `yousuAct` to the status screen, which steps through this list and refreshes it when it closes.
  void offerStatusScreen();
  void pushCancelButton();

private:
  bool isOffered(const CharaBase& chara) const override;
  void completeRow(GameObject& row, const std::shared_ptr<CharaBase>& chara) override;
};
