#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace engine::sound {

/// "c#5", "eb", "b": a key from 0 to 127, where c4 is 60. Without an octave it lies in `octave`, which otherwise
/// becomes the one that is written.
std::optional<int> readNote(std::string_view text, int& octave);

/// "Am7", "F#dim", "C/E".
struct Chord {
  int root = 0, bass = 0;  // 0 to 11, c is 0
  std::vector<int> tones;  // above the root
  /// The semitones from the root to a degree: 3 is the chord's own third, 8 its octave.
  int degree(int number) const;
  /// The tones in the octave from `low` up, lowest first: chords that follow each other move as little as can be.
  std::vector<int> voicing(int low) const;
};
std::optional<Chord> readChord(std::string_view text);

/// The lowest key of a tone (0 to 11) that is not below `low`.
int above(int low, int tone);

}  // namespace engine::sound
