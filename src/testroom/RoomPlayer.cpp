/*
 * Turns input into the player's movement and handles the ground below him. tick() reads the input
 * and moves him, then frame() looks at where he got to: it ends a slide, starts a fall or shows
 * his steps. RoomFoot, on a child, writes the tile and the platform it touches into the player's
 * private fields, and ground() reads the tile's script from there. jump() and fall() run over many
 * frames and hold isBusy_ meanwhile, which shuts out input, shots and further falls.
 */
#include "testroom/RoomPlayer.h"

#include "engine/draw/Canvas.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/Pointers.h"
#include "testroom/RoomHud.h"
#include "testroom/RoomTalker.h"
#include "testroom/RoomThings.h"

using sound::Effects;

static const Register<RoomPlayer> registered;

namespace {

/// A finger on the field is a stick that begins where it came down.
Vec2 fieldStick() {
  // Kept between calls, by finger. A finger whose beginning was not seen here, or that something
  // else has taken, steers nothing.
  static std::map<int, Vec2> starts;
  constexpr float reach = 90;
  Vec2 way;
  // Lifted fingers are forgotten, so that a later one with the same id does not steer from an old
  // start.
  std::erase_if(starts, [](const auto& start) { return !Input::touch(start.first); });
  for (const Touch& touch : Input::touches()) {
    if (Pointers::isTaken(touch.id)) continue;
    const Vec2 point = canvas::fromScreen(touch.position);
    if (touch.phase == TouchPhase::Began) starts[touch.id] = point;
    // 90 units from the start are full speed, 45 are half. Below 0.2, or 18 units, the finger
    // counts as still. With several fingers the last in the list wins.
    if (const auto start = starts.find(touch.id); start != starts.end()) way = (point - start->second) / reach;
  }
  return way.length() < 0.2f ? Vec2() : way;
}

Vec2 keys() {
  if (RoomHud::isBusy()) return {};
  const auto down = [](const char* arrow, const char* letter) {
    return float(Input::isDown(arrow) || Input::isDown(letter));
  };
  // Opposite keys cancel out. Two at once give a length of about 1.41, which control() shortens.
  return {down("right", "d") - down("left", "a"), down("up", "w") - down("down", "s")};
}

}  // namespace

void RoomPlayer::build(GameObject& root) {
  RoomFigure::build(root);
  const auto body = root.add<Body>();
  body->gravityScale = 0;
  body->freezeRotation = true;
  // Without sharp corners, so that it slips round those of others.
  const auto shape = root.add<PolygonCollider>();
  shape->friction = 0;
  shape->points = {{-0.2f, -0.22f}, {0.2f, -0.22f}, {0.3f, -0.12f}, {0.3f, 0.1f},
                   {0.2f, 0.2f},    {-0.2f, 0.2f},  {-0.3f, 0.1f},  {-0.3f, -0.12f}};
  root.add<RoomPlayer>();
  const auto foot = GameObject::make("PlayerFootAtari", root);
  // The foot has a body and a small trigger of its own, so the ground is judged by the middle of
  // the feet and not by the wider shape above.
  foot->add<Body>()->type = BodyType::Kinematic;
  const auto sole = foot->add<BoxCollider>();
  sole->trigger = true;
  sole->size = {0.2f, 0.1f};
  foot->add<RoomFoot>();
  RoomReach::build(root);
}

void RoomPlayer::started() {
  // The parent at the start is where ride() puts him back when a platform lets him go.
  box_ = object().parent();
  before_ = safe_ = object().worldPosition().xy();
}

// The stick goes before the keys, the keys before a finger on the field.
Vec2 RoomPlayer::control() const {
  Vec2 way = keys();
  if (const auto stick = World::any<Joystick>(); stick && stick->value() != Vec2())
    way = stick->value();
  else if (way == Vec2())
    way = fieldStick();
  // Shortened but never lengthened: {1, 1} becomes about 0.71 each, while a stick tilted halfway
  // still walks slowly.
  return way.length() > 1 ? way / way.length() : way;
}

void RoomPlayer::move(Vec2 way, float speed) {
  object().setWorldPosition(object().worldPosition() + Vec3(way * (speed * Time::delta())));
}

void RoomPlayer::tick() {
  // Counts on while he is busy, so a jump does not lengthen the pause between shots.
  untilShot_--;
  hasMoved_ = false;
  // Taken before any move and relative to the parent, so slide() can measure how far he really
  // came.
  before_ = object().position().xy();
  way_ = isBusy_ ? Vec2() : control();
  if (isBusy_) return;
  // During a slide the input moves nothing, and hasMoved_ stays false, so he glides without steps.
  if (slide_ != Vec2()) return move(slide_, ground<IceTileScript>() ? 6 : speed);
  // The belt adds its 2 tiles a second to his own walk and carries him when he stands, but not
  // while he is on a platform above it.
  if (const auto belt = ground<CharaMoveTileScript>(); belt && !platform_) move(RoomFigure::wayOf(belt->moveDirect), 2);
  RoomFigure& figure = *get<RoomFigure>();
  figure.direct = RoomFigure::directOf(way_, figure.direct);
  if (way_ == Vec2()) return;
  // The slide takes the side he faces, so a slanted way onto the ice goes on straight from the
  // next tick.
  if (ground<IceTileScript>()) slide_ = RoomFigure::wayOf(figure.direct);
  move(way_, speed);
  hasMoved_ = true;
}

void RoomPlayer::frame() {
  if (isBusy_) return;
  if (slide_ != Vec2()) slide();
  const auto status = ground<StatusTileScript>();
  // A platform keeps him dry. The return below also keeps the water from becoming the safe place.
  if (status && status->cliff && !platform_) {
    run(this, fall());
    return;
  }
  // Places on a platform are left out, for it moves on and there may be water there later.
  if (!platform_) safe_ = object().worldPosition().xy();
  showSteps();
}

/// Until the ice ends, or something stands in the way.
void RoomPlayer::slide() {
  const Vec2 went = object().position().xy() - before_;
  const float along = went.x * slide_.x + went.y * slide_.y;
  // On ice he should make 6 tiles a second; less than 0.3 * 4.2 = 1.26 along the slide means that
  // something blocks him.
  if (!ground<IceTileScript>() || along < 0.3f * speed * Time::delta()) slide_ = {};
}

/// Floors and stairs are heard.
bool RoomPlayer::isOnStone() const {
  const auto layer = World::find("足音")->get<TileLayer>();
  return layer->at(layer->cellAt(object().worldPosition().xy()));
}

void RoomPlayer::showSteps() {
  RoomFigure& figure = *get<RoomFigure>();
  if (!hasMoved_ || slide_ != Vec2()) return figure.stand();
  // The steps follow the wish: a stick at half gives half the pace. What a belt adds is not
  // counted.
  figure.walk(speed * way_.length() * Time::delta());
  if (figure.isStepping() && isOnStone()) Effects::play("階段音1", 0.4f);
}

void RoomPlayer::contactStay(const Contact& contact) {
  const auto ledge = contact.behaviour<CharaJumpMoveTileScript>();
  if (!ledge || isBusy_) return;
  const Vec2 down = RoomFigure::wayOf(ledge->moveDirect);
  // A moment of pushing tells the wish from an accident.
  pushing_ = way_.x * down.x + way_.y * down.y > 0.6f ? pushing_ + 1 : 0;
  // Six contacts in a row with more than 0.6 of the push towards the drop; a full slanted push,
  // 0.71, is enough. One weaker contact starts the count again.
  if (pushing_ > 5) run(this, jump(down * 1.7f));
}

Routine RoomPlayer::jump(Vec2 by) {
  constexpr int length = 22;
  pushing_ = 0;
  isBusy_ = true;
  // Out of the physics for the jump, or the ledge itself would hold him back.
  get<Body>()->simulated = false;
  Effects::play("ジャンプ用ぴゅるん");
  RoomFigure& figure = *get<RoomFigure>();
  if (by.x != 0) figure.pose(by.x > 0 ? RoomFigure::JumpRight : RoomFigure::JumpLeft);
  GameObject& image = figure.picture().object();
  const Vec3 ground = image.position(), from = object().position();
  for (int i = 1; i <= length; i++) {
    const float t = float(i) / length;
    object().setPosition(from + Vec3(by * t));
    // Only the picture rises: 0.8 at the middle, t = 0.5, and back to its place at t = 1. The
    // object itself goes straight along the ground.
    image.setPosition(ground + Vec3{0, 3.2f * t * (1 - t)});
    co_await frames(1);
  }
  playEffect("Effect/dust", object().worldPosition() + Vec3{0, -0.1f}, 18);
  get<Body>()->simulated = true;
  isBusy_ = false;
}

Routine RoomPlayer::fall() {
  isBusy_ = true;
  slide_ = {};
  SpriteRenderer& picture = get<RoomFigure>()->picture();
  Effects::play("潜水音");
  playEffect("Effect/water", object().worldPosition() + Vec3{0, 0.6f}, 12);
  picture.setEnabled(false);
  object().child("Shadow")->setActive(false);
  co_await seconds(0.9);
  const Vec2 back = safe_ - object().worldPosition().xy();
  // Sets him up to 0.2 beyond the safe place, away from the water's edge. For a way back of 0.5
  // the factor is 0.4, which makes 0.2; the max keeps a way of zero from dividing by zero.
  object().setWorldPosition(safe_ + back * (0.2f / std::max(back.length(), 0.2f)));
  object().child("Shadow")->setActive(true);
  for (int i = 0; i < 8; i++) {
    // The last round, i = 7, leaves the picture on; an odd number of rounds would leave him
    // hidden.
    picture.setEnabled(i % 2);
    co_await frames(4);
  }
  isBusy_ = false;
}

void RoomPlayer::ride(const Ref<GameObject>& platform) {
  // The foot reports the platform again with each lasting contact, so the same one must change
  // nothing.
  if (platform == platform_) return;
  platform_ = platform;
  object().setParent(platform ? platform : box_, true);
}

void RoomPlayer::shoot() {
  if (isBusy_ || untilShot_ > 0) return;
  untilShot_ = 12;
  const Vec2 way = RoomFigure::wayOf(get<RoomFigure>()->direct);
  RoomShot::fire(object().worldPosition() + Vec3(way * 0.5f), way);
}

void RoomFoot::touch(const Contact& contact) {
  RoomPlayer& player = this->player();
  if (contact.get<RoomPlatform>()) player.ride(contact.object());
  // Only trigger layers count as ground.
  if (!contact.layer || !contact.other->trigger) return;
  player.layer_ = contact.layer;
  player.tile_ = contact.tile;
}

void RoomFoot::contactExit(const Contact& contact) {
  RoomPlayer& player = this->player();
  if (player.platform_ && &contact.object() == player.platform_.get()) player.ride({});
  // The next tile may report before the last one is left, so only the tile still remembered is
  // cleared.
  if (contact.layer == player.layer_ && contact.tile == player.tile_) player.layer_ = {}, player.tile_ = 0;
}
