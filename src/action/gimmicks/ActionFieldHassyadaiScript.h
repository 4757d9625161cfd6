#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Collider.h"

class ActionFieldPlayerScript;
class ActionFieldUnitScript;

/// A launcher: fires copies of a template from one end of its barrel while the player is in its search area.
class ActionFieldHassyadaiScript : public OrvithMonoBehaviour {
public:
  /// The "To" patterns fire only to the player's side.
  enum class HassyaPtn { ToPlayer, ToLeft, ToRight, OnlyLeft, OnlyRight };
  struct HassyaInfo {
    std::string HassyaPrefab;  // a template's path; empty: nothing is fired
    /// Flies at a fixed speed. When there are too many, the oldest goes.
    bool IsTekkyu = false;
    bool HasRigid = false;     // is thrown
    bool IsKick = false;       // slides, as after a kick
    bool IsBombChaka = false;  // is lit
  };

  Ref<GameObject> AngleShaft;
  /// For maps: turns the shaft at the start, in degrees counter-clockwise.
  float angle = 0;
  /// The two muzzles, which turn with the shaft.
  Ref<GameObject> LeftOut, RightOut;
  std::string outEffectPrefab, trashEffectPrefab;  // template paths
  std::vector<HassyaInfo> hassyaInfos;
  int hassyaPrefabIndex = 0;
  /// Shots are this many ticks apart, plus two.
  int HassyaTimeSpan = 0, hassyaTimeSpanCnt = 0;
  Ref<ActionFieldPlayerScript> player;  // that of the scene unless set
  float Power = 100;
  HassyaPtn _HassyaPtn = HassyaPtn::ToPlayer;
  /// How many shots may exist at once.
  int DoujiKosu = 1;
  /// A shot's lifetime in ticks; 0: endless.
  int SeizonJikan = 0;
  Ref<ActionFieldUnitScript> Unit;
  Ref<CircleCollider> SearchTrigger;
  std::vector<Ref<GameObject>> hassyaObjs;

  void Trash(GameObject& shot) const;

  void started() override;
  void tick() override;
  static void describe(Description& d);

private:
  /// -1 for the left muzzle, 1 for the right one, 0 to hold fire.
  int chooseSide() const;
  void forgetSpentShots();
  void fire(int side);
  void launch(GameObject& shot, int side) const;
  void limitLifetime(GameObject& shot);

  HassyaInfo info_;
};
