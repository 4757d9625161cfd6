/*
 * Drives one volume setting. A table indexed by `kind` supplies the getter, setter, mute flag and
 * audible feedback, so `started`, `change` and `pushMute` share one path for all three kinds. Each
 * change goes to the common status first, then to the screen, and last to the feedback, which lets
 * the player hear the new state.
 */
#include "menu/SettingVolumeScript.h"

#include "core/CommonFunc.h"
#include "core/status/Settings.h"
#include "menu/AudioScript.h"
#include "menu/InstScript.h"

namespace {

namespace Status = CommonStatus;

struct Chord {
  std::pair<int, int> notes[6];  // octave and note
};
constexpr Chord muteChord{{{3, 4}, {3, 11}, {4, 2}, {4, 6}, {4, 9}, {5, 1}}},
    upChord{{{1, 10}, {2, 5}, {2, 9}, {3, 2}, {3, 7}, {4, 0}}},
    downChord{{{1, 6}, {2, 1}, {2, 8}, {2, 10}, {3, 5}, {4, 5}}};

void playGakki(const Chord& chord) {
  // Refreshed before the notes are played, so that the chord follows the setting just stored.
  InstScript::UpdateGakkiVolume();
  for (const auto& [octave, note] : chord.notes) InstScript::StaticPlay(0, octave, note, 100, 80);
}

void restartBgm() {
  AudioScript::updateNowBGMVolume();
  AudioScript::reStartBGM();
}

void playSe() {
  AudioScript::updateNowSEVolume();
  AudioScript::startSE_karuiSelect2();
}

struct Volume {
  int (*get)();
  void (*set)(int);
  bool* mute;
  void (*setMute)(bool);
  void (*changed)(int step);
  void (*muted)();
};
// Indexed by `kind`, so the rows must keep the order of the enum: Bgm, Se, Gakki.
const Volume volumes[] = {
    {Status::getBgmVolumeAsInt, Status::setBgmVolume, &Status::bgmMute, Status::setBgmMute,
     [](int) { AudioScript::updateNowBGMVolume(); }, restartBgm},
    {Status::getSeVolumeAsInt, Status::setSeVolume, &Status::seMute, Status::setSeMute, [](int) { playSe(); }, playSe},
    {Status::getGakkiVolumeAsInt, Status::setGakkiVolume, &Status::gakkiMute, Status::setGakkiMute,
     [](int step) { playGakki(step > 0 ? upChord : downChord); }, [] { playGakki(muteChord); }}};

}  // namespace

void SettingVolumeScript::started() {
  text->text = std::to_string(volumes[kind].get());
  updateMuteImage();
  // Only the instrument plays chords as feedback, so only its row preloads their notes.
  if (kind != Gakki) return;
  for (const Chord* chord : {&muteChord, &upChord, &downChord})
    for (const auto& [octave, note] : chord->notes) InstScript::Preload(0, octave, note);
}

void SettingVolumeScript::change(int step) {
  const Volume& volume = volumes[kind];
  const int value = volume.get() + step;
  // A step out of range is dropped, not clamped: at 100 a step of 1 gives 101, and nothing is
  // stored, shown or played.
  if (value < 0 || value > 100) return;
  volume.set(value);
  text->text = std::to_string(value);
  volume.changed(step);
}

void SettingVolumeScript::pushMute() {
  if (!CommonFunc::singleTouchCheck()) return;
  const Volume& volume = volumes[kind];
  volume.setMute(!*volume.mute);
  // Reads the flag back from the status, so it has to follow `setMute`.
  updateMuteImage();
  volume.muted();
}

void SettingVolumeScript::updateMuteImage() { muteButton->isChosen = *volumes[kind].mute; }
