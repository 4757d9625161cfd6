#include "versus/live/FieldPhotonTaisenChipScript.h"

#include "battle/BattleStart.h"
#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "online/RoomConnection.h"
#include "versus/duel/VersusBattle.h"
#include "versus/live/FieldPhotonManager.h"
#include "versus/live/RoomTile.h"

static const Register<FieldPhotonTaisenChipScript> registered;

static const DefineTemplate tile("FieldPhoton/TaisenChip", [](GameObject& root) {
  roomTile::build(root, "versus-red");
  roomTile::addNetworkObject(root);
  root.add<FieldPhotonTaisenChipScript>();
});

namespace {

constexpr int emptySendCntMax = 2;
constexpr int mostMembers = 6;

Ref<FieldPhotonPlayerScript> avatarOf(const std::string& playerId) {
  for (const auto& avatar : World::all<FieldPhotonPlayerScript>())
    if (avatar->playerId == playerId) return avatar;
  return {};
}

CharaBox::List createParty(const FieldPhotonTaisenChipScript& tile) {
  CharaBox::CreateMemberParam param;
  param.overide_level = tile.override_chara_lv;
  const auto party =
      std::make_shared<CharaList>(CharaBox::createUnmineMember(tile.party(), &param, tile.isDisableHosei));
  for (int index = 0; const auto& chara : *party) chara->memberIndex = index++;
  // The battle refills only the far side, and a bonus raises the most PP.
  CharaBox::zenkaihukuNoSave(*party);
  return party;
}

}  // namespace

void FieldPhotonTaisenChipScript::created() {
  tileSpriteRenderer = get<SpriteRenderer>();
  roomTile::share(object());
  updateIdTime = CommonFunc::castTime(60);
}

// The claim

void FieldPhotonTaisenChipScript::writeState(ValueList& list) {
  if (playerId != "empty") {
    emptySendCnt = 0;
  } else if (emptySendCnt >= emptySendCntMax) {
    updateIdTimeCnt = 0;
    return;
  } else {
    emptySendCnt++;
  }
  if (updateIdTime < updateIdTimeCnt) {
    updateIdTimeCnt = 0;
    beforePlayId = playerId;
  } else {
    updateIdTimeCnt++;
  }
  list.write(updateIdTime, updateIdTimeCnt, beforePlayId, playerId);
  writeParty(list);
  list.write(machingFlg);
}

void FieldPhotonTaisenChipScript::readState(ValueList& list) {
  int period = 0, count = 0;
  std::string confirmed, claimant;
  list.read(period, count, confirmed, claimant);
  // Anyone can make himself the tile's owner. From afar he can neither claim it, nor take it from who stands here.
  if (isClaimed() && !isClaimants() && (beforePlayId == playerId || !isId(claimant))) return;
  if (isId(claimant) && !isHeldBy(claimant)) return;
  updateIdTimeCnt = std::clamp(count, 0, updateIdTime);
  beforePlayId = confirmed;
  playerId = claimant;
  readParty(list);
  list.read(machingFlg);
  // He takes the tile over for his match, so nobody else can say that it has begun.
  machingFlg &= isClaimants();
}

bool FieldPhotonTaisenChipScript::isClaimants() const {
  return FieldPhotonManager::ownerId(*get<NetworkObject>()) == playerId;
}

bool FieldPhotonTaisenChipScript::isHeldBy(const std::string& id) const {
  const auto avatar = avatarOf(id);
  return avatar && avatar->standsOn(object());
}

void FieldPhotonTaisenChipScript::release() {
  beforePlayId = playerId = "empty";
  machingFlg = false;
}

bool FieldPhotonTaisenChipScript::isReady() const {
  if (!isClaimed() || beforePlayId != playerId || charaClassNames.empty() || !getBpcs()) return false;
  if (std::ranges::count(charaClassNames, ',') >= mostMembers) return false;
  const auto avatar = avatarOf(playerId);
  return avatar && static_cast<const PartyTexts&>(*avatar) == *this;
}

// The match

void FieldPhotonTaisenChipScript::frame() {
  if (isClaimed() && !isHeldBy(playerId)) release();
  // A claimant's party arrives after his step onto the tile, and the tile's owner may tell another.
  if (isClaimed() && !isClaimants() && !machingFlg) setParty(avatarOf(playerId)->party());
  updateTileSprite();
  // Until the battle's tree is gone, a popup would land on its board.
  if (tellsOfDisconnection && !CommonStatus::battleBox) {
    tellsOfDisconnection = false;
    TojiruPopupScript::create("通信が切断されました。");
  }
  prepareMatch();
  confirmOverdueClaim();
}

/// A handshake. A player who is ready publishes a random `readyKey`. The opponent answers by copying it into `boundTo`,
/// and can't walk away until the key is withdrawn, because the match may already have started on the other device. Each
/// device starts the match when it reads the answer to its own key, however late.
void FieldPhotonTaisenChipScript::prepareMatch() {
  const bool isAwaited = own_ && opponent_ && opponent_->readyKey == own_->boundTo;
  const bool canBegin = canStart();
  if (!isAwaited && !canBegin) {
    answer({});
    if (own_) own_->readyKey.clear();
    own_ = {};
    awaitedFrames_ = 0;
    return;
  }
  if (!own_) {
    own_ = getBpcs();
    own_->readyKey = roomConnection::randomKey(6);
  }
  const auto other = isAwaited ? opponent_ : enemyChip->getBpcs();
  if (!other->tellsKeys) {
    answer({});
    // With choices he is still at the end of his last battle.
    if (canBegin && other->battleStarted && other->history->choices.empty()) taisenStart();
    return;
  }
  const bool isOtherReady = !other->readyKey.empty();
  const bool begins = canBegin && isOtherReady && other->boundTo == own_->readyKey && other == enemyChip->getBpcs();
  // Nobody is held for good by one who never begins, or who has left his tile.
  awaitedFrames_ = isOtherReady ? awaitedFrames_ + 1 : 0;
  const bool mayWait = (isAwaited || other->boundTo.empty()) && awaitedFrames_ < CommonFunc::castTime(600);
  answer(begins || (isOtherReady && mayWait) ? other : Ref<BattlePhotonCPUScript>());
  if (begins) taisenStart();
}

void FieldPhotonTaisenChipScript::answer(const Ref<BattlePhotonCPUScript>& opponent) {
  opponent_ = opponent;
  if (own_) own_->boundTo = opponent ? opponent->readyKey : "";
  const bool holds = bool(opponent);
  if (std::exchange(isHeld_, holds) == holds) return;
  if (const auto player = FieldControl::find()) player->setControlStop(holds);
}

/// The tile's owner may be slow, or mean harm, if only to those who enter the field later.
void FieldPhotonTaisenChipScript::confirmOverdueClaim() {
  const bool isSettled = isReady() && get<NetworkObject>()->isMine();
  const bool waits = sentouKanouFlg && !enemyChip->machingFlg && playerId == CommonStatus::getKaniId() && !isSettled;
  unconfirmedFrames_ = waits ? unconfirmedFrames_ + 1 : 0;
  if (unconfirmedFrames_ < CommonFunc::castTime(180)) return;
  unconfirmedFrames_ = 0;
  beforePlayId = playerId;
  setParty(avatarOf(playerId)->party());  // the owner may have told another
  get<NetworkObject>()->takeOver();
}

bool FieldPhotonTaisenChipScript::canStart() const {
  // A talk doesn't hinder it: the other device begins now too.
  if (!sentouKanouFlg || !fieldRuns()) return false;
  // Whoever walks may have left the tile before he can be held.
  if (const auto player = FieldControl::find(); !player || player->walking) return false;
  if (playerId != CommonStatus::getKaniId() || enemyChip->playerId == playerId) return false;
  return isReady() && enemyChip->isReady();
}

void FieldPhotonTaisenChipScript::taisenStart() {
  own_ = opponent_ = {};
  isHeld_ = false;  // from here on the battle holds the player
  FieldControl::find()->setControlStop(false);
  get<NetworkObject>()->takeOver();
  machingFlg = true;
  sentouKanouFlg = false;
  openBattle(false);
}

void FieldPhotonTaisenChipScript::openBattle(bool isWatched) {
  const auto members = createParty(*this), enemies = createParty(*enemyChip);
  CommonStatus::myFptcs = this;
  CommonStatus::enemyFptcs = enemyChip;
  VersusBattle::begin(*getBpcs(), *enemyChip->getBpcs());
  battle::start({.mode = CommonStatus::BATTLE_MODE_ONLINE_TAISEN,
                 .enemies = *enemies,
                 .members = members,
                 .music = battle::anyMatchTune(),
                 .isWatched = isWatched});
}

void FieldPhotonTaisenChipScript::taisenEnd(const std::string& opponentId) {
  if (const auto own = BattlePhotonCPUScript::find(CommonStatus::getKaniId())) own->close();
  chipEnd();
  // He may have finished earlier and made way for someone else.
  if (enemyChip->playerId == opponentId && enemyChip->machingFlg) enemyChip->chipEnd();
}

void FieldPhotonTaisenChipScript::chipEnd() {
  machingFlg = false;
  playerId = "end";
  beforePlayId = "beforeEnd";
}

void FieldPhotonTaisenChipScript::updateTileSprite() {
  const float light = isClaimed() ? 255 : 150;
  tileSpriteRenderer->color = CommonFunc::getFloatColorFor255(light, light, light);
}

void FieldPhotonTaisenChipScript::describe(Description& d) {
  d.field("enemyChip", &FieldPhotonTaisenChipScript::enemyChip);
  d.field("override_chara_lv", &FieldPhotonTaisenChipScript::override_chara_lv);
  d.field("isDisableHosei", &FieldPhotonTaisenChipScript::isDisableHosei);
}
