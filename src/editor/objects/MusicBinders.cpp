/*
 * Copies the settings of notes, loops, triggers and play lines into the scripts of a spawned
 * object. Shifts and lengths are stored as choices and turned into cells by two tables, which must
 * keep the order of the labels in OptionSets.cpp. The binders for strength, shift and length build
 * on each other: each longer one calls the shorter and adds an option.
 */
#include <array>

#include "action/music/ActionFieldPlayLineScript.h"
#include "action/music/Notes.h"
#include "editor/objects/BinderParts.h"

namespace binders {
namespace {

using LineAction = ActionFieldLineControlScript::ActionType;

ActionFieldOnpuScript& note(GameObject& cell) { return *cell.getBelow<ActionFieldOnpuScript>(); }

float shiftInCells(int choice) {
  // The values don't rise throughout: after 0.925 at position 7 the list starts again with 0.11 at
  // position 8.
  constexpr std::array shifts = {0.0f,  0.175f, 0.25f, 0.425f, 0.5f,  0.675f, 0.75f, 0.925f,
                                 0.11f, 0.22f,  0.33f, 0.44f,  0.55f, 0.66f,  0.77f, 0.88f};
  return shifts.at(choice);
}

/// From 4 cells on, the choices go up by one cell.
float lengthInCells(int choice) {
  constexpr std::array lengths = {0.11f, 0.175f, 0.25f, 0.425f, 0.5f, 0.675f, 0.75f, 0.925f,
                                  1.0f,  1.25f,  1.5f,  1.75f,  2.0f, 2.5f,   3.0f,  3.5f};
  // The first 16 choices come from the table; choice 16 gives 4 cells and the last, 28, gives 16.
  return choice < int(lengths.size()) ? lengths.at(choice) : float(choice - 12);
}

// Play, stop and restart differ only in the action; their sets have the same three options: group,
// width and height.
void lineControl(Set set, GameObject& cell, Stage stage, LineAction action) {
  const auto control = cell.getBelow<ActionFieldLineControlScript>();
  control->_ActionType = action;
  control->LineGroup = set.value(0);
  control->setSize({real(set, 1), real(set, 2)});
  control->editorRange->setEnabled(stage.isEdit);
}

}  // namespace

void noteStrength(Set set, GameObject& cell, Stage) { note(cell).setVelocity(real(set, 0)); }

void shiftedNote(Set set, GameObject& cell, Stage stage) {
  noteStrength(set, cell, stage);
  note(cell).setNoteShift(shiftInCells(set.value(1)));
}

void fullNote(Set set, GameObject& cell, Stage stage) {
  shiftedNote(set, cell, stage);
  note(cell).setLength(lengthInCells(set.value(2)));
}

// This set has the length alone, so it is option 0 here and not 2 as in fullNote().
void noteLength(Set set, GameObject& cell, Stage) { note(cell).setLength(lengthInCells(set.value(0))); }

void loopStart(Set set, GameObject& cell, Stage) {
  cell.getBelow<ActionFieldLoopPrefixScript>()->LoopNum = set.value(0);
}

void playTrigger(Set set, GameObject& cell, Stage stage) { lineControl(set, cell, stage, LineAction::Play); }

void stopTrigger(Set set, GameObject& cell, Stage stage) { lineControl(set, cell, stage, LineAction::Stop); }

void restartTrigger(Set set, GameObject& cell, Stage stage) { lineControl(set, cell, stage, LineAction::ReStart); }

void tempoChange(Set set, GameObject& cell, Stage) { cell.getBelow<ActionFieldTempoChange>()->Tempo = set.value(0); }

void staff(Set set, GameObject& cell, Stage) {
  const auto script = cell.getBelow<ActionFieldSenhuScript>();
  script->Hyoushi = set.value(0);
  script->SyousetsuNum = set.value(1);
}

void playLine(Set set, GameObject& cell, Stage) {
  const auto line = cell.getBelow<ActionFieldPlayLineScript>();
  line->InstType = set.value(3);
  line->_InstMode = ActionFieldPlayLineScript::InstMode(set.value(4));
  line->Volume = real(set, 0);
  line->Tempo = real(set, 1);
  // Position 0 of this list, and of the autoplay list below, means yes, hence the comparison with
  // 0.
  line->setUseStep(set.value(2) == 0);
  line->setTatehaba(real(set, 5));
  line->Pan = real(set, 6);
  line->LineGroup = set.value(7);
  line->AutoPlay = set.value(8) == 0;
}

}  // namespace binders
