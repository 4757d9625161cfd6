/*
 * Runs the moving and reacting things of the room: platform, push block, plate, gate, place signs,
 * drifting pictures and shots. The block reads the player's wish while he touches it and slides by
 * a tile; arriving on a plate it is locked there, and the plate opens its gate, whose animation
 * finally removes it. Shots sort out what they touch and end in an effect. Effects, shouts, shots
 * and drifting pictures remove themselves when their time or range is used up.
 */
#include "testroom/RoomThings.h"

#include "core/look/Popups.h"
#include "engine/Numbers.h"
#include "engine/draw/Animator.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/sound/Sound.h"
#include "testroom/RoomPlayer.h"

using sound::Effects;

static const Register<RoomPlatform> registeredPlatform;
static const Register<RoomPushBlock> registeredBlock;
static const Register<RoomGate> registeredGate;
static const Register<RoomPlate> registeredPlate;
static const Register<RoomPlace> registeredPlace;
static const Register<RoomDrift> registeredDrift;

void playEffect(const std::string& name, Vec3 at, float framesPerSecond) {
  const auto object = GameObject::make(name, World::find("EffectBox"));
  object->setWorldPosition(at);
  object->add<SpriteRenderer>()->order = 50;
  const auto animation = object->add<SpriteAnimation>();
  animation->frames = sprites::all(name);
  animation->framesPerSecond = framesPerSecond;
  animation->loops = false;
  // Lives just as long as its pictures last: 6 of them at 12 a second make half a second. The rate
  // must be above zero.
  after(object, double(animation->frames.size()) / framesPerSecond, [object] { object->destroy(); });
}

// The platform

void RoomPlatform::started() { start_ = object().worldPosition().xy(); }

void RoomPlatform::tick() {
  const auto call = object().child("Call");
  call->setActive(toWait_ > 0);
  // The direction turns on arrival, so while it waits at the far end isGoingBack_ is already true
  // and it announces the arrival; at the start it invites.
  call->get<TextMesh>()->text = isGoingBack_ ? "ついたぞ！" : "のりな！";
  if (toWait_ > 0) {
    toWait_ -= Time::delta();
    return;
  }
  const float length = way.length();
  at_ = std::clamp(at_ + (isGoingBack_ ? -1.0f : 1.0f) * moveSpd * Time::delta(), 0.0f, length);
  // The clamp gives exactly 0 or length at the ends, so comparing with == works. at_ > 0 then
  // means the far end, from where it goes back.
  if (at_ == 0 || at_ == length) isGoingBack_ = at_ > 0, toWait_ = waitSec;
  // Eases in and out: a quarter of the way in t gives about 0.16, the half gives 0.5. The way
  // needs a length above zero, since t divides by it.
  const float t = at_ / length, eased = t * t * (3 - 2 * t);
  object().setWorldPosition({start_ + way * eased, object().worldPosition().z});
}

void RoomPlatform::describe(Description& d) {
  d.field("way", &RoomPlatform::way);
  d.field("moveSpd", &RoomPlatform::moveSpd);
  d.field("waitSec", &RoomPlatform::waitSec);
}

// Block, plate and gate

void RoomPushBlock::contactStay(const Contact& contact) {
  const auto player = contact.get<RoomPlayer>();
  if (!player || isMoving_ || isStuck) return;
  // The side comes from where the player stands, not from where he looks, so the block moves
  // straight away from him.
  const Vec2 toBlock = (object().worldPosition() - player->object().worldPosition()).xy();
  const CommonStatus::Direct side = RoomFigure::directOf(toBlock, CommonStatus::DIRECT_UP);
  const Vec2 way = RoomFigure::wayOf(side), wish = player->way();
  // Stricter than a ledge: at 0.8 a slanted push, 0.71, does not count. It takes 12 contacts in a
  // row.
  pushed_ = wish.x * way.x + wish.y * way.y > 0.8f ? pushed_ + 1 : 0;
  if (pushed_ < 12) return;
  pushed_ = 0;
  const auto walls = World::find("物マップ")->get<TileLayer>();
  // The cell one tile on must be empty in this layer. Otherwise the block stays, and the pushing
  // has to begin again.
  if (!walls->at(walls->cellAt(object().worldPosition().xy() + way))) run(this, slide(way));
}

// The way is measured from the start and capped at 1, so the block ends exactly one tile on,
// whatever the frame rate. pushMoveSpd must be above zero, or the loop would not end.
Routine RoomPushBlock::slide(Vec2 way) {
  isMoving_ = true;
  Effects::play("振動", 0.4f);
  const Vec3 from = object().worldPosition();
  for (float at = 0; at < 1;) {
    at = std::min(at + pushMoveSpd * Time::delta(), 1.0f);
    object().setWorldPosition(from + Vec3(way * at));
    co_await frames(1);
  }
  isMoving_ = false;
}

void RoomPlate::contactEnter(const Contact& contact) {
  const auto block = contact.get<RoomPushBlock>();
  if (!block || !gate) return;
  // Stops further pushes, but not the slide that is under way, so the block still comes to rest on
  // its tile.
  block->isStuck = true;
  Effects::play("謎解き音");
  if (const auto picture = get<SpriteRenderer>()) picture->sprite = pressed;
  gate->open();
}

void RoomPlate::describe(Description& d) {
  d.field("gate", &RoomPlate::gate);
  d.field("pressed", &RoomPlate::pressed);
}

void RoomGate::build(GameObject& root) {
  const auto bars = GameObject::make("Bars", root)->add<SpriteRenderer>();
  bars->sprite = sprites::get("Tiles/Works/gate");
  root.add<BoxCollider>();
  root.add<RoomGate>();
  const auto animator = root.add<Animator>();
  animator->add("shut", Clip(1));
  // The bars shrink to a tenth while they rise by 0.45: a picture one unit high and centred keeps
  // its upper edge at 0.5, as if drawn up into the frame.
  animator->add("open", Clip(1.2f)
                            .move("Bars", {{0, {0, 0}}, {1.2f, {0, 0.45f}}})
                            .scale("Bars", {{0, {1, 1, 1}}, {1.2f, {1, 0.1f, 1}}})
                            .call(1.2f, "vanish"));
}

void RoomGate::open() {
  Effects::play("ドア開け");
  get<Animator>()->play("open");
}

// The collider sits on the root, so the way stays shut until the clip has run its 1.2 seconds.
void RoomGate::vanish() { object().destroy(); }

void RoomGate::describe(Description& d) {
  // The clip calls "vanish" by this name, so the two must agree.
  d.operation("open", &RoomGate::open);
  d.operation("vanish", &RoomGate::vanish);
}

void RoomPlace::contactEnter(const Contact& contact) {
  // The sign shows the object's own name, so whoever names the object writes the sign.
  if (contact.get<RoomPlayer>()) look::placeName(object().name());
}

// What drifts

void RoomDrift::started() {
  // Fills the air from the beginning: with one every second and a flight of 4, parts aged 1, 2 and
  // 3 are already on their way. everySec must be above zero, or this loop would not end.
  for (float age = everySec; age < flightSec; age += everySec) letGo(age);
  every(this, everySec, [this] { letGo(0); });
}

void RoomDrift::letGo(float age) {
  const auto object = GameObject::make("drifting", this->object());
  const auto part = object->add<SpriteRenderer>();
  part->sprite = picture;
  part->order = order;
  const Vec2 start{random::range(-spread.x, spread.x), random::range(-spread.y, spread.y)};
  // Each part carries its own copy of age, which the function changes from frame to frame.
  const auto move = [this, part, start, age]() mutable {
    const float t = age / flightSec;
    // The start shifts the sway, so neighbours do not swing in step.
    part->object().setPosition(start + way * t + Vec2{std::sin(age * 2.2f + start.x * 7) * sway, 0});
    // Fades in over the first sixth of the flight and out over the last: at t = 0.1 it has 0.6 of
    // its alpha. At t = 1 nothing is left to see when it is removed.
    part->color.a = alpha * std::min(1.0f, std::min(t, 1 - t) * 6);
    age += Time::delta();
    if (t >= 1) part->object().destroy();
  };
  eachFrame(*part, move);
}

void RoomDrift::describe(Description& d) {
  d.field("picture", &RoomDrift::picture);
  d.field("way", &RoomDrift::way);
  d.field("spread", &RoomDrift::spread);
  d.field("everySec", &RoomDrift::everySec);
  d.field("flightSec", &RoomDrift::flightSec);
  d.field("alpha", &RoomDrift::alpha);
  d.field("sway", &RoomDrift::sway);
  d.field("order", &RoomDrift::order);
}

// Shots

void RoomShot::fire(Vec3 from, Vec2 way) {
  const auto object = GameObject::make("Shot", World::find("BeamBox"));
  object->setWorldPosition(from);
  const auto picture = GameObject::make("Image", object)->add<SpriteRenderer>();
  picture->sprite = sprites::get("Effect/ring");
  picture->stands = true;
  picture->size = {1, 1};
  picture->object().setPosition({0, 0.35f});  // it flies higher than the feet, by which it is judged
  const auto shape = object->add<CircleCollider>();
  shape->trigger = true;
  shape->radius = 0.2f;
  object->add<RoomShot>()->way_ = way;
  Effects::play("beam1", 0.7f);
}

void RoomShot::tick() {
  constexpr float speed = 11;
  const float step = speed * Time::delta();
  object().setPosition(object().position() + Vec3(way_ * step));
  // left_ is the range that remains; a shot that meets nothing ends when it is used up.
  if ((left_ -= step) < 0) object().destroy();
}

void RoomShot::hit(const char* effect, const char* sound, Vec3 at) {
  playEffect(effect, at);
  Effects::play(sound, 0.7f);
  object().destroy();
}

static void shout(const Collider& who, const std::string& words) {
  // Hangs on the one who was hit, so the words move along with him.
  const auto text = GameObject::make("Shout", who.object())->add<TextMesh>();
  text->text = words;
  text->outline = 0.06f;
  text->order = 60;
  text->object().setPosition({0, 1.4f});
  after(*text, 1, [text] { text->object().destroy(); });
}

/// Shots fly over water and ledges.
static bool isLow(const Contact& contact) {
  const auto status = contact.behaviour<StatusTileScript>();
  return (status && !status->beamStop) || contact.behaviour<CharaJumpMoveTileScript>();
}

void RoomShot::contactEnter(const Contact& contact) {
  // The player is left out because the shot starts close to him. One step can bring several
  // contacts, and after hit() the dying shot must not strike a second time.
  if (contact.other->trigger || contact.get<RoomPlayer>() || object().isDying()) return;
  if (const auto figure = contact.get<RoomFigure>()) {
    figure->flash();
    shout(*contact.other, "いたっ！");
    return hit("Effect/hit", "攻撃1", contact.object().worldPosition() + Vec3{0, 0.4f});
  }
  if (contact.behaviour<BreakableTileScript>()) {
    // Only the cell that was touched is removed, not the whole layer.
    contact.layer->remove(contact.cell);
    return hit("Effect/leaf", "攻撃3", contact.layer->middle(contact.cell));
  }
  // Whatever is left stops the shot, except low tiles, over which it flies on.
  if (!isLow(contact)) hit("Effect/hit", "ぶつかる音", object().worldPosition() + Vec3{0, 0.35f});
}
