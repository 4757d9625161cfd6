/*
 * Plays, stops and scales sound effects and music, and finds the function for a sound by the name
 * of its call. The names go through two tables, while the rest works on shared static state: the
 * last effect, the current track and that track's loudness. The loudness has to be stored before
 * its track starts, because the start computes the volume from it.
 */
#include "menu/AudioScript.h"

#include "core/status/Settings.h"
#include "engine/sound/Sound.h"

using engine::sound::Effects;
using engine::sound::Music;

namespace {

using Calls = std::map<std::string, void (*)(), std::less<>>;

const Calls& effectCalls() {
#define SOUND_EFFECT(call, sound) {#call, AudioScript::startSE_##call},
  // This entry stands apart from the macro's list. Its function is empty, so the call is silent,
  // yet it isn't logged as unknown.
  static const Calls calls{SOUND_EFFECTS(SOUND_EFFECT){"TavilonTaoshita", AudioScript::startSE_TavilonTaoshita}};
#undef SOUND_EFFECT
  return calls;
}

const Calls& musicCalls() {
#define MUSIC_TRACK(call, track, loudness, bundled) {#call, AudioScript::startBGM_##call},
  static const Calls calls{MUSIC_TRACKS(MUSIC_TRACK){"Mute", AudioScript::startBGM_Mute}};
#undef MUSIC_TRACK
  return calls;
}

void run(const Calls& calls, const std::string& call) {
  const auto found = calls.find(call);
  if (found != calls.end())
    found->second();
  else
    log::error("there is no sound {}", call);
}

// A setting that reads 0.8 gives 0.4, and the mute wins over any setting.
float effectVolume() {
  return CommonStatus::seMute ? 0 : CommonStatus::getSeVolumeAsFloat() * AudioScript::seVolumeRatio;
}

const Register<AudioStartScript> registered;

}  // namespace

void AudioScript::sound(const std::string& call) { run(effectCalls(), call); }
void AudioScript::music(const std::string& call) { run(musicCalls(), call); }

// Effects

void AudioScript::startSE(const std::string& name) {
  if (name.empty() || !Effects::exists(name)) return;
  // Only a name that exists is remembered, so a failed call doesn't change what startSE() without
  // a name repeats.
  nowSE = name;
  Effects::play(name, effectVolume());
}

void AudioScript::stopSE(const std::string& name) {
  if (!name.empty()) Effects::stop(name);
}

void AudioScript::updateNowSEVolume() {
  if (!nowSE.empty()) Effects::setVolume(nowSE, effectVolume());
}

// Music

void AudioScript::startBGM(const std::string& name) {
  // A track without length leaves the current music and its name as they are.
  if (musicPlayerBGMPlayLock || Music::length(name) == 0) return;
  if (name == nowBGM) return startBGM();
  Music::stop();
  // The name comes first, since both calls below do nothing while it is empty. The volume comes
  // before the start, so that the track doesn't begin with the previous one's loudness.
  nowBGM = name;
  updateNowBGMVolume();
  replayBGM();
}

void AudioScript::startBGM_Mute() {
  if (musicPlayerBGMPlayLock) return;
  setBgmVolumeBuf(1);
  // This has to come before the name is cleared, because stopBGM ignores an empty name.
  stopBGM(0);
  nowBGM.clear();
}

void AudioScript::stopBGM(float fadeoutTime) {
  if (!nowBGM.empty() && !musicPlayerBGMPlayLock) Music::stop(fadeoutTime);
}

void AudioScript::startBGM() {
  if (!Music::isPlaying()) replayBGM();
}

void AudioScript::replayBGM() {
  // Without hasMusic the name stays stored, so currentBGM() still tells the track although nothing
  // sounds.
  if (!nowBGM.empty() && hasMusic) Music::restart(nowBGM);
}

void AudioScript::setBgmVolumeBuf(float value) {
  if (!musicPlayerBGMPlayLock) bgmVolumeBuf = value;
}

// A setting of 0.8 and a loudness of 0.5 give 0.4, which bgmVolumeRatio halves to 0.2.
void AudioScript::updateNowBGMVolume() { updateNowBGMVolume(CommonStatus::getBgmVolumeAsFloat() * bgmVolumeBuf); }
void AudioScript::updateNowBGMVolumeInWater() {
  updateNowBGMVolume(CommonStatus::getBgmVolumeAsFloat() * bgmVolumeBuf / 3);
}
void AudioScript::updateNowBGMVolume(float bgmValue) {
  if (!nowBGM.empty()) Music::setVolume(CommonStatus::bgmMute ? 0 : bgmVolumeRatio * bgmValue);
}

void AudioScript::reset() {
  musicPlayerBGMPlayLock = false;
  hasMusic = true;
  // Called directly, because stopBGM would skip it when no track is named.
  Music::stop();
  nowBGM.clear();
  nowSE.clear();
}

void AudioStartScript::started() {
  if (startSE == OpenDoor) AudioScript::startSE_OpenDoor();
  if (startSE == Syuuu) AudioScript::startSE_Syuuu();
  if (startSE == PowerUp) AudioScript::startSE_PowerUp();
}
