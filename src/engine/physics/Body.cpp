/*
 * Registers bodies and hinges as components and keeps each one entered in the shared Space from
 * activation to deactivation; nothing is moved here.
 */
#include "engine/physics/Body.h"

#include "engine/physics/Space.h"

namespace engine {

static const Register<Body> registeredBody;
static const Register<Hinge> registeredHinge;

void Body::activated() { Space::get().add(*this); }
void Body::deactivated() { Space::get().remove(*this); }

// Leaves out `velocity` and `angularVelocity`, and also the force and torque gathered for the next
// step, so a description covers the setup of a body but not its motion.
void Body::describe(Description& d) {
  d.field("type", &Body::type);
  d.field("mass", &Body::mass);
  d.field("gravityScale", &Body::gravityScale);
  d.field("drag", &Body::drag);
  d.field("angularDrag", &Body::angularDrag);
  d.field("freezeX", &Body::freezeX);
  d.field("freezeY", &Body::freezeY);
  d.field("freezeRotation", &Body::freezeRotation);
  d.field("meetsAll", &Body::meetsAll);
  d.field("simulated", &Body::simulated);
}

void Hinge::activated() { Space::get().add(*this); }
void Hinge::deactivated() { Space::get().remove(*this); }

void Hinge::describe(Description& d) {
  d.field("anchor", &Hinge::anchor);
  d.field("connected", &Hinge::connected);
}

}  // namespace engine
