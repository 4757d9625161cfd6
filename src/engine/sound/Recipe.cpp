/*
 * Parses the text notation of sound effects into `Recipe` values and looks them up by name.
 * `readRecipes` feeds the lines to a `Reader`, which keeps a pointer to the effect begun last and
 * adds layers or settings to it. The first lookup reads the files of the "sound" resources into
 * one map, which later lookups share. An effect can copy only from those already in the map, so
 * the order of lines and files matters.
 */
#include "engine/sound/Recipe.h"

#include "engine/Resources.h"
#include "engine/sound/Chord.h"
#include "engine/sound/LineReader.h"

namespace engine::sound {
namespace {

constexpr std::pair<std::string_view, Wave> waves[] = {{"sine", Wave::Sine},     {"triangle", Wave::Triangle},
                                                       {"square", Wave::Square}, {"saw", Wave::Saw},
                                                       {"noise", Wave::Noise},   {"tune", Wave::Tune}};

/// A frequency, or the name of a note.
float pitch(const std::string& text) {
  int octave = 4;
  // Key 69 is the A of 440 Hz and 12 keys are an octave, so key 57 gives 440 * 2^-1 = 220 Hz.
  if (const auto key = readNote(text, octave)) return 440 * std::exp2(float(*key - 69) / 12);
  return float(toNumber(text, 0.1, 22000));
}

// "880>220" gives {880, 220}. Without an arrow both ends are equal, and `Glide::at` then returns
// `from` unchanged.
Glide glide(const std::string& text, float (*read)(const std::string&)) {
  const size_t arrow = text.find('>');
  const float from = read(text.substr(0, arrow));
  return {from, arrow == text.npos ? from : read(text.substr(arrow + 1))};
}

// Percent to a factor: "50" gives 0.5. The lower limit lies above 0 because `Glide::at` divides by
// `from`.
float share(const std::string& text) { return float(toNumber(text, 0.1, 100)) / 100; }
float plain(const std::string& text) { return float(toNumber(text, 0.001, 100)); }

// Tells where the notes of a tune end and its settings begin. Of notes joined by "+" only the
// first is tested.
bool isNote(const std::string& word) {
  int octave = 4;
  return word == "-" || word == "." || readNote(word.substr(0, word.find('+')), octave);
}

class Reader {
public:
  explicit Reader(std::map<std::string, Recipe>& into) : into_(into) {}

  void line(const std::string& text) {
    Words words(text);
    const std::string word = words.take();
    if (word == "effect") {
      const std::string name = resources::plain(words.take());
      // A name that is used again starts over from an empty recipe. The pointer stays valid while
      // further effects are added, since a std::map doesn't move its elements.
      recipe_ = &(into_[name] = Recipe());
    } else if (!recipe_) {
      throw BadText("an effect begins with \"effect NAME\"");
    } else if (const auto* wave =
                   std::find_if(std::begin(waves), std::end(waves), [&](auto& w) { return w.first == word; });
               wave != std::end(waves)) {
      // `layer` uses up the line's words itself, hence the return. If it throws, nothing is added
      // to the effect.
      recipe_->layers.push_back(layer(wave->second, words));
      return;
    } else {
      whole(word, words);
    }
    while (words.more()) whole(words.take(), words);
  }

private:
  // Settings of the whole effect. They can follow the name on the "effect" line or begin a line of
  // their own.
  void whole(const std::string& word, Words& words) {
    if (word == "vol")
      recipe_->volume = words.share();
    else if (word == "loop")
      recipe_->loops = true;
    else if (word == "room")
      recipe_->room = words.share();
    else if (word == "drive")
      recipe_->drive = float(words.number(0, 50));
    else if (word == "pitch")
      recipe_->semitones = float(words.number(-48, 48));
    else if (word == "speed")
      recipe_->speed = float(words.number(0.1, 10));
    else if (word == "echo") {
      recipe_->echoAfter = float(words.number(0.01, 2));
      recipe_->echoVolume = words.share();
    } else if (word == "like") {
      // Replaces the whole recipe, with what was set before it: "effect b vol 50 like a" ends with
      // the volume of a, "effect b like a vol 50" with its own.
      const auto other = into_.find(resources::plain(words.take()));
      if (other == into_.end()) throw BadText("there is no such effect yet");
      *recipe_ = Recipe(other->second);
    } else {
      throw BadText("\"" + word + "\" is unknown");
    }
  }

  // The words a wave needs come first, an instrument and notes for a tune or one word of pitches
  // for the others. What remains is read as settings.
  static Layer layer(Wave wave, Words& words) {
    Layer layer;
    layer.wave = wave;
    if (wave == Wave::Tune) {
      if (!setInstrument(layer.patch, words.take())) throw BadText("there is no such instrument");
      // Defaults for tunes, set before the settings are read so that "every" and "for" can still
      // replace them.
      layer.every = 0.1f;
      layer.length = 0.8f;
      while (words.more() && isNote(words.next())) layer.notes.push_back(words.take());
    } else {
      // One word holds all pitches: "440>220,880" gives a glide and then a steady pitch.
      std::istringstream in(words.take());
      for (std::string one; std::getline(in, one, ',');) layer.pitches.push_back(glide(one, pitch));
      if (layer.pitches.empty()) throw BadText("a pitch is missing");
    }
    while (words.more()) set(layer, words.take(), words);
    return layer;
  }

  // Takes as many words as the setting needs. Where two values are read in one statement, the
  // comma operator keeps them in the written order. "every 0" becomes 0.005, so the first pitch
  // lasts throughout only if "every" is left out.
  static void set(Layer& layer, const std::string& word, Words& words) {
    const auto seconds = [&] { return float(words.number(0, 20)); };
    if (word == "at")
      layer.at = seconds();
    else if (word == "for")
      layer.length = std::max(0.005f, seconds());
    else if (word == "every")
      layer.every = std::max(0.005f, seconds());
    else if (word == "attack")
      layer.attack = seconds();
    else if (word == "fade")
      layer.fade = float(words.number(0, 20));
    else if (word == "vol")
      layer.volume = words.share();
    else if (word == "duty")
      layer.duty = glide(words.take(), share);
    else if (word == "low")
      layer.low = glide(words.take(), pitch);
    else if (word == "high")
      layer.high = glide(words.take(), pitch);
    else if (word == "band")
      layer.band = glide(words.take(), pitch);
    else if (word == "vibrato")
      layer.vibratoRate = plain(words.take()), layer.vibratoDepth = plain(words.take());
    else if (word == "tremolo")
      layer.tremoloRate = plain(words.take()), layer.tremoloDepth = words.share();
    else if (word == "fm")
      layer.modulatorRatio = plain(words.take()), layer.modulatorDepth = glide(words.take(), plain);
    else if (word == "times" || word == "scatter") {
      // Both words take the same three values. "times 4 0.1 2" plays four sounds 0.1 s apart, each
      // 2 semitones higher; "scatter 4 0.1 2" spreads them over 0.1 s.
      layer.scattered = word == "scatter";
      layer.count = int(words.number(1, 200));
      layer.gap = seconds();
      layer.step = float(words.number(-48, 48));
    } else if (word == "softer") {
      // Stored as the factor that remains: a share of 0.2 gives 0.8, so the third sound has 0.64
      // of the first one's volume.
      layer.softer = 1 - words.share();
    } else {
      throw BadText("\"" + word + "\" is unknown");
    }
  }

  std::map<std::string, Recipe>& into_;
  // Null until the first "effect" line. Each text gets its own `Reader`, so a file can't go on
  // with the last effect of another.
  Recipe* recipe_ = nullptr;
};

const std::map<std::string, Recipe>& recipes() {
  // Runs once, at the first call; later changes to the files aren't noticed. Where two files use
  // the same name, the one read later wins.
  static const auto all = [] {
    std::map<std::string, Recipe> found;
    for (const std::string& name : resources::names("sound")) {
      const auto file = resources::file("sound", name);
      readRecipes(file->filename().string(), resources::read(*file), found);
    }
    return found;
  }();
  return all;
}

}  // namespace

void readRecipes(const std::string& name, const std::string& text, std::map<std::string, Recipe>& into) {
  Reader reader(into);
  eachLine(name, text, [&](const Place&, const std::string& line) { reader.line(line); });
}

// The pointer leads into the map that `recipes` keeps and doesn't change any more, so callers may
// hold on to it.
const Recipe* recipe(const std::string& name) {
  const auto found = recipes().find(resources::plain(name));
  return found == recipes().end() ? nullptr : &found->second;
}

std::vector<std::string> recipeNames() {
  std::vector<std::string> names;
  for (const auto& [name, recipe] : recipes()) names.push_back(name);
  return names;
}

}  // namespace engine::sound
