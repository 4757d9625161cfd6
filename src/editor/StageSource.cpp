/*
 * Compiles a stage written as text into a record. compileStage() feeds the lines one by one to the
 * Compiler, which either collects them as rows of an open grid or splits them into words, whose
 * first one decides: a single letter defines a legend entry, "grid" and "at" place objects, and
 * the rest are settings. Everything gathers in one CustomMapDetail, which stageRecord::write()
 * turns into the record at the end.
 */
#include "editor/StageSource.h"

#include <sstream>

#include "editor/StageRecord.h"
#include "editor/objects/CellItem.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"

namespace {

using Words = std::vector<std::string>;

/// Split at spaces. Double quotes keep spaces, and "\n" inside them is a line break.
Words wordsOf(const std::string& line) {
  Words words;
  bool isQuoted = false, isInWord = false;
  for (size_t i = 0; i < line.size(); i++) {
    // Two slashes end the line even in the middle of a word, but not between quotes.
    if (!isQuoted && line.compare(i, 2, "//") == 0) break;
    if (!isQuoted && line[i] == ' ') {
      isInWord = false;
      continue;
    }
    // An opening quote starts a word too, so a pair of quotes with nothing inside gives an empty
    // word instead of none.
    if (!std::exchange(isInWord, true)) words.emplace_back();
    if (line[i] == '"')
      isQuoted = !isQuoted;
    else if (isQuoted && line[i] == '\\' && i + 1 < line.size())
      words.back() += line[++i] == 'n' ? '\n' : line[i];
    else
      words.back() += line[i];
  }
  if (isQuoted) throw std::runtime_error("a quote is not closed");
  return words;
}

// A missing word and one that is no number give the same error. The message names words[0], so the
// list must not be empty.
float numberAt(const Words& words, size_t index) {
  const auto number = index < words.size() ? numbers::readFloat(words[index]) : std::nullopt;
  if (!number) throw std::runtime_error(words[0] + " needs a number");
  return *number;
}

/// A row with its settings.
struct Piece {
  std::shared_ptr<CellItem> row;
  // A clone, so that choosing an option leaves the row's own set alone. Null for a row without
  // options.
  std::shared_ptr<CellItemSyousai> settings;

  /// "色=ダンジョンレッド": an option's label and the entry as the editor shows it. Labels may hold a "=" too.
  void choose(const std::string& word) const {
    constexpr std::string_view input = "text=";
    if (settings && word.starts_with(input) && settings->TextInput) {
      settings->TextInput = word.substr(input.size());
      return;
    }
    for (const auto& option : settings ? settings->numOptions : CellItemSyousai::Options()) {
      const std::string start = option->Label + "=";
      if (!word.starts_with(start)) continue;
      const Words entries = option->labels();
      // An unknown entry makes find() return the end, so with three entries the index becomes 3,
      // which isInRange() has to turn away.
      option->SelectIndex = int(std::ranges::find(entries, word.substr(start.size())) - entries.begin());
      if (option->isInRange()) return;
      throw std::runtime_error(fmt::format("{} is one of {}", option->Label, text::join(entries, " ")));
    }
    throw std::runtime_error(fmt::format("{} has no option {}", row->dataID, word.substr(0, word.rfind('='))));
  }
};

/// "ID option=entry ... + ID ...", from a word on.
std::vector<Piece> piecesOf(const Words& words, size_t from) {
  std::vector<Piece> pieces;
  for (size_t i = from; i < words.size(); i++) {
    // The "+" is skipped wherever it stands; a new id starts a new piece with or without it.
    if (words[i] == "+") continue;
    // A word with "=" belongs to the piece before it. As the first word it has no such piece and
    // is looked up as an id.
    if (!pieces.empty() && words[i].find('=') != std::string::npos) {
      pieces.back().choose(words[i]);
      continue;
    }
    const auto row = findCellItem(words[i]);
    if (!row) throw std::runtime_error("no object has the id " + words[i]);
    pieces.push_back({row, row->Syousai ? row->Syousai->Clone() : nullptr});
  }
  return pieces;
}

class Compiler {
public:
  Compiler() {
    detail.BGType = BGType::Sky_1;
    detail.StageBgmType = 1;
    // A legend to start from. A later line with the same letter replaces the entry, and "." has no
    // pieces, so it leaves a cell empty.
    for (const char* line : {"S S", "G G", "# 1", "o C", "."}) readLine(line);
  }

  void readLine(const std::string& line) {
    // While a grid is open, lines are not split, so slashes and quotes count as letters. An empty
    // line ends the grid.
    if (gridCorner_) return line.empty() ? endGrid() : gridRows_.push_back(line);
    const Words words = wordsOf(line);
    if (words.empty()) return;
    // The size is in bytes, so a letter such as "あ", three bytes in UTF-8, is no legend letter and
    // ends as an unknown word.
    if (words[0].size() == 1)
      legend_[words[0][0]] = piecesOf(words, 1);
    else if (words[0] == "grid")
      gridCorner_ = words.size() > 1 ? Vec2{numberAt(words, 1), numberAt(words, 2)} : Vec2();
    else if (words[0] == "at")
      place(piecesOf(words, 3), {numberAt(words, 1), numberAt(words, 2)});
    else
      readSetting(words);
  }

  // Rows are written from top to bottom while y grows upwards, so the last row is y 0. With the
  // corner at {5, 2} and three rows, the last row lands on y 2, the first on y 4, and a row's
  // third letter on x 7. Without rows the corner is not touched, so a call with no open grid is
  // harmless.
  void endGrid() {
    for (size_t y = 0; y < gridRows_.size(); y++) {
      const std::string& row = gridRows_[gridRows_.size() - 1 - y];
      for (size_t x = 0; x < row.size(); x++) {
        // Checked first, since operator[] would quietly add an empty entry for the letter.
        if (!legend_.contains(row[x])) throw std::runtime_error(fmt::format("the letter {} has no meaning", row[x]));
        place(legend_[row[x]], *gridCorner_ + Vec2{float(x), float(y)});
      }
    }
    gridRows_.clear();
    gridCorner_.reset();
  }

  CustomMapDetail detail{CustomMapMode::Edit};

private:
  void place(const std::vector<Piece>& pieces, Vec2 position) {
    for (const Piece& piece : pieces) detail.addCell(piece.row, piece.settings, position);
  }

  void readSetting(const Words& words) {
    // The words are joined by single spaces, so a name needs no quotes unless it holds runs of
    // spaces, slashes or line breaks.
    const std::string &key = words[0], rest = text::join({words.begin() + 1, words.end()}, " ");
    // A fraction is cut off: 2.9 gives 2.
    const auto whole = [&words](size_t index = 1) { return int(numberAt(words, index)); };
    if (key == "id") {
      detail.StageID = rest;
    } else if (key == "name") {
      detail.StageName = rest;
    } else if (key == "about") {
      detail.StageSetsumei = rest;
    } else if (key == "character") {
      detail._PlayerChipType = PlayerChipType(whole());
    } else if (key == "equipment") {
      detail.SoubiType = SoubiType(whole());
    } else if (key == "life") {
      detail.Life = whole(1);
      detail.LifeMax = whole(2);
    } else if (key == "background") {
      detail.BGType = BGType(whole());
    } else if (key == "music") {
      detail.StageBgmType = whole();
    } else if (key == "camera") {
      detail.CameraDistance = numberAt(words, 1);
    } else if (key == "kind") {
      detail.Kind = StageKind(whole());
    } else {
      throw std::runtime_error("unknown word " + key);
    }
  }

  std::map<char, std::vector<Piece>> legend_;
  std::optional<Vec2> gridCorner_;  // set while a grid is read
  Words gridRows_;
};

}  // namespace

StageData compileStage(const std::string& source) {
  // The rows' own settings may have been changed by the editor or by a loaded stage.
  InitCellItemList(true);
  Compiler compiler;
  std::istringstream lines(source);
  int number = 0;
  try {
    for (std::string line; std::getline(lines, line);) {
      number++;
      compiler.readLine(text::trimmed(line));
    }
    // Ends a grid that runs up to the end of the text. Letters are looked up when a grid ends, so
    // an unknown one is reported with the number of that line, not of its row.
    compiler.endGrid();
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("line {}: {}", number, error.what()));
  }
  return stageRecord::write(compiler.detail);
}
