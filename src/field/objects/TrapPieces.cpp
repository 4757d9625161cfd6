/*
 * Keeps destroyed objects away, sets a block's mass and body type by an owned item, and drives the
 * side-view player along ice blocks. The first two decide once, when their object is set up, while
 * the ice acts on every contact that lasts. What SaveFlg records is what started reads when the
 * object is next built.
 */
#include "field/objects/TrapPieces.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "core/status/Story.h"
#include "engine/physics/Contact.h"
#include "field/objects/ActionParts.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "field/objects/GroundPush.h"
#include "field/objects/ObjectParts.h"

static const Register<FieldTrapSaveDestroyScript> saveDestroy;
static const Register<FieldTrapBreceletScript> brecelet;
static const Register<FieldTrapIceBlockScript> iceBlock;

static const DefineTemplate iceBlockTemplate("Field/IceBlock", [](GameObject& root) {
  objectParts::standing(root, "Image", "Tiles/Works/ice-block");
  objectParts::solidBox(root, {1, 1});
  root.add<FieldTrapIceBlockScript>();
});

void FieldTrapSaveDestroyScript::started() {
  EventFlag flag{.flgCode = flgName, .saveGroup = trapSaveGroup, .saveInfo = {}};
  if (isSaveFileFlg) CommonStatus::loadEventCodeFlg(flag);
  // The map is asked with and without isSaveFileFlg. Objects with the same flgName share one
  // entry, and a name not seen before gets a new one that is false.
  if (saveDic[flgName] || flag.isFlg) objectParts::leaveOut(object());
}

void FieldTrapSaveDestroyScript::SaveFlg(bool gone) {
  // The code and group must stay the same as in started, or the saved flag won't be found again.
  if (isSaveFileFlg) CommonStatus::saveEventFlg({.flgCode = flgName, .saveGroup = trapSaveGroup, .saveInfo = {}}, true);
  saveDic[flgName] = gone;
}

void FieldTrapSaveDestroyScript::describe(Description& d) {
  d.field("isSaveFileFlg", &FieldTrapSaveDestroyScript::isSaveFileFlg);
  d.field("flgName", &FieldTrapSaveDestroyScript::flgName);
}

void FieldTrapBreceletScript::created() {
  const bool owned = objectParts::ownsItem(itemClassName);
  const auto body = get<Body>();
  body->mass = float(owned ? afterMass : baseMass);
  const int type = owned ? afterBodyType : baseBodyType;
  // A number outside the range is skipped before the cast, so the body keeps its type. The mass
  // has no such exception and is set in either case.
  if (CommonFunc::isRange(int(BodyType::Dynamic), int(BodyType::Static), type)) body->type = BodyType(type);
}

void FieldTrapBreceletScript::describe(Description& d) {
  d.field("itemClassName", &FieldTrapBreceletScript::itemClassName);
  d.field("baseMass", &FieldTrapBreceletScript::baseMass);
  d.field("afterMass", &FieldTrapBreceletScript::afterMass);
  d.field("baseBodyType", &FieldTrapBreceletScript::baseBodyType);
  d.field("afterBodyType", &FieldTrapBreceletScript::afterBodyType);
}

void FieldTrapIceBlockScript::contactStay(const Contact& contact) {
  const auto probe = contact.get<FieldGroundProbe>();
  if (!probe || CommonStatus::fieldStop || CommonFunc::isPhoton(contact.object())) return;
  // The contact is with the probe at the player's feet, and the body to push belongs to the
  // probe's parent.
  const auto body = probe->object().parent()->get<Body>();
  const float way = probe->facesRight() ? 1 : -1;
  pushOnce(*body, {way, 0}, {way * ICE_SLIP_VELOCITY, 0});
  // Multiplying by way lets one comparison serve both sides: facing left at -120 gives 120, which
  // is over 100, so the speed becomes -100. The cap also clears the vertical speed.
  if (body->velocity.x * way > ICE_SLIP_VELOCITY) body->velocity = {way * ICE_SLIP_VELOCITY, 0};
}
