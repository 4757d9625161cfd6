/*
 * Looks up how strong an attack is against an element and in a weather. Both tables hold
 * percentages, where 100 changes nothing: fire on plant gives 300, thunder on ground 0. The two
 * functions share the numbering of the elements but treat bad input differently: ofElements
 * throws, while ofWeather falls back to 100.
 */
#include "model/Affinity.h"

#include <stdexcept>
#include <string>

namespace affinity {
namespace {

// The order of rows and columns is the numbering that callers use, so a new element goes at the
// end and needs a row and a column here and a column below. A value left out would silently be 0.
constexpr int elements = 13, weathers = 10;

// clang-format off

/// Rows attack, columns are hit: none, fire, water, plant, wind, ice, thunder, ground, light, dark, beast, legend, crystal.
constexpr short byElement[elements][elements] = {
    {100, 100, 100, 100,  50, 100, 100,  50, 100, 100, 100, 100,  50},
    {100,  50,  50, 300, 200, 200, 100,  50, 100, 100, 200,  50, 100},
    {100, 200,  25,  50, 100,  50, 200, 200, 100, 100, 100,  50, 100},
    {100,  50,  50, 100, 200, 200, 100, 200, 100, 100, 100, 200, 100},
    {100, 100, 100,  50,  50, 100, 100, 200, 100, 100, 100,  50, 100},
    {100,  50, 200, 200, 100,  50, 100, 100, 100, 100, 200,  50, 100},
    {100, 100, 200, 200, 100, 100,  50,   0, 100, 100, 100,  50, 100},
    {100, 200, 100,  50, 100, 100, 200,  50, 100, 100, 100,  50, 100},
    {100, 100, 100,  50, 100, 100, 100, 100,  50, 200, 100, 200, 100},
    {100, 100, 100, 200, 100, 100, 100, 100, 200,  50, 100, 200, 100},
    {200,  50, 100, 100, 100, 100, 100, 100, 100, 100, 200,  50, 100},
    {100, 100, 100,  25, 100, 100, 100, 100, 100, 100, 100, 300, 100},
    { 50, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100},
};

/// Rows by the numbers of the weathers, columns attack.
constexpr short byWeather[weathers][elements] = {
    {100, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100},
    {100,  75, 125,  90, 100, 110, 110, 100,  90, 110, 100, 100, 100},
    {100, 150,  75, 110, 100,  90,  90, 100, 110,  90, 100, 100, 100},
    {100, 100, 100, 100, 100, 125, 100, 100, 100, 100, 100, 100, 100},
    {100, 100, 100, 100, 125, 150, 100, 100, 100, 100, 100, 100, 100},
    {100, 100, 100, 100, 150, 175, 100, 150, 100, 100, 100, 100, 100},
    {100, 100, 100, 100, 125, 100, 100, 125, 100, 100, 100, 100, 100},
    {100, 125, 100, 100, 150, 100, 100, 100, 100, 100, 100, 100, 100},
    {100, 100, 100, 100, 100, 150, 100, 100, 100, 100, 100, 100, 100},
    {100,  90, 110, 100, 100, 100, 100, 100, 100, 100, 100, 100, 100},
};

// clang-format on

bool isElement(int element) { return element >= 0 && element < elements; }

}  // namespace

int ofElements(int attack, int defender) {
  // The message names the attack if that is the bad number, even when both are, and otherwise the
  // defender.
  if (!isElement(attack) || !isElement(defender))
    throw std::out_of_range("no element " + std::to_string(isElement(attack) ? defender : attack));
  return byElement[attack][defender];
}

int ofWeather(int weather, int attack) {
  // An unknown weather or element has no effect. Weather 1 gives 125 for element 2, and weather -1
  // gives 100.
  return weather >= 0 && weather < weathers && isElement(attack) ? byWeather[weather][attack] : 100;
}

}  // namespace affinity
