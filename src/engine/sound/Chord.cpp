/*
 * Reads note and chord names and turns chords into semitones and keys. `takeTone` eats the letter
 * and accidental from the front of the text; `readNote` then expects an octave digit or nothing,
 * `readChord` a kind from the table and perhaps a bass after a slash. `degree` and `voicing` work
 * from the tones found there.
 */
#include "engine/sound/Chord.h"

namespace engine::sound {
namespace {

/// Takes a letter with its accidental off the text.
std::optional<int> takeTone(std::string_view& text, char a) {
  // Runs from a to g, with c as 0. The result can leave the octave: "cb" is -1 and "b#" is 12,
  // which `readChord` folds back into 0 to 11.
  constexpr int tones[] = {9, 11, 0, 2, 4, 5, 7};
  if (text.empty() || text[0] < a || text[0] > a + 6) return {};
  int tone = tones[text[0] - a];
  text.remove_prefix(1);
  if (!text.empty() && (text[0] == '#' || text[0] == 'b')) {
    tone += text[0] == '#' ? 1 : -1;
    text.remove_prefix(1);
  }
  return tone;
}

struct Kind {
  std::string_view name;
  std::vector<int> tones;
};
// Tones are semitones above the root in rising order. "9", "m9", "maj9" and "7b9" leave the root
// itself out.
const std::vector<Kind>& kinds() {
  static const std::vector<Kind> all{{"", {0, 4, 7}},         {"m", {0, 3, 7}},         {"5", {0, 7}},
                                     {"sus4", {0, 5, 7}},     {"sus2", {0, 2, 7}},      {"6", {0, 4, 7, 9}},
                                     {"m6", {0, 3, 7, 9}},    {"7", {0, 4, 7, 10}},     {"m7", {0, 3, 7, 10}},
                                     {"maj7", {0, 4, 7, 11}}, {"mmaj7", {0, 3, 7, 11}}, {"7sus4", {0, 5, 7, 10}},
                                     {"add9", {0, 2, 4, 7}},  {"madd9", {0, 2, 3, 7}},  {"9", {2, 4, 7, 10}},
                                     {"m9", {2, 3, 7, 10}},   {"maj9", {2, 4, 7, 11}},  {"dim", {0, 3, 6}},
                                     {"dim7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}},  {"aug", {0, 4, 8}},
                                     {"7b9", {1, 4, 7, 10}}};
  return all;
}

}  // namespace

std::optional<int> readNote(std::string_view text, int& octave) {
  const auto tone = takeTone(text, 'a');
  if (!tone || text.size() > 1) return {};
  if (!text.empty()) {
    if (text[0] < '0' || text[0] > '9') return {};
    octave = text[0] - '0';
  }
  // "c#5" is 12 * 6 + 1 = 73, and "g9" reaches the limit of 127. `octave` has already changed even
  // if the key is refused.
  const int key = 12 * (octave + 1) + *tone;
  if (key < 0 || key > 127) return {};
  return key;
}

std::optional<Chord> readChord(std::string_view text) {
  const auto root = takeTone(text, 'A');
  if (!root) return {};
  Chord chord;
  chord.root = chord.bass = (*root + 12) % 12;
  if (const size_t slash = text.find('/'); slash != text.npos) {
    auto after = text.substr(slash + 1);
    const auto bass = takeTone(after, 'A');
    if (!bass || !after.empty()) return {};
    chord.bass = (*bass + 12) % 12;
    text = text.substr(0, slash);
  }
  for (const Kind& kind : kinds())
    if (kind.name == text) return chord.tones = kind.tones, chord;
  return {};
}

int Chord::degree(int number) const {
  // A major scale with a minor seventh, in which the chord's own third, fifth and seventh take
  // their places. "m7b5" gives 3, 6 and 10 for degrees 3, 5 and 7; degree 9 is 2 + 12 = 14.
  // `number` must be at least 1.
  int steps[] = {0, 2, 4, 5, 7, 9, 10};
  const auto take = [&](int& step, int from, int to) {
    for (int tone : tones)
      if (tone >= from && tone <= to) step = tone;
  };
  take(steps[2], 3, 5);
  take(steps[4], 6, 8);
  take(steps[6], 10, 11);
  return steps[(number - 1) % 7] + 12 * ((number - 1) / 7);
}

// Remainders can be negative, so 12 is added: for low 55 and tone 0, -55 % 12 is -7, which becomes
// 5 and gives 60.
int above(int low, int tone) { return low + ((tone - low) % 12 + 12) % 12; }

std::vector<int> Chord::voicing(int low) const {
  std::vector<int> keys;
  for (int tone : tones) keys.push_back(above(low, root + tone));
  std::sort(keys.begin(), keys.end());
  // Of two tones a semitone apart, the third or seventh stays and the root or ninth is dropped.
  for (size_t i = 1; i < keys.size(); i++) {
    if (keys[i] != keys[i - 1] + 1) continue;
    // "Cmaj7" from 59 up is 59, 60, 64, 67: the upper of the close pair is the root, so 60 goes.
    // In "Cm9" from 60 up, 63 is the third, so 62 goes.
    const int upper = (keys[i] - root) % 12;
    keys.erase(keys.begin() + long(upper == 0 || upper == 2 ? i : i - 1));
  }
  return keys;
}

}  // namespace engine::sound
