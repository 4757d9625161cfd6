/*
 * Stores the edit screen's entry function in the stage's hooks.
 */
#include "editor/edit/Install.h"

#include "editor/edit/EditScreen.h"

void installEdit() { stageHooks.initEditUI = EditScreen::initEditUI; }
