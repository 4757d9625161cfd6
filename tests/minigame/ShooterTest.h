/*
 * Opens a shooter stage, strips it down to the player's ship, and gives derived tests small
 * builders for enemies, damage carriers and beams. The constructor does the stripping, so a test
 * body starts on an empty field with `ship` set and places just what it needs.
 */
#pragma once

#include "minigame/TaviShotEnemyScript.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Parts.h"
#include "screens/MenuTest.h"

/// The first stage without its waves, and a ship that holds its fire.
class ShooterTest : public MenuTest {
protected:
  static constexpr const char* stage = "TaviShotStage00001";

  ShooterTest() {
    open(stage);
    World::find("EnemyBox")->destroy();
    ship = TaviShotPlayerScript::find();
    // The emitters are switched off before the shots are cleared, because disabling an emitter
    // does not remove what it has already fired into EffectBox.
    for (const auto& emitter : ship->object().getAllBelow<TaviShotBeamBox>()) emitter->setEnabled(false);
    for (const auto& shot : World::find("EffectBox")->children()) shot->destroy();
    driver.frames(1);
  }

  static Ref<GameObject> make(const std::string& name, Vec2 place) {
    const auto object = GameObject::make(name);
    object->setPosition(place);
    return object;
  }
  static Ref<TaviShotEnemyScript> addEnemy(Vec2 place, int hp) {
    const auto object = make("Enemy", place);
    shooter::addTrigger(*object, 0.5f);
    shooter::addPicture(*object, "Picture", "Ships/scout", 0);
    const auto enemy = object->add<TaviShotEnemyScript>();
    enemy->hp = hp;
    return enemy;
  }
  // The damage is set up as an enemy's and `team` then overrides it, so one builder serves either
  // side.
  static Ref<TaviShotDamageScript> addCarrier(Vec2 place, int team, int damage) {
    const auto object = make("Carrier", place);
    shooter::addTrigger(*object, 0.3f);
    const auto carrier = shooter::addEnemyDamage(*object, damage);
    carrier->teamType = team;
    return carrier;
  }
  static Ref<TaviShotBeamScript> addBeam(const std::string& name, Vec2 place) {
    return Templates::create("TaviShot/Beam/" + name, World::find("EffectBox"), place)->get<TaviShotBeamScript>();
  }
  Vec2 shipPlace() const { return ship->object().position().xy(); }

  // Found once by the constructor. A test that opens the stage again must call find() anew.
  Ref<TaviShotPlayerScript> ship;
};
