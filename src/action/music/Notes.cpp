/*
 * Turns the height of notes into pitch and lets notes, loop marks and tempo marks act on a play
 * line. A staff that touches a note calls its `Set`, which works out octave and semitone;
 * `lineEnters` later plays the note with them, and `lineLeaves` silences it. The loop marks work
 * together through the line's `LoopInfos`: a prefix pushes an entry, and a suffix counts the last
 * entry down and finally removes it. A note should thus have met its staff before a line reaches
 * it, or it sounds with the pitch it had.
 */
#include "action/music/Notes.h"

#include "action/blocks/FieldObjStatusScript.h"
#include "action/music/ActionFieldPlayLineScript.h"
#include "engine/Json.h"
#include "engine/physics/Contact.h"

static const Register<ActionFieldSenhuScript> registeredStaff;
static const Register<ActionFieldOnpuScript> registeredNote;
static const Register<ActionFieldLoopPrefixScript> registeredPrefix;
static const Register<ActionFieldLoopSuffixScript> registeredSuffix;
static const Register<ActionFieldTempoChange> registeredTempo;

// The handle is copied into the callback and tested again there, as the body may be gone by then.
// A missing body is no error.
void settleBody(Component& owner, const Ref<Body>& rig) {
  if (!rig) return;
  rig->simulated = false;
  afterFrames(owner, settleFrames, [rig] {
    if (rig) rig->simulated = true;
  });
}

void ActionFieldNoteScript::created() {
  // `Stop` returns to this colour after `Play` has tinted the note.
  if (sprite) defaultColor = sprite->color;
}

void ActionFieldNoteScript::describe(Description& d) {
  d.field("shift", &ActionFieldNoteScript::shift);
  d.field("sprite", &ActionFieldNoteScript::sprite);
  d.field("iconSprite", &ActionFieldNoteScript::iconSprite);
  d.field("noteCollider", &ActionFieldNoteScript::noteCollider);
}

// Staff

void ActionFieldSenhuScript::created() { settleBody(*this, rig); }

void ActionFieldSenhuScript::started() {
  // Without a beat or a bar the staff keeps the size it was built with; `layOut` would otherwise
  // look for picture -1.
  if (Hyoushi >= 1 && SyousetsuNum >= 1) layOut();
}

void ActionFieldSenhuScript::layOut() {
  // 100 bars of 4 beats are 100 * 4 * 4 = 1600 cells. The rows are centred on their object, so
  // moving `shift2` by 800 leaves the left edge in place.
  const float width = float(SyousetsuNum) * float(Hyoushi) * cellsPerBeat;
  for (const auto& row : Onkai) {
    if (!row) continue;
    // A bar with more beats than there are pictures keeps the picture it has.
    if (Hyoushi <= int(hyoushiSprites.size())) row->sprite = hyoushiSprites[size_t(Hyoushi - 1)];
    row->size.x = width;
  }
  shift2->setPosition({width / 2, shift2->position().y, shift2->position().z});
  trigger->size.x = width;
}

void ActionFieldSenhuScript::contactEnter(const Contact& contact) {
  // The collider lies below the note's script, hence the search upwards. A note that touches
  // several staffs takes its pitch from the one it met last.
  if (const auto note = contact.object().getUpwards<ActionFieldOnpuScript>()) note->Set(this);
}

void ActionFieldSenhuScript::describe(Description& d) {
  d.field("Onkai", &ActionFieldSenhuScript::Onkai);
  d.field("trigger", &ActionFieldSenhuScript::trigger);
  d.field("shift2", &ActionFieldSenhuScript::shift2);
  d.field("Hyoushi", &ActionFieldSenhuScript::Hyoushi);
  d.field("SyousetsuNum", &ActionFieldSenhuScript::SyousetsuNum);
  d.field("hyoushiSprites", &ActionFieldSenhuScript::hyoushiSprites);
  d.field("rig", &ActionFieldSenhuScript::rig);
}

// Note

void ActionFieldOnpuScript::created() {
  ActionFieldNoteScript::created();
  setLength(length);
}

void ActionFieldOnpuScript::setVelocity(float value) {
  velocity = value;
  // Louder notes are more opaque: velocity 0 still shows at 0.3, and 105 gives 1. `defaultColor`
  // has to change too, or `Stop` would bring the old value back.
  defaultColor.a = velocity / 150 + 0.3f;
  if (sprite) sprite->color.a = defaultColor.a;
}

void ActionFieldOnpuScript::setNoteShift(float cells) { shift->setPosition({cells, 0}); }

void ActionFieldOnpuScript::setLength(float cells) {
  length = cells;
  // A longer note grows to the right only. With length 3 the middle is 1, so it covers -0.5 to 2.5
  // and still begins at the left edge of its cell.
  const float middle = (length - 1) / 2;
  if (noteCollider) {
    noteCollider->offset = {middle, 0};
    noteCollider->size.x = length;
  }
  if (sprite) {
    sprite->size.x = length;
    sprite->object().setPosition({middle, 0});
  }
  // The icon is a child of the picture, so this cancels the picture's shift and keeps the icon in
  // the first cell.
  if (iconSprite) iconSprite->object().setPosition({-middle, 0});
}

void ActionFieldOnpuScript::Set(const Ref<ActionFieldSenhuScript>& senhu) {
  using Staff = ActionFieldSenhuScript;
  if (!senhu) return log::info("線譜が不明です");
  currentSenhu = senhu;
  // A knock leaves rounding errors in the height, which must not lower the note by a semitone.
  constexpr float tolerance = 0.01f;
  // The lowest row lies 36 cells below the staff. A note 5 cells above the staff has key 41, thus
  // octave 3 and semitone 5.
  const float lowest = senhu->object().worldPosition().y - 3 * Staff::semitones;
  const int key = int(std::abs(object().worldPosition().y - lowest) + tolerance);
  Oct = key / Staff::semitones;
  OnteiIndex = key % Staff::semitones;
  if (!IsEditPuted) return;
  Play(InstType, 80, 0);
  // No line will leave this trial note, so it has to be stopped by time.
  after(this, 0.25, [this] { Stop(); });
}

void ActionFieldOnpuScript::Play(InstScript::InstType instType, float volume, float pan, std::optional<double> delay) {
  // `this` identifies the sound, so that `Stop` ends this note's sound and not another's.
  InstScript::StaticPlay(instType, Oct, OnteiIndex, volume, velocity, this, pan, delay);
  FieldObjStatusScript::BlockKnockAnimPlay(object());
  if (sprite) sprite->color = {1, 0.92f, 0.016f};
}

void ActionFieldOnpuScript::Stop() {
  InstScript::StaticStop(this);
  if (sprite) sprite->color = defaultColor;
}

void ActionFieldOnpuScript::lineEnters(ActionFieldPlayLineScript& line) {
  // Where the line mutes the instrument, the note neither sounds nor jumps nor changes colour.
  if (const auto instrument = line.instrumentFor(InstType)) Play(*instrument, line.Volume, line.Pan, line.soundDelay());
}

void ActionFieldOnpuScript::describe(Description& d) {
  ActionFieldNoteScript::describe(d);
  d.field("InstType", &ActionFieldOnpuScript::InstType);
  d.field("velocity", &ActionFieldOnpuScript::velocity);
  d.field("length", &ActionFieldOnpuScript::length);
}

// Loops and tempo

void ActionFieldLoopPrefixScript::SetLine(ActionFieldPlayLineScript& line) {
  const Ref<Component> known = line;
  // After a jump back the line meets this mark again. A second entry would start the count afresh,
  // and the loop would not end.
  if (std::ranges::find(settedLines, known) != settedLines.end()) return;
  settedLines.push_back(known);
  line.LoopInfos.push_back({this, object().worldPosition(), LoopNum});
}

void ActionFieldLoopPrefixScript::describe(Description& d) {
  ActionFieldNoteScript::describe(d);
  d.field("LoopNum", &ActionFieldLoopPrefixScript::LoopNum);
}

void ActionFieldLoopSuffixScript::ReturnLine(ActionFieldPlayLineScript& line) {
  if (line.LoopInfos.empty()) return;
  // With `LoopNum` 2 the line jumps at 2 and at 1, and at 0 the loop is closed: three passes. The
  // count is the line's own copy, so other lines still get all their repeats. The reference points
  // into `LoopInfos` and is used after `LoopExec`, which therefore must not add or remove entries.
  int& repeats = line.LoopInfos.back().LoopNum;
  if (repeats == 0) return line.LoopInfos.pop_back();
  line.LoopExec();
  if (repeats != -1) repeats = std::max(repeats - 1, 0);
}

void ActionFieldTempoChange::SetLine(ActionFieldPlayLineScript& playLine) const { playLine.Tempo = float(Tempo); }

void ActionFieldTempoChange::describe(Description& d) {
  ActionFieldNoteScript::describe(d);
  d.field("Tempo", &ActionFieldTempoChange::Tempo);
}
