/*
 * Turns the parsed text of a track into a `Score`. Each section is first built once, in ticks: its
 * chords are read, then a `Line` for each voice with rows turns steps into keys and velocities.
 * The track's order then lays the sections end to end in seconds, applying tempo, swing, retuning
 * and shifts. A word that a `Line` can't read is reported with its bar, and the steps after it are
 * still read.
 */
#include "engine/sound/BarParser.h"
#include "engine/sound/Chord.h"

namespace engine::sound {
namespace {

// "drums | kh h sh h |": each letter is a piece of the kit.
constexpr std::pair<char, int> drumKeys[] = {
    {'k', 36}, {'s', 38}, {'S', 40}, {'j', 37}, {'q', 39}, {'h', 42}, {'p', 44}, {'o', 46}, {'c', 49}, {'C', 57},
    {'r', 51}, {'R', 53}, {'t', 50}, {'m', 47}, {'l', 43}, {'f', 41}, {'T', 54}, {'w', 56}, {'x', 70}, {'X', 69},
    {'g', 62}, {'G', 63}, {'B', 60}, {'b', 61}, {'v', 75}, {'W', 76}, {'V', 77}, {'i', 80}, {'I', 81}, {'z', 55}};

/// A note in the ticks of its section.
struct Ticked {
  int at, length, key, velocity;
};

struct ChordAt {
  int at;
  Chord chord;
};

/// Turns the steps of one voice in one section into notes.
class Line {
public:
  // Keeps references to the voice and the chords, so both must outlive it.
  Line(const TrackSource::Voice& voice, const std::vector<ChordAt>& chords, int beats, Place place)
      : voice_(voice), chords_(chords), beats_(beats), place_(std::move(place)) {}

  std::vector<Ticked> read(const Bars& bars) {
    for (const Step& step : bars.steps) {
      try {
        take(step);
      } catch (const std::runtime_error& error) {
        const int bar = step.at / (beats_ * ticksPerBeat) + 1;
        // The same wrong word is reported once for a voice in a section, however often it occurs.
        if (complained_.insert(step.word).second)
          place_.complain(fmt::format("bar {} of the section, \"{}\": {}", bar, step.word, error.what()));
        // A "-" after a wrong word must not lengthen the notes before that word.
        last_ = 0;
      }
    }
    return std::move(notes_);
  }

private:
  void take(const Step& step) {
    std::string word = step.word;
    if (word == "-") {
      // Lengthens all notes of the last step: after a chord of three keys `last_` is 3. After a
      // rest it is 0, and nothing happens.
      for (size_t i = notes_.size() - last_; i < notes_.size(); i++) notes_[i].length += step.length;
      return;
    }
    // Returns before `last_` is cleared, so a "-" after a change of loudness still holds the
    // earlier notes.
    if (word[0] == '@') return setLoudness(word);
    last_ = 0;
    if (word == ".") return;
    // With the loudness at 92, a note has 98 on the first beat of a bar, 94 on another beat and 88
    // between beats. A "!" on the first beat makes it 116.
    int velocity = loudness_ + onTheBeat(step.at);
    if (word.back() == '!' || word.back() == '?') {
      velocity += word.back() == '!' ? 18 : -26;
      word.pop_back();
    }
    // `keys` throws before anything is added here, so a wrong word never leaves half a chord.
    for (int key : keys(word, step.at)) {
      notes_.push_back({step.at, step.length, key, std::clamp(velocity, 1, 127)});
      last_++;
    }
  }

  void setLoudness(const std::string& word) {
    const int value = std::atoi(word.c_str() + 1);
    if (value < 1 || value > 127) throw std::runtime_error("the loudness goes from @1 to @127");
    loudness_ = value;
  }

  int onTheBeat(int at) const {
    if (at % (beats_ * ticksPerBeat) == 0) return 6;
    return at % ticksPerBeat ? -4 : 2;
  }

  // A word is read in one of three ways: letters of the drum kit, "*" for the whole chord, or
  // parts joined by "+" that sound together. Parts that begin with a digit are degrees of the
  // current chord, the others notes.
  std::vector<int> keys(const std::string& word, int at) {
    if (voice_.patch.drums) return drums(word);
    if (word == "*") return chordAt(at).voicing(voice_.low);
    std::vector<int> result;
    std::istringstream in(word);
    for (std::string one; std::getline(in, one, '+');)
      result.push_back(std::isdigit(static_cast<unsigned char>(one[0])) ? degree(one, at) : note(one));
    return result;
  }

  static std::vector<int> drums(const std::string& word) {
    std::vector<int> result;
    for (char letter : word) {
      const auto* found =
          std::find_if(std::begin(drumKeys), std::end(drumKeys), [&](auto& one) { return one.first == letter; });
      if (found == std::end(drumKeys)) throw std::runtime_error("no drum has this letter");
      result.push_back(found->second);
    }
    return result;
  }

  // `octave_` is passed by reference and isn't reset between steps, so an octave stored there also
  // holds for later notes.
  int note(const std::string& word) {
    const auto key = readNote(word, octave_);
    if (!key) throw std::runtime_error("neither a note nor a degree");
    return *key;
  }

  // 1 3 5 8, with ' an octave higher and , an octave lower
  int degree(std::string word, int at) {
    // Marks are taken off the end and add up: "5''" is two octaves higher. At least one character
    // is left to be read as the number.
    int octaves = 0;
    for (; word.size() > 1 && (word.back() == '\'' || word.back() == ','); word.pop_back())
      octaves += word.back() == ',' ? -1 : 1;
    const int number = std::atoi(word.c_str());
    if (number < 1 || number > 16 || word.find_first_not_of("0123456789") != word.npos)
      throw std::runtime_error("degrees go from 1 to 16");
    const Chord& chord = chordAt(at);
    // Here the number counts through the tones of the voicing and goes on an octave higher after
    // the last. With three tones, 5 is the second tone plus 12.
    if (voice_.close) {
      const auto tones = chord.voicing(voice_.low);
      const int count = int(tones.size());
      return tones[size_t((number - 1) % count)] + 12 * ((number - 1) / count + octaves);
    }
    // Degree 1 starts from the chord's bass, which can differ from its root; the other degrees
    // start from the root.
    const int root = above(voice_.low, number == 1 ? chord.bass : chord.root);
    return root + chord.degree(number) + 12 * octaves;
  }

  const Chord& chordAt(int at) const {
    // Finds the last chord that begins at or before this tick, so the chords must be in order of
    // time. With chords at 0 and 96, tick 95 gets the first and 96 the second.
    const auto after = std::upper_bound(chords_.begin(), chords_.end(), at, [](int t, auto& c) { return t < c.at; });
    if (after == chords_.begin()) throw std::runtime_error("there is no chord here");
    return std::prev(after)->chord;
  }

  const TrackSource::Voice& voice_;
  const std::vector<ChordAt>& chords_;
  int beats_;
  Place place_;
  std::vector<Ticked> notes_;
  size_t last_ = 0;  // how many notes a "-" makes longer
  int octave_ = 4;
  int loudness_ = 92;
  std::set<std::string> complained_;
};

struct BuiltSection {
  int bars = 0;
  std::vector<std::vector<Ticked>> notes;  // by voice
};

// Neither a "-" nor an unknown chord adds an entry, so `chordAt` goes on finding the chord before
// it.
std::vector<ChordAt> readChords(const Bars& bars, const Place& place) {
  std::vector<ChordAt> result;
  for (const Step& step : bars.steps) {
    if (step.word == "-") continue;
    if (const auto chord = readChord(step.word))
      result.push_back({step.at, *chord});
    else
      place.complain("\"" + step.word + "\" is no chord");
  }
  return result;
}

BuiltSection build(const TrackSource& track, const TrackSource::Section& section) {
  BuiltSection result;
  std::map<std::string, Bars> bars;
  for (const auto& [voice, rows] : section.rows) {
    bars[voice] = readBars(rows, track.beats);
    result.bars = std::max(result.bars, bars[voice].count);
  }
  // A second loop, because the length of the longest voice is known only when all rows are read.
  // The row of chords counts as well.
  for (auto& [voice, own] : bars) fill(own, result.bars, track.beats, section.rows.at(voice).front().place);

  std::vector<ChordAt> chords;
  if (const auto own = bars.find("chords"); own != bars.end())
    chords = readChords(own->second, section.rows.at("chords").front().place);
  for (const auto& voice : track.voices) {
    const auto own = bars.find(voice.name);
    // Voices without rows get an empty list, so that the index here stays the index in
    // `track.voices`.
    result.notes.emplace_back();
    if (own != bars.end())
      result.notes.back() =
          Line(voice, chords, track.beats, section.rows.at(voice.name).front().place).read(own->second);
  }
  return result;
}

/// Moves every second step a little later.
double swung(const TrackSource& track, int tick) {
  // Works on pairs of steps whose outer borders stay in place. With `swingSteps` 8 a step is half
  // a beat; with `swing` 0.6 the second one begins 1.2 steps into the pair instead of 1. Ticks
  // within the first step are stretched by 1.2, those within the second squeezed to 0.8. A `swing`
  // of 0.5 changes nothing.
  if (!track.swingSteps) return tick;
  const int step = 4 * ticksPerBeat / track.swingSteps;
  const int pair = tick / (2 * step) * 2 * step, in = tick - pair;
  const double first = 2 * step * track.swing;
  return pair + (in < step ? in * first / step : first + (in - step) * (2 * step - first) / step);
}

// The echo is counted in quarters of a beat, 15 / tempo seconds each: 3 at tempo 120 is 0.375 s. A
// section's own tempo doesn't change it.
Score::Voice built(const TrackSource::Voice& voice, double tempo) {
  return {voice.name, voice.patch, float(voice.echoAfter * 15 / tempo), voice.echoVolume};
}

}  // namespace

std::shared_ptr<const Score> build(const TrackSource& track) {
  auto score = std::make_shared<Score>();
  // The level is in decibels: 0 gives 1, and -6 about 0.5.
  score->volume = std::pow(10.0f, track.level / 20);
  for (const auto& voice : track.voices) score->voices.push_back(built(voice, track.tempo));

  std::map<std::string, BuiltSection> sections;
  for (const auto& [name, section] : track.sections) sections[name] = build(track, section);

  for (size_t part = 0; part < track.order.size(); part++) {
    // `length` is still the start of this part here. If no part matches, `loop` stays 0 and the
    // whole track repeats.
    if (part == track.loopFrom) score->loop = score->length;
    const auto& [name, shift] = track.order[part];
    const BuiltSection& section = sections[name];
    const double own = track.sections.at(name).tempo;
    const double tick = 60 / (own ? own : track.tempo) / ticksPerBeat;
    for (size_t voice = 0; voice < section.notes.size(); voice++) {
      const bool drums = track.voices[voice].patch.drums;
      for (const Ticked& note : section.notes[voice]) {
        // Retuning goes by the written key, before any shift: 64 uses entry 4. Drum keys choose a
        // piece of the kit, so they aren't moved.
        const int key = drums ? note.key : note.key + track.retune[size_t(note.key % 12)] + shift + track.transpose;
        // Both ends are swung, so a note reaches exactly to the start of the next before `gate`
        // scales its length.
        const double at = swung(track, note.at), end = swung(track, note.at + note.length);
        score->notes.push_back(
            {score->length + at * tick, (end - at) * track.voices[voice].gate * tick, int(voice), key, note.velocity});
      }
    }
    score->length += section.bars * track.beats * ticksPerBeat * tick;
  }
  // The notes were added voice by voice, but the `Sequencer` walks and searches them by time.
  // Notes at the same time keep the order of their voices.
  std::stable_sort(score->notes.begin(), score->notes.end(), [](auto& a, auto& b) { return a.at < b.at; });
  return score;
}

}  // namespace engine::sound
