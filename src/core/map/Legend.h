#pragma once

#include <map>

#include "core/map/MapSyntax.h"

namespace textmap {

/// The names that a map can use: grounds, walls, things, edges, constants, and forms, which are macros.
class Legend {
public:
  explicit Legend(std::string scene) : scene_(std::move(scene)) {}

  /// Takes over a definition; false where the statement is none. A later one replaces an earlier one.
  bool define(const Statement& statement);
  bool has(const std::string& name) const { return definitions_.contains(name) || forms_.contains(name); }

  /// Resolves names and forms. The result has built-in kinds only, and a key on everything but components.
  std::vector<Item> expand(const std::vector<Item>& items) const;
  /// The definition that a value names.
  const Item& definition(const Value& name, std::string_view kind) const;
  std::optional<int> constant(const std::string& word) const;
  /// The art files in which short picture names are looked up, the latest first.
  const std::vector<std::string>& artFiles() const { return artFiles_; }

private:
  struct Form {
    std::vector<Value> parameters;
    std::vector<Item> body;
  };
  void expandInto(std::vector<Item>& result, const Item& item, int depth) const;
  void expandForm(std::vector<Item>& result, const Form& form, const Item& use, int depth) const;

  std::string scene_;
  std::map<std::string, Item> definitions_;
  std::map<std::string, Form> forms_;
  std::map<std::string, int> constants_;
  std::vector<std::string> artFiles_;
};

}  // namespace textmap
