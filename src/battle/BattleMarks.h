#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// Switches the field's camera off during a battle.
class BattleCameraScript : public OrvithMonoBehaviour {
public:
  void created() override;
  void battleEnd();

private:
  Ref<GameObject> mapCamera_;
};

/// Shows the opponent's name and how many creatures are left; on "TaisenAite".
class BattleEnemyPlayerNameScript : public OrvithMonoBehaviour {
public:
  /// Set by the code that starts the battle: the opponent's name and the name of the registered party.
  static inline std::string enemyPlayerName, enemyMemberName;
  void updateText();
  void created() override { updateText(); }
};

/// Hides its object from spectators.
class BattleKansenHideScript : public OrvithMonoBehaviour {
public:
  void created() override;
};
/// Shows its object to spectators only.
class BattleKansenOnlyScript : public OrvithMonoBehaviour {
public:
  void created() override;
};

/// Appends the player's name to its text.
class AkaiheyaScript : public OrvithMonoBehaviour {
public:
  Ref<Text> text;
  void created() override;
  static void describe(Description& d) { d.field("text", &AkaiheyaScript::text); }
};
