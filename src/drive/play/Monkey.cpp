// `monkey N` gives random input for N frames: one hand presses this and that, the other holds keys or a finger
// meanwhile, and some replies of the service come late or never. It fails on an error in the log, on what `check`
// finds, and on a screen that it can't leave.
#include <iostream>
#include <map>
#include <random>

#include "drive/Check.h"
#include "drive/Command.h"
#include "drive/InputEvents.h"
#include "drive/play/FieldPlayer.h"
#include "drive/play/Pressing.h"
#include "engine/Numbers.h"
#include "engine/Replacements.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/net/Latency.h"
#include "engine/physics/Collider.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"
#include "field/FieldControl.h"

using inputEvents::finger;
using inputEvents::FingerAct;

namespace {

constexpr const char* arrows[] = {"up", "right", "down", "left"};
constexpr const char* otherKeys[] = {"z", "x", "c", "space", "return", "backspace"};
// clang-format off
constexpr const char* texts[] = {
    "タビたろう", "a", " ", "0", "-1", "99999999999999999999", "<color=red><b>", "'; --", "%s{}\\", ",|:/_", "😀😀", ">>1",
    "http://localhost/", "ああああああああああああああああああああああああああああああああああああああああああああああああ"};
// clang-format on

/// The game has quit, or shows a popup without a button, which asks for a restart.
bool hasEnded() {
  const auto popup = World::find("TojiruPopup");
  return device::isQuitting() || (popup && !World::find("TojiruPopupButton"));
}

class Monkey {
public:
  explicit Monkey(GameDriver& driver) : driver_(driver), random_(uint32_t(random::range(0, 1 << 30))) {}
  ~Monkey() { setLatency({}); }

  void play(int frames) {
    setLatency([this] { return chance(75) ? 0 : chance(93) ? 0.1 * below(40) : never; });
    while (frames_ < frames && !hasEnded()) {
      useOtherHand();
      act();
    }
    setLatency({});
    letGo();
  }

  /// Goes on until the player is in the main menu or can walk. An ending takes longest.
  void findWayOut() {
    constexpr int mostFrames = 40'000;
    const auto isOut = [] {
      const auto button = World::find("BoukenButton");
      return hasEnded() || canWalk() || (Scenes::active() == "MainMenu" && button && isTouchable(*button));
    };
    isLeaving_ = true;
    for (const int last = frames_ + mostFrames; !isOut(); act())
      if (frames_ > last) throw DriveError("no way leads out of " + Scenes::active() + ":\n" + driver_.tree("Canvas"));
  }

  void report(std::ostream& out) const {
    out << "monkey: " << frames_ << " frames;";
    for (const auto& [scene, frames] : framesIn_) out << ' ' << scene << '=' << frames;
    out << (hasEnded() ? " (ended)" : "") << std::endl;
  }

private:
  int below(int end) { return int(random_() % uint32_t(end)); }
  bool chance(int percent) { return below(100) < percent; }
  const auto& anyOf(const auto& list) { return list[size_t(below(int(std::size(list))))]; }
  Vec2 anyPoint() {
    const Vec2 size = canvas::size();
    return {float(below(int(size.x))) - size.x / 2, float(below(int(size.y))) - size.y / 2};
  }

  void wait(int frames) {
    for (int i = 0; i < frames && !device::isQuitting(); i++) {
      driver_.frames(1);
      framesIn_[Scenes::active()]++;
      if (const std::string errors = takeUnexpectedErrors(); !errors.empty())
        throw DriveError(fmt::format("frame {} in {}, after {}:{}", frames_, Scenes::active(), lastTap_, errors));
      // Nothing is drawn in a driven game, but drawing can fail too.
      if (++frames_ % 1000 == 0) driver_.draw();
    }
  }

  void useOtherHand() {
    if (isHolding()) {
      if (chance(10)) letGo();
    } else if (chance(20)) {
      heldKeys_ = {anyOf(arrows)};
      if (chance(30)) heldKeys_.push_back(anyOf(otherKeys));
      for (const std::string& key : heldKeys_) inputEvents::key(key, true);
    } else if (chance(8)) {
      holdFinger();
    }
  }

  bool isHolding() const { return !heldKeys_.empty() || heldPoint_; }

  /// On the stick, which it pushes, or on anything else.
  void holdFinger() {
    const auto stick = World::find(FieldControl::JOYSTICK_NAME);
    heldPoint_ = stick && chance(80) ? stick->worldPosition().xy() : anyPoint();
    finger(FingerAct::Down, *heldPoint_, otherHand);
    wait(1);
    *heldPoint_ += Vec2{float(below(201) - 100), float(below(201) - 100)};
    finger(FingerAct::Move, *heldPoint_, otherHand);
  }

  void letGo() {
    for (const std::string& key : std::exchange(heldKeys_, {})) inputEvents::key(key, false);
    if (const auto point = std::exchange(heldPoint_, {})) finger(FingerAct::Up, *point, otherHand);
    wait(1);
  }

  void act() {
    if (InputField::focused() && chance(70)) return write();
    // While the other hand walks, this one mostly opens and closes things.
    if (canWalk() && chance(isHolding() ? 20 : 88)) return chance(50) ? approach() : holdKeys();
    const int roll = below(100);
    if (roll < 60)
      tap(1);
    else if (roll < 64)
      tap(2);
    else if (roll < 74)
      stroke(anyPoint());
    else if (roll < 80)
      holdKeys();
    else if (roll < 83 || (isLeaving_ && roll < 95) || (isHolding() && roll < 87))
      holdKeys({"escape"}, 1);
    else if (roll < 92)
      touch({anyPoint()}, 2);
    else if (roll < 96)
      look();
    else
      wait(below(100));
    // Often no pause, so that input also falls into transitions.
    if (chance(50)) wait(below(20));
  }

  /// Only a fault that stays counts: things slide in from outside the canvas.
  void look() {
    const auto before = interfaceFaults();
    if (before.empty()) return;
    wait(90);
    for (const std::string& fault : interfaceFaults())
      if (std::ranges::count(before, fault)) throw DriveError("in " + Scenes::active() + ", " + fault);
  }

  std::string nameOf(const TouchTarget& target) const { return Scenes::active() + "/" + target.object().name(); }

  /// Mostly what was tapped least, so that it gets everywhere.
  void tap(int fingers) {
    auto targets = World::all<TouchTarget>();
    std::erase_if(targets, [](const Ref<TouchTarget>& target) {
      return !target->isInteractable() || Pointers::targetAt(target->object().worldPosition().xy()) != target;
    });
    if (targets.empty()) return touch({anyPoint()}, 2);
    std::vector<Vec2> points;
    for (int i = 0; i < fingers; i++) {
      Ref<TouchTarget> target = anyOf(targets);
      for (int tries = below(4); tries > 0; tries--)
        if (const auto& other = anyOf(targets); taps_[nameOf(*other)] < taps_[nameOf(*target)]) target = other;
      taps_[lastTap_ = nameOf(*target)]++;
      points.push_back(target->object().worldPosition().xy());
    }
    for (int times = chance(10) ? 4 : 1; times > 0; times--) touch(points, chance(5) ? 50 : 1);
  }

  void touch(const std::vector<Vec2>& points, int frames) {
    for (const FingerAct act : {FingerAct::Down, FingerAct::Up}) {
      for (size_t i = 0; i < points.size(); i++) finger(act, points[i], int(i));
      wait(act == FingerAct::Down ? frames : 1);
    }
  }

  void stroke(Vec2 from) {
    const Vec2 to = anyPoint();
    const int frames = 2 + below(25);
    finger(FingerAct::Down, from);
    for (int i = 1; i <= frames; i++) {
      wait(1);
      finger(FingerAct::Move, from + (to - from) * (float(i) / float(frames)));
    }
    finger(FingerAct::Up, to);
    wait(1);
  }

  void holdKeys(const std::vector<std::string>& keys, int frames) {
    for (const bool isDown : {true, false}) {
      for (const std::string& key : keys) inputEvents::key(key, isDown);
      wait(isDown ? frames : 1);
    }
  }

  void holdKeys() {
    std::vector<std::string> keys{anyOf(arrows)};
    if (chance(50)) keys.push_back(anyOf(otherKeys));
    holdKeys(keys, 1 + below(30));
  }

  /// Heads straight for something nearby that can be bumped into.
  void approach() {
    constexpr float sight = 9;
    const auto player = FieldControl::find();
    auto near = World::all<Collider>();
    std::erase_if(near, [&](const Ref<Collider>& collider) {
      const float distance = (collider->bounds().centre() - player->object().worldPosition().xy()).length();
      return distance < 1 || distance > sight;
    });
    if (near.empty()) return holdKeys();
    const Vec2 goal = anyOf(near)->bounds().centre();
    for (int steps = 0; steps < 20 && player && canWalk(); steps++)
      holdKeys({arrows[direction::toward(player->object().worldPosition().xy(), goal)]}, 4);
  }

  void write() {
    for (std::string_view rest = anyOf(texts); !rest.empty();) rest.remove_prefix(inputEvents::text(rest));
    holdKeys({chance(80) ? "return" : "escape"}, 1);
  }

  static constexpr double never = 1e9;
  static constexpr int otherHand = 9;  // its finger

  GameDriver& driver_;
  std::mt19937 random_;  // its own, so that it doesn't disturb the game's
  std::map<std::string, int> taps_, framesIn_;
  std::string lastTap_;
  std::vector<std::string> heldKeys_;
  std::optional<Vec2> heldPoint_;
  int frames_ = 0;
  bool isLeaving_ = false;
};

const DefineCommand monkeyCommand("monkey", [](Script& s, Words& w) {
  const int frames = int(w.number("N"));
  replaceBrowser([](const std::string&) {});
  const ExpectedError lateReply("no reply in time");
  const ExpectedError rodWithoutAction("攻撃処理が作られていません");  // only `debug createAllItem` gives Item00025
  Monkey monkey(s.driver());
  monkey.play(frames);
  monkey.findWayOut();
  monkey.report(s.out);
});

}  // namespace
