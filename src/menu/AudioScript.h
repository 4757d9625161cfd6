#pragma once

#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "menu/AudioNames.h"

/// Every sound of the game. Volumes and mutes are the player's settings.
class AudioScript {
public:
  static constexpr float bgmVolumeRatio = 0.5f, seVolumeRatio = 0.5f;

  // Effects. Playing one again restarts it; different ones overlap.

#define SOUND_EFFECT(call, sound) \
  static void startSE_##call() { startSE(sound); }
  SOUND_EFFECTS(SOUND_EFFECT)
#undef SOUND_EFFECT
  static void startSE_TavilonTaoshita() {}

  // These sound until they are stopped.
  static void stopSE_sensuityu() { stopSE("潜水中"); }
  static void stopSE_suiihendou() { stopSE("水位変動"); }
  static void stopSE_Magne_S() { stopSE("Magne_1"); }
  static void stopSE_Magne_N() { stopSE("Magne_2"); }
  /// Stops the looping water sounds.
  static void stopAnySE() { stopSE_sensuityu(), stopSE_suiihendou(); }

  static void startSE(const std::string& name);
  static void startSENotStop(const std::string& name) { startSE(name); }
  static void stopSE(const std::string& name);
  /// The last one again.
  static void startSE() { startSE(nowSE); }
  static void stopSE() { stopSE(nowSE); }
  static void updateNowSEVolume();

  // Music.

#define MUSIC_TRACK(call, track, loudness, bundled) \
  static void startBGM_##call() { setBgmVolumeBuf(loudness), startBGM(track); }
  MUSIC_TRACKS(MUSIC_TRACK)
#undef MUSIC_TRACK

  /// Does nothing if that track is playing; a stopped one restarts.
  static void startBGM(const std::string& name);
  /// Silence; the next track begins in any case.
  static void startBGM_Mute();
  static void stopBGM(float fadeoutTime);
  /// Plays the current track again if it was stopped.
  static void startBGM();
  static void replayBGM();
  static void reStartBGM() { replayBGM(); }

  static void updateNowBGMVolume();
  static void updateNowBGMVolumeInWater();
  static void updateNowBGMVolume(float bgmValue);
  static float BgmVolumeBuf() { return bgmVolumeBuf; }
  static void setBgmVolumeBuf(float value);

  /// While the music player holds it, nobody else changes or stops the music.
  static inline bool musicPlayerBGMPlayLock = false;
  /// False: the player wanted no music in this run.
  static inline bool hasMusic = true;
  /// The current track; empty in silence.
  static const std::string& currentBGM() { return nowBGM; }

  // By the name of the call, without "startSE_" or "startBGM_". An unknown one is logged.
  static void sound(const std::string& call);
  static void music(const std::string& call);

  /// As at the start of the process.
  static void reset();

private:
  static inline std::string nowBGM, nowSE;
  static inline float bgmVolumeBuf = 0;
};

/// Plays a sound when its object starts.
class AudioStartScript : public OrvithMonoBehaviour {
public:
  enum StartSE { NonSelect, OpenDoor, Syuuu, PowerUp };
  int startSE = NonSelect;

  void started() override;
  static void describe(Description& d) { d.field("startSE", &AudioStartScript::startSE); }
};
