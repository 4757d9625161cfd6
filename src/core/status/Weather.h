#pragma once

#include <algorithm>
#include <functional>
#include <optional>

/// The weather of a battle, and of the field below it.
namespace CommonStatus {

// In a namespace of their own: a call of another `setWeather` with one of them would also find ours.
namespace weathers {
enum Weather {
  WEATHER_NONE,
  WEATHER_RAIN,
  WEATHER_SUNNY,
  WEATHER_SNOW,
  WEATHER_HUBUKI,
  WEATHER_JIHUBUKI,
  WEATHER_SAND,
  WEATHER_TOPPU,
  WEATHER_ARARE,
  WEATHER_NOUMU
};
}  // namespace weathers
using namespace weathers;

inline int weather = WEATHER_NONE;
/// Actions until the weather ends; 0 means that it lasts.
inline int weatherNokoriTurn = 0;
/// The field's permanent weather; empty when no field is loaded.
inline std::function<std::optional<int>()> obsWeather = [] { return std::optional<int>(); };
/// Chosen for a test battle.
inline int testingWeather = WEATHER_NONE;

void setWeather(int weatherVal, int turnVal);
inline int getWeather() { return weather; }
inline int getWeatherNokoriTurn() { return weatherNokoriTurn; }
inline void decWeatherNokoriTurn(int n) { weatherNokoriTurn = std::max(weatherNokoriTurn - n, 0); }
inline void addWeatherNokoriTurn(int n) { weatherNokoriTurn += n; }
/// After each action of either side.
void weatherTurnCheck();
void resetWeather();
void updateWeatherText();
inline bool isKazegaTsuyoi() {
  return weather == WEATHER_TOPPU || weather == WEATHER_SAND || weather == WEATHER_HUBUKI ||
         weather == WEATHER_JIHUBUKI;
}

}  // namespace CommonStatus
