#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "menu/ListKit.h"
#include "model/CharaBase.h"

/// What one creature holds in its three equipment slots.
class MochimonoPopupScript : public OrvithMonoBehaviour {
public:
  /// Creates "MochimonoPopup" on the scene's "Boad".
  static Ref<MochimonoPopupScript> open(const std::shared_ptr<CharaBase>& chara);

  std::shared_ptr<CharaBase> chara;
  Ref<Text> titleText, costText;
  Ref<Slider> costBar;
  Ref<GameObject> list;

  void updateList();
  void updateCostText();
  void pushCloseButton();

  void started() override;
};

/// One slot: 0 weapon, 1 armour, 2 other.
class MochimonoRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  std::shared_ptr<ItemBase> putItem;
  int index = 0;

  void updateRecord();
  void mochimonoSelectButtonPush();
  void mochimonoHazusuButtonPush();
};

/// The owned equipment that fits one slot.
class MochimonoSelectPopupScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  /// What is in the slot now.
  std::shared_ptr<ItemBase> beforeItem;
  int mochimonoRecordIndex = 0;
  Ref<lists::RecyclingList> list;

  void updateList();
  void puchCancelButton();

  void started() override;
};

/// One candidate.
class MochimonoSelectRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  std::shared_ptr<ItemBase> beforeItem, item;
  Ref<Image> mochimonoSelectImage;
  Ref<Text> mochimonoNameText, mochimonoSetsumeiText, mochimonoSelectButtonText;
  Ref<Button> mochimonoSelectButton;

  void updateRecord();
  void pushSelectButton();

private:
  void showButton(const char* words, float size, Color color);
};
