/*
 * Turns the components written in an item into engine parts whose fields are JSON. componentsOf
 * walks the arguments and checks field names, toJson descends into nested values, and wordToJson
 * gives bare words their meaning.
 */
#include "core/map/Components.h"

#include "engine/Numbers.h"
#include "engine/map/Fields.h"

namespace textmap {
namespace {

using engine::json;

json wordToJson(const Value& value, const FieldContext& context) {
  const std::string& word = value.text;
  if (word.starts_with('@')) {
    if (!context.objectId) throw MapError(value.at, "a tile can't refer to an object");
    return context.objectId(value);
  }
  if (word == "$x") return context.place.x;
  if (word == "$y") return context.place.y;
  if (word == "true" || word == "false") return word == "true";
  // Whole numbers are tried first, so that 3 becomes an integer and 3.5 a float. A constant of the
  // legend comes after that, and a word that fits nothing stays text.
  if (const auto whole = engine::numbers::readLong(word)) return *whole;
  if (const auto number = engine::numbers::readFloat(word)) return *number;
  if (const auto constant = context.legend.constant(word)) return *constant;
  return word;
}

json toJson(const Value& value, const FieldContext& context) {
  if (value.kind == Value::Text) return value.text;
  if (value.kind == Value::Word) return wordToJson(value, context);
  if (value.text == "repeat") {  // repeat{for=LIST value=X}: X once for each item of the list
    const Item options{value.text, value.at, value.items};
    const Value *list = options.find("for"), *one = options.find("value");
    // X is converted once and copied: three items with value=0 give [0, 0, 0]. Without one of the
    // two options the result is an empty array.
    return list && one ? json(list->list().size(), toJson(*one, context)) : json::array();
  }
  json result = value.kind == Value::List ? json::array() : json::object();
  for (const Value& item : value.items) {
    if (value.kind == Value::List)
      result.push_back(toJson(item, context));
    else
      result[item.key] = toJson(item, context);
  }
  return result;
}

}  // namespace

std::vector<engine::MapPart> componentsOf(const Item& item, const FieldContext& context) {
  std::vector<engine::MapPart> parts;
  for (const Value& component : item.arguments) {
    if (!component.isComponent()) continue;
    const engine::ComponentType* type = engine::Components::find(component.text);
    json fields = json::object();
    for (const Value& value : component.items) {
      // A type that the engine doesn't know passes with its fields unchecked.
      const engine::Field* field = type ? engine::fieldOf(*type, value.key) : nullptr;
      if (type && !field) throw MapError(value.at, component.text + " has no field " + value.key);
      // A bare word in a string field stays as written, so that true or 12 doesn't turn into a
      // boolean or a number there.
      const bool isText = field && field->type == "string" && value.kind == Value::Word;
      fields[value.key] = isText ? json(value.text) : toJson(value, context);
    }
    parts.push_back({component.text, component.text, std::move(fields)});
  }
  return parts;
}

}  // namespace textmap
