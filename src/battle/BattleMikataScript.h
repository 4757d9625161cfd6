#pragma once

#include "battle/BattleBaseScript.h"

/// The player's side, on "Mikata".
class BattleMikataScript : public BattleBaseScript {
public:
  BattleMikataScript();

  Ref<GameObject> menu, wazaMenu, wazaBackButton, irekaeButton;
  Ref<Text> hpText;
  Ref<Slider> expSlider;
  /// Either side has already returned to the field.
  bool backedFlg = false;

  /// Shared by both sides.
  std::optional<BattleTurn> turn;

  /// The sides with `mikoudou` act.
  void startTurn();
  /// Shows the command menu again, and the party when a fallen creature must be replaced.
  void kouoduSentaku();
  /// Hides the menus and blocks input, while a turn plays.
  void closeMenus();

  void initExp() override;
  bool updateExp();

  void created() override;
  void started() override;

protected:
  bool isMikata() const override { return true; }
  void showHp(int64_t hp) override;

private:
  int64_t beforeExp_ = 0, expAnimeValue_ = 0;
  bool expUpdating_ = false;
};
