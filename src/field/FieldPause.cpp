/*
 * Decides whether the field moves and whether something new may begin, and stops it behind popups.
 * `fieldCanBegin` builds on `fieldRuns` and adds the player's own state and pending events.
 */
#include "field/FieldPause.h"

#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "engine/physics/Physics.h"
#include "field/FieldControl.h"
#include "field/FieldTransitions.h"

bool fieldRuns() {
  return !isFieldTransition() && !CommonStatus::battleFlg && !CommonStatus::fieldStop && !World::find("Curtain");
}

bool fieldCanBegin() {
  const auto player = FieldControl::find();
  if (player && (player->stop || player->controlStop || player->battleAyeMoveFlg)) return false;
  // The event that began a battle goes on after it.
  return fieldRuns() && !CommonStatus::eventEndAct && !World::find("BattleBox");
}

void FieldPause::created() {
  CommonStatus::fieldStop = Physics::isStill = true;
  if (const auto player = FieldControl::find()) player->relese();
}

void FieldPause::close() {
  // Lifts the stop before the callback, which may open another popup. `hasEnded_` then keeps this
  // one's destruction from lifting the new stop.
  end();
  object().destroy();
  if (const auto call = std::exchange(onClose, {})) call();
}

void FieldPause::closeAll() {
  for (const auto& pause : World::all<FieldPause>()) pause->close();
}

void FieldPause::end() {
  if (!std::exchange(hasEnded_, true)) CommonStatus::fieldStop = Physics::isStill = false;
}
