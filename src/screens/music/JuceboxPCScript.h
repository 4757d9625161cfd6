#pragma once

#include <span>

#include "core/FieldEventCreatePrafabParamScript.h"
#include "engine/draw/Text.h"

/// The jukebox, "Jucebox/JuceboxPCBoad". It plays every track, but names only those whose cartridge the player owns.
class JuceboxPCScript : public FieldEventCreatePrafabParamScript {
public:
  /// Cartridges carry these numbers in `ItemBase::musicTitle`.
  enum class MusicTitle {
    None = -1,
    Maiyoru,
    BossaTavi,
    Sekiban,
    Poseidon,
    Snowtavi,
    SecretCave,
    KodokunoChi,
    SnowyCloud,
    MoralaFactory,
    Sabaku,
    Abyss,
    MainMenu,
    TaviHip,
    TaviBell,
    Tpo,
    TaviShot1,
    TaviShotBoss,
    TaviShotGoal,
    TaviShotResult,
    Taisen,
    Taisen2,
    Taisen3,
    Win,
    Mori,
    MoriDan,
    Beju_Piano,
    Beju,
    Qeri,
    Ugsult,
    Taisen4,
    SnowMnt,
    LastBattle,
    Menu,
    Menu2,
    Void,
    Cris,
    Waking
  };
  struct JuceboxUnit {
    MusicTitle musicTitle;
    const char* MusicShowTitle;
    int CRVSpriteIndex;  // in the sheet "Jukebox/cartridge"
    void (*StartBGM)();
  };
  /// Also the play list of the music player.
  static const std::span<const JuceboxUnit> JuceBoxUnitList;
  static inline int PlayingBGMIndex = 0;
  /// The index `step` tracks on, wrapping at both ends.
  static int stepped(int index, int step);

  Ref<Text> TitleText;
  Ref<Image> CRVDisplay;
  std::vector<Ref<GameObject>> spectBars;
  float spectScale = 1;

  void prevBGM() { turn(-1); }
  void nextBGM() { turn(1); }
  void end();

  void started() override { updateBGM(PlayingBGMIndex); }
  void frame() override;

private:
  void turn(int step);
  void updateBGM(int index);
};
