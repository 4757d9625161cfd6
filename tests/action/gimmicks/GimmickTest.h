#pragma once

#include "action/ActionTest.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "field/objects/FieldHeartsScript.h"

/// A side-view stage with catalogue objects in it. It runs at 30 frames a second: authored times count half.
class GimmickTest : public ActionTest {
protected:
  const Rows hall{"##############",  //
                  "#............#",  //
                  "#............#",  //
                  "#...c........#",  //
                  "#............#",  //
                  "#.@.a...b....#",  //
                  "##############"};

  /// `row` is "category/resource name".
  Ref<GameObject> cell(const std::string& row, char letter) const { return place("CustomMap/Cell/" + row, letter); }
  template <class T>
  Ref<T> cell(const std::string& row, char letter) const {
    return cell(row, letter)->getBelow<T>();
  }

  /// A small shot of the player.
  static Ref<FieldBeamScript> shoot(Vec2 from, Vec2 speed, int damage = 0) {
    const auto shot = GameObject::make("Shot", World::find("BeamBox"));
    shot->setPosition(from);
    gimmickParts::draw(*shot, "Action/Gimmicks/bubble");
    gimmickParts::circle(*shot, 0.2f)->trigger = true;
    if (damage > 0) gimmickParts::hurts(*shot, damage, FieldDamageScript::TEAM_MIKATA);
    const auto beam = shot->add<FieldBeamScript>();
    beam->spdX = speed.x;
    beam->spdY = speed.y;
    beam->isActionFieldBeam = true;
    return beam;
  }

  static Vec2 where(const GameObject& object) { return object.worldPosition().xy(); }
  static Vec2 where(const Component& component) { return where(component.object()); }
  static void putPlayer(Vec2 place) { player().object().setWorldPosition(place); }
  static FieldHeartsScript& hearts() { return *World::any<FieldHeartsScript>(); }

  /// How many frames pass until it holds; -1 when it doesn't within the limit.
  int framesUntil(const std::function<bool()>& holds, int limit = 600) {
    for (int frames = 0; frames <= limit; frames++) {
      if (holds()) return frames;
      driver.frames(1);
    }
    return -1;
  }
};
