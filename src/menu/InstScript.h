#pragma once

#include "engine/Engine.h"
#include "engine/sound/Sound.h"

/// Single notes, for the music of stages and for the settings.
class InstScript {
public:
  /// As `engine::sound::Instrument`; -1 is the one that the editor has chosen.
  using InstType = int;
  static constexpr InstType None = -1;

  /// Octaves go from 0 to 5, notes from 0 to 11; volume and verocity to 100, pan from -100 to 100. A note object's last
  /// sound ends when it plays again.
  static void StaticPlay(InstType instType, int oct, int onteiIndex, float volume, float verocity,
                         const Component* note = nullptr, float pan = 0);
  static void StaticStop(const Component* note);
  static void StaticAllStop();
  /// After a change of the settings.
  static void UpdateGakkiVolume();

  static inline bool IsRangeCopyMute = false;
  static inline float GakkiVoluime = 1;

private:
  static inline std::map<const Component*, int> notesPool;
};
