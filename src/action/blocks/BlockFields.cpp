// What maps can write into a block. The fields of all its behaviours stand side by side.
#include "action/blocks/FieldObjStatusScript.h"
#include "engine/Json.h"

namespace {

using Status = FieldObjStatusScript;

// A component with a single direct member of type F. It gives the engine something that it can
// describe, and carries one value at a time between a behaviour and the engine's own field
// functions.
template <class F>
struct Holder : Component {
  // The braces matter for plain types: an int starts at 0 and a bool at false instead of holding
  // an indeterminate value.
  F value{};
};

/// Describes the fields of one behaviour. The engine knows only direct members of a component, so each value passes
/// through a holder of its type.
template <class Behaviour>
struct Fields {
  // Borrowed, not owned: the description has to outlive this helper. The helper itself may go once
  // the fields are added, because the functions stored in them keep no pointer to it.
  Description& description;
  Behaviour Status::* behaviour;

  // Adds one field under the given name. Two member pointers lead to the value: the first picks
  // the behaviour inside the status component, the second the member inside that behaviour. For
  // "kururinPanchLv" these are _KururinBlock and then panchLv. The engine's handling of type F is
  // taken from a holder and wrapped, so that each call first moves the value into or out of a
  // holder.
  template <class F>
  const Fields& operator()(std::string name, F Behaviour::* member) const {
    // A scratch description receives exactly one field, so front() is that field, already bearing
    // the final name.
    Description single;
    single.field(std::move(name), &Holder<F>::value);
    const Field plain = single.fields.front();
    // Copying the member pointer into `owner` keeps `this` out of the capture; the stored
    // functions run long after the helper is gone. The cast is unchecked, so the component must be
    // a FieldObjStatusScript. Constness is cast away so that one accessor serves reading and
    // writing; the read and copy functions only read from their const component.
    const auto valueOf = [owner = behaviour, member](const Component& c) -> F& {
      return static_cast<Status&>(const_cast<Component&>(c)).*owner.*member;
    };
    // Starts as a copy, so that everything except the three functions replaced below stays as the
    // engine made it.
    Field field = plain;
    field.read = [=](const Component& c, json& out) {
      Holder<F> holder;
      holder.value = valueOf(c);
      plain.read(holder, out);
    };
    // The holder begins with F's default, not with the component's present value, and the whole
    // member is then replaced by the holder's.
    field.write = [=](Component& c, const json& in, const ObjectById& find) {
      Holder<F> holder;
      plain.write(holder, in, find);
      valueOf(c) = holder.value;
    };
    // Needs two holders, since the plain function expects a component on both sides. The map is
    // handed on, so a value is copied by the engine's rules for its type instead of by simple
    // assignment.
    field.copy = [=](const Component& from, Component& to, const CopyMap& map) {
      Holder<F> source, target;
      source.value = valueOf(from);
      plain.copy(source, target, map);
      valueOf(to) = target.value;
    };
    description.fields.push_back(std::move(field));
    return *this;
  }
};

// Deduces the behaviour's type from the member pointer, so that callers need not spell it out.
template <class Behaviour>
Fields<Behaviour> fieldsOf(Description& d, Behaviour Status::* behaviour) {
  return {d, behaviour};
}

// All behaviours share one flat set of names, so a member name that occurs twice needs a distinct
// field name: ItemBlock has "panchLv", and the same member of KururinBlock becomes
// "kururinPanchLv". Progress such as panchableCnt, isEmpty or destroyed is not described, and so
// is not among the fields that a map can set.
void describeStruckBlocks(Description& d) {
  const auto item = fieldsOf(d, &Status::_ItemBlock);
  item("panchLv", &ItemBlock::panchLv);
  item("itemPrefabs", &ItemBlock::itemPrefabs);
  item("itemPrefab", &ItemBlock::itemPrefab);
  item("panchableCntMax", &ItemBlock::panchableCntMax);
  item("damagePrefab", &ItemBlock::damagePrefab);
  item("blockSpriteRenderer", &ItemBlock::blockSpriteRenderer);
  item("emptySprite", &ItemBlock::emptySprite);
  item("isNotEmptyable", &ItemBlock::isNotEmptyable);
  // Sets only the wish to start hidden; the hiding itself is done by ItemBlock::hide.
  item("isHidden", &ItemBlock::startsHidden);
  item("AddForceValue", &ItemBlock::AddForceValue);
  const auto turn = fieldsOf(d, &Status::_KururinBlock);
  turn("isKururinBlock", &KururinBlock::isKururinBlock);
  turn("kururinPanchLv", &KururinBlock::panchLv);
  turn("kururinTime", &KururinBlock::kururinTime);
  const auto parallel = fieldsOf(d, &Status::_ParallelBlock);
  parallel("isParallelBlock", &ParallelBlock::isParallelBlock);
  parallel("parallelLv", &ParallelBlock::parallelLv);
  parallel("isParallelLoop", &ParallelBlock::isParallelLoop);
  parallel("paralellObjList", &ParallelBlock::paralellObjList);
  const auto breakable = fieldsOf(d, &Status::_BreakBlock);
  breakable("isBreakable", &BreakBlock::isBreakable);
  breakable("breakLv", &BreakBlock::breakLv);
  breakable("breakEffectPrefab", &BreakBlock::breakEffectPrefab);
  breakable("_BreakSE", &BreakBlock::_BreakSE);
  breakable("_BreakEle", &BreakBlock::_BreakEle);
  const auto ice = fieldsOf(d, &Status::_IceBlock);
  ice("isIceBlock", &IceBlock::isIceBlock);
  ice("isNonSlip", &IceBlock::isNonSlip);
  ice("meltLv", &IceBlock::meltLv);
  ice("meltEffectPrefab", &IceBlock::meltEffectPrefab);
}

// The conveyor and the trigger have members of the same names, so the trigger's direction and
// force are written as "forceDirect" and "forceVelocity".
void describePushingBlocks(Description& d) {
  const auto conveyor = fieldsOf(d, &Status::_MoveBlock);
  conveyor("isMoveBlock", &MoveBlock::isMoveBlock);
  conveyor("moveDirect", &MoveBlock::moveDirect);
  conveyor("moveVelocity", &MoveBlock::moveVelocity);
  const auto force = fieldsOf(d, &Status::_MoveTrigger);
  force("isMoveTrigger", &MoveTrigger::isMoveTrigger);
  force("forceDirect", &MoveTrigger::moveDirect);
  force("forceVelocity", &MoveTrigger::moveVelocity);
  force("moveSustain", &MoveTrigger::moveSustain);
  const auto spring = fieldsOf(d, &Status::_SpringBlock);
  spring("IsSpringBlock", &SpringBlock::IsSpringBlock);
  spring("TopBound", &SpringBlock::TopBound);
  spring("RightBound", &SpringBlock::RightBound);
  spring("BottomBound", &SpringBlock::BottomBound);
  spring("LeftBound", &SpringBlock::LeftBound);
  spring("boundForce", &SpringBlock::boundForce);
  spring("flyTime", &SpringBlock::flyTime);
  spring("SpringSprite", &SpringBlock::SpringSprite);
  spring("SpringSprites", &SpringBlock::SpringSprites);
}

// The timed switch shares three member names with the coloured one, and its versions are therefore
// "pressColor", "pressOnParent" and "pressOffParent". The static on/off states belong to all
// blocks together and are not fields of any single one.
void describeSwitches(Description& d) {
  const auto colour = fieldsOf(d, &Status::_SwitchBlock);
  colour("isSwichOnOffBlock", &SwitchBlock::isSwichOnOffBlock);
  colour("isSwichHiddenBlock", &SwitchBlock::isSwichHiddenBlock);
  colour("swichLv", &SwitchBlock::swichLv);
  colour("isBeamOnly", &SwitchBlock::isBeamOnly);
  colour("swichBlockColor", &SwitchBlock::swichBlockColor);
  colour("SwitchOnParent", &SwitchBlock::SwitchOnParent);
  colour("SwitchOffParent", &SwitchBlock::SwitchOffParent);
  const auto press = fieldsOf(d, &Status::_PressSwitchBlock);
  press("isPressBlock", &PressSwitchBlock::isPressBlock);
  press("isHiddenBlock", &PressSwitchBlock::isHiddenBlock);
  press("isElectroPressBlock", &PressSwitchBlock::isElectroPressBlock);
  press("switchLv", &PressSwitchBlock::switchLv);
  press("switchOnTime", &PressSwitchBlock::switchOnTime);
  press("pressColor", &PressSwitchBlock::swichBlockColor);
  press("pressOnParent", &PressSwitchBlock::SwitchOnParent);
  press("pressOffParent", &PressSwitchBlock::SwitchOffParent);
  press("PressedCreatePrefabs", &PressSwitchBlock::PressedCreatePrefabs);
  const auto key = fieldsOf(d, &Status::_KeyBlock);
  key("isKeyBlock", &KeyBlock::isKeyBlock);
  key("keyBlockColor", &KeyBlock::keyBlockColor);
  key("KeyOpenCollider", &KeyBlock::KeyOpenCollider);
  key("KeyCloseParent", &KeyBlock::KeyCloseParent);
  key("KeyOpenParent", &KeyBlock::KeyOpenParent);
}

// Only the settings appear here. What changes during play, such as isInWater, IsPlaying or
// startPosition, stays out.
void describeSoftBlocks(Description& d) {
  const auto sponge = fieldsOf(d, &Status::_SpongeBlock);
  sponge("isSpongeBlock", &SpongeBlock::isSpongeBlock);
  sponge("spongeObj", &SpongeBlock::spongeObj);
  sponge("scaleSpd", &SpongeBlock::scaleSpd);
  sponge("baseScale", &SpongeBlock::baseScale);
  sponge("maxScale", &SpongeBlock::maxScale);
  sponge("spongeSpriteRenderer", &SpongeBlock::spongeSpriteRenderer);
  sponge("waterInSpongeSprite", &SpongeBlock::waterInSpongeSprite);
  sponge("waterOutSpongeSprite", &SpongeBlock::waterOutSpongeSprite);
  sponge("withBubbleSprite", &SpongeBlock::withBubbleSprite);
  const auto note = fieldsOf(d, &Status::_OnpuBlock);
  note("IsOnpuBlock", &OnpuBlock::IsOnpuBlock);
  note("IsBoinable", &OnpuBlock::IsBoinable);
  note("baneForce", &OnpuBlock::baneForce);
  note("mass", &OnpuBlock::mass);
  note("Oct", &OnpuBlock::Oct);
  note("Onkai", &OnpuBlock::Onkai);
}

}  // namespace

// Direct members of the component can be registered as they are; those nested in a behaviour go
// through the helpers. A new behaviour member becomes writable in maps only when it is added to
// one of them, under a name that no other field uses.
void FieldObjStatusScript::describe(Description& d) {
  d.field("topObj", &Status::topObj);
  d.field("beamStop", &Status::beamStop);
  d.field("boundType", &Status::boundType);
  d.field("isWallJumpable", &Status::isWallJumpable);
  d.field("tempItemType", &Status::tempItemType);
  d.field("FreeValues", &Status::FreeValues);
  describeStruckBlocks(d);
  describePushingBlocks(d);
  describeSwitches(d);
  describeSoftBlocks(d);
}
