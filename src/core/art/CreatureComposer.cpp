/*
 * Builds a text-art creature out of parts, with every choice seeded by its name. Reader turns the
 * parts file into a Library once. composeCreature() then gathers the hints that match the name,
 * settles on a plan and takes one part for each of its steps. Pen turns the strokes of these parts
 * into placed runs of text, measured from a middle axis at x = 0. Parts share the Pen's frame, so
 * the order of steps in a plan matters: a part is fitted to the measures set before it.
 */
#include "core/art/CreatureComposer.h"

#include "core/art/NameSeededRandom.h"
#include "engine/Log.h"
#include "engine/Resources.h"

namespace art {
namespace {

/// The measures that the parts drawn so far have set, by letter; creature-parts.txt tells what the letters mean.
struct Frame {
  // The top of the current part; all runs are placed relative to it.
  float y = 0;
  std::map<char, float> measures;
};

/// "12", "w" or "w+12".
struct Length {
  char measure = 0;
  float add = 0;

  explicit Length(const std::string& text) {
    size_t from = 0;
    // "w+12" gives the measure w and 12, as std::stof accepts the plus sign. Text that is no
    // number throws, which library() reports with its line.
    if (!text.empty() && std::isalpha(uint8_t(text[0]))) measure = text[from++];
    if (from < text.size()) add = std::stof(text.substr(from));
  }
  float in(const Frame& frame) const {
    const auto found = frame.measures.find(measure);
    // A measure that no part has set counts as 0. With w at 30, "w+12" is 42.
    return add + (found == frame.measures.end() ? 0 : found->second);
  }
};

struct Stroke {
  std::string kind;
  std::vector<Length> lengths;
  std::string text;
  bool over = false;
};

struct Part {
  std::string name;
  std::map<char, float> measures;
  std::vector<Stroke> strokes;
};

struct Plan {
  struct Step {
    std::string kind;
    size_t chance = 100;
  };
  std::string name;
  // The plan's share in the draw. One of weight 0 can still be named by a hint.
  size_t weight = 0;
  std::vector<Step> steps;
};

struct Hint {
  // One of these within the name is enough for the hint to apply.
  std::vector<std::string> words;
  std::vector<std::pair<std::string, std::string>> picks;  // kind, part
};

struct Library {
  std::map<std::string, std::vector<Part>, std::less<>> parts;  // by kind
  std::vector<Plan> plans;
  std::vector<Hint> hints;
};

std::vector<std::string> wordsOf(const std::string& line) {
  std::istringstream in(line);
  return {std::istream_iterator<std::string>(in), {}};
}

/// "pair e f ●" and the like. The last word is text.
Stroke strokeOf(std::vector<std::string> words) {
  static const std::map<std::string, size_t> lengths{{"art", 2}, {"mid", 1},   {"pair", 2},
                                                     {"one", 2}, {"crest", 1}, {"board", 1}};
  Stroke stroke;
  // "mid! 4 ●" becomes a stroke of kind "mid" with over set, the length 4 and the text "●". A kind
  // that isn't in the table throws.
  stroke.over = words.at(0).ends_with('!');
  stroke.kind = words[0].substr(0, words[0].size() - stroke.over);
  const size_t count = std::min(lengths.at(stroke.kind), words.size() - 1);
  for (size_t i = 1; i <= count; ++i) stroke.lengths.emplace_back(words[i]);
  if (count + 1 < words.size()) stroke.text = words[count + 1];
  return stroke;
}

class Reader {
public:
  Library library;

  void read(const std::string& line) {
    // This comes before comments are cut off and words are split, so that a drawing may contain
    // "#" and keep its spaces.
    if (line.starts_with("  :")) return row(line.substr(3));
    std::vector<std::string> words = wordsOf(line.substr(0, line.find('#')));
    if (words.empty()) return;
    const std::string first = words[0];
    // Keywords are tested before the indent, so they work indented as well, and no kind of part
    // can bear their names. Any other indented line is a stroke of the part begun last.
    if (first == "plan")
      plan(words);
    else if (first == "when")
      hint(words);
    else if (first == "each")
      each(words);
    else if (first == "size")
      size(words);
    else if (line[0] == ' ')
      part().strokes.push_back(strokeOf(words));
    else
      library.parts[kind = first].push_back({words.at(1), {}, {}});
  }

private:
  Part& part() { return library.parts.at(kind).back(); }

  /// A line of the text art that an "art" stroke shows.
  void row(const std::string& text) {
    // Rows join the stroke read last, so they must stand directly below their "art" line.
    std::string& art = part().strokes.back().text;
    if (!art.empty()) art += '\n';
    art += text;
  }

  void plan(const std::vector<std::string>& words) {
    // "plan a 3 head lump%40" has weight 3, takes a head always and a lump in 40 of 100 cases.
    Plan plan{words.at(1), size_t(std::stoi(words.at(2))), {}};
    for (size_t i = 3; i < words.size(); ++i) {
      const size_t percent = words[i].find('%');
      plan.steps.push_back({words[i].substr(0, percent),
                            percent == std::string::npos ? 100 : size_t(std::stoi(words[i].substr(percent + 1)))});
    }
    library.plans.push_back(plan);
  }

  void hint(const std::vector<std::string>& words) {
    Hint hint;
    for (size_t i = 1; i < words.size(); ++i) {
      const size_t is = words[i].find('=');
      if (is == std::string::npos)
        hint.words.push_back(words[i]);
      else
        hint.picks.emplace_back(words[i].substr(0, is), words[i].substr(is + 1));
    }
    library.hints.push_back(hint);
  }

  /// "each eyes pair e f : ● ○" makes a part of every text.
  void each(const std::vector<std::string>& words) {
    const auto colon = std::find(words.begin(), words.end(), ":");
    for (auto text = colon + 1; text < words.end(); ++text) {
      // Drops "each" and the kind, which leaves "pair e f" to be completed by each text. The text
      // also serves as the part's name, so a hint can ask for it with "eyes=●".
      std::vector<std::string> stroke(words.begin() + 2, colon);
      stroke.push_back(*text);
      library.parts[words.at(1)].push_back({*text, {}, {strokeOf(stroke)}});
    }
  }

  void size(const std::vector<std::string>& words) {
    // "size w30 h40" sets two measures of the part begun last: one letter each, with the number
    // right behind it.
    for (size_t i = 1; i < words.size(); ++i) part().measures[words[i].at(0)] = std::stof(words[i].substr(1));
  }

  std::string kind;
};

const Library& library() {
  static const Library read = [] {
    Reader reader;
    const auto file = engine::resources::file("art", "creature-parts");
    std::istringstream text(file ? engine::resources::read(*file) : "");
    int number = 0;
    for (std::string line; std::getline(text, line);) {
      ++number;
      // A line that can't be read costs only itself; reading goes on with the next.
      try {
        reader.read(line);
      } catch (const std::exception&) {
        engine::log::error("creature-parts.txt:{}: can't read \"{}\"", number, line);
      }
    }
    return reader.library;
  }();
  return read;
}

/// Draws with letters, the right side as the mirror image of the left.
class Pen {
public:
  std::vector<Run> runs;

  // The parameter has been moved from by the time whim is set up, so the member is used. That
  // needs name to be declared before whim.
  explicit Pen(std::string name) : name(std::move(name)), whim(this->name) {}

  void draw(const Part& part) {
    if (!part.measures.empty()) {
      // The new part starts where the last measured one ended, so the old h must be added before
      // the loop replaces it. Parts without measures, such as eyes, are drawn onto the frame as it
      // stands, and measures that a part doesn't set keep their values.
      frame.y += frame.measures['h'];
      for (const auto& [letter, length] : part.measures) frame.measures[letter] = length + ownTouch(letter);
    }
    for (const Stroke& stroke : part.strokes) draw(stroke);
  }

private:
  /// Everybody's eyes and mouth sit a little differently.
  float ownTouch(char letter) {
    // The shift is at most 3 either way for e, 2 for f and m, and 0 for other letters.
    const size_t reach = letter == 'e' ? 3 : letter == 'f' || letter == 'm' ? 2 : 0;
    return float(whim.below(2 * reach + 1)) - float(reach);
  }

  void draw(const Stroke& stroke) {
    over = stroke.over;
    // Lengths are worked out only now, so one stroke fits whatever head or body came before.
    const auto length = [&](size_t i) { return stroke.lengths.at(i).in(frame); };
    const std::string& text = stroke.text;
    const float width = textWidth(text);
    if (stroke.kind == "mid")
      put(-width / 2, length(0), text);
    else if (stroke.kind == "pair")
      both(length(0) + width / 2, length(1), text);
    else if (stroke.kind == "one")
      put(length(0), length(1), text);
    else if (stroke.kind == "crest")
      put(-textWidth(crest()) / 2, length(0), crest());
    else if (stroke.kind == "art")
      art(length(0), length(1), text);
    else if (stroke.kind == "board")
      board(length(0));
  }

  void art(float x, float y, const std::string& text) {
    for (const Run& run : runsOf(text)) put(x + run.x, y + run.y, run.text);
  }

  /// The first kanji of the name, else its first letter.
  std::string crest() const {
    std::vector<std::string> letters = lettersOf(name);
    const auto kanji = std::find_if(letters.begin(), letters.end(), [](const std::string& letter) {
      // UTF-8 sorts like the code points it encodes, so comparing strings is enough for this
      // range, whose characters all take three bytes.
      return letter.size() == 3 && letter >= "\u4e00" && letter <= "\u9fff";
    });
    return kanji != letters.end() ? *kanji : letters.empty() ? "?" : letters.front();
  }

  /// A board with the name in lines of about equal length, held by two hands.
  void board(float y) {
    const std::vector<std::string> letters = lettersOf(name);
    // Up to seven letters fit a line, and both divisions round up: 15 letters make 3 lines of 5,
    // and 8 make 2 of 4. An empty name still gets one blank line.
    const size_t lines = std::max<size_t>((letters.size() + 6) / 7, 1), each = (letters.size() + lines - 1) / lines;
    std::vector<std::string> texts(lines);
    for (size_t i = 0; i < letters.size(); ++i) texts[i / each] += letters[i];
    float half = 40;
    for (const std::string& text : texts) half = std::max(half, textWidth(text) / 2 + 8);
    const float height = 18 * float(lines) + 6;
    line(half, y - 16, "＿");
    line(half, y + height - 16, "＿");
    // The last bar is pulled up to end with the board: at a height of 42 they start at 0, 16 and
    // 26.
    for (float row = 0; row < height; row += 16) both(half + 1, y + std::min(row, height - 16), "|");
    for (size_t i = 0; i < lines; ++i) put(-textWidth(texts[i]) / 2, y + 4 + 18 * float(i), texts[i]);
    both(half + 8, y + height / 2 - 8, "⊂");
    both(24, y + height, "∪");
  }

  void put(float x, float y, const std::string& text, bool mirrored = false) {
    runs.push_back({x, frame.y + y, text, mirrored, over});
  }

  void both(float out, float y, const std::string& text) {
    // Here out is the distance from the axis to the outer edge, so the right-hand text starts its
    // own width further in.
    put(-out, y, text);
    put(out - textWidth(text), y, text, true);
  }

  void line(float half, float y, const std::string& text) {
    const float width = textWidth(text);
    // The 0.05 keeps a rounding error from adding a copy where the texts fit exactly. Otherwise
    // the copies overlap evenly to end flush: for a half of 44 and a width of 16, six copies stand
    // 14.4 apart.
    const int count = std::max(1, int(std::ceil(2 * half / width - 0.05f)));
    const float step = count > 1 ? (2 * half - width) / float(count - 1) : 0;
    for (int i = 0; i < count; ++i) put(count > 1 ? -half + float(i) * step : -width / 2, y, text);
  }

  std::string name;
  NameSeededRandom whim;
  Frame frame;
  bool over = false;
};

using Picks = std::map<std::string, std::string>;

Picks picksFor(const std::string& name) {
  Picks picks;
  for (const Hint& hint : library().hints)
    if (std::any_of(hint.words.begin(), hint.words.end(),
                    [&](const std::string& word) { return name.find(word) != name.npos; }))
      for (const auto& [kind, part] : hint.picks) picks.try_emplace(kind, part);
  // Since try_emplace keeps what is there, the hint that stands first in the file wins for its
  // kind.
  return picks;
}

const Plan& planFor(const Picks& picks, NameSeededRandom& random) {
  const std::vector<Plan>& plans = library().plans;
  if (const auto wanted = picks.find("plan"); wanted != picks.end())
    for (const Plan& plan : plans)
      if (plan.name == wanted->second) return plan;
  size_t sum = 0;
  for (const Plan& plan : plans) sum += plan.weight;
  // With weights 3 and 1, lots 0 to 2 take the first plan and 3 the second. A wanted plan that
  // doesn't exist ends up here as well.
  size_t lot = random.below(sum);
  for (const Plan& plan : plans) {
    if (lot < plan.weight) return plan;
    lot -= plan.weight;
  }
  return plans.back();
}

}  // namespace

std::vector<Run> composeCreature(const std::string& name) {
  // "ミナセ_2" is another form of "ミナセ": it keeps the body and varies the rest.
  static const std::set<std::string> build{"head", "eyes", "lump",    "beast", "soft",
                                           "bird", "fish", "machine", "wagon", "thing"};
  // Without a "_" the whole name is used, so "ミナセ" and "ミナセ_2" both seed self with "ミナセ_", while
  // form differs.
  NameSeededRandom self(name.substr(0, name.find('_')) + '_'), form(name);
  const Picks picks = picksFor(name);
  Pen pen(name);
  for (const auto& [kind, chance] : planFor(picks, self).steps) {
    NameSeededRandom& random = build.contains(kind) ? self : form;
    const std::vector<Part>& parts = library().parts.at(kind);
    // Part and chance are drawn even where a hint decides, so that a hint for one kind doesn't
    // shift the random choices of the kinds after it.
    const Part* part = &random.of(parts);
    const bool drawn = random.percent(chance);
    // A part asked for by a hint ignores the chance. If no part has that name, the kind is left
    // out.
    if (const auto wanted = picks.find(kind); wanted != picks.end()) {
      const auto named = [&](const Part& other) { return other.name == wanted->second; };
      const auto found = std::find_if(parts.begin(), parts.end(), named);
      if (found != parts.end()) pen.draw(*found);
    } else if (drawn) {
      pen.draw(*part);
    }
  }
  return pen.runs;
}

}  // namespace art
