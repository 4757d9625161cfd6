/*
 * Plays on a field by holding directions, tapping and pressing keys, and judges each step by
 * reading the state of the game afterwards. goTo is the core: it finds a path, follows it stretch
 * by stretch, and plans again after every interruption, once waitForControl has played out
 * whatever holds him. talk adds a push into the target, and finishTalk then taps through messages
 * and fights battles until he can walk, or until a choice or screen is left to the caller. Moves
 * begin with waitForControl, since steering means nothing while the game holds him.
 */
#include "drive/play/FieldPlayer.h"

#include <ostream>

#include "core/status/Battle.h"
#include "drive/play/Fight.h"
#include "drive/play/Steering.h"
#include "engine/Strings.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "events/FieldMessageScript.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/FieldTakarabakoScript.h"
#include "field/FieldTransitions.h"
#include "field/menu/WarpPopupScript.h"

namespace {

/// Frames of pushing without moving after which he is stuck.
constexpr int stuckFrames = 8;

/// Turns a page: at the top, where no choice can appear under the finger.
constexpr Vec2 pageTap{0, 500};

// Throws where there is no field, so callers can use the result directly. The reference must not
// be kept across frames that may change the scene; such code holds a Ref and tests it.
FieldControl& player() {
  const auto found = FieldControl::find();
  if (!found) throw DriveError("the player is not on a field, but in scene " + Scenes::active());
  return *found;
}

Vec2 bodyMiddle() { return player().get<Collider>()->bounds().centre(); }

std::string placeText(Vec2 place) { return fmt::format("{:.2f} {:.2f} in {}", place.x, place.y, Scenes::active()); }
std::string playerPlaceText() { return placeText(player().object().worldPosition().xy()); }

// Tests a single point, the origin of the touch coordinates; whatever takes a touch there counts
// as a cover.
bool isCovered() { return bool(Pointers::targetAt({})); }

/// An event may open a screen over its message window, and wait until it is closed.
bool isUnderScreen(const FieldMessageScript& window) {
  // Targets below the window's own object belong to the window and don't count as being over it.
  const auto isOver = [&](const Ref<TouchTarget>& target) {
    return target && !target->object().isBelow(window.object());
  };
  // A curtain covers the window too, but leaves nothing to press.
  return isOver(Pointers::targetAt(pageTap)) && std::ranges::any_of(World::all<Button>(), [&](const auto& button) {
           // A button counts only if a touch at its own place would reach it, not something in
           // front of it.
           const auto target = Pointers::targetAt(button->object().worldPosition().xy());
           return isOver(target) && &target->object() == &button->object();
         });
}

/// The game moves him, or is about to.
bool isCarried(const FieldControl& control) {
  return isFieldTransition() || control.jumpFlg || control.slip || control.battleAyeMoveFlg || control.battleReturnFlg;
}

bool isNamed(const GameObject& object, const std::string& name) {
  const auto npc = object.get<FieldNpcScript>();
  const auto chest = object.get<FieldTakarabakoScript>();
  const auto gate = object.get<FieldWarpGateScript>();
  return object.name() == name || (npc && npc->eventClassName == name) || (npc && npc->battleEventData == name) ||
         (chest && chest->itemClassName == name) || (gate && gate->warpGateId == name);
}

std::vector<Ref<GameObject>> objectsNamed(const std::string& name) {
  std::vector<Ref<GameObject>> found = World::findAll(name);
  // Finds those that bear the name as an event, battle, chest or gate. Objects of that very name
  // are skipped, as findAll has them already.
  for (const auto& collider : World::all<Collider>())
    if (collider->object().name() != name && isNamed(collider->object(), name)) found.push_back(collider->object());
  return found;
}

bool isOpenedChest(const Ref<GameObject>& object) {
  const auto chest = object->get<FieldTakarabakoScript>();
  return chest && chest->opened;
}

Destination destinationNamed(const std::string& name) {
  constexpr float besideIt = 1.5f;
  Destination destination{.places = {}, .tolerance = besideIt, .objects = objectsNamed(name), .scene = name};
  // Opened chests give way to anything else of that name: of two chests with the same item, only
  // the closed one stays. If all are open they are kept, so that he can still walk there and
  // talk() can say why it refuses.
  if (!std::ranges::all_of(destination.objects, isOpenedChest)) std::erase_if(destination.objects, isOpenedChest);
  // What has no collider can't be bumped into, so its position itself becomes a place to reach.
  for (const auto& object : destination.objects)
    if (!object->getBelow<Collider>()) destination.places.push_back(object->worldPosition().xy());
  // Without objects the name may still be that of a scene, as long as a door leads there.
  if (destination.objects.empty() && !hasDoorTo(name))
    throw DriveError(fmt::format("there is no object, event, chest, gate or door {} in {}", name, Scenes::active()));
  return destination;
}

/// Is someone about to be walked into, other than at the destination?
bool isWandererAhead(int direct, const Destination& destination) {
  constexpr float lookAhead = 0.2f;
  const Box body = player().get<Collider>()->bounds();
  const Vec2 shift = direction::vector(direct) * lookAhead;
  return std::ranges::any_of(World::all<FieldNpcScript>(), [&](const auto& npc) {
    const auto collider = npc->template get<Collider>();
    // Passes over those whose walkUpdateTime is zero, and the objects he is meant to reach, since
    // walking into these is the aim.
    if (npc->walkUpdateTime == 0 || !collider || std::ranges::count(destination.objects, Ref(npc->object())))
      return false;
    const Box other = collider->bounds();
    return gap(Convex::box(body.low + shift, body.high + shift), Convex::box(other.low, other.high)) < 0;
  });
}

// The longer axis decides. A tie goes to the vertical one, so (1, 1) is up.
int directionOf(Vec2 way) {
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? direction::right : direction::left;
  return way.y > 0 ? direction::up : direction::down;
}

/// The next step toward the end of a straight stretch: back onto its line first. Nothing once he is there.
std::optional<int> stepToward(Vec2 end, Vec2 way) {
  // With a baseSpdX of 0.1 he counts as there within 0.06. A much tighter bound could make him
  // step to and fro across the spot.
  const float tolerance = std::abs(player().baseSpdX) / 2 + 0.01f;
  // Splits what is left into a part along the stretch and a part across it, which needs `way` to
  // have length 1. With `way` (1, 0) and (3, 0.5) left, `aside` is (0, 0.5), so he goes up before
  // he goes right.
  const Vec2 left = end - bodyMiddle(), ahead = way * dot(left, way), aside = left - ahead;
  if (aside.length() > tolerance) return directionOf(aside);
  // Once he has passed the end the product is negative, so overshooting counts as arriving.
  if (dot(left, way) > tolerance) return directionOf(way);
  return {};
}

}  // namespace

bool canWalk() {
  const auto control = FieldControl::find();
  return control && control->checkControlable() && !control->autoWalkFlg && !isCarried(*control) && !isCovered();
}

// Walking

void FieldPlayer::walk(Vec2 place) {
  const Destination destination{.places = {place}, .tolerance = 0, .objects = {}, .scene = {}};
  const Path path = goTo([&] { return destination; }, fmt::format("{} {}", place.x, place.y));
  // Behind the door an event may be waiting, so this plays on until he can walk or a choice is
  // open.
  if (path.end == Path::End::Enters) finishTalk();
}

void FieldPlayer::walk(const std::string& name) {
  const Path path = goTo([&] { return destinationNamed(name); }, name);
  if (path.end == Path::End::Enters) finishTalk();
}

Path FieldPlayer::goTo(const std::function<Destination()>& destination, const std::string& what,
                       const std::function<bool()>& isOver) {
  constexpr int mostTries = 12, mostWaits = 300, waitFrames = 10;
  waitForControl();
  // Becomes empty when the field he started on is gone, which the loop reports as having left.
  const Ref<FieldControl> walker = player();
  const std::string scene = Scenes::active();
  int shortest = std::numeric_limits<int>::max(), tries = 0, waits = 0;
  for (;; waitForControl()) {
    if (!walker) throw DriveError(fmt::format("on the way to {} he left {} for {}", what, scene, playerPlaceText()));
    // Asked again in each round, because objects can move, vanish or be opened on the way.
    const Destination now = destination();
    const auto [path, nearest] = findPath(player(), now);
    if (!path) throw DriveError(fmt::format("no way leads to {}; the way ends at {}", what, placeText(nearest)));
    // A path shorter than any before clears both counters, so the limits apply only to rounds
    // without gain. Twelve vain tries are allowed and the thirteenth throws; waiting for somebody
    // to step aside has its own, far larger limit.
    if (path->length < shortest) tries = waits = 0;
    shortest = std::min(shortest, path->length);

    const Progress progress = follow(*path, now);
    if (progress == Progress::Done || (isOver && isOver())) return *path;
    const bool isKeptWaiting = progress == Progress::KeptWaiting;
    if (isKeptWaiting) driver_.frames(waitFrames);
    if (isKeptWaiting ? ++waits > mostWaits : ++tries > mostTries)
      throw DriveError(fmt::format("he gets no nearer to {}; the way ends at {}", what, playerPlaceText()));
  }
}

FieldPlayer::Progress FieldPlayer::walkStretch(Steering& steering, Vec2 end, int direct,
                                               const Destination& destination) {
  // Being swept along by a current is no progress either.
  float nearest = std::numeric_limits<float>::max();
  // `idle` counts the frames since he last came nearer to the end than ever before on this
  // stretch. Regaining ground from which he was pushed back therefore doesn't reset it.
  for (int idle = 0; const auto step = stepToward(end, direction::vector(direct)); idle++) {
    if (const float left = (end - bodyMiddle()).length(); left < nearest - 0.01f) {
      nearest = left;
      idle = 0;
    }
    if (idle > stuckFrames) return Progress::Interrupted;
    // Asked before the step is taken, as walking into somebody can start an event.
    if (isWandererAhead(*step, destination)) return Progress::KeptWaiting;
    steering.hold(*step);
    driver_.frames(1);
    if (!canWalk()) return Progress::Interrupted;
  }
  return Progress::Done;
}

FieldPlayer::Progress FieldPlayer::walkCorners(const Path& path, const Destination& destination) {
  // On ice the least step to the side would start a slide.
  if (path.startsOnIce && path.corners.size() == 1) return Progress::Done;
  Steering steering;
  // Corner 0 is the start of the path, so each stretch runs from the corner before, and its
  // direction follows from the two.
  for (size_t i = 1; i < path.corners.size(); i++) {
    const int direct = directionOf(path.corners[i] - path.corners[i - 1]);
    if (const Progress progress = walkStretch(steering, path.corners[i], direct, destination);
        progress != Progress::Done)
      return progress;
  }
  // Lines him up with the last corner as seen along the direction of the push, so that he doesn't
  // meet a door or an object off to one side.
  return walkStretch(steering, path.corners.back(), path.direct, destination);
}

FieldPlayer::Progress FieldPlayer::follow(const Path& path, const Destination& destination) {
  // Remembered before the walk, to tell afterwards whether the object has wandered off meanwhile.
  const Vec2 objectPlace = path.object ? path.object->worldPosition().xy() : Vec2();
  const Progress walked = walkCorners(path, destination);
  driver_.frames(1);
  if (walked == Progress::KeptWaiting) return walked;
  const bool isThere = walked == Progress::Done;
  if (path.end == Path::End::Arrives) {
    // A gate stops him as soon as he steps on it.
    const auto isOnGate = [](const auto& object) { return object && object->template get<FieldWarpGateScript>(); };
    // The field may be gone by now, so it is looked for before anything asks where he is.
    const bool isNear = FieldControl::find() && (path.corners.back() - bodyMiddle()).length() < 0.5f;
    const bool opensGate = isNear && player().controlStop && std::ranges::any_of(destination.objects, isOnGate);
    return isThere || opensGate ? Progress::Done : Progress::Interrupted;
  }
  if (!isThere || !canWalk()) return Progress::Interrupted;
  if (path.end == Path::End::Faces) {
    // If it has moved by 0.2 or more he would push into nothing; goTo then plans a new path.
    const bool isStillThere = path.object && (path.object->worldPosition().xy() - objectPlace).length() < 0.2f;
    return isStillThere ? Progress::Done : Progress::Interrupted;
  }
  const Progress progress = pushOn(path.direct);
  // Only a door makes the push an arrival. After any other push he stands somewhere new, and goTo
  // has to plan from there.
  return path.end == Path::End::Enters ? progress : Progress::Interrupted;
}

// Ends after 8 frames in a row without movement, after 120 frames in all, beyond 1.5 from the
// start, or when he loses control. Done means that the field is being left, and Interrupted
// everything else.
FieldPlayer::Progress FieldPlayer::pushOn(int direct) {
  constexpr float farthest = 1.5f;
  const Ref<FieldControl> walker = player();
  const Vec2 start = bodyMiddle();
  {
    Steering steering;
    steering.hold(direct);
    for (int idle = 0, frames = 0; idle < stuckFrames && frames < 120; frames++) {
      const Vec2 before = bodyMiddle();
      driver_.frames(1);
      // The order matters: bodyMiddle() throws once the field is gone, so the walker is tested
      // first.
      if (!walker || !canWalk() || (bodyMiddle() - start).length() > farthest) break;
      idle = (bodyMiddle() - before).length() < 0.01f ? idle + 1 : 0;
    }
  }
  // A slide may end in a door.
  for (int left = GameDriver::patience; walker && walker->slip && !isFieldTransition() && left > 0; left--)
    driver_.frames(1);
  // Read before the extra frame, which could change what there is to see.
  const bool isLeaving = !walker || isFieldTransition();
  driver_.frames(1);
  return isLeaving ? Progress::Done : Progress::Interrupted;
}

void FieldPlayer::slide(int direct) {
  waitForControl();
  pushOn(direct);
}

// Events

void FieldPlayer::talk(const std::string& name) {
  constexpr int mostTries = 10;
  waitForControl();
  const auto objects = destinationNamed(name).objects;
  if (objects.empty()) throw DriveError(name + " is a scene; walk there");
  if (std::ranges::all_of(objects, isOpenedChest)) throw DriveError("the chest " + name + " is open already");
  // A trainer may see him first.
  const auto hasBegun = [&] {
    return std::ranges::any_of(objects, [](const Ref<GameObject>& object) {
      // An object that has vanished counts as begun, since its event may remove it.
      if (!object) return true;
      const auto npc = object->get<FieldNpcScript>();
      // Things that are neither an NPC nor a chest never count as begun while they exist; the loop
      // below handles them as silent.
      return npc ? npc->eventing || npc->battleAyeWalking : isOpenedChest(object);
    });
  };
  for (int tries = 0; !hasBegun(); tries++) {
    if (tries == mostTries) throw DriveError(fmt::format("{} does not answer at {}", name, playerPlaceText()));
    const Path path = goTo([&] { return destinationNamed(name); }, name, hasBegun);
    // Where the path ends on a trigger or in a door, getting there was all that was needed, and no
    // push follows.
    if (hasBegun() || path.end != Path::End::Faces) break;
    // Decided before the push, which may remove the object.
    const bool isSilent = !path.object->get<FieldNpcScript>() && !path.object->get<FieldTakarabakoScript>();
    pushOn(path.direct);
    // A battle that breaks out during the push is not the answer of a silent thing, so the loop
    // goes round: goTo has the battle fought and he pushes again.
    if (isSilent && !CommonStatus::battleFlg) break;  // such as a switch or a block
  }
  finishTalk();
}

void FieldPlayer::finishTalk() {
  // Longer than any curtain takes, and than the gap between two steps of an event.
  constexpr int popupFrames = 40, calmFrames = 3;
  // Both count frames in a row. `calm` ends the talk when he could walk in 3 of them, as a single
  // one may be a gap within an event. `covered` ends it when something has lain over a halted
  // player for 40, which is then left to the caller.
  int covered = 0, calm = 0;
  for (int left = 10 * GameDriver::patience; calm < calmFrames && covered < popupFrames; left--) {
    if (left == 0) throw DriveError("the player does not get his control back at " + playerPlaceText());
    const auto control = FieldControl::find();
    const auto message = World::any<FieldMessageScript>();
    const bool isAsked = bool(World::find("YesNoPopupYesButton"));
    // While a screen lies over the window a tap would hit that screen, so no page is turned.
    const bool isWaiting = message && !isAsked && isUnderScreen(*message);
    if (CommonStatus::battleFlg) {
      fight(driver_, out_);
    } else if (message && !isWaiting) {
      tapMessage();
      // Looked up again, because the tap lets the game run and the window may have closed. An open
      // choice is for the caller to make.
      if ((message && message->SelectEventOnner->isActive()) || World::find("YesNoPopupYesButton")) return;
    } else if (!control) {
      // No field, battle or message is left, so nothing here could bring control back.
      return;
    } else {
      // Forgets the line, so that the same words are printed again when they are said another
      // time.
      lastLine_.clear();
      driver_.frames(1);
    }
    calm = canWalk() ? calm + 1 : 0;
    const bool isStopped = isWaiting || (!message && isCovered());
    covered = control && isStopped && !isCarried(*control) ? covered + 1 : 0;
  }
}

void FieldPlayer::tapMessage() {
  const FieldMessageScript& window = *World::any<FieldMessageScript>();
  std::string line = text::replaced(window.MessageText->layout().plain(), "\n", " ");
  if (window.MessageCharaImgFrame->isActive() && !window.MessageCharaName->text.empty())
    line = window.MessageCharaName->text + ": " + line;
  // The same page is seen in many rounds, but printed only when it differs from the last line.
  // While the text is empty, the last line is kept.
  if (!window.MessageText->text.empty() && std::exchange(lastLine_, line) != line) out_ << line << std::endl;
  // With a choice open no tap is made, so that nothing is picked by accident.
  if (!window.SelectEventOnner->isActive()) driver_.touch(pageTap);
}

void FieldPlayer::waitForControl() {
  constexpr int mostPopups = 8;
  // finishTalk may return with a popup still open. Escape is tried on up to 8 of them, and then
  // the error names what covers him.
  for (int popups = 0; !canWalk(); popups++) {
    finishTalk();
    if (canWalk()) return;
    // Also throws if he is on no field, so that escape isn't pressed in some other scene.
    const std::string place = playerPlaceText();
    if (popups == mostPopups) {
      const auto cover = Pointers::targetAt({});
      throw DriveError(
          fmt::format("{} keeps him from walking at {}", cover ? cover->object().name() : "an event", place));
    }
    driver_.key("escape");
  }
}
