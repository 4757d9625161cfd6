#pragma once

class FieldCustomMainScript;

/// The popups at the end of a run. Neither closes: each of its ways out leaves the scene.
namespace resultPopups {

void showGoal(FieldCustomMainScript& stage);
void showGameOver(FieldCustomMainScript& stage);

}  // namespace resultPopups
