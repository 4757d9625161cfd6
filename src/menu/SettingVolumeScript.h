#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"

/// One of the three volumes: its number, and whether it is mute.
class SettingVolumeScript : public OrvithMonoBehaviour {
public:
  enum Kind { Bgm, Se, Gakki };
  Kind kind = Bgm;
  Ref<Text> text;
  Ref<look::Plate> muteButton;

  void volumeUp() { change(1); }
  void volumeDown() { change(-1); }
  void pushMute();
  void updateMuteImage();

  void started() override;

private:
  void change(int step);
};
