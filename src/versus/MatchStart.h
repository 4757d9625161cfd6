#pragma once

#include <functional>

/// The first and the last step on the way into an arena match or a test battle.
namespace versus {

/// Runs `next` when the service allows this version and is not under maintenance; else a popup says why not.
void appUpdateCheck(std::function<void()> next);
/// Loads the scene "Battle" with one of the three match tunes. The two sides are set already.
void enterBattle();

}  // namespace versus
