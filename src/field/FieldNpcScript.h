#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/FieldEvent.h"
#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"

/// A character, sign or other thing on a field that runs an event when the player walks into it.
class FieldNpcScript : public OrvithMonoBehaviour {
public:
  /// The walking sheet; empty for things, whose picture stays as it is.
  std::string chipFilePath;
  std::string eventClassName, eventClassCreateArg0;
  std::vector<std::string> eventClassCreateArgList;
  /// A plain talk, with the sheet and frame of each line's portrait.
  std::vector<std::string> simpleMessages, simpleMessageChipPaths;
  std::vector<int> simpleMessageChipIndexs;
  /// An id of assets/maps/trainers.json.
  std::string battleEventData;
  /// The talk also starts when it walks into a standing player.
  bool npcTouchToPlayer = false;
  int direct = 0;
  /// Step and frame counts are authored for 60 frames per second; a time of 0 means never.
  float walkSpd = 0;
  int walkUpdateTime = 0, walkingTime = 0;
  /// These two count frames as they are.
  int randDirectUpdateTime = 0, walkAnimeSpeed = 0;
  /// How far it wanders from its place along each axis; 0: any distance.
  float wanderRange = 0;
  bool beamStop = true;

  std::shared_ptr<FieldEvent> fieldEvent;
  Ref<FieldControl> fieldControl;
  Ref<SpriteRenderer> charaSpriteRenderer;
  bool walkAnime = false, walking = false, stopFlg = false;
  /// Its event is running.
  bool eventing = false;
  /// It has seen the player and walks up to him.
  bool battleAyeWalking = false;

  /// The player has walked into it, or it has reached him: both turn, and its event runs.
  void meet(FieldControl& player);
  /// Stops the player, shows a mark and walks up to him.
  void sight();
  /// False also where it has no event or the event has no flag.
  bool isEventFlgOn() const;

  void walkEnd();
  void directToPlayer();
  void updateAnim();
  void stop() { stopFlg = true; }

  void created() override;
  void started() override;
  void frame() override;
  static void describe(Description& d);

private:
  void wander();
  void turn();
  void walkToPlayer();
  void step(float distance);
  /// Would it overlap him after a step of that length?
  bool hitsPlayer(float distance) const;
  bool staysInRange() const;

  std::vector<Sprite> sprites_;
  Vec2 home_;
  bool beforeTrigger_ = false;
  int walkAnimeIndex_ = 0, walkAnimeCnt_ = 0;
  int walkUpdateTimeCnt_ = 0, walkingTimeCnt_ = 0, randDirectUpdateTimeCnt_ = 0, findMarkTimeCnt_ = 0;
};

/// A trigger below a character that notices the player, at once or when `fieldCanBegin` allows it.
class FieldNpcAyeScript : public OrvithMonoBehaviour {
public:
  /// Unset: that of the parent object.
  Ref<FieldNpcScript> fieldNpcScript;

  void started() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d) { d.field("fieldNpcScript", &FieldNpcAyeScript::fieldNpcScript); }

protected:
  /// Not while the event's flag is on.
  virtual bool isDue() const;
  virtual void notice(FieldControl& player) = 0;

private:
  bool isWaiting_ = false;
};

/// Makes an unbeaten trainer walk up to the player, once in a scene.
class FieldNpcBattleAyeScript : public FieldNpcAyeScript {
  bool isDue() const override;
  void notice(FieldControl& player) override;
  bool hasNoticed_ = false;
};

/// Starts the character's event from a distance, each time, until the event's flag is on.
class FieldNpcEventAyeScript : public FieldNpcAyeScript {
  void notice(FieldControl& player) override;
};

/// Keeps the field's buttons from being pressed; there is one at most.
namespace menuNoClick {
void create();
void destroy();
}  // namespace menuNoClick
