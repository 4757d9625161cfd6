#include "engine/map/MapTypes.h"

#include "engine/Component.h"
#include "engine/Json.h"
#include "engine/map/Fields.h"

namespace engine::maps {
namespace {

/// Single precision numbers as they were written: 0.2, not 0.20000000298.
json tidy(const json& value) {
  if (value.is_number_float()) return std::stod(fmt::format("{}", value.get<float>()));
  if (!value.is_structured()) return value;
  json result = value;
  for (json& inner : result) inner = tidy(inner);
  return result;
}

/// As the editor keeps it: references as the number of an object, lists as texts.
json defaultOf(const Field& field, const Component& fresh) {
  if (field.type == "object") return 0;
  const json value = tidy(fieldValue(field, fresh));
  if (field.type == "json") return value.is_null() ? "[]" : value.dump();
  return value;
}

/// The editor tells types apart by number; made from the name, so that a new type changes no other one.
int numberOf(const std::string& name) {
  uint32_t hash = 2166136261u;
  for (const char c : name) hash = (hash ^ uint8_t(c)) * 16777619u;
  return int(hash >> 1);
}

}  // namespace

std::string types() {
  // One line for each field, so that changes are easy to read and to merge.
  std::string text;
  for (const ComponentType* type : Components::all()) {
    const auto fresh = type->make();
    std::string members;
    for (const Field& field : type->description().fields) {
      if (field.type.empty()) continue;
      members += fmt::format("{}\n  {}", members.empty() ? "" : ",",
                             json{{"name", field.name},
                                  {"type", field.type == "json" ? "string" : field.type},
                                  {"value", defaultOf(field, *fresh)}}
                                 .dump());
    }
    text +=
        fmt::format(R"({}{{"id":{},"name":{},"type":"class","color":"#ffa0a0a4","drawFill":true,"useAs":["property"],)"
                    "\n \"members\":[{}]}}",
                    text.empty() ? "[" : ",\n", numberOf(type->name), json(type->name).dump(), members);
  }
  return text + "]\n";
}

}  // namespace engine::maps
