/*
 * Keeps a player's avatar alike on the device that owns it and on the devices that show a copy.
 * The own avatar appears at start and writes its state when the shared flag `sendablePlayerInfo`
 * is up, so code that changes a sent field has to raise that flag. A copy has no plate and no
 * active foot until readState() accepts a first state from its network owner. From then on frame()
 * derives level, walk and facing before it picks the sprite, and late() puts the plate and bubble
 * over the figure.
 */
#include "versus/live/FieldPhotonPlayerScript.h"

#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "core/status/Field.h"
#include "core/status/Possessions.h"
#include "engine/Strings.h"
#include "engine/draw/Canvas.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "model/CharaBox.h"
#include "versus/live/AvatarLabels.h"
#include "versus/live/FieldPhotonManager.h"

using enum PlayerChipType;

// Also the list of sheets that a copy accepts from a peer, and `chipIndex` counts in this order.
const std::vector<PlayerChipType> FieldPhotonPlayerScript::charaChips = {
    TAVI,          SHI,    GIKO,    MORALA,  SYAKIN, SYOBON, AHYA,      HAAHAA,   BOON, IPPANNEKO, NYU,
    SANGURASUGIKO, MATARI, STOPMAN, ONIGIRI, DOKUO,  OWATA,  YOUKANMAN, TIMPOPPO, HAGE, ICHISAN};

namespace {

constexpr int isWalkBufferTime = 8;           // still frames for which a copy walks on
constexpr float beforePositionBuffer = 0.1f;  // the least step that turns it
constexpr int longestText = 60;               // of what a peer sends to be shown
constexpr size_t chipFrames = 12;

const DefineTemplate avatar("FieldPhoton/PhotonPlayer", [](GameObject& root) {
  root.layer = FieldPhotonPlayerScript::layer;
  root.add<NetworkObject>()->sharesPosition = true;
  root.add<Body>()->type = BodyType::Kinematic;
  const auto foot = root.add<BoxCollider>();
  foot->trigger = true;
  foot->size = {0.3f, 0.3f};
  foot->offset = {0, -0.1f};
  // Off until appear(), so a copy whose owner is still unknown can't touch a tile.
  foot->setEnabled(false);
  chip::addFigure(root);
  root.child("Shadow")->setActive(false);
  root.add<FieldPhotonPlayerScript>();
});

/// A peer's words, in one line.
std::string labelOf(const std::string& sent) {
  return text::isUtf8(sent) ? text::oneLine(text::first(sent, longestText)) : "";
}

/// In a side story a name has two lines, after an empty one.
std::string plateNameOf(const std::string& sent) {
  // Each line gets its own length limit. For "\nAB\nCD" `second` is 3, which gives "AB" and
  // "\nCD". Without a second break it is the size, so the last part is empty and substr() doesn't
  // throw.
  if (!sent.starts_with('\n')) return labelOf(sent);
  const size_t second = std::min(sent.find('\n', 1), sent.size());
  return "\n" + labelOf(sent.substr(1, second - 1)) + "\n" + labelOf(sent.substr(second));
}

bool isKnownChip(const std::string& path) {
  // A received path has to equal one of ours exactly, so a peer can't have another file loaded as
  // a sheet.
  return std::ranges::count(FieldPhotonPlayerScript::charaChips, path, chip::path) > 0;
}

}  // namespace

void FieldPhotonPlayerScript::created() {
  photonView = get<NetworkObject>();
  charaSpriteRenderer = object().child("Image")->get<SpriteRenderer>();
}

void FieldPhotonPlayerScript::started() {
  // Without this the first step would be measured from the default position and could look like a
  // walk.
  beforePosition = object().worldPosition().xy();
  if (!isMine) return;
  if (!CommonStatus::fieldCharaChangable) charaSpriteRenderer->color = {1, 1, 1, 0};
  appear();
}

void FieldPhotonPlayerScript::appear() {
  get<BoxCollider>()->setEnabled(true);
  object().child("Shadow")->setActive(!isMine);
  // The plate is also the mark that the avatar has appeared: frame() and late() do nothing without
  // it. It must exist before ForceUpdatePlayerName(), which otherwise returns at once.
  photonPlayerName = Templates::create("FieldPhoton/PhotonPlayerName", avatarLabels::board());
  photonPlayerNameText = photonPlayerName->child("PhotonPlayerNameText")->get<Text>();
  photonPlayerSyougouText = photonPlayerName->child("PhotonPlayerSyougouText")->get<Text>();
  ForceUpdatePlayerName();
  updateAnim();
}

void FieldPhotonPlayerScript::destroyed() {
  // Plate and bubble hang on the labels' board, not under the avatar, so they have to be removed
  // by hand.
  if (photonPlayerName) photonPlayerName->destroy();
  if (hukidashi) hukidashi->destroy();
  leaveAllChips();
}

// The state

void FieldPhotonPlayerScript::writeState(ValueList& list) {
  // `isMine` is tested first: a copy must not use up the flag that all avatars share. The order of
  // the values below is the one in which readState() reads them.
  if (!isMine || !std::exchange(FieldPhotonManager::sendablePlayerInfo, false)) return;
  list.write(playerId, playerName, syougouName, enoguName, chipFilePath, message, maxLv);
  writeParty(list);
  list.write(playerIdAndRand);
}

void FieldPhotonPlayerScript::readState(ValueList& list) {
  std::string sender, sheet;
  list.read(sender);
  // The sender has to be the object's owner in the room, and the id is fixed once the first state
  // is accepted. Until this check passes nothing but locals is written, so a dropped state leaves
  // the avatar as it was.
  const bool isOwners = !sender.empty() && sender == FieldPhotonManager::ownerId(*photonView);
  if (!isOwners || (!playerId.empty() && sender != playerId))
    return log::warning("the state of an avatar is dropped: it is not its owner's");
  playerId = sender;

  list.read(playerName, syougouName, enoguName, sheet, message, maxLv);
  playerName = plateNameOf(playerName);
  for (std::string* shown : {&syougouName, &enoguName, &message}) *shown = labelOf(*shown);
  // An unknown sheet leaves the previous one in place, at first the default.
  if (isKnownChip(sheet)) chipFilePath = sheet;
  readParty(list);
  list.read(playerIdAndRand);

  // Only after the fields are read, because appear() builds the plate and the sprite from them.
  if (!photonPlayerName) appear();
  // A key seen for the first time means that someone has joined, so this device sends its own
  // state again for him. A known key changes nothing here, which keeps two devices from answering
  // each other forever.
  if (!playerIdAndRand.empty() && FieldPhotonManager::playerIdAndRandHash.insert(playerIdAndRand).second)
    FieldPhotonManager::sendablePlayerInfo = true;
}

// Each frame

void FieldPhotonPlayerScript::frame() {
  if (CommonStatus::battleFlg) {
    // The party's highest level is read again in the first frame after the battle.
    updatePlayerInfoFlg = true;
    return;
  }
  if (!photonPlayerName) return;
  // The order matters: a new level reaches the plate in the same frame, and the sprite is chosen
  // from the walk and facing just worked out.
  updatePlayerInfo();
  everyUpdatePlayerName();
  positionUpdate();
  updateAnim();
  if (message != beforeMessage) createHukidashi(message);
}

void FieldPhotonPlayerScript::late() {
  if (!photonPlayerName) return;
  const auto place = avatarLabels::placeOver(object());
  // Alone, the player needs no label, except where people are meant to meet.
  const bool isAlone = isMine && !CommonStatus::fieldCharaChangable && !FieldPhotonManager::hasCompany();
  // The exchange stands first so that the request to hide is used up even when the avatar is
  // alone.
  const bool isNamed = !std::exchange(skipsNamePlate, false) && !isAlone;
  photonPlayerName->setActive(place && isNamed);
  if (hukidashi) hukidashi->setActive(bool(place));
  if (!place) return;
  photonPlayerName->setPosition(*place);
  // The bubble sits on top of the plate, or takes its place when the plate is hidden.
  if (hukidashi) hukidashi->setPosition(*place + Vec2{0, isNamed ? photonPlayerName->size().y : 0});
}

void FieldPhotonPlayerScript::updatePlayerInfo() {
  // The flag is cleared on a copy too, but a copy's level comes from its owner and not from the
  // local party.
  if (std::exchange(updatePlayerInfoFlg, false) && isMine) maxLv = CommonStatus::charaBox->getBoukenMemberMaxLv();
}

void FieldPhotonPlayerScript::positionUpdate() {
  // A copy is judged by the places that were sent: the smoothed way between them cuts corners.
  const Vec2 place = photonView->destination().xy(), step = place - std::exchange(beforePosition, place);
  constexpr float still = 0.005f;  // the physics step moves a resting body this little
  const bool movesX = std::abs(step.x) > still, movesY = std::abs(step.y) > still;
  // The own avatar stops at once. A copy gets no new place in many frames, so it walks on: after a
  // step the count is 0, nine still frames raise it to 9, and the tenth ends the walk.
  if (movesX || movesY) {
    walkAnime = true;
    isWalkBufferTimeCnt = 0;
  } else if (isMine || isWalkBufferTimeCnt > isWalkBufferTime) {
    walkAnime = false;
  } else {
    isWalkBufferTimeCnt++;
  }

  // Otherwise only a step along one axis turns the figure: (0.3, 0) faces right, while (0.3, 0.2)
  // and (0.05, 0) leave it as it was. In action mode a vertical step doesn't turn it.
  if (isMine && direction::isValid(CommonStatus::playerDirect))
    direct = CommonStatus::playerDirect;  // he also turns on the spot
  else if (!movesY && std::abs(step.x) > beforePositionBuffer)
    direct = step.x > 0 ? direction::right : direction::left;
  else if (!movesX && std::abs(step.y) > beforePositionBuffer && !CommonStatus::actionModeFlg)
    direct = step.y > 0 ? direction::up : direction::down;
}

void FieldPhotonPlayerScript::updateAnim() {
  if (chipFilePath != beforeCharaChip) {
    // Noted even if loading fails, so a missing sheet isn't requested each frame. With fewer than
    // `chipFrames` sprites the old ones stay.
    beforeCharaChip = chipFilePath;
    if (auto sheet = CommonFunc::getSprites(chipFilePath); sheet.size() >= chipFrames) sprites = std::move(sheet);
  }
  if (sprites.empty()) return;
  // Standing resets the step, so each walk starts from the same pose.
  if (!walkAnime)
    walkAnimeIndex = chip::standingStep;
  else if (++walkAnimeCnt % CommonFunc::castTime(10) == 0)
    walkAnimeIndex = (walkAnimeIndex + 1) % 4;
  chip::show(*charaSpriteRenderer, sprites[size_t(chip::walkFrame(direct, walkAnimeIndex))]);
}

// Name plate and bubble

void FieldPhotonPlayerScript::ForceUpdatePlayerName() {
  if (!photonPlayerName) return;
  photonPlayerNameText->text = maxLv < 1 ? playerName : fmt::format("{} Lv.{}", playerName, maxLv);
  photonPlayerSyougouText->text = syougouName + " " + enoguName;
  avatarLabels::arrangePlate(*photonPlayerName, isMine);
  // A copy's new level raises the shared flag as well. At level 0 nothing is raised here.
  if (maxLv >= 1) FieldPhotonManager::sendablePlayerInfo = true;
}

void FieldPhotonPlayerScript::everyUpdatePlayerName() {
  // `beforeMaxLv` starts at -1, so the first frame refreshes the plate even at level 0.
  if (std::exchange(beforeMaxLv, maxLv) != maxLv) ForceUpdatePlayerName();
}

void FieldPhotonPlayerScript::createHukidashi(const std::string& text) {
  if (hukidashi) hukidashi->destroy();
  // Both are set so that frame() doesn't build the same bubble again. The flag for sending is left
  // to the caller.
  beforeMessage = message = text;
  hukidashi = Templates::create("FieldPhoton/Hukidashi", avatarLabels::board());
  avatarLabels::fillBubble(*hukidashi, message);
}

// The chip

void FieldPhotonPlayerScript::changeCharaChip() { changeCharaChipAtIndex((chipIndex + 1) % int(charaChips.size())); }

void FieldPhotonPlayerScript::changeCharaChip(PlayerChipType playerChipType) {
  const auto found = std::ranges::find(charaChips, playerChipType);
  if (found != charaChips.end()) changeCharaChipAtIndex(int(found - charaChips.begin()));
}

void FieldPhotonPlayerScript::changeCharaChipAtIndex(int index) {
  // at() throws for an index outside the list before anything is changed. The sprites follow in
  // the next updateAnim().
  chipFilePath = chip::path(charaChips.at(size_t(index)));
  chipIndex = index;
  FieldPhotonManager::sendablePlayerInfo = true;
}
