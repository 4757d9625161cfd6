#pragma once

#include <memory>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"
#include "model/SkillBase.h"

class BattleEnemyScript;
class BattleMikataScript;

/// Gives menu scripts access to both sides.
struct BattleSides {
  static Ref<BattleMikataScript> mikata();
  static Ref<BattleEnemyScript> enemy();
  /// The opponent acts in this turn, and the player too unless he has switched.
  static void startTurn(bool mikataActs = true);
};

/// On the command menu.
class BattleMenuScript : public OrvithMonoBehaviour {};

/// The "fight" command.
class BattleTatakauButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  void updateWazaMenu(const std::vector<std::shared_ptr<SkillBase>>& skills);
  void created() override;
};

/// One of the four moves, on "Waza0" to "Waza3".
class BattleWazaButtonScript : public OrvithMonoBehaviour {
public:
  int index = 0;
  std::shared_ptr<SkillBase> skill;

  void show(std::shared_ptr<SkillBase> move);
  void push();
  /// Starts the turn with this move.
  void exec();
  void created() override;
  static void describe(Description& d) { d.field("index", &BattleWazaButtonScript::index); }
};

class BattleWazaBackButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  void created() override;
};

/// Blocks input while a turn plays.
class BattleNoClickScript : public OrvithMonoBehaviour {
public:
  static inline bool noClick = false;
  Ref<GameObject> noClickBoad;

  static void setNoClick(bool b) { noClick = b; }
  void created() override { noClickBoad->setActive(false); }
  void frame() override { noClickBoad->setActive(noClick); }
  static void describe(Description& d) { d.field("noClickBoad", &BattleNoClickScript::noClickBoad); }
};
