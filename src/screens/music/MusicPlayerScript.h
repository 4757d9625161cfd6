#pragma once

#include "core/look/Look.h"

/// The panel "MusicPlayer" of the field's sub-menu. While it plays, no scene or battle changes the music. Its state
/// lasts as long as the process, also while the panel is closed.
class MusicPlayerScript : public Component {
public:
  enum class MusicPlayerMode { Loop, Next, Random };
  static inline MusicPlayerMode _MusicPlayerMode = MusicPlayerMode::Loop;
  /// In `JuceboxPCScript::JuceBoxUnitList`.
  static inline int musicPlayerUnitIndex = 0;

  static void build(look::Parent parent, look::Area area);

  static void play();
  /// The music stays off until a scene starts a track.
  static void stop();
  static void prevPlay();
  static void nextPlay();
  static void randamPlay();
  static void modeChange();

  void started() override { refresh(); }

private:
  static void applyMode();
  static void refreshPanel();
  void refresh();

  /// The timer until the track's end, or until the next track begins.
  static inline Running playDispo;
  Ref<Text> musicTitleText, musicPlayText, musicOptionText;
};
