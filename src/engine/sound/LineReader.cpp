/*
 * Splits notation text into lines and words and checks them. `eachLine` hands each line to its
 * callback, which can take it apart with `Words`; a `BadText` thrown on the way is logged with its
 * place, and reading goes on with the next line.
 */
#include "engine/sound/LineReader.h"

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/sound/Chord.h"

namespace engine::sound {

void Place::complain(const std::string& what) const { log::warning("{}:{}: {}", file, line, what); }

Words::Words(const std::string& line) {
  std::istringstream in(line);
  words_.assign(std::istream_iterator<std::string>(in), {});
}

// The reference stays valid after `take`, which only moves the index.
const std::string& Words::next() const {
  if (!more()) throw BadText("something is missing at the end of the line");
  return words_[next_];
}

const std::string& Words::take() {
  const std::string& word = next();
  next_++;
  return word;
}

double Words::number(double low, double high) { return toNumber(take(), low, high); }

// The limits are checked in percent, so "50" gives 0.5 and the message shows the numbers as
// written.
float Words::share(float low) { return float(number(100 * low, 100)) / 100; }

void Words::end() const {
  if (more()) throw BadText("\"" + next() + "\" is too much here");
}

double toNumber(const std::string& text, double low, double high) {
  const auto value = numbers::readFloat(text);
  if (!value || *value < low || *value > high)
    throw BadText(fmt::format("\"{}\" is not a number from {} to {}", text, low, high));
  return *value;
}

int toNote(const std::string& text) {
  int octave = 4;
  const auto key = readNote(text, octave);
  if (!key) throw BadText("\"" + text + "\" is no note");
  return *key;
}

void eachLine(const std::string& file, const std::string& text,
              const std::function<void(const Place& place, const std::string& line)>& read) {
  std::istringstream in(text);
  Place place{file};
  for (std::string line; std::getline(in, line);) {
    // Counted before anything is skipped, so the numbers match the file.
    place.line++;
    const size_t start = line.find_first_not_of(" \t\r");
    if (start == line.npos || line[start] == '#') continue;
    try {
      read(place, line);
    } catch (const BadText& error) {
      // Other kinds of exceptions pass through and end the reading.
      place.complain(error.what());
    }
  }
}

}  // namespace engine::sound
