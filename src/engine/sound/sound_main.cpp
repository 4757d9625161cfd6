// A tool to play and measure music and effects.
#include <cstdio>

#include "engine/Resources.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/Record.h"

using namespace engine;
using namespace engine::sound;

namespace {

constexpr const char* usage =
    "tavilon-sound music NAME [FILE.wav [SECONDS]] [only VOICE...]   measure a track, write it to a file\n"
    "tavilon-sound voices NAME                                       how loud each voice is where it is loudest\n"
    "tavilon-sound effect NAME [FILE.wav]                            the same for an effect; \"all\" measures all\n"
    "tavilon-sound notes NAME                                        its notes: seconds, length, voice, key, "
    "velocity\n";

// Never gives null, so the callers use the track unchecked; the error ends in `main`.
std::shared_ptr<const Score> find(const std::string& name) {
  if (auto found = score(name)) return found;
  throw std::runtime_error("no such track");
}

// `samples` holds the values of all channels in turn: 88200 values in two channels are 1 second.
void measure(const std::string& name, const std::vector<float>& samples, int channels) {
  fmt::print("{:<24} {:6.1f} s  loudness {:6.1f} dB  peak {:5.2f}\n", name, double(samples.size()) / channels / rate,
             loudness(samples, channels), peak(samples));
}

Score only(const Score& track, const std::vector<std::string>& voices) {
  Score part = track;
  // Only notes are removed. The list of voices stays whole, because notes refer to it by index,
  // and the length stays that of the full track.
  std::erase_if(part.notes, [&](auto& note) {
    return std::find(voices.begin(), voices.end(), track.voices[size_t(note.voice)].name) == voices.end();
  });
  return part;
}

void music(std::vector<std::string> words) {
  auto track = find(words.at(0));
  const auto solo = std::find(words.begin(), words.end(), "only");
  // The voices are cut off before the words are counted, or they would pass for the file and the
  // seconds. `NAME out.wav only lead bass` leaves two words, so the track's own length is used.
  if (solo != words.end()) {
    track = std::make_shared<Score>(only(*track, {solo + 1, words.end()}));
    words.erase(solo, words.end());
  }
  // Text that is no number makes `stod` throw, which `main` reports like the other errors.
  const double seconds = words.size() > 2 ? std::stod(words[2]) : track->length;
  const auto samples = record(track, seconds);
  if (words.size() > 1) writeWav(words[1], samples, 2);
  measure(words[0], samples, 2);
}

void voices(const std::string& name) {
  const auto track = find(name);
  // Renders the whole track once for each voice, so the time this takes grows with their number.
  for (const auto& voice : track->voices) {
    const auto samples = record(std::make_shared<Score>(only(*track, {voice.name})), track->length);
    fmt::print("{:<12} {:6.1f} dB\n", voice.name, loudness(samples, 2, 4));
  }
}

void notes(const std::string& name) {
  const auto track = find(name);
  fmt::print("loop {:.3f} to {:.3f}\n", track->loop, track->length);
  // The times are in seconds. `note.voice` is an index into the track's voices, printed as a name.
  for (const auto& note : track->notes)
    fmt::print("{:8.3f} {:6.3f} {} {} {}\n", note.at, note.length, track->voices[size_t(note.voice)].name, note.key,
               note.velocity);
}

void effect(const std::vector<std::string>& words) {
  const auto names = words[0] == "all" ? recipeNames() : std::vector{words[0]};
  for (const auto& name : names) {
    // Looked up one at a time: an unknown name stops the run here, after the effects before it
    // were measured.
    const Recipe* found = recipe(name);
    if (!found) throw std::runtime_error("no such effect");
    const auto clip = renderEffect(*found);
    if (words.size() > 1) writeWav(words[1], clip->samples, 1);
    measure(name, clip->samples, 1);
  }
}

}  // namespace

// The `try` spans the whole body, so errors from any command are printed and give 1. Wrong usage
// gives 2, and reaching the end gives 0.
int main(int count, char** arguments) try {
  std::vector<std::string> words(arguments + 1, arguments + count);
  // With two words at least, one is left once the command is taken off, so the commands can read
  // their first word unchecked.
  if (words.size() < 2) return std::fputs(usage, stderr), 2;
  const std::string what = words[0];
  words.erase(words.begin());
  if (what == "music")
    music(words);
  else if (what == "voices")
    voices(words[0]);
  else if (what == "effect")
    effect(words);
  else if (what == "notes")
    notes(words[0]);
  else
    return std::fputs(usage, stderr), 2;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
