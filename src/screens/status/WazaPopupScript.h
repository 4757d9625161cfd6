#pragma once

#include <functional>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "model/CharaBase.h"

/// A creature's four moves and the cartridges (S-ROM) that replace them. The template is "Yousu/WazaPopup"; the caller
/// sets the creature.
class WazaPopupScript : public OrvithMonoBehaviour {
public:
  static constexpr int costMax = 50;

  std::shared_ptr<CharaBase> chara;
  Ref<Text> costText;
  int totalCost = 0;

  void updateList();
  void closeButtonPush();
  void pushRomButton(int index);
  void pushFullRomButton(int index);
  /// Forgets the taught move; its cartridge is lost.
  void pushHaki(std::function<void()> afterAct);
  /// Turns it back into its cartridge.
  void pushSRAM(const std::shared_ptr<ItemBase>& sram, const std::shared_ptr<ItemBase>& srom,
                std::function<void()> afterAct);

  void started() override;
  static void describe(Description& d) { d.field("costText", &WazaPopupScript::costText); }

private:
  std::vector<std::shared_ptr<SkillBase>> shownMoves() const;
  void clearPlace();

  static inline int fullRomButtonIndex = 0;
};

/// The cartridge picker for one move slot.
class RomSelectPopupScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  int skillIndex = 0, totalCost = 0;
  Ref<WazaPopupScript> wps;

  void updateList();
  void puchCancelButton();
  void started() override;
};

/// One row of the cartridge picker.
class SkillRomRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;
  std::shared_ptr<ItemBase> item;
  int skillIndex = 0, totalCost = 0;
  Ref<WazaPopupScript> wps;
  Ref<RomSelectPopupScript> rsps;

  void show();
  void pushRomSelectButton();
  void yes();
};

/// Asks whether to forget a taught move or turn it back into a cartridge.
class FullRomPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Text> CostText, NowWazaName, NowWazaSetsumei, MotoWazaName, MotoWazaSetsumei, SRAMButtonText;
  Ref<Button> WasureButton, SRAMButton, CancelButton;
  static void describe(Description& d);
};
