// The commands that play in side view. They steer by the arrow keys and jump by "z".
#include "action/ActionFieldPlayerScript.h"
#include "core/status/Field.h"
#include "drive/Command.h"
#include "field/objects/FieldHeartsScript.h"

namespace {

constexpr int patience = 600, fullJump = 5;

/// One command's move towards a column. The keys are let go when it ends.
class Move {
public:
  Move(GameDriver& driver, float x) : driver_(driver), x_(x), player_(ActionFieldPlayerScript::find()) {
    if (!player_) throw DriveError("there is no player in side view");
  }
  ~Move() {
    for (const char* key : {"left", "right", "z"}) hold(key, false);
  }

  const ActionFieldPlayerScript& player() const { return *player_; }
  Vec2 position() const { return player_->object().worldPosition().xy(); }
  /// -1 or 1; 0 when a step would bring him no nearer.
  int way() const {
    const float left = x_ - position().x, step = player_->transSpd * Time::delta();
    return std::abs(left) <= step * 0.6f ? 0 : left > 0 ? 1 : -1;
  }

  /// Plays a frame. False when he can't be steered any longer: in a barrel, or at the goal.
  bool step(bool jumps = false) {
    if (frames_++ == patience) fail("he gets no further");
    hold("left", way() < 0);
    hold("right", way() > 0);
    hold("z", jumps);
    driver_.frames(1);
    if (!player_) throw DriveError("the player is gone");
    if (player_->fhs->hp <= 0 || World::find("FieldCustomGameOverPopup")) fail("he has died");
    return !player_->inTaru && !CommonStatus::fieldStop;
  }

private:
  void hold(const std::string& key, bool isHeld) {
    if (isHeld && held_.insert(key).second) driver_.keyDown(key);
    if (!isHeld && held_.erase(key)) driver_.keyUp(key);
  }
  [[noreturn]] void fail(const char* what) const {
    throw DriveError(fmt::format("{} at {:.1f} {:.1f}", what, position().x, position().y));
  }

  GameDriver& driver_;
  float x_;
  Ref<ActionFieldPlayerScript> player_;
  std::set<std::string> held_;
  int frames_ = 0;
};

const DefineCommand runCommand("run", [](Script& s, Words& w) {
  Move move(s.driver(), w.number("X"));
  // A belt may carry him past the column, and a warp takes him elsewhere.
  const int way = move.way();
  for (Vec2 last = move.position(); way != 0 && move.way() == way; last = move.position())
    if (!move.step() || (move.position() - last).length() > 2) return;
});

const DefineCommand jumpCommand("jump", [](Script& s, Words& w) {
  Move move(s.driver(), w.number("X"));
  const int held = w.count("N", fullJump);
  for (int frame = 0; frame < fullJump || move.player().jumpCnt != 0; frame++)
    if (!move.step(frame < held)) return;
});

const DefineCommand dropCommand("drop", [](Script& s, Words& w) {
  Move move(s.driver(), w.number("X"));
  for (const bool isFalling : {false, true})
    while (move.player().IsFall() == isFalling)
      if (!move.step()) return;
});

const DefineCommand swimCommand("swim", [](Script& s, Words& w) {
  const Vec2 goal = w.point();
  Move move(s.driver(), goal.x);
  while ((move.position() - goal).length() > 0.5f)
    if (!move.step(move.position().y < goal.y - 0.2f)) return;
});

}  // namespace
