#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Text.h"
#include "engine/ui/Slider.h"
#include "model/BattleSide.h"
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

/// A timed step; it lasts its limit plus one frame.
struct BattleMotion {
  bool isOn = false;
  int time = 0, cnt = 0;

  void start() { isOn = true, cnt = 0; }
  /// Advances one frame; true in the last one.
  bool ends() {
    if (!isOn) return false;
    if (cnt++ < time) return false;
    isOn = false;
    cnt = 0;
    return true;
  }
};

/// One side of a battle: its active creature and the playback of its actions. Nothing blocks: each frame runs the
/// active steps in order.
///
/// "Me" is the creature of this side, "target" the other one.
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

  /// Still has to act in this turn.
  bool mikoudou = false;
  /// The creature has fallen and nobody has taken its place yet.
  bool death = false;
  bool battleStop = false;
  /// The move chosen for this turn.
  std::shared_ptr<SkillBase> skill;
  std::shared_ptr<ItemBase> dropItem;

  /// True if the creature has fainted; then the next one enters or the battle ends.
  virtual bool deathJude() = 0;
  virtual void turnEnd() = 0;
  /// Plays the action with `skill`.
  void startAttack();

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
  /// Plays an animator state for this side; the enemy's state names end in "E".
  void play(const std::string& state, float from = -1);

private:
  void popIn();
  void updateHpColor();
  void replaceImage();

  void proceed(const std::string& text);
  void hold(const std::string& text, const char* title);
  void updateAttack();
  void endAilment();
  void endAilmentPain();
  void updateSkill();
  void execSkill();
  void endTargetHp();
  void endMyHp();
  void endTargetEffect();
  void endAttack();
  void endAction();
  void endTargetDeath();
  void endMyDeath();
  void enemyFell();
  void endExpBar();
  void endExpMessage();
  bool drop(const char* words, bool showsBox);

  const BattleWords& words_;
  std::string beforeCharaName_;
  int64_t beforeHp_ = 0, hpAnimeValue_ = 0;
  bool hpUpdating_ = false;

  // In the order in which they run.
  BattleMotion aliMesMotion_;
  bool dokuHpMotion_ = false;
  BattleMotion attackWait_;
  bool skillMotion_ = false;
  BattleMotion targetDamageMotion_;
  bool targetHpMotion_ = false, myHpMotion_ = false;
  BattleMotion targetEffMsgMotion_, myEffMsgMotion_;
  bool attackEndMotion_ = false;
  BattleMotion targetDeathMsgMotion_, myDeathMsgMotion_, targetDeathAnimeMotion_, myDeathAnimeMotion_;
  BattleMotion expAnimeMotionBuf_;
  bool expAnimeMotion_ = false;
  BattleMotion expMsgMotion_, levelupMsgMotion_, dropItemAnimeFlg_;
};
