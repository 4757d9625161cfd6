/*
 * Feeds and clears a conveyor. The spawner counts frames, first through a delay before the first
 * box and then through the span between boxes; the remover destroys a box when its hitbox enters
 * the trigger. The two share no state, so either works alone.
 */
#include "field/FieldFactory.h"

#include "engine/physics/Contact.h"
#include "field/objects/SmallObjects.h"

static const Register<FieldFactoryCreateBoxScript> registeredSpawner;
static const Register<FieldFactoryDestroyBoxScript> registeredRemover;

static const DefineTemplate spawner("Field/BoxSpawner",
                                    [](GameObject& root) { root.add<FieldFactoryCreateBoxScript>(); });

static const DefineTemplate remover("Field/BoxRemover", [](GameObject& root) {
  root.add<BoxCollider>()->trigger = true;
  root.add<FieldFactoryDestroyBoxScript>();
});

void FieldFactoryCreateBoxScript::createObj() {
  Templates::create(filePath, box ? box : Ref<GameObject>(object().parent()), object().worldPosition());
}

void FieldFactoryCreateBoxScript::frame() {
  if (!startBufCreated_) {
    // The count is compared before it grows, so a buffer of 30 lets 31 frames pass and the box
    // comes in the 32nd.
    if (createStartBufCnt_++ <= createStartBuf) return;
    startBufCreated_ = true;
    createObj();
  }
  // Counting starts in the frame of the first box. With a span of 60 the second box follows 61
  // frames later, and later ones every 62, since the reset frame isn't counted.
  if (!loop || createSpanTimeCnt_++ <= createSpanTime) return;
  createSpanTimeCnt_ = 0;
  createObj();
}

void FieldFactoryCreateBoxScript::describe(Description& d) {
  d.field("box", &FieldFactoryCreateBoxScript::box);
  d.field("filePath", &FieldFactoryCreateBoxScript::filePath);
  d.field("loop", &FieldFactoryCreateBoxScript::loop);
  d.field("createStartBuf", &FieldFactoryCreateBoxScript::createStartBuf);
  d.field("createSpanTime", &FieldFactoryCreateBoxScript::createSpanTime);
}

void FieldFactoryDestroyBoxScript::contactEnter(const Contact& contact) {
  // The hitbox, not the box, makes the contact, and `obj` leads from it to what must go.
  if (const auto hitbox = contact.get<FieldObjAtariScript>(); hitbox && hitbox->obj) hitbox->obj->destroy();
}
