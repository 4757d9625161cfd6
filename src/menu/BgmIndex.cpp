/*
 * Turns a scene's music number into the name of a call and plays it through AudioScript::music.
 */
#include "menu/BgmIndex.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"

void startBGMOfIndex(int index) {
  // From index 1 on.
  static constexpr const char* tracks[] = {
      "MainMenu",   "Sabaku",       "Abyss",         "Tpo",        "Nami",     "BossaTavi",     "Maiyoru",
      "TaviShot1",  "TaviBell",     "MoralaFactory", "SnowyCloud", "Mute",     "TaviHip",       "KodokunoChi",
      "SecretCave", "TaviShotBoss", "Sekiban",       "Snowtavi",   "Poseidon", "KaerazuNoMori", "MichibikiNoShinden",
      "Beju",       "BejuPiano",    "Qeri",          "LastBattle", "SnowMnt",  "Ugsult",        "Void",
      "Cris",       "wakingbase"};
  if (index == 0) return;
  // The position in the table is the number, so an insertion in the middle would shift the later
  // ones. Index 12 is tracks[11], "Mute", which silences the music.
  AudioScript::music(tracks[CommonFunc::isRange(1, int(std::size(tracks)), index) ? index - 1 : 0]);
}
