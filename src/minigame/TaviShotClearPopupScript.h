#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/net/Http.h"

class TaviShotPlayerScript;

/// Clears the stage; run by the death of the actor that holds it.
class TaviShotGoalScript : public OrvithMonoBehaviour {
public:
  int stage = 0;  // posted with the score
  std::string nextSceneName;
  float nextX = 0, nextY = 0;
  int direct = 0;
  bool noSave = false;  // stays in this scene
  /// A title for a clear with at least so much HP left.
  std::string titleClassName;
  int titleHp = 0;

  void exec();
  static void describe(Description& d) { d.operation("exec", &TaviShotGoalScript::exec); }
};

/// Counts the bonuses, posts the score and leads on to the goal's scene.
class TaviShotClearPopupScript : public OrvithMonoBehaviour {
public:
  Ref<TaviShotPlayerScript> msps;
  Ref<TaviShotGoalScript> msgs;
  Ref<Text> titleText, lifeBounusText, powerBounusText, bombBounusText, timeBounusText, baseScoreText, totalScoreText;
  int stage = 0, hp = 0, power = 0, bomb = 0, time = 0;
  int lifeBounus = 0, powerBounus = 0, bombBounus = 0, timeBounus = 0, baseScore = 0, totalScore = 0;
  int resultBgmStartBufferTime = 0, resultBgmStartBufferTimeCnt = 0;

  void pushOKButton();
  void createShotScoreData();
  void createShotScoreDataSuccess(const std::string& res);
  void createShotScoreDataError(const engine::Http::Error& res);
  void goNextField();
  void startLoad();
  void endLoad();

  void started() override;
  void frame() override;

private:
  /// False where the ship did not live to see the clear.
  bool hasResult_ = false;
};
