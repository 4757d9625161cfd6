/*
 * Turns rows of bar text into steps with positions in ticks. `readBars` cuts a row at "|", `words`
 * splits the bar, and `lay` shares out its ticks, calling itself for brackets. Rows follow one
 * another in time: `count` times the bar length is where the next bar begins. `fill` then repeats
 * the result up to the section's length.
 */
#include "engine/sound/BarParser.h"

namespace engine::sound {
namespace {

using Bar = std::vector<std::string>;

/// Splits at blanks; a group in brackets is one word.
Bar words(const std::string& bar) {
  Bar result;
  std::string word;
  int depth = 0;
  // The added blank flushes the last word.
  for (char c : bar + " ") {
    if (c == '(') depth++;
    if (c == ')') depth--;
    if (depth < 0) throw std::runtime_error("\")\" without \"(\"");
    if (depth > 0 || !std::isspace(static_cast<unsigned char>(c)))
      word += c;
    else if (!word.empty())
      result.push_back(std::exchange(word, {}));
  }
  if (depth) throw std::runtime_error("\"(\" without \")\"");
  return result;
}

/// "@80" takes no time.
bool isSilentMark(const std::string& word) { return word[0] == '@'; }

void lay(const Bar& all, int at, int length, std::vector<Step>& steps) {
  const int count = int(std::count_if(all.begin(), all.end(), std::not_fn(isSilentMark)));
  // Of 192 ticks four words get 48 each, and a last "(g4 a4)" becomes 24 at 144 and 24 at 168.
  // Five words throw, as do empty brackets.
  if (!count || length % count) throw std::runtime_error(fmt::format("{} steps don't share it evenly", count));
  for (const std::string& word : all) {
    const int step = isSilentMark(word) ? 0 : length / count;
    if (word[0] == '(')
      lay(words(word.substr(1, word.size() - 2)), at, step, steps);
    else
      steps.push_back({word, at, step});
    at += step;
  }
}

/// How often a bar that is only "%" or "x4" sounds the one before it again.
int repeats(const Bar& bar) {
  if (bar.size() != 1) return 0;
  if (bar[0] == "%") return 1;
  if (bar[0].size() < 2 || bar[0][0] != 'x' || !std::all_of(bar[0].begin() + 1, bar[0].end(), ::isdigit)) return 0;
  // "x4" gives 3, since the bar has already sounded once; 63 is the most.
  return std::min(std::atoi(bar[0].c_str() + 1), 64) - 1;
}

void repeat(Bars& bars, int from, int length) {
  // The end is fixed first because the loop appends to the list it walks.
  const size_t end = bars.steps.size();
  for (size_t i = 0; i < end; i++) {
    Step step = bars.steps[i];
    if (step.at < from) continue;
    step.at += length;
    bars.steps.push_back(step);
  }
}

}  // namespace

Bars readBars(const std::vector<TrackSource::Row>& rows, int beats) {
  const int length = beats * ticksPerBeat;
  Bars bars;
  for (const auto& row : rows) {
    std::istringstream in(row.bars);
    int number = 0;
    for (std::string text; std::getline(in, text, '|');) {
      if (text.find_first_not_of(" \t\r") == text.npos) continue;
      number++;
      try {
        const Bar bar = words(text);
        if (const int times = repeats(bar); times && bars.count) {
          // `count` rises after each copy, so the next round copies the bar just made.
          for (int i = 0; i < times; i++) repeat(bars, (bars.count - 1) * length, length), bars.count++;
          continue;
        }
        // Laid out apart, so that a bar failing halfway adds none of its steps; `count` still
        // rises and later bars keep their place.
        std::vector<Step> steps;
        lay(bar, bars.count * length, length, steps);
        bars.steps.insert(bars.steps.end(), steps.begin(), steps.end());
      } catch (const std::runtime_error& error) {
        row.place.complain(fmt::format("bar {}: {}", number, error.what()));
      }
      bars.count++;
    }
  }
  return bars;
}

void fill(Bars& bars, int count, int beats, const Place& place) {
  if (!bars.count || bars.count >= count) return;
  if (count % bars.count) place.complain(fmt::format("{} bars where the section has {}", bars.count, count));
  const int length = bars.count * beats * ticksPerBeat;
  const size_t steps = bars.steps.size();
  // With three bars for a section of eight, 8 / 3 is 2: one copy is made, and the last two bars
  // stay silent.
  for (int times = 1; times < count / bars.count; times++)
    for (size_t i = 0; i < steps; i++) {
      Step step = bars.steps[i];
      step.at += times * length;
      bars.steps.push_back(step);
    }
  bars.count = count;
}

}  // namespace engine::sound
