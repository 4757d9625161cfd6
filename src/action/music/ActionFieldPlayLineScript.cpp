/*
 * Moves a play line to the right and sounds the notes and other marks that it crosses. tick
 * advances seekShaft and stretches the trigger over the distance covered; contactEnter merely
 * queues the marks that were touched; frame then hands them the line from left to right. LoopExec
 * can throw the line back in the middle of this, and the time lost that way is carried into the
 * next tick. A second script lets the player start, stop or restart a group of lines by touching a
 * box.
 */
#include "action/music/ActionFieldPlayLineScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"

static const Register<ActionFieldPlayLineScript> registeredLine;
static const Register<ActionFieldLineControlScript> registeredControl;

void ActionFieldPlayLineScript::created() { settleBody(*this, rig); }

// Not at creation: the options arrive after that.
void ActionFieldPlayLineScript::started() {
  InstScript::AddPlayLine(*this);
  if (AutoPlay) isPlaying = true;
  // As soon as the staffs have given the pitches, and ahead of the line, since a note that isn't ready drags the tune.
  afterFrames(this, settleFrames + 1, [this] {
    auto notes = World::all<ActionFieldOnpuScript>();
    // The line travels towards greater x, so the notes it reaches first are also loaded first.
    std::ranges::sort(notes, {}, [](const auto& note) { return note->object().worldPosition().x; });
    // Notes that the line's mode mutes have no instrument and need no loading.
    for (const auto& note : notes)
      if (const auto instrument = instrumentFor(note->InstType))
        InstScript::Preload(*instrument, note->Oct, note->OnteiIndex);
  });
}

void ActionFieldPlayLineScript::tick() {
  constexpr float cellsPerSecond = 0.00225f * 30, leastWidth = 0.05f;
  // A line that can't touch anything yet would skip the first notes.
  if (!isPlaying || (rig && !rig->simulated)) return;
  // A preview counts once and a field that isn't stopped counts once. A stopped field without
  // preview gives 0 and halts the line, while both together give double speed.
  const int advances = int(IsPreview) + int(!CommonStatus::fieldStop);
  speed_ = Tempo * cellsPerSecond * float(advances);
  if (speed_ == 0) return;
  // The time owed after a loop is added a single time, as the exchange sets it back to 0.
  const float way = speed_ * (Time::realDelta() + float(std::exchange(owed_, 0)));
  seekShaft->setPosition(seekShaft->position() + Vec3{way, 0});
  // The trigger covers the way just gone, so that no short note is jumped over.
  lineTrigger->size.x = std::max(way, leastWidth);
  lineTrigger->offset.x = -lineTrigger->size.x / 2;
}

void ActionFieldPlayLineScript::contactEnter(const Contact& contact) {
  if (const auto mark = contact.object().getUpwards<ActionFieldNoteScript>())
    reached_.push_back({contact.other->bounds().low.x, mark});
}

void ActionFieldPlayLineScript::contactExit(const Contact& contact) {
  if (const auto mark = contact.object().getUpwards<ActionFieldNoteScript>()) mark->lineLeaves();
}

// Several marks can be reached between two frames, and their order of arrival need not be that of
// the tune. The queue is emptied before it is worked through, so marks added meanwhile wait for
// the next frame.
void ActionFieldPlayLineScript::frame() {
  std::ranges::stable_sort(reached_, {}, &Reached::x);
  hasJumped_ = false;
  for (const Reached& reached : std::exchange(reached_, {})) {
    // A mark may have been destroyed since the contact. After a jump, the rest of the batch lies
    // behind the old position and is dropped.
    if (!reached.mark || hasJumped_) continue;
    // Seconds since the line passed the mark: 0.27 beyond it at speed 6.75 is 0.04.
    sinceMark_ = speed_ > 0 ? (seekShaft->worldPosition().x - reached.x) / speed_ : 0;
    reached.mark->lineEnters(*this);
  }
}

// An own type of None marks a vanilla note. VanillaSolo silences the notes with an instrument of
// their own, VanillaMute the others, and AllMute both. Vanilla notes that sound take the line's
// InstType, and under AllChange the rest do too.
std::optional<InstScript::InstType> ActionFieldPlayLineScript::instrumentFor(InstScript::InstType own) const {
  const bool isVanilla = own == InstScript::None;
  if (_InstMode == InstMode::AllMute || _InstMode == (isVanilla ? InstMode::VanillaMute : InstMode::VanillaSolo))
    return {};
  return isVanilla || _InstMode == InstMode::AllChange ? InstType : own;
}

void ActionFieldPlayLineScript::setTatehaba(float height) {
  GameObject& bar = tatebouSr->object();
  bar.setScale({bar.scale().x, height, bar.scale().z});
  lineTrigger->size.y = height;
}

// The line keeps its place, so setting isPlaying again carries on from there; Restart goes back to
// the start.
void ActionFieldPlayLineScript::Stop() {
  isPlaying = false;
  InstScript::StaticAllStop();
}

void ActionFieldPlayLineScript::Reset() {
  seekShaft->setPosition({});
  owed_ = 0;
}

void ActionFieldPlayLineScript::Restart() {
  InstScript::StaticAllStop();
  Reset();
  isPlaying = true;
}

void ActionFieldPlayLineScript::Delete() {
  InstScript::StaticAllStop();
  object().destroy();
}

void ActionFieldPlayLineScript::LoopExec() {
  if (LoopInfos.empty()) return;
  const Vec3 now = seekShaft->worldPosition();
  // Only x changes, back to the latest loop start, which stays in LoopInfos.
  seekShaft->setWorldPosition({LoopInfos.back().LoopPrefixPosition.x, now.y, now.z});
  hasJumped_ = true;
  // Makes up for the distance already run past the loop mark, so that the beat holds. The limit is
  // one frame's time: 0.05 seconds late at a delta of 0.016 owes only 0.016.
  owed_ = std::clamp<double>(sinceMark_, 0, Time::realDelta());
}

void ActionFieldPlayLineScript::describe(Description& d) {
  using Line = ActionFieldPlayLineScript;
  d.field("InstType", &Line::InstType);
  d.field("_InstMode", &Line::_InstMode);
  d.field("step", &Line::step);
  d.field("Volume", &Line::Volume);
  d.field("Pan", &Line::Pan);
  d.field("Tempo", &Line::Tempo);
  d.field("tatebouSr", &Line::tatebouSr);
  d.field("lineTrigger", &Line::lineTrigger);
  d.field("rig", &Line::rig);
  d.field("seekShaft", &Line::seekShaft);
  d.field("LineGroup", &Line::LineGroup);
  d.field("AutoPlay", &Line::AutoPlay);
}

void ActionFieldLineControlScript::setSize(Vec2 size) {
  boxCol->size = size;
  editorRange->object().setScale({size, 1});
}

// Acts each time the player enters, on the lines of this LineGroup; other objects are ignored.
void ActionFieldLineControlScript::contactEnter(const Contact& contact) {
  if (!contact.get<ActionFieldPlayerScript>()) return;
  if (_ActionType == ActionType::Play) InstScript::PlayLineGroup(LineGroup);
  if (_ActionType == ActionType::Stop) InstScript::StopLineGroup(LineGroup);
  if (_ActionType == ActionType::ReStart) InstScript::RestartLineGroup(LineGroup);
}

void ActionFieldLineControlScript::describe(Description& d) {
  d.field("boxCol", &ActionFieldLineControlScript::boxCol);
  d.field("editorRange", &ActionFieldLineControlScript::editorRange);
  d.field("_ActionType", &ActionFieldLineControlScript::_ActionType);
  d.field("LineGroup", &ActionFieldLineControlScript::LineGroup);
}
