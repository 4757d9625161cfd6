#pragma once

#include <cstdint>
#include <optional>
#include <random>
#include <string>
#include <string_view>

/// The exact arithmetic and number formats of the rules and the saves.
namespace engine::numbers {

/// Truncates toward zero and saturates; NaN becomes 0.
int64_t toLong(double value);
int32_t toInt(double value);

/// `percent` hundredths of a value: a product in single precision, cut to whole numbers, divided by 100.
int64_t percentOf(float value, float percent);

/// At most 7 digits and always "."; an exponent from 10^7 on and below 10^-5 ("1.5E+07").
std::string text(float value);

/// The whole text must be the number.
std::optional<int32_t> readInt(std::string_view text);
std::optional<int64_t> readLong(std::string_view text);
std::optional<float> readFloat(std::string_view text);

}  // namespace engine::numbers

/// The one generator of the game's rolls.
namespace engine::random {

void seed(uint64_t seed);
/// From `low` up to, not including, `high`; an empty range gives `low`.
int range(int low, int high);
/// From `low` to `high`.
float range(float low, float high);

}  // namespace engine::random
