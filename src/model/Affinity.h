#pragma once

/// Damage multipliers of elements and weathers, in percent.
namespace affinity {

/// Throws std::out_of_range for an unknown element, which another player may send.
int ofElements(int attack, int defender);
int ofWeather(int weather, int attack);

}  // namespace affinity
