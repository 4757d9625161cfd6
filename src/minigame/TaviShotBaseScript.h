#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"

class ShootWallTileScript;
class TaviShotCamera;
class TaviShotDamageScript;
class TaviShotGoalScript;
class TaviShotItemScript;

/// Anything in a stage that has HP. A lethal hit only raises `deathFlg`; the actor dies in its next `damageEffect`.
class TaviShotBaseScript : public OrvithMonoBehaviour {
public:
  static constexpr float restingTint = 0.5f, flashTint = 0.8f;

  int hp = 0;  // at the start
  int currentHp = 0, maxHp = 0;
  int teamType = 0;
  std::vector<Ref<SpriteRenderer>> childSpriteRenderers;
  bool deathFlg = false, damageEffectFlg = false;
  int damageEffectTime = 0, damageEffectTimeCnt = 0;

  // What the death sets off; all optional.
  std::vector<Ref<GameObject>> groupObjects;  // destroyed with the actor
  Ref<TaviShotGoalScript> goalScript;
  Ref<TaviShotCamera> taviShotCamera;
  std::string deathPrefab;  // a template, in place of the standard explosion
  bool deathPrefabWithBakuhatsu = false;
  std::string deathedNextSceneName;  // loaded 3 seconds later

  int MaxHp() const { return maxHp; }
  void init();
  void applyDamage(const Ref<TaviShotDamageScript>& carrier);
  void applyDamage(const ShootWallTileScript& tile);
  void damageEffectStart();
  /// The step of a frame: the hit flash, then the death.
  void damageEffect();
  void baseUpdate() { damageEffect(); }
  void changeChildSpriteColor(float r, float g, float b);
  void death();
  void callEvent();

  virtual void itemGet(const Ref<TaviShotItemScript>& item);
  virtual void hidamageSE();
  virtual void damaged() {}
  virtual void deathMethod() {}

  void created() override { maxHp = hp; }
  void started() override { currentHp = hp; }
  void contactEnter(const Contact& contact) override;

private:
  void showDeath();
};
