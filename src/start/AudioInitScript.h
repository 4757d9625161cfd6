#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "start/BundleDownloader.h"
#include "start/StartScreen.h"

/// The last scene of the start: fetches the music, once the player has agreed to it.
class AudioInitScript : public OrvithMonoBehaviour {
public:
  Ref<Text> loadParText;
  Ref<StartScreen> screen;

  void confirm(std::function<void()> bundleAct);

  void started() override;

private:
  void load();
  void map(const BundleDownloader::Bundle& bundle);
  void showPercent(float part);
};
