/*
 * Carries one player's battle state through the room. setCtrl() turns his presses into fields,
 * writeState() sends them and readState() takes them in elsewhere. Both end in record(), which
 * boils the repeated states down to a list of distinct choices. The two must handle the fields in
 * the same order.
 */
#include "versus/duel/BattlePhotonCPUScript.h"

#include "core/status/Field.h"
#include "engine/net/RoomClient.h"
#include "versus/live/FieldPhotonManager.h"

static const DefineTemplate controller("FieldPhoton/BattlePhotonCPU", [](GameObject& root) {
  root.add<NetworkObject>();
  root.add<BattlePhotonCPUScript>();
});

Ref<BattlePhotonCPUScript> BattlePhotonCPUScript::create(const std::string& playerId, const std::string& playerName) {
  const auto made = RoomClient::game().create("FieldPhoton/BattlePhotonCPU",
                                              {CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ});
  if (!made) return {};
  made->setName(getBpcsName(playerId));
  const auto script = made->get<BattlePhotonCPUScript>();
  script->playerId = playerId;
  script->playerName = playerName;
  return script;
}

Ref<BattlePhotonCPUScript> BattlePhotonCPUScript::find(const std::string& playerId) {
  // A closing controller keeps its name until its last send, so it is passed over in favour of a
  // newer one of the same player.
  for (const auto& found : World::findAll(getBpcsName(playerId)))
    if (const auto script = found->get<BattlePhotonCPUScript>(); script && !script->isClosing_) return script;
  return {};
}

void BattlePhotonCPUScript::setCtrl(BattleCtrl code, int index) {
  // A choice is locked until VersusBattle clears `selected` or `deathIrekae`; only giving up still
  // gets through.
  if (code != CTRL_PUSH_GIVE_UP_YES && (selected || hasReplacement())) return;
  ctrl = code;
  ctrlIndex = index;
  switch (code) {
    case CTRL_PUSH_WAZA:
      taisenSkillIndex = index;
      taisenAct = TAISEN_ACT_SKILL;
      selected = true;
      return randomParSet();
    case CTRL_PUSH_IREKAE_CHARA:
      taisenMemberIndex = index;
      taisenAct = TAISEN_ACT_IREKAE;
      selected = true;
      return randomParSet();
    // `selected` stays false: with `deathIrekae` set, the code in `ctrl` alone makes
    // hasReplacement() true.
    case CTRL_PUSH_IREKAE_CHARA_DEATH:
      taisenMemberIndex = index;
      return;
    case CTRL_PUSH_GIVE_UP_YES:
      taisenAct = TAISEN_ACT_KOUSAN;
      giveup = true;
      return;
    default:
      return;
  }
}

void BattlePhotonCPUScript::randomParSet() {
  for (size_t kind = 0; kind < rolls.size(); kind++) rolls[kind] = battle::drawRoll(Roll(kind));
}

void BattlePhotonCPUScript::close() { isClosing_ = true; }

void BattlePhotonCPUScript::frame() {
  if (hasSentLast_) object().destroy();
}

void BattlePhotonCPUScript::writeState(ValueList& list) {
  list.write(playerId, playerName, ctrl, ctrlIndex, turnCnt, selected, menuActived, deathIrekae, giveup);
  list.write(taisenActStatus, taisenAct, taisenSkillIndex, taisenMemberIndex);
  for (const int roll : rolls) list.write(roll);
  list.write(battleStarted, readyKey, boundTo);
  record();
  // Turns true only with a state written after close(), so frame() can't destroy the object before
  // that state is out.
  hasSentLast_ = isClosing_;
}

void BattlePhotonCPUScript::readState(ValueList& list) {
  std::string sender;
  list.read(sender);
  // The id must be that of the object's network owner, and once the first state has set
  // `playerId`, it can't change.
  const bool isOwners = !sender.empty() && sender == FieldPhotonManager::ownerId(*get<NetworkObject>());
  if (!isOwners || (!playerId.empty() && sender != playerId))
    return log::warning("the state of a battle controller is dropped: it is not its owner's");
  playerId = sender;
  object().setName(getBpcsName(playerId));

  list.read(playerName, ctrl, ctrlIndex, turnCnt, selected, menuActived, deathIrekae, giveup);
  list.read(taisenActStatus, taisenAct, taisenSkillIndex, taisenMemberIndex);
  for (int& roll : rolls) list.read(roll);
  list.read(battleStarted);
  // If the list ends here, `readyKey` and `boundTo` keep their values.
  tellsKeys = list.hasMore();
  if (tellsKeys) list.read(readyKey, boundTo);
  record();
}

/// The same choice is sent until it has been played. A turn has at most one replacement, and then one action.
void BattlePhotonCPUScript::record() {
  using enum ChoiceLog::Kind;
  history->gaveUp |= giveup;
  if (giveup || (!selected && !hasReplacement())) return;
  const auto kind = hasReplacement() ? Replacement : taisenAct == TAISEN_ACT_IREKAE ? Switch : Move;
  if (!history->choices.empty()) {
    const ChoiceLog::Choice& last = history->choices.back();
    // After a Move of turn 3, further states of turn 3 add nothing. A Replacement of turn 4 is
    // added, then one Move or Switch of turn 4, as it follows a Replacement.
    const bool isNew = turnCnt > last.turn || (last.kind == Replacement && kind != Replacement);
    if (!isNew) return;
  }
  history->choices.push_back({kind, turnCnt, taisenSkillIndex, taisenMemberIndex, rolls});
}
