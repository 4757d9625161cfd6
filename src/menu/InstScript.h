#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/sound/Sound.h"

/// A line of a stage's sequencer, as line controls see it.
class PlayLine : public OrvithMonoBehaviour {
public:
  float LineGroup = 0;

  virtual void Play() = 0;
  virtual void Stop() = 0;
  virtual void Restart() = 0;
};

/// Single notes, for the music of stages and for the settings.
class InstScript {
public:
  /// As `engine::sound::Instrument`; -1 is the one that the editor has chosen.
  using InstType = int;
  static constexpr InstType None = -1;

  /// Octaves go from 0 to 5, notes from 0 to 11; volume and verocity to 100, pan from -100 to 100. A note object's last
  /// sound ends when it plays again. The `delay` is that of `sound::Notes::play`.
  static void StaticPlay(InstType instType, int oct, int onteiIndex, float volume, float verocity,
                         const Component* note = nullptr, float pan = 0, std::optional<double> delay = {});
  /// Renders a note in the background, so that playing it later doesn't take some milliseconds.
  static void Preload(InstType instType, int oct, int onteiIndex);
  static void StaticStop(const Component* note);
  static void StaticAllStop();
  /// At the start, and after a change of the settings.
  static void UpdateGakkiVolume();

  static void AddPlayLine(PlayLine& playLine);
  static void RemovePlayLine(PlayLine& playLine);
  static void PlayLineGroup(int lineGroup) { callGroup(lineGroup, &PlayLine::Play); }
  static void StopLineGroup(int lineGroup) { callGroup(lineGroup, &PlayLine::Stop); }
  static void RestartLineGroup(int lineGroup) { callGroup(lineGroup, &PlayLine::Restart); }
  /// Ends all notes and the editor's mute.
  static void leaveScene();

  static inline bool IsRangeCopyMute = false;
  static inline float GakkiVoluime = 1;

private:
  static void callGroup(int lineGroup, void (PlayLine::*operation)());

  static inline std::vector<Ref<PlayLine>> playLines;
  /// The voice of each note object's last sound.
  static inline std::map<const Component*, int> notesPool;
};
