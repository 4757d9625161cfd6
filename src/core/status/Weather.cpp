/*
 * Changes the weather, counts down the actions it lasts, and shows it as an effect under
 * "WeatherBox" and a line in "WeatherText". When weatherTurnCheck counts down to zero, it calls
 * resetWeather, which goes back to the field's weather or, in a test battle, to the chosen one.
 */
#include "core/status/Weather.h"

#include "core/WeatherEffect.h"
#include "core/status/Battle.h"
#include "core/status/Settings.h"
#include "engine/draw/Text.h"

namespace {

struct WeatherLook {
  const char* effect;
  const char* text;
  unsigned color;
};
// The rows follow the order of enum Weather, because lookOf uses the value as the index:
// WEATHER_SNOW is 3 and finds the fourth row.
constexpr WeatherLook looks[] = {
    {nullptr, "", 0x000000},
    {"Battle/Weather/WeatherRain", "ジメジメしてる(´・ω・｀)", 0x191792},
    {"Battle/Weather/WeatherSunny", "ひざしがあぢぃ(;´Д｀)", 0xff1a00},
    {"Battle/Weather/WeatherSnow", "雪が降ってる(;´Д｀)", 0x1a535b},
    {"Battle/Weather/WeatherHubuki", "吹雪いている(;´Д｀)", 0x1a3d5b},
    {"Battle/Weather/WeatherJihubuki", "地吹雪！？(;´Д｀)", 0x1a275b},
    {"Battle/Weather/WeatherSunaarashi", "砂嵐が発生中！(;´Д｀)", 0x423200},
    {"Battle/Weather/WeatherWind", "強風注意(;´Д｀)", 0x0e7c5f},
    {"Battle/Weather/WeatherArare", "あられ発生中(*ﾟーﾟ)", 0x7975f7},
    {"Battle/Weather/WeatherNoumu", "霧が濃い（ ・∀・）", 0x2e3f51},
};
constexpr WeatherLook unknown = {nullptr, "不明な天気(;´Д｀)", 0x000000};

const WeatherLook& lookOf(int weather) {
  return weather >= 0 && weather < int(std::size(looks)) ? looks[weather] : unknown;
}

void clearWeatherBox() {
  if (const auto box = World::find("WeatherBox"))
    for (const auto& effect : box->children()) effect->destroy();
}

}  // namespace

const char* weatherEffect(int weather) { return lookOf(weather).effect; }

void CommonStatus::setWeather(int weatherVal, int turnVal) {
  if (weatherVal != weather) {
    weather = weatherVal;
    clearWeatherBox();
    const char* effect = lookOf(weather).effect;
    if (const auto box = World::find("WeatherBox"); box && weatherMode && effect) Templates::create(effect, box);
  }
  // The field's own weather gets no countdown, whatever turnVal says. Without a loaded field,
  // obsWeather() is empty and equals no value.
  if (obsWeather() == weatherVal) {
    weatherNokoriTurn = 0;
    return;
  }
  weatherNokoriTurn = turnVal;
  updateWeatherText();
}

void CommonStatus::weatherTurnCheck() {
  // A weather set for 3 actions goes to 2, 1 and 0 and ends in the third call; a lasting one has 0
  // from the start.
  if (weatherNokoriTurn != 0) {
    decWeatherNokoriTurn(1);
    if (weatherNokoriTurn < 1) resetWeather();
  }
  updateWeatherText();
}

void CommonStatus::resetWeather() {
  // With WEATHER_NONE stored first, setWeather sees a change and creates the next weather's effect
  // anew. If that is WEATHER_NONE too, it sees no change, so the box is emptied here.
  weather = WEATHER_NONE;
  clearWeatherBox();
  setWeather(battleMode == BATTLE_MODE_TESTING ? testingWeather : obsWeather().value_or(WEATHER_NONE), 0);
  weatherNokoriTurn = 0;
  updateWeatherText();
}

void CommonStatus::updateWeatherText() {
  const auto line = World::find("WeatherText");
  if (!line) return;
  const auto text = line->get<Text>();
  if (!text) return;
  const WeatherLook& look = lookOf(weather);
  text->text = look.text;
  if (weatherNokoriTurn != 0) text->text += "残り" + std::to_string(weatherNokoriTurn) + "行動";
  text->color = Color::rgb(look.color);
}
