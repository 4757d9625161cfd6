#pragma once

#include <memory>
#include <string>

#include "core/FieldEvent.h"
#include "core/OrvithMonoBehaviour.h"

/// A chest, which opens when the player walks into it.
class FieldTakarabakoScript : public OrvithMonoBehaviour {
public:
  /// Without a flag name it is full again on every visit.
  std::string takaraFlgName;
  std::string itemClassName;
  int itemNum = 1, itemHosei = 0;
  /// The chest vanishes after its event.
  bool endDeleteFlg = false;
  Sprite opendSprite;
  /// It counts as taken while the player owns the item, whatever its flag says.
  bool isOnlyOne = false;

  std::shared_ptr<FieldEvent> fieldEvent;
  bool opened = false;

  void showOpen();
  void endAction();

  void created() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);
};
