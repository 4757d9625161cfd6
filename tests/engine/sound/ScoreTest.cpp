/*
 * Checks how music notation becomes timed notes, what is logged for a place that can't be read,
 * and where a score loops and ends. The two table tests go through notes(), which puts a fixed
 * head before the text, reads the whole and flattens the notes to one string, so a case is just a
 * text and its expected result.
 */
#include "engine/sound/Score.h"

#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/Resources.h"

using namespace engine;
using namespace engine::sound;

namespace {

/// Collects the log lines of its lifetime.
struct Logged {
  std::vector<std::string> lines;
  // The listener holds this object's address, so a Logged has to stay where it was made until its
  // destructor calls end().
  std::function<void()> end = log::listen([this](log::Level, const std::string& text) { lines.push_back(text); });
  ~Logged() { end(); }
};

// "c4 0 1": key, begin and length in beats
std::string notes(const std::string& text) {
  const auto score = readScore("test", "tempo 60\nvoice a piano gate 100 low c4\nvoice d drums\n" + text);
  std::string result;
  if (!score) return result;
  for (const auto& note : score->notes) result += fmt::format("{} {:g} {:g}, ", note.key, note.at, note.length);
  return result;
}

TEST(Score, ReadsTheNotation) {
  // Retuning comes before transposing: e4 is 64, as eb 63, and one higher 64 again. "swing 8 75"
  // splits a pair of eighths into 0.75 and 0.25 beats.
  const std::pair<const char*, const char*> cases[] = {
      {"[A]\na | c4 d e5 - |\nplay A", "60 0 1, 62 1 1, 76 2 2, "},
      {"[A]\na | c4 (eb f#) . b3 |\nplay A", "60 0 1, 63 1 0.5, 66 1.5 0.5, 59 3 1, "},
      {"[A]\na | c4+g4 - - . |\nplay A", "60 0 3, 67 0 3, "},
      {"[A]\na | c4 | x2 | d4 |\nplay A", "60 0 4, 60 4 4, 62 8 4, "},
      {"[A]\nchords | Am | G7 |\na | 1 3 |\nplay A", "69 0 2, 72 2 2, 67 4 2, 71 6 2, "},
      {"[A]\nchords | F/C |\na | * - 1' . |\nplay A", "60 0 2, 65 0 2, 69 0 2, 72 2 1, "},
      {"[A]\nd | kh . s . |\nplay A", "36 0 0.92, 42 0 0.92, 38 2 0.92, "},
      {"beats 3\n[A]\na | c4 |\n[B like A]\nplay A B+2", "60 0 3, 62 3 3, "},
      {"transpose 1\nretune e eb\n[A]\na | c4 e4 |\nplay A", "61 0 2, 64 2 2, "},
      {"swing 8 75\n[A]\na | c4 c c c c c c c |\nplay A",
       "60 0 0.75, 60 0.75 0.25, 60 1 0.75, 60 1.75 0.25, 60 2 0.75, 60 2.75 0.25, 60 3 0.75, 60 3.75 0.25, "},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(notes(text), expected) << text;
}

TEST(Score, LogsABrokenPlaceAndPlaysTheRest) {
  // A lost bar keeps its time: five steps don't go into four beats, yet d4 in bar 3 still starts
  // at beat 8.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"[A]\na | c4 | c4 d e f g | d4 |\nplay A", "60 0 4, 62 8 4, ", "test:5: bar 2: 5 steps don't share it evenly"},
      {"[A]\na | c4 hm |\nplay A", "60 0 2, ", "test:5: bar 1 of the section, \"hm\": neither a note nor a degree"},
      {"[A]\na | c4 ( |\na | d4 |\nplay A", "62 4 4, ", "test:5: bar 1: \"(\" without \")\""},
      {"tempo fast\n[A]\na | c4 |\nplay A", "60 0 4, ", "test:4: \"fast\" is not a number from 20 to 400"},
      {"[A]\na | c4 |\nb | c4 |\nplay A", "60 0 4, ", "test:6: there is no voice b"},
      {"[A]\na | c4 |\nplay A\nplay B", "", "test:7: there is no section B"},
      {"[A]\na | 1 |\nplay A", "", "test:5: bar 1 of the section, \"1\": there is no chord here"},
  };
  for (const auto& [text, expected, complaint] : cases) {
    Logged logged;
    EXPECT_EQ(notes(text), expected) << text;
    // Leaves the test if nothing was logged, since lines[0] needs an element.
    ASSERT_FALSE(logged.lines.empty()) << text;
    EXPECT_EQ(logged.lines[0], complaint);
  }
}

TEST(Score, KnowsItsLoop) {
  // At tempo 240 a beat is 0.25 s and a bar 1 s. The two bars of A put the loop at 2, and B twice
  // makes the length 4.
  const auto score = readScore("test", "tempo 240\nvoice a piano\n[A]\na | c4 | d4 |\n[B]\na | e4 |\nplay A : B B");
  ASSERT_TRUE(score);
  EXPECT_DOUBLE_EQ(score->loop, 2);
  EXPECT_DOUBLE_EQ(score->length, 4);
}

TEST(Score, SaysOnceThatATrackIsMissing) {
  Logged logged;
  EXPECT_FALSE(score("no such track"));
  EXPECT_FALSE(score("no such track"));
  EXPECT_EQ(logged.lines, std::vector<std::string>{"there is no music no such track"});
}

}  // namespace
