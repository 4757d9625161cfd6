/*
 * Parses the text of a map into statements, and holds the operations on the values and items that
 * result. The parser is a recursive descent over characters: a statement reads values, and a value
 * may read a list or record of further values. Text and position advance together in take(), so
 * each value knows where it was written and later errors can point there. Values remain text until
 * something asks for a number or flag, and repeated arguments are merged only by Item::set().
 */
#include "core/map/MapSyntax.h"

#include <set>

#include "engine/Log.h"
#include "engine/Numbers.h"

namespace textmap {
namespace {

// Bytes of the form 10xxxxxx continue a UTF-8 character.
bool continuesCharacter(char byte) { return (uint8_t(byte) & 0xc0) == 0x80; }

// Positions hold just a pointer to the file name. The set is never destroyed and does not move its
// entries, so a position may outlive the parser.
const std::string* internedName(const std::string& file) {
  static auto& names = *new std::set<std::string>;
  return &*names.insert(file).first;
}

class Parser {
public:
  Parser(const std::string& file, std::string_view text) : text_(text), at_{internedName(file), 1, 1} {}

  std::vector<Statement> statements() {
    std::vector<Statement> all;
    for (skipBlanks(); !atEnd(); skipBlanks()) {
      if (peek() == '\n')
        take();
      else if (at_.column > 1)
        throw MapError(at_, "an indented line must continue the line above it");
      else
        all.push_back(statement());
    }
    return all;
  }

private:
  bool atEnd() const { return next_ >= text_.size(); }
  // Past the end it reports a line break, so loops that stop at the end of a line also stop at the
  // end of the text.
  char peek(size_t ahead = 0) const { return next_ + ahead < text_.size() ? text_[next_ + ahead] : '\n'; }
  bool atLineEnd() const { return peek() == '\n' || peek() == '\r'; }

  /// One UTF-8 character.
  std::string_view take() {
    if (atEnd()) return {};
    const size_t first = next_++;
    while (continuesCharacter(peek())) next_++;
    // Columns count characters, not bytes. After a line break the next line replaces this with
    // column 1.
    at_.column++;
    if (text_[first] == '\n') at_ = {at_.file, at_.line + 1, 1};
    return text_.substr(first, next_ - first);
  }

  void skipBlanks() {
    while (peek() == ' ' || peek() == '\t' || peek() == '\r') take();
    // Checked only between words, so a double slash inside a word does not start a comment.
    if (peek() == '/' && peek(1) == '/')
      while (peek() != '\n') take();
  }

  bool hasMoreInLine() {
    skipBlanks();
    return peek() != '\n';
  }

  /// Moves to the next word of the statement; false at its end.
  bool hasMore() {
    for (skipBlanks(); peek() == '\n'; skipBlanks()) {
      // A line break ends the statement unless the next line is indented.
      if (peek(1) != ' ' && peek(1) != '\t') return false;
      take();
    }
    return true;
  }

  Statement statement() {
    Statement result{{}, {}, {}, at_};
    size_t length = 1;
    while (continuesCharacter(peek(length))) length++;
    // A single character followed by a space is the letter being defined: in "w wall" it is w. The
    // character may take several bytes, hence the loop above.
    if (peek(length) == ' ') result.letter = take();
    bool startsItem = true;
    bool hasRows = false;  // a row may begin with a space, which continues nothing
    while (hasRows ? hasMoreInLine() : hasMore()) {
      Value next = value();
      if (startsItem && !next.isBareWord()) throw MapError(next.at, "expected a name");
      const bool separates = next.isBareWord() && (next.text == "+" || next.text == "->");
      if (startsItem)
        result.items.push_back({next.text, next.at});
      else if (!separates)
        result.items.back().arguments.push_back(std::move(next));
      startsItem = separates;
      // Known once the first item is read. From then on only the rest of that line belongs to the
      // head, because the lines below are cells.
      hasRows = result.letter.empty() && (result.items[0].kind == "grid" || result.items[0].kind == "heights");
    }
    // Catches a letter with nothing behind it and a trailing "+" or "->". A statement that is
    // returned therefore has at least one item.
    if (startsItem) throw MapError(at_, "expected a name");
    if (hasRows) result.rows = rows();
    return result;
  }

  /// Up to the next empty line.
  std::vector<GridRow> rows() {
    std::vector<GridRow> all;
    // The first take() skips the line break after the head, the later ones that after each row.
    // Spaces count as cells, so a line of spaces is a row and does not end the grid.
    for (take(); !atLineEnd(); take()) {
      GridRow& row = all.emplace_back(GridRow{{}, at_});
      while (!atLineEnd()) row.letters.emplace_back(take());
      skipBlanks();
    }
    return all;
  }

  Value value() {
    Value result{.at = at_};
    result.text = word();
    if (peek() == '=' && !result.text.empty()) {
      take();
      // What was read first turns out to be the key. In size=[2 3] the second word() stops at the
      // bracket and leaves the text empty, which lets the list be read below.
      result.key = std::exchange(result.text, word());
    }
    // Unlike a list or a quoted text, a record may have a word directly before its brace.
    if (peek() == '{') {
      result.kind = Value::Record;
      result.items = valuesUpTo('}');
      for (const Value& field : result.items)
        if (field.key.empty()) throw MapError(field.at, "expected field=value");
    } else if (result.text.empty() && peek() == '[') {
      result.kind = Value::List;
      result.items = valuesUpTo(']');
    } else if (result.text.empty() && peek() == '"') {
      result.kind = Value::Text;
      result.text = quoted();
    } else if (result.text.empty()) {
      throw MapError(at_, "expected a value");
    }
    return result;
  }

  std::string word() {
    std::string result;
    while (std::string_view(" \t\r\n[]{}=\"").find(peek()) == std::string_view::npos) {
      // Braces otherwise end a word; this keeps "Door${n}" in one piece for the later
      // substitution.
      if (peek() == '$' && peek(1) == '{')
        while (peek() != '}' && peek(1) != '\n') result += take();
      result += take();
    }
    return result;
  }

  std::vector<Value> valuesUpTo(char closing) {
    const Position opening = at_;
    take();
    std::vector<Value> all;
    while (hasMore() && peek() != closing) all.push_back(value());
    if (peek() != closing) throw MapError(opening, fmt::format("the closing {} is missing", closing));
    take();
    return all;
  }

  std::string quoted() {
    const Position opening = at_;
    std::string result;
    for (take(); peek() != '"';) {
      if (atLineEnd()) throw MapError(opening, "the closing quote is missing");
      const bool escaped = peek() == '\\';
      if (escaped) take();
      const std::string_view character = take();
      // \n becomes a line break; after any other backslash the character stands for itself, which
      // allows quotes and backslashes in the text.
      result += escaped && character == "n" ? "\n" : character;
    }
    take();
    return result;
  }

  std::string_view text_;
  size_t next_ = 0;
  Position at_;
};

// A value with a known key replaces the old one in place. Components with the same text are merged
// field by field: body{a=1} followed by body{b=2} has both fields. Anything else is appended.
void setIn(std::vector<Value>& values, const Value& added) {
  for (Value& known : values) {
    if (!added.key.empty() && known.key == added.key) {
      known = added;
      return;
    }
    if (added.isComponent() && known.isComponent() && known.text == added.text) {
      for (const Value& field : added.items) setIn(known.items, field);
      return;
    }
  }
  values.push_back(added);
}

}  // namespace

std::string Position::text() const { return fmt::format("{}:{}:{}", file ? *file : "", line, column); }

float Value::number() const {
  const auto read = engine::numbers::readFloat(text);
  // Written as a negation so that NaN is refused too. The limit also keeps a later conversion to
  // int within range.
  if (!read || !(std::abs(*read) < 1e6f)) throw MapError(at, "expected a number");
  return *read;
}

std::vector<float> Value::numbers(size_t count) const {
  if (kind != List || items.size() != count) throw MapError(at, fmt::format("expected a list of {} numbers", count));
  std::vector<float> all;
  for (const Value& item : items) all.push_back(item.number());
  return all;
}

// Builds a text from the nested contents, usable as a lookup key: the list [a b] gives
// "=(=a()=b())". Positions are left out, so the same list written elsewhere matches.
std::string Value::signature() const {
  std::string result = key + "=" + text + "(";
  for (const Value& item : items) result += item.signature();
  return result + ")";
}

// The pointer leads into the item's arguments, so a later set() may invalidate it.
const Value* Item::find(std::string_view key) const {
  for (const Value& argument : arguments)
    if (argument.key == key) return &argument;
  return nullptr;
}

std::string Item::text(std::string_view key, std::string otherwise) const {
  const Value* value = find(key);
  return value ? value->text : otherwise;
}

float Item::number(std::string_view key, float otherwise) const {
  const Value* value = find(key);
  return value ? value->number() : otherwise;
}

bool Item::flag(std::string_view key) const {
  const Value* value = find(key);
  // Any text but "false" switches the flag on, so a use can turn off a flag from its definition
  // with flat=false.
  return value && value->text != "false";
}

void Item::set(const Value& argument) { setIn(arguments, argument); }

std::vector<Statement> parseStatements(const std::string& file, std::string_view text) {
  return Parser(file, text).statements();
}

}  // namespace textmap
