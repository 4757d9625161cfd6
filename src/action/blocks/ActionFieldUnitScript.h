#pragma once

#include <optional>

#include "core/behaviours/SpriteAnimeScript.h"
#include "engine/physics/Body.h"

/// What a body was like before it was stopped.
struct RigidParam {
  struct Constraints {
    bool freezeX = false, freezeY = false;
  };
  Constraints rc2d;
  bool freezeRotation = false;
  Vec2 velocity;
  float angularVelocity = 0;
};

/// How a stage object reacts to the time-stop, dimension and magnet rods.
class ActionFieldUnitScript : public OrvithMonoBehaviour {
public:
  enum class ContentType { FieldUnit = 100, PlayerUnit = 200 };
  enum class DimationableType { Normal = 100, Wall = 1000, Ground = 5000, Impossible = 9999 };
  enum class MagnebleType { Normal = 0, Iron = 100, Aluminum = 110, S = 200, N = 201 };

  /// Kept by the rods. The keys may be gone: check them before use.
  struct UnitStatus {
    bool IsTimeStopping = false, IsDimationing = false;
    /// The local positions to return to.
    std::vector<std::pair<Ref<GameObject>, std::optional<Vec3>>> LastDimentionLocalReturnV3Dic;
    std::vector<std::pair<Ref<Body>, RigidParam>> rigGravityDic;
  };

  ContentType Content = ContentType::FieldUnit;
  DimationableType Dimationable = DimationableType::Normal;
  MagnebleType Magneble = MagnebleType::Normal;
  /// Can be stood on while a magnet holds it.
  bool IsMagneStep = false;
  std::vector<Ref<GameObject>> StoppedOffObjs;
  std::vector<Ref<SpriteAnimeScript>> StoppedOffSpriteAnimes;
  UnitStatus Status;
  /// The player's body touches the unit; his foot hitbox does.
  bool IsEnterPlayer = false, IsEnterPlayerBody = false;

  void StopMotion(bool isStop);

  static void describe(Description& d);
};
