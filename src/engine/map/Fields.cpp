/*
 * Finds the described fields of a component by name and carries values between them and JSON. An
 * authored value passes through fieldOf and plainValue before the field writes it.
 */
#include "engine/map/Fields.h"

#include "engine/Guard.h"
#include "engine/Json.h"
#include "engine/Log.h"

namespace engine {

const Field* fieldOf(const ComponentType& type, std::string_view name) {
  // A field without a type is passed over, so writeFields reports it as missing.
  for (const Field& field : type.description().fields)
    if (field.name == name && !field.type.empty()) return &field;
  return nullptr;
}

json fieldValue(const Field& field, const Component& component) {
  json value;
  field.read(component, value);
  return value;
}

json plainValue(const Field& field, const json& authored) {
  if (field.type != "json" || !authored.is_string()) return authored;
  return json::parse(authored.get_ref<const std::string&>());
}

void writeFields(Component& component, const json& values, const ObjectById& find) {
  for (const auto& [name, value] : values.items()) {
    const Field* field = fieldOf(component.type(), name);
    if (!field) {
      log::warning("{} has no field {}", nameOf(component), name);
      continue;
    }
    // The parsing belongs inside the guard, since json::parse throws on a broken text.
    guarded(component, name.c_str(), [&] { field->write(component, plainValue(*field, value), find); });
  }
}

}  // namespace engine
