#pragma once

#include "engine/Component.h"

namespace engine {

/// Gives a component its authored values. Lists come as texts that hold JSON, references as what `find` understands.
/// What doesn't fit is logged and keeps its default.
void writeFields(Component& component, const json& values, const ObjectById& find);

/// What the field holds now; null for references.
json fieldValue(const Field& field, const Component& component);

/// The value as the component's field takes it. Raises an error where a text holds no JSON.
json plainValue(const Field& field, const json& authored);

/// The field that an author can set; none of that name: nothing.
const Field* fieldOf(const ComponentType& type, std::string_view name);

}  // namespace engine
