#pragma once

#include <functional>

/// Where the game goes on after a death on a field.
namespace gameOver {

/// A stage that a player has made is being played or edited.
bool isPlayerStage();
/// Lets a player-made stage handle its own game over; false where the scene has no such stage.
inline std::function<bool()> stageGameOver = [] { return false; };

/// Goes to the menu of the running story. The position is not saved.
void leaveField();

}  // namespace gameOver
