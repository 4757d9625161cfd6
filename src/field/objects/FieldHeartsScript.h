#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"

class FieldControl;
class FieldEvent;

/// The player's life on a field. It sits on a trigger below "Player" and draws the row "Hearts".
class FieldHeartsScript : public OrvithMonoBehaviour {
public:
  Ref<FieldControl> fieldControl;
  Ref<SpriteRenderer> playerImage;
  std::vector<Ref<Image>> heartImages;
  int hp = 0, maxHp = 0;
  std::shared_ptr<FieldEvent> deathFieldEvent;
  /// The player blinks after a hit and takes no other.
  bool damaging = false;
  int damageAnimCnt = 0, damageAnimCntMax = 0;
  // Owned by the dash and the star of side-view stages.
  bool IsMuteki = false, Stawaring = false;
  int StawerTime = 0, StawerTimeCnt = 0;
  float knockBackSec = 0.05f;

  /// Adds the empty row "Hearts" to a field's board.
  static void addRow(GameObject& board);

  /// Sets the maximum for the story mode, fills the hearts and builds their row anew.
  void initHp();
  /// Call it after every change of `hp`: it redraws the row, and at 0 the player dies.
  void updateHp();
  void zenkaihukuHp();
  void kaihukuHp(int value);

  void created() override;
  void started() override;
  void tick() override { damageAnim(); }
  void contactEnter(const Contact& contact) override { damageAtari(contact); }
  void contactStay(const Contact& contact) override { damageAtari(contact); }
  static void describe(Description& d);

private:
  void updateHeartImages();
  void hpJudge();
  void damageAtari(const Contact& contact);
  void knockBack(Vec2 damageObjPosition);
  void knockBackEnd();
  void damageAnim();
  bool isOwata() const;

  bool dead_ = false;
};
