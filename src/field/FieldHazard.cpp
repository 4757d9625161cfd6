/*
 * Works out where a hazard can reach, by widening each of its colliders' bounds on all sides by
 * the wander range of the walker found upwards, or by nothing without one.
 */
#include "field/FieldHazard.h"

#include "engine/physics/Collider.h"
#include "field/FieldCharaAnimeScript.h"

std::vector<Box> FieldHazard::reach() const {
  const auto walker = object().getUpwards<FieldCharaAnimeScript>();
  const float far = walker ? walker->wanderRange() : 0;
  std::vector<Box> areas;
  for (const auto& collider : object().getAll<Collider>()) {
    const Box box = collider->bounds();
    areas.push_back({box.low - Vec2{far, far}, box.high + Vec2{far, far}});
  }
  return areas;
}
