#include "menu/InstScript.h"

#include "core/CommonStatus.h"

using engine::sound::Notes;

void InstScript::StaticPlay(InstType instType, int oct, int onteiIndex, float volume, float verocity,
                            const Component* note, float pan) {
  StaticStop(note);
  if (IsRangeCopyMute) return;
  if (instType == None) instType = CommonStatus::EditorVanillaNoteInst;
  const bool isKnown = instType >= 0 && instType <= int(engine::sound::Instrument::NoiseDrums);
  const auto instrument = isKnown ? engine::sound::Instrument(instType) : engine::sound::Instrument::Piano;
  const int voice = Notes::play(instrument, oct < 0 || oct > 5 ? 1 : oct, onteiIndex,
                                volume * verocity / 10000 * GakkiVoluime, pan / 100);
  // The voice's last owner must not fade the new note.
  std::erase_if(notesPool, [voice](const auto& entry) { return entry.second == voice; });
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
  RemovePlayLine(playLine);
  playLines.emplace_back(playLine);
}

void InstScript::RemovePlayLine(PlayLine& playLine) {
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
