/*
 * Plays single notes and keeps two registries: the voice that each note object used last, and the
 * sequencer lines of the stage. The first lets a note end its former sound before it plays again;
 * the second lets one group number start, stop or restart several lines.
 */
#include "menu/InstScript.h"

#include "core/status/Settings.h"
#include "engine/sound/Output.h"

using engine::sound::Instrument;
using engine::sound::Notes;

static Instrument instrumentOf(InstScript::InstType instType) {
  // The editor's choice goes through the same range check below, so a bad value there ends as the
  // piano too.
  if (instType == InstScript::None) instType = CommonStatus::EditorVanillaNoteInst;
  return instType >= 0 && instType <= int(Instrument::NoiseDrums) ? Instrument(instType) : Instrument::Piano;
}

// A value out of range becomes octave 1, not the nearest end: 6 gives 1, not 5.
static int octaveOf(int oct) { return oct < 0 || oct > 5 ? 1 : oct; }

void InstScript::Preload(InstType instType, int oct, int onteiIndex) {
  const auto clip = sound::noteClip(instrumentOf(instType), octaveOf(oct), onteiIndex);
  if (clip.valid()) sound::renderSoon(clip);
}

void InstScript::StaticPlay(InstType instType, int oct, int onteiIndex, float volume, float verocity,
                            const Component* note, float pan, std::optional<double> delay) {
  // Before the mute check, so that a muted note still ends its former sound.
  StaticStop(note);
  if (IsRangeCopyMute) return;
  // A volume of 80 and a verocity of 50 give 0.4, which the instrument setting then scales.
  const int voice = Notes::play(instrumentOf(instType), octaveOf(oct), onteiIndex,
                                volume * verocity / 10000 * GakkiVoluime, pan / 100, delay);
  // The voice's last owner must not fade the new note.
  std::erase_if(notesPool, [voice](const auto& entry) { return entry.second == voice; });
  // A negative voice is not kept, since there would be nothing to fade later.
  if (note && voice >= 0) notesPool[note] = voice;
}

void InstScript::StaticStop(const Component* note) {
  const auto found = notesPool.find(note);
  if (found == notesPool.end()) return;
  Notes::fade(found->second);
  notesPool.erase(found);
}

void InstScript::StaticAllStop() {
  notesPool.clear();
  Notes::fadeAll();
}

void InstScript::UpdateGakkiVolume() {
  GakkiVoluime = CommonStatus::gakkiMute ? 0 : CommonStatus::getGakkiVolumeAsFloat();
}

void InstScript::AddPlayLine(PlayLine& playLine) {
  // A line that is added twice would otherwise be called twice for its group.
  RemovePlayLine(playLine);
  playLines.emplace_back(playLine);
}

void InstScript::RemovePlayLine(PlayLine& playLine) {
  // Lines that no longer exist are dropped on the way.
  std::erase_if(playLines, [&](const Ref<PlayLine>& line) { return !line || line.get() == &playLine; });
}

void InstScript::callGroup(int lineGroup, void (PlayLine::*operation)()) {
  for (const auto& line : playLines)
    if (line && line->LineGroup == float(lineGroup)) (*line.*operation)();
}

void InstScript::leaveScene() {
  StaticAllStop();
  IsRangeCopyMute = false;
}
