/*
 * Plays the jukebox's tracks from a panel, with one static state that the buttons and a timer
 * share. The buttons and the timer end up in `play()`, `stop()` or `modeChange()`, which change
 * the music and then redraw the panel if one is open. `play()` takes the lock in `AudioScript` and
 * lets `applyMode()` set the timer for the track's end; in the modes other than Loop that timer
 * leads back to `play()` with another index.
 */
#include "screens/music/MusicPlayerScript.h"

#include "engine/Numbers.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "screens/music/JuceboxPCScript.h"

namespace {

constexpr double fadeSeconds = 1, pauseSeconds = 1.5;

const JuceboxPCScript::JuceboxUnit& currentJuceboxUnit() {
  return JuceboxPCScript::JuceBoxUnitList[size_t(MusicPlayerScript::musicPlayerUnitIndex)];
}

}  // namespace

void MusicPlayerScript::build(look::Parent parent, look::Area area) {
  const auto panel = look::window(parent, "MusicPlayer", area, "ミュージックプレイヤー");
  const auto script = panel->object().add<MusicPlayerScript>();
  script->musicTitleText =
      look::text(panel, "MusicTitleText", {0, 55, area.width - 80, 70}, "", look::Type::Heading, Align::Center);
  constexpr float row = -60;
  screens::onTap(look::iconButton(panel, "MusicPrevButton", {-320, row}, "arrow-left"), prevPlay);
  const auto playButton = look::button(panel, "MusicPlayButton", {-135, row, 240, 100}, "", look::Skin::Primary);
  // The lock doubles as the sign that the player is running, so one button serves both ways.
  screens::onTap(playButton, [] { AudioScript::musicPlayerBGMPlayLock ? stop() : play(); });
  screens::onTap(look::iconButton(panel, "MusicNextButton", {50, row}, "arrow-right"), nextPlay);
  const auto modeButton = look::button(panel, "MusicOptionButton", {250, row, 240, 100}, "");
  screens::onTap(modeButton, modeChange);
  script->musicPlayText = screens::textOf(playButton->object(), "Text");
  script->musicOptionText = screens::textOf(modeButton->object(), "Text");
}

void MusicPlayerScript::refresh() {
  constexpr const char* modeNames[] = {"ループ", "順番", "ランダム"};
  musicTitleText->text = fmt::format("♪ {} ♪", currentJuceboxUnit().MusicShowTitle);
  musicPlayText->text = AudioScript::musicPlayerBGMPlayLock ? "■ 停止" : "▶ 再生";
  musicOptionText->text = modeNames[int(_MusicPlayerMode)];
}

void MusicPlayerScript::refreshPanel() {
  // The timer can start a track while the panel is closed; then there is nothing to redraw.
  if (const auto panel = World::any<MusicPlayerScript>()) panel->refresh();
}

void MusicPlayerScript::play() {
  // The lock is down while the player's own stop and start go through, and up again afterwards. It
  // must be up before `applyMode()`, which otherwise returns without a timer.
  AudioScript::musicPlayerBGMPlayLock = false;
  AudioScript::stopBGM(0);
  currentJuceboxUnit().StartBGM();
  AudioScript::musicPlayerBGMPlayLock = true;
  applyMode();
  refreshPanel();
}

void MusicPlayerScript::stop() {
  // A timer left running would start the next track after the stop.
  playDispo.end();
  AudioScript::musicPlayerBGMPlayLock = false;
  AudioScript::stopBGM(0);
  refreshPanel();
}

void MusicPlayerScript::prevPlay() {
  musicPlayerUnitIndex = JuceboxPCScript::stepped(musicPlayerUnitIndex, -1);
  play();
}

void MusicPlayerScript::nextPlay() {
  musicPlayerUnitIndex = JuceboxPCScript::stepped(musicPlayerUnitIndex, 1);
  play();
}

void MusicPlayerScript::randamPlay() {
  // The draw doesn't exclude the current track, so the same one can come again.
  musicPlayerUnitIndex = random::range(0, int(JuceboxPCScript::JuceBoxUnitList.size()));
  play();
}

void MusicPlayerScript::modeChange() {
  // Goes from Loop to Next to Random and back: (2 + 1) % 3 = 0. The 3 and the names in `refresh()`
  // must follow the enum.
  _MusicPlayerMode = MusicPlayerMode((int(_MusicPlayerMode) + 1) % 3);
  applyMode();
  refreshPanel();
}

void MusicPlayerScript::applyMode() {
  // Ends the old timer first, so that at most one is pending, whichever way this method is left.
  playDispo.end();
  if (!AudioScript::musicPlayerBGMPlayLock || !AudioScript::hasMusic) return;
  // A change of mode in the pause between two tracks would otherwise leave silence.
  AudioScript::startBGM();
  if (_MusicPlayerMode == MusicPlayerMode::Loop) return;
  // At the track's end a fade of 1 second begins, and 1.5 seconds after that the next track
  // starts, so about half a second is silent. The second timer takes the place of the first in
  // `playDispo`; `stop()` or a change of mode can thus end either stage.
  playDispo = after(Owner::process(), sound::Music::length(AudioScript::currentBGM()), [] {
    sound::Music::stop(fadeSeconds);
    playDispo =
        after(Owner::process(), pauseSeconds, _MusicPlayerMode == MusicPlayerMode::Next ? nextPlay : randamPlay);
  });
}
