/*
 * Holds Earth's jump forces, the gravity scales of both stars, and the star in force.
 * getGravityScale reads starIs at every call, so a change of star counts from the next call on.
 */
#pragma once

/// How he falls and jumps in side-view stages.
namespace CommonStatus {

enum Star { STAR_IS_EARTH, STAR_IS_MOON };
inline int starIs = STAR_IS_EARTH;

inline constexpr float JUMP_FORCE_EARTH_GROUND = 15.5f, JUMP_FORCE_EARTH_WATER = 5.5f;
inline constexpr float JUMP_FORCE_DEC_EARTH_GROUND = 4.0f, JUMP_FORCE_DEC_EARTH_WATER = 0.0f;
inline constexpr float JUMP_FORCE_MAX_EARTH_GROUND = 15.5f, JUMP_FORCE_MAX_EARTH_WATER = 5.0f;
inline constexpr float GRAVITY_SCALE_EARTH_GROUND = 3.0f, GRAVITY_SCALE_EARTH_WATER = 1.0f,
                       GRAVITY_SCALE_EARTH_ICE_IN_WATER = 0.0f;
inline constexpr float GRAVITY_SCALE_MOON_GROUND = 0.5f, GRAVITY_SCALE_MOON_WATER = 0.25f,
                       GRAVITY_SCALE_MOON_ICE_IN_WATER = 0.0f;

// With starIs at the moon, true gives 0.25 and false 0.5; the ice scales are not among its
// results.
float getGravityScale(bool inWater);
inline float getGravityScale() { return getGravityScale(false); }

}  // namespace CommonStatus
