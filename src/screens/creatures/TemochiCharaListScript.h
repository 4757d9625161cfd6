#pragma once

#include "screens/creatures/CharaListBase.h"

/// The list of the scene "Temochi": all owned creatures, each with a button to its status screen.
class TemochiCharaListScript : public CharaListBase {
public:
  static inline int sortType = SORT_TYPE_LV;
  static inline lists::Pages pages;

  TemochiCharaListScript() : CharaListBase(sortType, pages, "Temochi/CharaRecord") {}
  void frame() override;

private:
  void completeRow(GameObject& row, const std::shared_ptr<CharaBase>& chara) override;
};

class TemochiYousuButtonScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  void push();
};
