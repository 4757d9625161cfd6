#pragma once

#include "engine/draw/Renderer.h"
#include "field/objects/FieldDamageScript.h"

// Small scripts that drive a body in each tick.

/// Pushes a body at an interval.
class AddForceTimeSpanScript : public OrvithMonoBehaviour {
public:
  Ref<Body> rb2;            // the own body unless set
  float addForceTime = 60;  // ticks at 60 a second; 0 or less: one push at the start
  Vec2 addForceValue;
  /// Shows the first sprite of a list while the body rests, rises or falls.
  Ref<SpriteRenderer> targetSpriteRenderer;
  std::vector<Sprite> StopSprite, UpSprite, DownSprite;

  void created() override;
  void started() override;
  void tick() override;
  static void describe(Description& d);

private:
  int ticks_ = 0;
};

/// Keeps a body spinning.
class AddRotateForceScript : public OrvithMonoBehaviour {
public:
  Ref<Body> Target;
  /// Above 0, the speed is set only every so many ticks, plus two.
  int TimeSpan = 0, timeSpanCnt = 0;
  float RotateVelocity = 0;  // degrees a second; 0 leaves the body alone
  /// Pins the body, so that it turns about its origin whatever its shape.
  bool CenterOfMassStartZero = false;

  void started() override;
  void tick() override;
  static void describe(Description& d);
};

/// Caps the speed of its body on each axis.
class VelocityLimiter : public OrvithMonoBehaviour {
public:
  Ref<Body> r2d;
  Vec2 MaxVelocity{15.5f, 15.5f};

  void created() override { r2d = get<Body>(); }
  void tick() override;
  static void describe(Description& d) { d.field("MaxVelocity", &VelocityLimiter::MaxVelocity); }
};

/// A thrown needle. Stuck in a wall it shows another picture and turns electric.
class ActionFieldSyurikenScript : public OrvithMonoBehaviour {
public:
  Ref<FieldDamageScript> damageScript;
  Ref<Body> MoveTarget;
  /// The velocity that it is given in each tick.
  Vec2 SyurikenForce;
  bool isSasatta = false;
  Ref<SpriteRenderer> sasattenaiImage, sasattaImage;  // flying, stuck
  int defaultDamageTeam = 0;
  int LifeTime = 300, lifeTimeCnt = 0;

  void created() override { showStuck(); }
  void started() override;
  void tick() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

private:
  void showStuck() const;
};
