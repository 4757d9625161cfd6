#pragma once

/// How elements and weathers weigh a hit, in percent.
namespace affinity {

/// Raises std::out_of_range for an element that there is not: it came from another player.
int ofElements(int attack, int defender);
int ofWeather(int weather, int attack);

}  // namespace affinity
