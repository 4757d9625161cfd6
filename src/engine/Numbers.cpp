/*
 * Converts between numbers and text, cuts floating-point values to integers without overflow, and
 * rolls random numbers. The rolls share one generator, so their order matters: after the same
 * seed, the same calls give the same results.
 */
#include "engine/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace engine::numbers {
namespace {

template <class T>
T saturated(double value) {
  if (std::isnan(value)) return 0;
  // For int64_t the limit rounds up to 2^63 as a double, which no longer fits; >= catches it
  // before the cast.
  if (value >= double(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
  if (value <= double(std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
  return T(value);
}

template <class T>
std::optional<T> parse(std::string_view text) {
  // std::from_chars takes no leading plus. "+5" reads as 5, while "+-5" keeps its plus and fails.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Empty, out-of-range or only partly numeric text gives no value.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return value;
}

}  // namespace

int64_t toLong(double value) { return saturated<int64_t>(value); }
int32_t toInt(double value) { return saturated<int32_t>(value); }

// Both cuts drop the fraction: 33 at 10 percent is 330 / 100 = 3.
int64_t percentOf(float value, float percent) { return toLong(double(value * percent)) / 100; }

std::string text(float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  // Covers negative zero too, which loses its sign.
  if (value == 0) return "0";
  char digits[32];
  // "d.dddddde+XX" holds the 7 digits and where the point belongs.
  const auto end = std::to_chars(digits, digits + sizeof digits, value, std::chars_format::scientific, 6).ptr;
  const std::string all(digits, end);
  const size_t e = all.find('e');
  const int exponent = std::stoi(all.substr(e + 1));
  const bool negative = all[0] == '-';
  std::string mantissa = all.substr(negative, e - negative);
  mantissa.erase(1, 1);
  // Leaves the bare digits: 1500 comes as "1.500000e+03" and becomes "15" with exponent 3. The
  // first digit isn't 0, so something remains.
  mantissa.erase(mantissa.find_last_not_of('0') + 1);
  std::string result;
  if (exponent >= 7 || exponent < -5) {
    result = mantissa.substr(0, 1);
    if (mantissa.size() > 1) result += "." + mantissa.substr(1);
    const int size = std::abs(exponent);
    result += std::string(exponent < 0 ? "E-" : "E+") + (size < 10 ? "0" : "") + std::to_string(size);
  } else if (exponent < 0) {
    // 0.00015 has exponent -4: three zeros, then "15".
    result = "0." + std::string(size_t(-exponent - 1), '0') + mantissa;
  } else {
    // Fills up to the point: "15" with exponent 3 becomes "1500".
    if (mantissa.size() < size_t(exponent) + 1) mantissa.resize(size_t(exponent) + 1, '0');
    result = mantissa.substr(0, size_t(exponent) + 1);
    if (mantissa.size() > size_t(exponent) + 1) result += "." + mantissa.substr(size_t(exponent) + 1);
  }
  return (negative ? "-" : "") + result;
}

std::optional<int32_t> readInt(std::string_view text) { return parse<int32_t>(text); }
std::optional<int64_t> readLong(std::string_view text) { return parse<int64_t>(text); }
std::optional<float> readFloat(std::string_view text) { return parse<float>(text); }

}  // namespace engine::numbers

namespace engine::random {
namespace {
std::mt19937_64 generator{std::random_device{}()};
}

void seed(uint64_t seed) { generator.seed(seed); }

int range(int low, int high) {
  // An empty range uses up no roll.
  if (high <= low) return low;
  // Not std::uniform_int_distribution, whose rolls differ between libraries.
  return int(low + int64_t(generator() % uint64_t(int64_t(high) - low)));
}

// The top 24 bits fit a float exactly; dividing by their largest value makes both ends reachable.
float range(float low, float high) { return low + (high - low) * float(generator() >> 40) / float((1 << 24) - 1); }

}  // namespace engine::random
