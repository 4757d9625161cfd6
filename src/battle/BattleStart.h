#pragma once

#include <optional>
#include <string>

#include "core/status/Battle.h"
#include "model/CharaBox.h"

namespace battle {

/// How a battle begins:
///
///   battle::start({.mode = CommonStatus::BATTLE_MODE_YASEI, .enemies = {fox}, .music = AudioScript::startBGM_Taisen});
struct Start {
  CommonStatus::BattleMode mode;
  CharaList enemies;
  /// In place of the player's party.
  CharaBox::List members = {};
  /// Without one, the music plays on.
  void (*music)() = nullptr;
  /// In the scene "Battle" with that backdrop. Otherwise over the field, whose encounter mask closes first.
  std::optional<std::string> scenery = {};
  /// Only for wild creatures.
  bool canFlee = true;
  /// The player only watches the two sides.
  bool isWatched = false;
  /// The names on the banner: the opponent and his registered party.
  std::string opponent = {}, party = {};
};

void start(const Start& start);

/// One of the three tunes for matches between players.
void (*anyMatchTune())();

}  // namespace battle
