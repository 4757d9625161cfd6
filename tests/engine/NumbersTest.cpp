/*
 * Pins the number helpers to exact results: text with seven significant digits, strict parsing,
 * casts that clamp to the target range, percentages cut toward zero, and random ranges.
 */
#include "engine/Numbers.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;

TEST(Numbers, FloatsAreStoredWithSevenDigits) {
  // 1234567.8f rounds to 1234568 at seven digits. From 1e7 up the text takes an exponent, and
  // 9999999.5f is already 1e7 as a float.
  const std::pair<float, const char*> cases[] = {{0.0f, "0"},          {1.0f, "1"},
                                                 {-2.5f, "-2.5"},      {466.5f, "466.5"},
                                                 {0.1f, "0.1"},        {1234567.8f, "1234568"},
                                                 {1e7f, "1E+07"},      {12345678.f, "1.234568E+07"},
                                                 {0.0001f, "0.0001"},  {0.00001f, "0.00001"},
                                                 {1.5e-6f, "1.5E-06"}, {0.3333333f, "0.3333333"},
                                                 {100.0f, "100"},      {9999999.5f, "1E+07"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(numbers::text(value), text);
}

TEST(Numbers, ReadingIsStrictAndConversionsSaturate) {
  EXPECT_EQ(numbers::readInt("-12"), -12);
  for (const char* bad : {"", " 1", "1 ", "1.5", "x", "99999999999", "+-1"}) EXPECT_FALSE(numbers::readInt(bad)) << bad;
  EXPECT_EQ(numbers::readFloat("1.5E+07"), 1.5e7f);
  EXPECT_EQ(numbers::toLong(1e30), std::numeric_limits<int64_t>::max());
  EXPECT_EQ(numbers::toInt(-1e30), std::numeric_limits<int32_t>::min());
  EXPECT_EQ(numbers::toInt(std::nan("")), 0);
  EXPECT_EQ(numbers::toInt(-1.9), -1);
}

TEST(Numbers, PercentagesMultiplyInSinglePrecisionAndCut) {
  // 199 * 50 / 100 is 99.5 and gives 99; the negative gives -99, where rounding down would give
  // -100.
  EXPECT_EQ(numbers::percentOf(199, 50), 99);
  EXPECT_EQ(numbers::percentOf(-199, 50), -99);
  // 16777217 is 2^24 + 1, which a float rounds to 2^24.
  EXPECT_EQ(numbers::percentOf(16777217, 100), 16777216);  // beyond what single precision holds
}

TEST(Random, UpperBoundIsOutAndAnEmptyRangeGivesItsLowerBound) {
  random::seed(1);
  bool low = false, high = false;
  // Three values are possible, so 200 draws practically always hit both ends.
  for (int i = 0; i < 200; i++) {
    const int value = random::range(3, 6);
    ASSERT_TRUE(value >= 3 && value < 6);
    low |= value == 3, high |= value == 5;
  }
  EXPECT_TRUE(low && high);
  EXPECT_EQ(random::range(4, 4), 4);
  // A reversed range counts as empty too and yields its first argument.
  EXPECT_EQ(random::range(4, 1), 4);
}
