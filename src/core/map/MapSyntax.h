#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// Maps written as text; assets/maps.md describes the format.
namespace textmap {

struct Position {
  const std::string* file = nullptr;  // lives as long as the process
  int line = 0, column = 0;
  /// "Field00003.map:12:7"
  std::string text() const;
};

struct MapError : std::runtime_error {
  MapError(const Position& at, const std::string& what) : std::runtime_error(at.text() + ": " + what) {}
};

/// `word`, `"text"`, `[a list]` or `Name{key=value}`, each with an optional `key=` before it.
struct Value {
  enum Kind { Word, Text, List, Record } kind = Word;
  std::string key{}, text{};
  std::vector<Value> items{};
  Position at{};

  bool isBareWord() const { return kind == Word && key.empty(); }
  bool isComponent() const { return kind == Record && key.empty(); }
  float number() const;
  /// The items of a list, or the value alone.
  std::vector<Value> list() const { return kind == List ? items : std::vector{*this}; }
  /// Exactly `count` numbers.
  std::vector<float> numbers(size_t count) const;
  /// Equal for values that are written alike.
  std::string signature() const;
};

/// A word with its arguments: `thing oak foot=[2 1]`.
struct Item {
  std::string kind;
  Position at;
  std::vector<Value> arguments{};

  const Value* find(std::string_view key) const;
  std::string text(std::string_view key, std::string otherwise = {}) const;
  float number(std::string_view key, float otherwise) const;
  bool flag(std::string_view key) const;
  /// Replaces an option of the same key; the fields of a component join those that it already has.
  void set(const Value& argument);
};

struct GridRow {
  std::vector<std::string> letters;
  Position at;
};

/// A line with its indented continuation lines.
struct Statement {
  std::string letter;       // where the line defines one
  std::vector<Item> items;  // separated by "+" or "->"
  std::vector<GridRow> rows;
  Position at;
};

std::vector<Statement> parseStatements(const std::string& file, std::string_view text);

}  // namespace textmap
