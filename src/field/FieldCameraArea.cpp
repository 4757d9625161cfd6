/*
 * Looks up which island of a map holds a place, and measures each island by the box collider on
 * its object.
 */
#include "field/FieldCameraArea.h"

#include "engine/physics/Collider.h"

static const Register<FieldCameraArea> registered;

static const DefineTemplate area("Field/CameraArea", [](GameObject& root) {
  root.add<BoxCollider>()->trigger = true;
  root.add<FieldCameraArea>();
});

Ref<FieldCameraArea> FieldCameraArea::at(Vec2 place) {
  Ref<FieldCameraArea> smallest;
  for (const auto& area : World::all<FieldCameraArea>()) {
    const Rect bounds = area->bounds();
    // Islands may overlap. The shortest diagonal wins, so a room laid inside a larger island is
    // chosen over it.
    if (bounds.contains(place) && (!smallest || bounds.size().length() < smallest->bounds().size().length()))
      smallest = area;
  }
  return smallest;
}

// Centred on the object; the collider gives nothing but its size, which can still be read while it
// is disabled.
Rect FieldCameraArea::bounds() const { return Rect::around(object().worldPosition().xy(), get<BoxCollider>()->size); }

void FieldCameraArea::created() { get<BoxCollider>()->setEnabled(false); }

void FieldCameraArea::describe(Description& d) {
  d.field("scenery", &FieldCameraArea::scenery);
  d.field("indoors", &FieldCameraArea::indoors);
}
