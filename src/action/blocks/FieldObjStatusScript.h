#pragma once

#include <functional>

#include "action/blocks/BlockBehaviours.h"
#include "core/OrvithMonoBehaviour.h"

/// Makes a stage object react: as a block of one or several behaviours, as a pickup, or as a wall to jump from.
/// It has no tick handler, since a stage holds thousands; what takes time runs as a stream.
class FieldObjStatusScript : public OrvithMonoBehaviour {
public:
  enum class ItemType {
    None,
    FreezeRod,
    MeltRod,
    Bubble,
    Boomerang,
    Coin,
    IronSword,
    Wip,
    Kinoko,
    Heal,
    Hammer,
    RedKey,
    BlueKey,
    YellowKey,
    AngelBoots,
    DashBoots,
    UtyuTemari,
    StaticRod,
    DimensionRod,
    SoubiDelete,
    SoubiRedDelete,
    SoubiYellowDelete,
    MagneRod,
    PlasmaRod,
    NormalJump,
    GomBoots,
    Stawar
  };
  using PickupAct = std::function<void(GameObject& pickup, GameObject& other)>;

  /// Stands for the whole placed thing; the own object unless set.
  Ref<GameObject> topObj;
  bool beamStop = false;
  /// How a bouncing beam leaves it.
  int boundType = 0;
  bool isWallJumpable = false;
  IceBlock _IceBlock;
  BreakBlock _BreakBlock;
  ItemBlock _ItemBlock;
  KururinBlock _KururinBlock;
  ParallelBlock _ParallelBlock;
  MoveBlock _MoveBlock;
  MoveTrigger _MoveTrigger;
  SpongeBlock _SpongeBlock;
  PressSwitchBlock _PressSwitchBlock;
  KeyBlock _KeyBlock;
  SwitchBlock _SwitchBlock;
  SpringBlock _SpringBlock;
  OnpuBlock _OnpuBlock;
  ItemType tempItemType = ItemType::None;
  /// The first one is the amount of a heal, the ticks of a star, or what a confiscation takes.
  std::vector<std::string> FreeValues;
  /// For the player's foot hitbox, and for an enemy. Empty where the object is no pickup for them.
  PickupAct EnterAct, EnemyEnterAct;

  /// A short hop, together with `itemObj`. Does nothing while the block's last one runs.
  static void BlockKnockAnimPlay(GameObject& block, const Ref<GameObject>& itemObj = {});

  void created() override;
  void started() override;
  void contactEnter(const Contact& contact) override;
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  void wallJump(GameObject& target) const;
};
