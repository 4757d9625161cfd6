/*
 * Checks the battle weather: its countdown, its message, its return to the weather of the field
 * and its effect object. Tests set weather through CommonStatus, whose state is global, so each
 * one begins and ends with a reset. The field's weather comes from the replaceable function
 * obsWeather.
 */
#include <gtest/gtest.h>

#include "core/status/Battle.h"
#include "core/status/Settings.h"
#include "core/status/Weather.h"
#include "engine/Replacements.h"
#include "engine/draw/Text.h"

namespace {

class WeatherTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_YASEI;
    CommonStatus::resetWeather();
  }
  void TearDown() override {
    // Must come before the reset, which would otherwise bring the weather of the field back.
    CommonStatus::obsWeather = [] { return std::optional<int>(); };
    CommonStatus::weatherMode = false;
    CommonStatus::resetWeather();
    World::reset();
  }
};

TEST_F(WeatherTest, LastsForItsActionsAndSaysSo) {
  const auto line = GameObject::make("WeatherText")->add<Text>();
  CommonStatus::setWeather(CommonStatus::WEATHER_RAIN, 3);
  EXPECT_EQ(line->text, "ジメジメしてる(´・ω・｀)残り3行動");
  // Both calls use up an action: 3 - 1 - 1 leaves 1, and the next check ends the rain.
  CommonStatus::decWeatherNokoriTurn(1);
  CommonStatus::weatherTurnCheck();
  EXPECT_EQ(line->text, "ジメジメしてる(´・ω・｀)残り1行動");
  CommonStatus::weatherTurnCheck();
  EXPECT_EQ(CommonStatus::getWeather(), CommonStatus::WEATHER_NONE);
  EXPECT_EQ(line->text, "");
  CommonStatus::setWeather(12, 1);
  EXPECT_EQ(line->text, "不明な天気(;´Д｀)残り1行動");
}

TEST_F(WeatherTest, FieldWeatherNeverEnds) {
  CommonStatus::obsWeather = [] { return std::optional<int>(CommonStatus::WEATHER_SNOW); };
  CommonStatus::resetWeather();
  EXPECT_EQ(CommonStatus::getWeather(), CommonStatus::WEATHER_SNOW);
  CommonStatus::setWeather(CommonStatus::WEATHER_SUNNY, 1);
  CommonStatus::setWeather(CommonStatus::WEATHER_SNOW, 10);
  // Setting the field's own weather starts no countdown, so the 10 is dropped. Other weather gives
  // way to it when its actions are over.
  EXPECT_EQ(CommonStatus::getWeatherNokoriTurn(), 0);
  CommonStatus::setWeather(CommonStatus::WEATHER_SUNNY, 1);
  CommonStatus::weatherTurnCheck();
  EXPECT_EQ(CommonStatus::getWeather(), CommonStatus::WEATHER_SNOW);
}

TEST_F(WeatherTest, ShowsItsEffectWherePlayersWantIt) {
  replaceTemplate("Battle/Weather/WeatherRain", [](GameObject&) {});
  const auto box = GameObject::make("WeatherBox");
  CommonStatus::setWeather(CommonStatus::WEATHER_RAIN, 3);
  EXPECT_TRUE(box->children().empty());
  // Ends the first rain, so that the second is a new start with the effect switched on.
  CommonStatus::resetWeather();
  CommonStatus::weatherMode = true;
  CommonStatus::setWeather(CommonStatus::WEATHER_RAIN, 3);
  ASSERT_EQ(box->children().size(), 1u);
  EXPECT_EQ(box->children()[0]->name(), "WeatherRain");
  CommonStatus::resetWeather();
  EXPECT_TRUE(box->children().empty());
}

}  // namespace
