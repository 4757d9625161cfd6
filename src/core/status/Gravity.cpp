/*
 * Picks the gravity scale for the current star, in or out of water; an unknown star gives 0.
 */
#include "core/status/Gravity.h"

float CommonStatus::getGravityScale(bool inWater) {
  switch (starIs) {
    case STAR_IS_EARTH:
      return inWater ? GRAVITY_SCALE_EARTH_WATER : GRAVITY_SCALE_EARTH_GROUND;
    case STAR_IS_MOON:
      return inWater ? GRAVITY_SCALE_MOON_WATER : GRAVITY_SCALE_MOON_GROUND;
    default:
      return 0;
  }
}
