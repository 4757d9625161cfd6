/*
 * Checks that placed runs of text become lines, with mirrored runs reversed and later runs
 * covering earlier ones.
 */
#include "core/art/PlainText.h"

#include <gtest/gtest.h>

TEST(PlainText, SetsRunsIntoLinesWithMirroredAndCoveredLetters) {
  const float wide = art::textWidth("　");
  EXPECT_EQ(art::plainText({{-2 * wide, -1, "（＼"}, {wide, 2, "（＼", true}}), "（＼　／）");
  EXPECT_EQ(art::plainText({{0, 0, "あいう"}, {wide, 0, "え"}, {wide, 33, "お"}}), "あえう\n\n　お");
  EXPECT_EQ(art::plainText({}), "");
}
