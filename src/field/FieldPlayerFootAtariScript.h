#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Collider.h"

class CharaBase;
class FieldControl;
class FieldEncountBase;
class FieldEncountScript;

/// The trigger under the player, on "PlayerFootAtari". It feels the ground, and every battle on a field opens here.
class FieldPlayerFootAtariScript : public OrvithMonoBehaviour {
public:
  /// The mask is closing; the battle opens when it has.
  static inline bool encountAnimeFlg = false;

  Ref<GameObject> player;
  Ref<FieldControl> fieldControl;
  /// What the party's abilities add to the chance, and its items to the range of the roll.
  int encountPlusPar = 0, encountPlusMax = 0;
  /// Ticks walked on encounter ground since the last battle, up to those without a roll.
  int encountWalkBuffer = 0;
  /// The last table; a limited one serves the whole visit.
  std::shared_ptr<FieldEncountBase> FieldEncount;
  bool encountLimited = false;
  bool cllifed = false;

  /// Leads to the battle that `battle::start` has prepared.
  void encountMaskCreate();
  /// A wild battle from that table. False where there is no such table.
  bool encountExec(const std::string& encountClassName, bool nigerarenai);
  /// The roll of one tick on encounter ground.
  void encount(const Contact& contact);
  static std::shared_ptr<CharaBase> createEnemy(const FieldEncountBase& fieldEncount);
  void refreshColider();

  void created() override;
  void tick() override;
  void destroyed() override { encountAnimeFlg = false; }
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  void contactExit(const Contact& contact) override;

private:
  bool takesContacts() const;
  void sumBonuses();
  void enterDoor(const Contact& contact);
  void fallFromCliff();
  void endSlideOffIce();

  int encountAnimeTimeCnt_ = 0;
  int slipperyContacts_ = 0;
  /// He has been carried into it behind a menu.
  Ref<Collider> awaitedDoor_;
  /// The encounter areas that he stands in. They replace the tiles beneath them.
  std::vector<Ref<FieldEncountScript>> areas_;
};
