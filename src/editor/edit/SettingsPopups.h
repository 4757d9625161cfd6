#pragma once

#include "editor/edit/StageEditor.h"

// The editor's three forms. Each writes a change at once; there is no cancel.

/// The options of a placed object or, without `customCell`, those that the next objects of `cellItem` are put with.
void openTileSettingPopup(StageEditor& editor, const StageEditor::Row& cellItem, const StageEditor::Cell& customCell);
/// Name, character, hearts, background, music and so on.
void openStageSettingPopup(FieldCustomMainScript& stage);
/// The cursor's large step and the sound preview; saved with the player's settings.
void openEditorSettingPopup(const Ref<GameObject>& board);
