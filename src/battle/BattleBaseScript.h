#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Text.h"
#include "engine/ui/Slider.h"
#include "model/BattleTurn.h"
#include "model/CharaBase.h"

class BattleEnemyScript;
class BattleMessageScript;
class BattleMikataScript;

/// The message fragments of one side; their spacing differs between the sides.
struct BattleWords {
  const char* mark;            // before the names of this side's creatures
  const char* actsAfterPain;   // between name and move
  const char* fallsByItself;   // after the name
  const char* targetFalls;     // after the other side's name
  const char* getsExp;         // after the number
  const char* drops;           // after the item; empty: without a message
  const char* dropsAtLevelup;  // after the item
};

/// One side of a battle: its active creature, and how the steps of its actions are shown. Nothing blocks: a step is
/// something that goes on for some frames, and asks for the next one at its end.
class BattleBaseScript : public OrvithMonoBehaviour, public BattleSide {
public:
  static const Color hpBarImageColor_Green, hpBarImageColor_Yellow, hpBarImageColor_Red;

  Ref<BattleBaseScript> battleTargetScript;
  Ref<GameObject> hpBar;
  Ref<Image> hpBarImage;
  Ref<Slider> hpSlider;
  Ref<Text> nameText;
  Ref<BattleMessageScript> messageScript;
  /// Pops in when a creature enters.
  Ref<GameObject> imageBoad;

  bool battleStop = false;

  /// Shows the next step of the turn, on whichever side it happens.
  void goOn();

  void initChara() override;
  void initHp() override;
  /// Animates the HP bar by one frame; true when it has settled.
  bool updateHp();
  virtual void updateNameText();

  /// Ends the battle once, and changes the scene as the battle mode requires.
  void battleEnd();
  /// Runs a battle step. An error is recorded and ends the battle; a save error is only recorded.
  void guard(const std::function<void()>& step);

  void frame() override;

protected:
  explicit BattleBaseScript(const BattleWords& words) : words_(words) {}

  virtual bool isMikata() const = 0;
  virtual void createImage();
  virtual void showHp(int64_t hp);
  BattleMikataScript& mikata();
  BattleEnemyScript& enemy();

  void findParts(const std::string& side);
  void message(const std::string& text);
  /// Names the active creature in a message. A name that only fits a row of its own gets one.
  std::string who() const;
  /// Plays an animator state for this side; the enemy's state names end in "E".
  void play(const std::string& state, float from = -1);

private:
  void popIn();
  void updateHpColor();
  void replaceImage();

  BattleTurn& turn();
  void show(BattleStep step);
  void endTurn(BattleStep step);
  void showAilment(BattleStep step);
  void showMove(bool afterPain);
  void showResult(BattleStep step);
  void showFall();
  void showExp();
  void showLevelup();
  void showDrop(bool afterLevelup);

  /// What begins at the end of something still has its first frame in the same one.
  void until(std::function<bool()> over, std::function<void()> then);
  /// One frame more than that.
  void wait(int frames, std::function<void()> then);
  void untilHpSettles(BattleBaseScript& first, BattleBaseScript& second, std::function<void()> then);

  const BattleWords& words_;
  std::string beforeCharaName_;
  int64_t beforeHp_ = 0, hpAnimeValue_ = 0;
  bool hpUpdating_ = false;

  BattleStep shown_ = BattleStep::Choice;
  std::function<bool()> isOver_;
  std::function<void()> then_;
};
