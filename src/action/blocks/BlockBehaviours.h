#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

// The behaviours of `FieldObjStatusScript`. Each does nothing unless its flag is set. `block` is the component's object
// and `other` the object that touches it. A prefab is a template's path, or empty.

/// Releases `itemPrefab` when it is struck.
struct ItemBlock {
  int panchLv = 100;
  /// What the editor offers as contents.
  std::vector<std::string> itemPrefabs;
  std::string itemPrefab;
  int panchableCntMax = 0, panchableCnt = 0;
  /// Hurts what stands on the block at a hit from below.
  std::string damagePrefab;
  Ref<SpriteRenderer> blockSpriteRenderer;
  Sprite emptySprite;
  bool isEmpty = false, isNotEmptyable = false;
  Vec2 AddForceValue{0, 10};
  /// Calls `hide` at the start.
  bool startsHidden = false;

  void Push(GameObject& block, GameObject& other);
  /// Makes the block invisible and passable until a rising head finds it.
  void hide(GameObject& block);

private:
  void reveal(GameObject& block);
  Ref<GameObject> release(GameObject& block);
};

/// Spins when it is struck, and can be passed meanwhile.
struct KururinBlock {
  bool isKururinBlock = false;
  int panchLv = 100;
  bool isKururining = false;
  int kururinTime = 120;

  void Push(GameObject& block, GameObject& other);
};

/// Shows the next of its objects at each punch.
struct ParallelBlock {
  bool isParallelBlock = false;
  int parallelLv = 100;
  bool isParallelLoop = false, isParallelTerminated = false;
  std::vector<Ref<GameObject>> paralellObjList;
  int paralellObjListIndex = 0;

  void Push(GameObject& block, GameObject& other);
};

struct BreakBlock {
  enum class BreakSE { None, Bakuhatsu, Garasu, Sword };
  /// Only the iron sword cuts ivy.
  enum class BreakEle { Impact, Ivy };

  int breakLv = 100;
  bool isBreakable = false;
  std::string breakEffectPrefab;
  BreakSE _BreakSE = BreakSE::Bakuhatsu;
  BreakEle _BreakEle = BreakEle::Impact;
  bool destroyed = false;

  /// A stronger attack passes through; an equal one, or a head, still meets the block in this frame.
  void Break(GameObject& block, GameObject& col);
  void destroy(GameObject& block);
};

struct IceBlock {
  static constexpr float ICE_SLIP_VELOCITY = 300;

  bool isIceBlock = false, isNonSlip = false;
  int meltLv = 100;
  std::string meltEffectPrefab;
  bool destroyed = false;

  void Melt(GameObject& block, GameObject& other);
  void Slip(GameObject& other) const;
  void destroy(GameObject& block);
};

enum class BlockDirect { Up, Right, Down, Left };

/// A conveyor.
struct MoveBlock {
  using Direct = BlockDirect;

  bool isMoveBlock = false;
  Direct moveDirect = Direct::Up;
  float moveVelocity = 0;  // a force

  void MoveTarget(GameObject& block, GameObject& other) const;
};

/// An area that pushes what is inside.
struct MoveTrigger {
  using Direct = BlockDirect;

  bool isMoveTrigger = false;
  Direct moveDirect = Direct::Up;
  float moveVelocity = 0;  // a force
  /// Each push is repeated for so many ticks.
  int moveSustain = 0;

  void MoveTarget(GameObject& block, GameObject& other) const;
};

struct SpringBlock {
  bool IsSpringBlock = false;
  bool TopBound = false, RightBound = false, BottomBound = false, LeftBound = false;
  float boundForce = 0;
  int flyTime = 2;
  Ref<SpriteRenderer> SpringSprite;
  std::vector<Sprite> SpringSprites;

  void Spring(GameObject& block, GameObject& other) const;
  void boundTarget(Body& target, float boundX, float boundY) const;
};

/// An on/off switch, or a block that follows the switches of its colour.
struct SwitchBlock {
  enum class SwichBlockColor { None, Blue, Red, Yellow, Electro = 101, HiElectro, EnergizationOrb };

  // Anyone may write these; the blocks follow in the next tick.
  static inline bool IsSwitchOn_Blue = false, IsSwitchOn_Red = false, IsSwitchOn_Yellow = false;
  static inline bool IsSwitchOn_Electro = false, IsSwitchOn_HiElectro = false;
  /// True while the orb is not charged.
  static inline bool IsSwitchOn_EnergizationOrb_Yellow = false;

  bool isSwichOnOffBlock = false, isSwichHiddenBlock = false;
  int swichLv = 100;
  bool isBeamOnly = false;
  SwichBlockColor swichBlockColor = SwichBlockColor::None;
  Ref<GameObject> SwitchOnParent, SwitchOffParent;

  void OnTrigger(GameObject& block, GameObject& other);
  void PushSwichOnOffBlock(GameObject& block);
  void RefleshSwichBlock() const;
};

/// A timed or impact switch, or a block that follows the timed ones.
struct PressSwitchBlock {
  enum class PressSwitchBlockColor { None, Blue, Impact };

  /// Ticks left of the countdown.
  static inline int switchNokoriTime = 0;
  static inline bool IsPressSwitchOn_Blue = false;

  bool isPressBlock = false, isHiddenBlock = false, isElectroPressBlock = false;
  int switchLv = 50;
  int switchOnTime = 300;
  PressSwitchBlockColor swichBlockColor = PressSwitchBlockColor::None;
  Ref<GameObject> SwitchOnParent, SwitchOffParent;
  bool IsPressSwitchOn_Instance = false;
  std::vector<std::string> PressedCreatePrefabs;

  void OnTrigger(GameObject& block, GameObject& other);
  void OnTriggerStay(GameObject& block, GameObject& other);
  void PushSwichOnOffBlock(GameObject& block, int switchInpactLv);
  void RefleshSwichBlock() const;

private:
  void fireImpact(GameObject& block);
  void addToCountdown(GameObject& block);
};

/// A gate that takes one key of its colour.
struct KeyBlock {
  enum class KeyBlockColor { None, Red, Blue, Yellow };

  bool isKeyBlock = false;
  KeyBlockColor keyBlockColor = KeyBlockColor::None;
  Ref<Collider> KeyOpenCollider;
  Ref<GameObject> KeyCloseParent, KeyOpenParent;
  bool isOpen = false;

  void OnTrigger(GameObject& other);
  void open();
};

/// Swells in water and dries outside.
struct SpongeBlock {
  Ref<GameObject> spongeObj;
  bool isSpongeBlock = false;
  Vec3 scaleSpd, baseScale, maxScale;
  bool isInWater = false;
  Ref<SpriteRenderer> spongeSpriteRenderer;
  Sprite waterInSpongeSprite, waterOutSpongeSprite, withBubbleSprite;

  void waterIn();
  void waterOut();
  /// Swells at once, and stops drying until water touches it again.
  void addBubble();
  void addMelt();
  /// A wet sponge turns the freeze rod's shot into an ice pillar.
  void IceCheck(GameObject& other) const;

private:
  void swell(float steps) const;
  void shrink(float steps, float brighten) const;
  bool hasBubbles() const;
  Running soakOrDry_;
};

/// Sounds when the player touches it; a bouncy one gives way and springs back.
struct OnpuBlock {
  static constexpr int randomOct = 6, randomOnkai = 12;

  bool IsOnpuBlock = false, IsBoinable = false, IsPlaying = false;
  std::optional<Vec3> startPosition;
  float baneForce = 100, mass = 0.1f;
  int Oct = randomOct, Onkai = randomOnkai;

  void OnpuPlay(GameObject& block, GameObject& other);
  /// `target` is a local position.
  void AddSpringForce(Vec3 target, float r, Body& body, const GameObject& t) const;

private:
  void bounce(GameObject& block);
};
