/*
 * Reads the text of a track into a `TrackSource`. `read` gives each line to a `Reader`, which
 * opens a section, stores bars or changes a setting; bars stay text here, kept with their place.
 * Lines act at once and in order, so voices and sections have to stand above the lines that use
 * them. `from` reads another track into the same object, and the lines after it change what that
 * one left.
 */
#include "engine/sound/TrackSource.h"

#include "engine/sound/Score.h"

namespace engine::sound {
namespace {

// Changes only what the words name, so a second line for a voice, or one after `from`, can adjust
// a single setting. A word that is no setting is tried as an instrument, and only then is it an
// error.
void setUp(TrackSource::Voice& voice, Words& words) {
  while (words.more()) {
    const std::string word = words.take();
    if (word == "vol")
      voice.patch.volume = words.share();
    else if (word == "pan")
      voice.patch.pan = words.share(-1);
    else if (word == "room")
      voice.patch.room = words.share();
    else if (word == "vibrato")
      voice.patch.vibrato = words.share();
    else if (word == "gate")
      voice.gate = words.share();
    else if (word == "low")
      voice.low = toNote(words.take());
    else if (word == "close")
      voice.close = true;
    else if (word == "echo") {
      voice.echoAfter = float(words.number(0, 32));
      voice.echoVolume = words.share();
    } else if (!setInstrument(voice.patch, word)) {
      throw BadText("no instrument or setting is called \"" + word + "\"");
    }
  }
}

}  // namespace

/// Reads one file into the track.
struct TrackSource::Reader {
  TrackSource& track;
  int depth;
  // Null until the first header of this file. It points into a map, whose elements stay where they
  // are when others are added, also by `from`.
  Section* section = nullptr;
  std::set<std::string> begun = {};  // voices of the section that this file has written anew

  void line(const Place& place, const std::string& text) {
    Words words(text);
    const std::string first = words.take();
    if (first[0] == '[') return open(text);
    if (const size_t bar = text.find('|'); bar != text.npos) return row(place, first, text.substr(bar + 1));
    setting(first, words);
    words.end();
  }

  // [name] or [name like other]
  void open(const std::string& text) {
    const size_t begin = text.find('['), end = text.find(']');
    if (end == text.npos) throw BadText("a section begins with [name] or [name like other]");
    Words words(text.substr(begin + 1, end - begin - 1));
    const std::string name = words.take();
    if (words.more()) {
      if (words.take() != "like") throw BadText("a section begins with [name] or [name like other]");
      const auto other = track.sections.find(words.take());
      if (other == track.sections.end()) throw BadText("there is no such section yet");
      // A copy: later changes to the other section don't reach this one.
      track.sections[name] = Section(other->second);
    }
    // Without `like`, a known name opens that section again with the rows and the tempo it has.
    section = &track.sections[name];
    begun.clear();
  }

  void row(const Place& place, const std::string& voice, const std::string& bars) {
    if (!section) throw BadText("bars stand in a section");
    if (voice != "chords" && !track.find(voice)) throw BadText("there is no voice " + voice);
    auto& rows = section->rows[voice];
    // The first row of a voice under a header throws away what was copied or read before, and
    // further rows add to it. After `[B like A]`, two rows for one voice replace that voice's bars
    // from A, while the other voices keep theirs.
    if (begun.insert(voice).second) rows.clear();
    rows.push_back({place, bars});
  }

  // `tempo` and `rest` act on the open section if there is one. The other words change the whole
  // track, even below a header.
  void setting(const std::string& word, Words& words) {
    if (word == "tempo")
      (section ? section->tempo : track.tempo) = words.number(20, 400);
    else if (word == "beats")
      track.beats = int(words.number(1, 12));
    else if (word == "level")
      track.level = float(words.number(-60, 24));
    else if (word == "transpose")
      track.transpose = int(words.number(-24, 24));
    else if (word == "retune")
      retune(words);
    else if (word == "swing") {
      track.swingSteps = words.take() == "16" ? 16 : 8;
      track.swing = words.share(0.5f);
    } else if (word == "voice")
      voice(words);
    else if (word == "rest")
      rest(words);
    else if (word == "play")
      play(words);
    else if (word == "from")
      from(words.take());
    else
      throw BadText("\"" + word + "\" is unknown");
  }

  // retune e eb b bb: every e becomes an e flat, every b a b flat
  void retune(Words& words) {
    while (words.more()) {
      const int tone = toNote(words.take()) % 12;
      // Takes the shorter way round the octave, from -6 to 5 semitones. From e to e flat it is (3
      // - 4 + 18) % 12 - 6 = -1, and from b to c it is (0 - 11 + 18) % 12 - 6 = 1.
      track.retune[size_t(tone)] = (toNote(words.take()) % 12 - tone + 18) % 12 - 6;
    }
  }

  void voice(Words& words) {
    const std::string name = words.take();
    if (!track.find(name)) track.voices.emplace_back().name = name;
    // Looked up again, because adding a voice may move all of them in memory. A pointer from
    // `find` holds only until the next voice is added.
    setUp(*track.find(name), words);
  }

  // rest lead drums: silent in this section, or in the whole track
  void rest(Words& words) {
    while (words.more()) {
      const std::string name = words.take();
      if (!track.find(name)) throw BadText("there is no voice " + name);
      // For the whole track, this reaches just the sections read so far, such as those that came
      // with `from`.
      if (section)
        section->rows.erase(name);
      else
        for (auto& [_, each] : track.sections) each.rows.erase(name);
    }
  }

  // play intro : A A B+2
  void play(Words& words) {
    // A new `play` line replaces the order of an earlier one, also one from another track.
    track.order.clear();
    track.loopFrom = 0;
    while (words.more()) {
      std::string name = words.take();
      if (name == ":") {
        // The loop begins with the next part. `intro : A A B+2` gives four parts and a `loopFrom`
        // of 1; without a colon everything repeats.
        track.loopFrom = track.order.size();
        continue;
      }
      Part part;
      if (const size_t sign = name.find_first_of("+-"); sign != name.npos) {
        // A plus is left out and a minus stays in the number: `B+2` gives 2 and `B-3` gives -3.
        // The name is then cut to `B`.
        part.shift = int(toNumber(name.substr(name[sign] == '+' ? sign + 1 : sign), -24, 24));
        name.resize(sign);
      }
      if (!track.sections.count(name)) throw BadText("there is no section " + name);
      part.section = name;
      track.order.push_back(part);
    }
  }

  void from(const std::string& name) {
    const auto text = trackText(name);
    if (!text) throw BadText("there is no track " + name);
    // A circle would never end by itself. The first file has depth 0, so six files can build on
    // each other before this stops them.
    if (depth > 4) throw BadText("tracks are made from each other in a circle");
    track.read(name + ".txt", *text, depth + 1);
  }
};

TrackSource::Voice* TrackSource::find(const std::string& name) {
  for (Voice& voice : voices)
    if (voice.name == name) return &voice;
  return nullptr;
}

void TrackSource::read(const std::string& file, const std::string& text, int depth) {
  Reader reader{*this, depth};
  eachLine(file, text, [&](const Place& place, const std::string& line) { reader.line(place, line); });
}

}  // namespace engine::sound
