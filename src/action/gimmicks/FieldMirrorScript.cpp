// "Field/Mirror" turns a bubble round a corner on a top-down field.
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

class FieldMirrorScript : public Component {
public:
  /// The two open sides, from 1 (up and right) clockwise to 4 (left and up).
  int boundType = 1;
  /// It makes a quarter turn whenever the player walks into it.
  bool turnable = false;

  void started() override {
    image_ = objectParts::standing(object(), "Image", pictureName());
    get<ActionFieldJumpableScript>()->boundType = boundType;
  }

  void contactEnter(const Contact& contact) override {
    // From the middle it flies along the row or column, however it came in.
    if (const auto beam = contact.get<FieldBeamScript>(); beam && beam->isBubbleBeam)
      beam->object().setWorldPosition(object().worldPosition());
    if (turnable && contact.get<FieldControl>()) turn();
  }

  static void describe(Description& d) {
    d.field("boundType", &FieldMirrorScript::boundType);
    d.field("turnable", &FieldMirrorScript::turnable);
  }

private:
  std::string pictureName() const {
    return fmt::format("Tiles/Relics/{}-{}", turnable ? "turning-mirror" : "mirror", boundType);
  }

  void turn() {
    boundType = boundType % 4 + 1;
    get<ActionFieldJumpableScript>()->boundType = boundType;
    image_->sprite = sprites::get(pictureName());
    AudioScript::startSE_Select1();
  }

  Ref<SpriteRenderer> image_;
};

static const Register<FieldMirrorScript> registered;

static const DefineTemplate mirror("Field/Mirror", [](GameObject& root) {
  objectParts::solidBox(root, {0.8f, 0.8f});
  root.add<ActionFieldJumpableScript>();
  root.add<FieldMirrorScript>();
});
