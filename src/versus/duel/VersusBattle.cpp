/*
 * Plays a live battle from the recorded choices of both players. install() connects the hooks,
 * begin() makes the running instance, and step() then plays at most one replacement or turn a
 * frame. A turn starts only when both histories hold a next choice; endTurn() raises the count,
 * finds out who must replace a fallen member and unlocks the own controller. Rolls are taken from
 * the choices, so they are the same on every device. A choice that doesn't fit the turn or the
 * rules throws.
 */
#include "versus/duel/VersusBattle.h"

#include "battle/BattleEnemyScript.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleMarks.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"
#include "versus/duel/BattlePhotonKansenCPUScript.h"
#include "versus/live/FieldPhotonMessageLogScript.h"

using enum ChoiceLog::Kind;

namespace {

// Empty between battles. The hooks stay installed all the time, so each of them tests this first.
Ref<VersusBattle>& running() {
  static Ref<VersusBattle> battle;
  return battle;
}

/// The move behind a button of the move menu.
std::shared_ptr<SkillBase> moveAt(const CharaBase& chara, int index) {
  // When there is a last resort, button 0 stands for it. Otherwise the index counts through the
  // menu's moves, and the move must have at least 1 `pp` left.
  if (const auto only = BattleFunc::lastResort(chara); only && index == 0) return only;
  const auto moves = BattleFunc::menuMoves(chara);
  if (index < 0 || index >= std::ssize(moves) || moves[size_t(index)]->pp < 1)
    throw std::out_of_range(fmt::format("a player chose the move {}, which can't be used", index));
  return moves[size_t(index)];
}

/// The element's roll is an index too.
bool areInRange(const Rolls& rolls) {
  for (size_t kind = 0; kind < rolls.size(); kind++) {
    const auto [least, most] = battle::rollRange(Roll(kind));
    if (rolls[kind] < least || rolls[kind] > most) return false;
  }
  return true;
}

void closePopups() {
  for (const char* name : {"IrekaeList", "GiveupPopup"})
    for (const auto& popup : World::findAll(name)) popup->destroy();
}

}  // namespace

void VersusBattle::install() {
  battleHooks.setCtrl = [](BattleCtrl ctrl, int index) {
    if (running() && running()->own()) running()->own()->setCtrl(ctrl, index);
  };
  battleHooks.onlineStep = [] {
    if (running()) running()->step();
  };
  battleHooks.turnEnded = [](bool isOver) {
    if (running()) running()->endTurn(isOver);
  };
  battleHooks.battleEnded = [](bool gaveUp) {
    if (running()) running()->end(gaveUp);
  };
  modelHooks.roll = [](Roll kind, bool mikata) -> std::optional<int> {
    if (!running()) return {};
    return (mikata ? running()->near_ : running()->far_).rolls[size_t(kind)];
  };
  // Comparing ids gives both devices the same order. With the players "a" and "b", the device of
  // "a" gets true and lets its near side go first; the device of "b" gets false and lets its far
  // side go first, which is "a" again.
  modelHooks.firstOfEqual = [] { return !running() || running()->near_.id < running()->far_.id; };
}

Ref<VersusBattle> VersusBattle::current() { return running(); }

// Beginning and end

void VersusBattle::begin(BattlePhotonCPUScript& near, BattlePhotonCPUScript& far) {
  const auto battle = running() = GameObject::make("VersusBattle")->add<VersusBattle>();
  // The history is held apart from the controller, so recorded choices can still be played after
  // the controller is gone.
  for (const auto& [player, controller] : {std::pair(&battle->near_, &near), std::pair(&battle->far_, &far)}) {
    player->id = controller->playerId;
    player->controller = controller;
    player->history = controller->history;
  }
  CommonStatus::kansenCtrl = CTRL_NONE;
}

/// In the battle's first frame.
void VersusBattle::open() {
  // step() takes an empty `near_.side` as the sign that this hasn't run yet.
  near_.side = BattleSides::mikata();
  far_.side = BattleSides::enemy();
  if (CommonStatus::kansenFlg) {
    const auto cover = CommonFunc::createPrefab(World::find("BattleNoTouchBoad"), "Battle/BattleKansenNoClick");
    cover->getBelow<Button>()->listen(this, &VersusBattle::pushKansenEnd);
  } else {
    battleTimeLimitText = CommonFunc::createPrefab(World::find("Boad"), "Battle/BattleTimeLimit")->getBelow<Text>();
  }
  makeRoomForChat();
}

void VersusBattle::pushKansenEnd() { near_.side->battleEnd(); }

void VersusBattle::end(bool gaveUp) {
  using Chat = FieldPhotonMessageLogScript;
  if (gaveUp)
    Chat::battleGiveupMessage();
  else if (isShowWinLoseChatMessage)
    CommonStatus::charaBox->getSeizonBattleMember() > 0 ? Chat::battleWinMessage() : Chat::battleLoseMessage();

  if (isCutOff_) CommonStatus::myFptcs->tellsOfDisconnection = true;
  if (!CommonStatus::kansenFlg)
    CommonStatus::myFptcs->taisenEnd(far_.id);
  else if (BattlePhotonKansenCPUScript::myBpkcs)
    BattlePhotonKansenCPUScript::myBpkcs->kansenEnd();
  // Comes after the lines above because it clears `myFptcs` and `kansenFlg`, which they read.
  leave();
  object().destroy();
}

/// Also when the scene ends under the battle; nothing would be saved while `onlineFlg` stays.
void VersusBattle::leave() {
  // end() leaves and then destroys the object, which leads here again through destroyed(). The
  // second pass must not clear a battle that has begun since.
  if (std::exchange(hasLeft_, true)) return;
  running() = {};
  CommonStatus::onlineFlg = CommonStatus::kansenFlg = false;
  CommonStatus::myFptcs = CommonStatus::enemyFptcs = nullptr;
}

void VersusBattle::destroyed() { leave(); }

// Each frame

BattlePhotonCPUScript* VersusBattle::own() const { return CommonStatus::kansenFlg ? nullptr : near_.controller.get(); }

void VersusBattle::step() {
  if (!near_.side) open();
  // The own controller reports the start only after this delay. Until its `battleStarted` arrives,
  // the opponent's device shows that it is waiting.
  if (battleStartTimeCnt <= CommonFunc::castTime(20))
    battleStartTimeCnt++;
  else if (own())
    own()->battleStarted = own()->menuActived = true;

  // One thing a frame: the last one may have ended the battle.
  if (!isTurnPlaying_ && !playChoices()) checkPlayers();
  if (!CommonStatus::battleFlg) return;
  if (CommonStatus::kansenFlg) return replayPresses();
  showWaiting();
  countTime();
}

bool VersusBattle::playChoices() {
  // While a needed replacement is outstanding, that side's next() is null, so the turn below can't
  // start either.
  for (Player* player : {&near_, &far_})
    if (player->mustReplace && player->next()) {
      replace(*player);
      return true;
    }
  if (!near_.next() || !far_.next()) return false;
  startTurn();
  return true;
}

/// Only when nothing is left to play: a faster device removes its controller while this one still shows the last turn.
void VersusBattle::checkPlayers() {
  if (near_.history->gaveUp || far_.history->gaveUp) return near_.side->battleEnd();
  if (!near_.controller || !far_.controller) cutOff("a player's battle controller is gone");
}

/// The error ends the battle.
void VersusBattle::cutOff(const char* reason) {
  isCutOff_ = true;
  throw std::runtime_error(reason);
}

// The turn

VersusBattle::Choice VersusBattle::take(Player& player) {
  const Choice choice = player.history->choices.at(player.played++);
  // In turn 3 only choices marked 3 fit, and a Replacement fits exactly when the side has to
  // replace. Anything else means that this device and the sender no longer agree on the battle.
  if (choice.turn != turnCnt_ || (choice.kind == Replacement) != player.mustReplace)
    throw std::runtime_error("a player's choice doesn't fit the turn");
  // The rolls of a Replacement are never used, so they aren't checked.
  if (choice.kind != Replacement && !areInRange(choice.rolls))
    throw std::out_of_range("a player's roll is out of range");
  return choice;
}

/// A hit-and-switch move has made its change on every device already.
void VersusBattle::bringIn(Player& player, int memberIndex) {
  BattleBaseScript& side = *player.side;
  const CharaList& party = side.chara->getMyBattleMember();
  if (memberIndex < 0 || memberIndex >= std::ssize(party) || party[size_t(memberIndex)]->hp < 1)
    throw std::out_of_range(fmt::format("a player chose the member {}, which can't fight", memberIndex));
  // A Move also names a member, normally the one already fighting; then nothing is brought in.
  if (side.chara != party[size_t(memberIndex)]) BattleSides::mikata()->turn->bringIn(side, party[size_t(memberIndex)]);
}

void VersusBattle::replace(Player& player) {
  bringIn(player, take(player).memberIndex);
  player.mustReplace = false;
  // The opponent's replacement must leave the local player's open menus and his own pending choice
  // alone.
  if (&player != &near_) return;
  closePopups();
  if (own()) own()->deathIrekae = false;
}

void VersusBattle::startTurn() {
  isTurnPlaying_ = true;
  closePopups();
  // Both sides get their rolls, member and move before the turn starts, since the roll hook reads
  // `rolls` while it is played.
  for (Player* player : {&near_, &far_}) {
    const Choice choice = take(*player);
    BattleBaseScript& side = *player->side;
    player->rolls = choice.rolls;
    bringIn(*player, choice.memberIndex);
    side.mikoudou = choice.kind == Move;
    // Fixed now: the other side's action may change what the buttons stand for.
    if (side.mikoudou) side.skill = moveAt(*side.chara, choice.skillIndex);
  }
  BattleSides::mikata()->startTurn();
}

void VersusBattle::endTurn(bool isOver) {
  isTurnPlaying_ = false;
  // Raised before the signal fires, so listeners already find the battle in its next turn.
  turnCnt_++;
  onTurnEnded.fire();
  if (isOver) return near_.side->battleEnd();

  for (Player* player : {&near_, &far_}) {
    // A fallen member is left as it is until replace() brings in another; only sides that can go
    // on are prepared for the next choice.
    player->mustReplace = player->side->chara->hp < 1;
    if (!player->mustReplace) player->side->initChara();
  }
  World::any<BattleEnemyPlayerNameScript>()->updateText();
  const auto mikata = BattleSides::mikata();
  mikata->kouoduSentaku();

  if (!own()) return;
  // Sending the new count tells the opponent's device that this one has finished the turn, and
  // clearing `selected` lets setCtrl() accept presses again.
  own()->turnCnt = turnCnt_;
  own()->selected = false;
  own()->deathIrekae = near_.mustReplace;
  own()->taisenAct = BattlePhotonCPUScript::TAISEN_ACT_NONE;
  // Goes out with the next Move too, and bringIn() acts on it. After a change during the turn, an
  // old index would bring the former member back.
  own()->taisenMemberIndex = mikata->chara->memberIndex;
}
