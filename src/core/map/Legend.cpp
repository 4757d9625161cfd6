/*
 * Builds the vocabulary of a map from its definition statements and uses it to turn written items
 * into items of built-in kinds. define() stores grounds, walls and the like already checked
 * against their grammar, but keeps a form as it was written, so a fault in a form's body shows
 * only when the form is used. expand() works with what has been defined up to then: it looks up
 * each name and unrolls forms recursively, and addArguments() decides which arguments the
 * resulting kind accepts.
 */
#include "core/map/Legend.h"

#include "engine/Log.h"

namespace textmap {
namespace {

using Words = std::vector<std::string_view>;

/// What a built-in kind of item takes. Arguments without a key fill `positional` in order.
struct Grammar {
  Words positional, options, flags;
  // Whether define() accepts a statement of this kind as a definition; the other kinds can only be
  // used.
  bool definable = false;
};

// Null for a name that is not built in. Callers that dereference the result at once must already
// know that the kind is built in.
const Grammar* grammarOf(std::string_view kind) {
  static const Words objectOptions = {"name",  "in",     "size",  "offset", "picture", "body",  "mass",   "z",
                                      "order", "parent", "reach", "toward", "door",    "label", "arrive", "out"};
  static const Words objectFlags = {"span", "trigger", "hidden", "flat", "passage", "unreached", "later"};
  static const std::map<std::string_view, Grammar> all = {
      {"edge", {{"name"}, {"all", "top", "bottom", "left", "right", "inset", "wobble", "grain"}, {"square"}, true}},
      {"ground", {{"name"}, {"picture", "rank", "edge", "on", "layer"}, {"solid"}, true}},
      {"wall", {{"name"}, {"face", "top", "high", "edge", "rim"}, {"passage"}, true}},
      {"forest", {{"name"}, {"picture", "ground"}, {"passage"}, true}},
      {"thing",
       {{"name"},
        {"picture", "foot", "box", "shape", "offset", "layer"},
        {"flat", "overhead", "open", "shadow", "joined", "passage", "steps"},
        true}},
      {"tile", {{"name"}, {"picture", "box", "layer", "jump"}, {"removable", "joined", "passage", "steps"}, true}},
      {"object", {{"template"}, objectOptions, objectFlags}},
      {"child", {{"template"}, objectOptions, objectFlags}},
      {"arrival", {{"label"}, {"out"}, {}}},
      {"pin", {{"x", "y"}, {}, {}}},
      {"scene", {{}, {"base"}, {}}},
  };
  const auto found = all.find(kind);
  return found == all.end() ? nullptr : &found->second;
}

bool contains(const Words& words, std::string_view word) { return std::ranges::find(words, word) != words.end(); }

Value keyed(std::string_view key, Value value) {
  value.key = key;
  return value;
}

// A flag is stored as an ordinary keyed value, "solid" as solid=true, so that a later solid=false
// can replace it.
Value flagSet(const Value& word) { return {.key = word.text, .text = "true", .at = word.at}; }

// The item's kind must be built in. Flags are tried before positional names: in "ground grass
// solid" the first word becomes name=grass and the second solid=true.
void addArguments(Item& item, const std::vector<Value>& arguments) {
  const Grammar& grammar = *grammarOf(item.kind);
  for (const Value& argument : arguments) {
    const std::string& key = argument.key;
    // Searched anew for each argument, because the one before may have filled a position. An item
    // copied from a definition has its name already, so a further stray word finds no place and
    // throws.
    const auto free = std::ranges::find_if(grammar.positional, [&](auto name) { return !item.find(name); });
    if (argument.isBareWord() && contains(grammar.flags, argument.text))
      item.set(flagSet(argument));
    else if (argument.isComponent() || contains(grammar.options, key) || contains(grammar.flags, key) ||
             contains(grammar.positional, key))
      item.set(argument);
    else if (key.empty() && free != grammar.positional.end())
      item.set(keyed(*free, argument));
    else
      throw MapError(argument.at, fmt::format("{} has no option {}", item.kind, key.empty() ? argument.text : key));
  }
}

Item builtIn(const Item& written) {
  Item item{written.kind, written.at};
  addArguments(item, written.arguments);
  return item;
}

/// "3b" with the prefix "Field" is "Field00003b"; a text that starts with no digit is a whole name already.
std::string numbered(const std::string& prefix, const std::string& text) {
  // For "12" the search finds no other character and returns npos, which min() turns into the
  // length 2. The second min() keeps the count of zeros from wrapping around when there are more
  // than five digits.
  const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
  return digits ? prefix + std::string(5 - std::min<size_t>(digits, 5), '0') + text : text;
}

/// The parameters of a form in one use of it.
class Bindings {
public:
  // An entry without a value is a parameter that was left out on purpose; a missing entry is an
  // unknown name, for which lookUp() throws.
  std::map<std::string, std::optional<Value>> values;

  /// Leaves out whatever mentions a parameter that has no value.
  std::vector<Value> substituted(const std::vector<Value>& written, bool inList = false) const {
    std::vector<Value> result;
    for (const Value& one : written) {
      const auto value = substituted(one);
      if (!value) continue;
      // A parameter that holds a list is spliced into the list around it: with $more as [b c], [a
      // $more] becomes [a b c]. A nested list that is written out stays nested.
      if (inList && one.kind == Value::Word && value->kind == Value::List)
        result.insert(result.end(), value->items.begin(), value->items.end());
      else
        result.push_back(*value);
    }
    return result;
  }

  // A word that is just $name is replaced by the whole bound value, lists and records included,
  // under the key of the place where it is used. ${name} inside a longer text inserts only the
  // bound text.
  std::optional<Value> substituted(Value value) const {
    if (value.kind == Value::Word && value.text.starts_with('$') && !value.text.starts_with("${")) {
      if (value.text == "$x" || value.text == "$y") return value;  // known once the item is placed
      const auto& bound = lookUp(value.text.substr(1), value.at);
      return bound ? std::optional(keyed(value.key, *bound)) : std::nullopt;
    }
    // Only the inner value that mentions an empty parameter is dropped here; the list or record
    // around it stays.
    value.items = substituted(value.items, value.kind == Value::List);
    for (size_t from = 0; (from = value.text.find("${", from)) != std::string::npos;) {
      const size_t to = value.text.find('}', from);
      if (to == std::string::npos) throw MapError(value.at, "the closing } is missing");
      const std::string inner = value.text.substr(from + 2, to - from - 2);
      const size_t colon = inner.find(':');
      const auto& bound = lookUp(inner.substr(0, colon), value.at);
      if (!bound) return {};
      // With n bound to 3b, "${n:Field}" becomes "Field00003b", while "${n}" becomes "3b".
      const std::string text = colon == inner.npos ? bound->text : numbered(inner.substr(colon + 1), bound->text);
      value.text.replace(from, to + 1 - from, text);
      // Continues behind the inserted text, so a "${" that came in with a bound value is not
      // expanded again and the loop ends.
      from += text.size();
    }
    return value;
  }

  /// Whether `when=` lets the item stay.
  bool keeps(const Item& item) const {
    const Value* when = item.find("when");
    if (!when) return true;
    const auto value = substituted(*when);
    // A condition on a parameter without a value counts as false, so when=$door drops the item if
    // the optional door was not given.
    return value && value->text != "false";
  }

private:
  const std::optional<Value>& lookUp(const std::string& name, const Position& at) const {
    const auto found = values.find(name);
    if (found == values.end()) throw MapError(at, "the form has no parameter " + name);
    return found->second;
  }
};

// A parameter with a default is written name=default and has its name in the key; one without has
// it in the text. Arguments in a use follow the same pattern.
const std::string& nameOf(const Value& parameter) { return parameter.key.empty() ? parameter.text : parameter.key; }

/// Binds the arguments that are given, and returns those that name no parameter.
std::vector<Value> bind(Bindings& bindings, const std::vector<Value>& parameters, const Item& use) {
  std::vector<Value> others;
  const Grammar& object = *grammarOf("object");
  for (const Value& argument : use.arguments) {
    const auto named = std::ranges::find(parameters, nameOf(argument), nameOf);
    // The first parameter not bound so far, with or without a default. Arguments are handled in
    // order, so a keyed one further on does not reserve its place.
    const auto free = std::ranges::find_if(parameters, [&](auto& p) { return !bindings.values.contains(nameOf(p)); });
    // Flags of objects are not taken as positional values. With the parameters "name open=false",
    // the use "gate open hidden" binds name=gate and open=true and returns hidden.
    const bool isObjectFlag = argument.isBareWord() && contains(object.flags, argument.text);
    if (named != parameters.end() && !argument.key.empty())
      bindings.values[argument.key] = argument;
    else if (named != parameters.end() && argument.isBareWord() && named->text == "false")
      bindings.values[argument.text] = flagSet(argument);
    else if (argument.key.empty() && !argument.isComponent() && !isObjectFlag && free != parameters.end())
      bindings.values[nameOf(*free)] = argument;
    else
      others.push_back(argument);
  }
  return others;
}

}  // namespace

bool Legend::define(const Statement& statement) {
  const Item& head = statement.items[0];
  const Grammar* grammar = grammarOf(head.kind);
  const bool definable = grammar && grammar->definable;
  if (!definable && head.kind != "form" && head.kind != "constant" && head.kind != "art") return false;
  if (head.arguments.empty()) throw MapError(head.at, head.kind + " needs a name");
  if (head.kind != "form" && statement.items.size() > 1)
    throw MapError(statement.items[1].at, "only a letter or a form joins several items");
  const std::string& name = head.arguments[0].text;
  if (head.kind == "art") {
    // Each file goes to the front, also within one statement: "art A B" leaves B before A, and a
    // later statement comes before both.
    for (const Value& file : head.arguments) artFiles_.insert(artFiles_.begin(), file.text);
  } else if (head.kind == "constant") {
    for (const Value& constant : head.arguments) constants_[constant.key] = int(constant.number());
  } else if (grammarOf(name)) {
    throw MapError(head.arguments[0].at, name + " is a built-in name");
  } else if (definable) {
    // Forms are looked up before definitions, so an earlier form of this name would hide the new
    // definition.
    forms_.erase(name);
    definitions_.insert_or_assign(name, builtIn(head));
  } else {
    forms_[name] = {{head.arguments.begin() + 1, head.arguments.end()},
                    {statement.items.begin() + 1, statement.items.end()}};
  }
  return true;
}

std::vector<Item> Legend::expand(const std::vector<Item>& items) const {
  std::vector<Item> result;
  for (const Item& item : items) expandInto(result, item, 0);
  return result;
}

void Legend::expandInto(std::vector<Item>& result, const Item& item, int depth) const {
  // Counts how deeply forms are nested, which ends a form that reaches itself, directly or through
  // others, before the recursion exhausts the stack.
  if (depth > 16) throw MapError(item.at, "the form " + item.kind + " uses itself");
  if (grammarOf(item.kind)) {
    result.push_back(builtIn(item));
  } else if (const auto form = forms_.find(item.kind); form != forms_.end()) {
    expandForm(result, form->second, item, depth);
  } else if (const auto known = definitions_.find(item.kind); known != definitions_.end()) {
    // Works on a copy, so what one use adds or overrides does not change the definition. The
    // position becomes that of the use, where errors should point.
    result.push_back(known->second);
    result.back().at = item.at;
    addArguments(result.back(), item.arguments);
  } else {
    throw MapError(item.at, "nothing is called " + item.kind);
  }
}

void Legend::expandForm(std::vector<Item>& result, const Form& form, const Item& use, int depth) const {
  Bindings bindings;
  const std::vector<Value> others = bind(bindings, form.parameters, use);
  // Makes $scene available in every form. It comes after bind(), so a parameter called scene that
  // the use sets keeps its value.
  bindings.values.try_emplace("scene", Value{.text = scene_, .at = use.at});
  for (const Value& parameter : form.parameters) {
    if (bindings.values.contains(nameOf(parameter))) continue;
    if (parameter.key.empty()) throw MapError(use.at, use.kind + " needs its " + parameter.text);
    // "?" marks an optional parameter without a value. Defaults are filled in order and may refer
    // to parameters that the use has bound or that stand before them.
    bindings.values[parameter.key] = parameter.text == "?" ? std::nullopt : bindings.substituted(parameter);
  }
  const size_t first = result.size();
  for (const Item& written : form.body) {
    if (!bindings.keeps(written)) continue;
    Item item{written.kind, use.at, bindings.substituted(written.arguments)};
    // No built-in kind has an option "when", so addArguments() would reject it.
    std::erase_if(item.arguments, [](const Value& v) { return v.key == "when"; });
    expandInto(result, item, depth + 1);
  }
  // Arguments that name no parameter go to the first item that the form produced, and override
  // what the form set there. Nested forms are unrolled by now, so its kind is built in, as
  // addArguments() needs.
  if (result.size() > first) addArguments(result[first], others);
}

// Looks at definitions only, not at forms, and the kind must match too: a wall's name is refused
// where an edge is wanted.
const Item& Legend::definition(const Value& name, std::string_view kind) const {
  const auto found = definitions_.find(name.text);
  if (found == definitions_.end() || found->second.kind != kind)
    throw MapError(name.at, fmt::format("no {} is called {}", kind, name.text));
  return found->second;
}

std::optional<int> Legend::constant(const std::string& word) const {
  const auto found = constants_.find(word);
  return found == constants_.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace textmap
