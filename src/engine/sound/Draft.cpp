/*
 * Builds a draft from track text, line by line. `Reader::line` sends a line to `open`, `row` or
 * `setting`, and these write straight into the shared draft. `from` reads another track into the
 * same draft with a reader of its own, so lines after it change or replace what that track set.
 * Order therefore matters: voices must exist before their rows, and sections before `like` or
 * `play` names them.
 */
#include "engine/sound/Draft.h"

#include "engine/sound/Score.h"

namespace engine::sound {
namespace {

// Changes just what the words name, so a second `voice` line adds to the first. Words before one
// that throws have already taken effect.
void setUp(Draft::Voice& voice, Words& words) {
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

/// Reads one file into the draft.
struct Draft::Reader {
  Draft& draft;
  // One more than in the file whose `from` led here.
  int depth;
  // Null until the first heading. It points into `draft.sections`, so entries there must stay put
  // while others are added, also by a nested `from`.
  Section* section = nullptr;
  std::set<std::string> begun = {};  // voices of the section that this file has written anew

  void line(const Place& place, const std::string& text) {
    Words words(text);
    const std::string first = words.take();
    if (first[0] == '[') return open(text);
    // A "|" makes the line a row whatever its first word is, so this comes before the settings.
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
      const auto other = draft.sections.find(words.take());
      if (other == draft.sections.end()) throw BadText("there is no such section yet");
      // A copy: later changes to either section leave the other alone.
      draft.sections[name] = Section(other->second);
    }
    section = &draft.sections[name];
    // Opening a section again also lets its rows be replaced again.
    begun.clear();
  }

  void row(const Place& place, const std::string& voice, const std::string& bars) {
    if (!section) throw BadText("bars stand in a section");
    if (voice != "chords" && !draft.find(voice)) throw BadText("there is no voice " + voice);
    auto& rows = section->rows[voice];
    // The first row of a voice under this heading throws out those copied by `like` or read
    // through `from`; further rows are appended.
    if (begun.insert(voice).second) rows.clear();
    rows.push_back({place, bars});
  }

  void setting(const std::string& word, Words& words) {
    // Tempo belongs to the open section, if there is one. The plain settings below it go to the
    // whole draft even inside a section.
    if (word == "tempo")
      (section ? section->tempo : draft.tempo) = words.number(20, 400);
    else if (word == "beats")
      draft.beats = int(words.number(1, 12));
    else if (word == "level")
      draft.level = float(words.number(-60, 24));
    else if (word == "transpose")
      draft.transpose = int(words.number(-24, 24));
    else if (word == "retune")
      retune(words);
    else if (word == "swing") {
      draft.swingSteps = words.take() == "16" ? 16 : 8;
      draft.swing = words.share(0.5f);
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
      // Takes the shorter way, from -6 to 5: e to eb is (3 - 4 + 18) % 12 - 6 = -1, and b to c is
      // (0 - 11 + 18) % 12 - 6 = 1.
      draft.retune[size_t(tone)] = (toNote(words.take()) % 12 - tone + 18) % 12 - 6;
    }
  }

  void voice(Words& words) {
    const std::string name = words.take();
    if (!draft.find(name)) draft.voices.emplace_back().name = name;
    setUp(*draft.find(name), words);
  }

  // rest lead drums: silent in this section, or in the whole track
  void rest(Words& words) {
    // Outside a section this reaches the sections read so far; one opened later can still have
    // rows for the voice.
    while (words.more()) {
      const std::string name = words.take();
      if (!draft.find(name)) throw BadText("there is no voice " + name);
      if (section)
        section->rows.erase(name);
      else
        for (auto& [_, each] : draft.sections) each.rows.erase(name);
    }
  }

  // play intro : A A B+2
  void play(Words& words) {
    // A later `play` replaces the whole order, including one that came through `from`.
    draft.order.clear();
    draft.loopFrom = 0;
    while (words.more()) {
      std::string name = words.take();
      if (name == ":") {
        // The number of parts before the colon: 1 for "intro : A A B+2".
        draft.loopFrom = draft.order.size();
        continue;
      }
      Part part;
      if (const size_t sign = name.find_first_of("+-"); sign != name.npos) {
        // A plus is skipped but a minus stays in the number, so "B+2" shifts by 2 and "B-2" by -2.
        part.shift = int(toNumber(name.substr(name[sign] == '+' ? sign + 1 : sign), -24, 24));
        name.resize(sign);
      }
      if (!draft.sections.count(name)) throw BadText("there is no section " + name);
      part.section = name;
      draft.order.push_back(part);
    }
  }

  void from(const std::string& name) {
    const auto text = trackText(name);
    if (!text) throw BadText("there is no track " + name);
    // Circles are found by depth alone, so a long chain without one is refused too.
    if (depth > 4) throw BadText("tracks are made from each other in a circle");
    draft.read(name + ".txt", *text, depth + 1);
  }
};

// Gives null for an unknown name, which callers use to test whether a voice exists.
Draft::Voice* Draft::find(const std::string& name) {
  for (Voice& voice : voices)
    if (voice.name == name) return &voice;
  return nullptr;
}

void Draft::read(const std::string& file, const std::string& text, int depth) {
  // Each file starts with no open section, even when `from` stands inside one.
  Reader reader{*this, depth};
  eachLine(file, text, [&](const Place& place, const std::string& line) { reader.line(place, line); });
}

}  // namespace engine::sound
