/*
 * Lets the player notice, face and address those who have something to say. The player's RoomReach
 * holds a small trigger ahead of him and remembers the talker in it; use(), called from the keys
 * or the talk button, passes the player to that talker's talk(). Apart from this, a talker's wide
 * RoomSight reacts as soon as the player comes near.
 */
#include "testroom/RoomTalker.h"

#include "engine/draw/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "testroom/RoomHud.h"
#include "testroom/RoomPlayer.h"

static const Register<RoomTalker> registered;

void RoomTalker::build(GameObject& root) {
  RoomFigure::build(root);
  root.add<BoxCollider>()->size = {0.7f, 0.5f};
  root.add<RoomTalker>();
  const auto sight = GameObject::make("BattleAye", root)->add<BoxCollider>();
  sight->trigger = true;
  sight->size = {6, 5};
  sight->object().add<RoomSight>();

  const auto mark = GameObject::make("Mark", root);
  mark->setPosition({0, 1.35f});
  mark->setActive(false);
  const auto picture = mark->add<SpriteRenderer>();
  picture->sprite = sprites::get("CharaChip/発見");
  picture->order = 60;
  // Springs from 0.2 over 1.3 to full size within 0.22 seconds and hides at 1.05, shortly before
  // the clip ends.
  mark->add<Animator>()->add("pop", Clip(1.1f)
                                        .scale("", {{0, {0.2f, 0.2f, 1}, Ease::Smooth},
                                                    {0.12f, {1.3f, 1.3f, 1}, Ease::Smooth},
                                                    {0.22f, {1, 1, 1}},
                                                    {1.1f, {1, 1, 1}}})
                                        .show("", {{0, true, Ease::Jump}, {1.05f, false, Ease::Jump}}));
}

void RoomTalker::talk(const GameObject& to) {
  const auto figure = get<RoomFigure>();
  // Things without a figure can talk too; they just do not turn.
  if (figure) figure->lookAt(to);
  if (!audioSE.empty()) sound::Effects::play(audioSE);
  figure ? RoomHud::say(messages, object().name(), figure->chip) : RoomHud::say(messages);
}

void RoomSight::contactEnter(const Contact& contact) {
  if (!contact.get<RoomPlayer>()) return;
  sound::Effects::play("ぴゅるん");
  object().parent()->child("Mark")->setActive(true);
  // Needs a parent with a figure and a child "Mark", as RoomTalker::build() makes them.
  object().parent()->get<RoomFigure>()->lookAt(contact.object());
}

void RoomReach::build(GameObject& root) {
  const auto hand = GameObject::make("AyeAtari", root);
  hand->add<Body>()->type = BodyType::Kinematic;
  const auto shape = hand->add<BoxCollider>();
  shape->trigger = true;
  shape->size = {0.5f, 0.5f};
  hand->add<RoomReach>();
}

// Follows the side he faces, even when he only turns. It reads the figure of its direct parent, so
// the hand must hang right below the player.
void RoomReach::tick() { object().setPosition(RoomFigure::wayOf(object().parent()->get<RoomFigure>()->direct) * 0.7f); }

void RoomReach::contactEnter(const Contact& contact) {
  // With two talkers in reach the later one counts.
  if (const auto talker = contact.get<RoomTalker>()) talker_ = talker;
}

void RoomReach::contactExit(const Contact& contact) {
  // Forgets only the one it holds: if A comes, then B, and A leaves, B stays.
  if (talker_ && &talker_->object() == &contact.object()) talker_ = {};
}

void RoomReach::use() {
  if (talker_) talker_->talk(*object().parent());
}
