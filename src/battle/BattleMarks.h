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

/// Who the opponent is, and how many of his creatures still stand; on "TaisenAite".
class BattleEnemyPlayerNameScript : public OrvithMonoBehaviour {
public:
  /// Filled by whoever prepares the battle: the other player, and the name of his registered party.
  static inline std::string enemyPlayerName, enemyMemberName;
  void updateText();
  void created() override { updateText(); }
};

/// Out of sight of those who only watch a versus battle.
class BattleKansenHideScript : public OrvithMonoBehaviour {
public:
  void created() override;
};
/// Only for those.
class BattleKansenOnlyScript : public OrvithMonoBehaviour {
public:
  void created() override;
};

/// Signs its text with the player's name.
class AkaiheyaScript : public OrvithMonoBehaviour {
public:
  Ref<Text> text;
  void created() override;
  static void describe(Description& d) { d.field("text", &AkaiheyaScript::text); }
};
