/*
 * Brings the player into the room of his field and keeps his avatar in step with him. created()
 * names the room, sets the listeners and opens the connection; reaching the lobby leads to
 * entering the room, and that to joined(), which makes the avatar. From then on late() moves the
 * avatar to the player each frame, hides one of the two figures where needed and thins out the
 * name plates. The room is left when the manager is destroyed.
 */
#include "versus/live/FieldPhotonManager.h"

#include "core/CommonFunc.h"
#include "core/StoryBase.h"
#include "core/SyougouBase.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/net/RoomClient.h"
#include "field/FieldControl.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "online/FailedRequest.h"
#include "online/RoomConnection.h"

namespace {

const DefineTemplate manager("FieldPhoton/FieldPhotonManager",
                             [](GameObject& root) { root.add<FieldPhotonManager>(); });

std::string idOf(const rooms::PlayerInfo& player) {
  const auto id = player.properties.find("userId");
  return id == player.properties.end() ? "" : id->second;
}

// Players meet only if their names agree in scene, ban, story class and, for a custom field,
// stage. A NOMAL ban with id "77" in Field10001 gives "Field10001_ban_77" plus the story class
// name.
std::string nameOfRoom() {
  std::string name = CommonStatus::getNowScene();
  if (CommonStatus::getBanType() == CommonStatus::BAN_TYPE_NOMAL) name += "_ban_" + CommonStatus::getKaniId();
  if (CommonStatus::getBanType() == CommonStatus::BAN_TYPE_STRONG) name += "_strong_ban_" + CommonStatus::getKaniId();
  name += CommonStatus::getStoryClassName();
  if (CommonStatus::getStoryMode() == CommonStatus::StoryMode::FieldCustom)
    name += FieldPhotonManager::CustomMapStageId;
  return name;
}

/// Also while he is inactive, as before a stage begins.
Ref<FieldControl> findPlayer() {
  const auto box = World::find("PlayerBox");
  return box ? box->getBelow<FieldControl>() : nullptr;
}

}  // namespace

Ref<FieldPhotonManager> FieldPhotonManager::find() {
  const auto object = World::find("FieldPhotonManager");
  return object ? object->get<FieldPhotonManager>() : nullptr;
}

std::string FieldPhotonManager::ownerId(const NetworkObject& object) {
  const rooms::PlayerInfo* const owner = object.owner();
  return owner ? idOf(*owner) : "";
}

// The player himself is counted, so a room where he is alone gives 1.
bool FieldPhotonManager::hasCompany() { return RoomClient::game().players().size() > 1; }

void FieldPhotonManager::created() {
  // These two are static and would otherwise carry over from the last field.
  playerIdAndRandHash.clear();
  sendablePlayerInfo = true;
  fieldControl = findPlayer();
  roomName = nameOfRoom();
  log::info("roomName={}", roomName);

  RoomClient& client = RoomClient::game();
  client.onCreated.listen(this, [this] { log::info("部屋 {} を作成しました。", roomName); });
  client.onEntered.listen(this, [this] { joined(); });
  // Without a room the client destroys all avatars, and the player's own picture returns.
  client.onRefused.listen(this, [](const std::string& reason) {
    TojiruPopupScript::create(failedRequest::textOf(
        {.reply = reason}, "満室です\nオフラインモードにするか、別のフィールドに移動してください"));
    log::info("満室でした。({})", reason);
  });
  client.onConnectFailed.listen(this, [] { log::info("接続に失敗しました。"); });
  client.onDisconnected.listen(this, [] { log::info("接続が切断されました。"); });
  // Opened after the name and the listeners are set, since the answers to it use both.
  playerName = roomConnection::open();
}

void FieldPhotonManager::started() {
  RoomClient& client = RoomClient::game();
  client.onLobby.listen(this, [this] { pushJoinOrRoomCreateButton(2); });
  // The connection outlives the scene, so the client may already wait in the lobby, and no new
  // signal would come to start the entry.
  if (client.state() == RoomClient::State::Lobby) pushJoinOrRoomCreateButton(2);
}

void FieldPhotonManager::destroyed() { FieldPhotonFunc::fieldExit(); }

void FieldPhotonManager::pushJoinOrRoomCreateButton(int type) {
  constexpr rooms::Entry entries[] = {rooms::Entry::Create, rooms::Entry::Join, rooms::Entry::Either};
  // Other numbers, such as -1 or 3, do nothing.
  if (type < 0 || type >= std::ssize(entries)) return;
  RoomClient& client = RoomClient::game();
  userId = CommonStatus::getKaniId();
  // Must be set before entering: ownerId() reads "userId" from them, and the chat checks the
  // sender of a line by "userName".
  client.properties = {{"userName", CommonStatus::getPlayerName()}, {"userId", userId}};
  client.enter(roomName, entries[type], {.properties = client.properties, .shown = {"userName", "userId"}});
}

void FieldPhotonManager::joined() {
  log::info("{}に私が入室しました。", roomName);
  myShadow = RoomClient::game().create("FieldPhoton/PhotonPlayer",
                                       {CommonStatus::playerX, CommonStatus::playerY, CommonStatus::playerZ});
  fpps = myShadow->get<FieldPhotonPlayerScript>();
  fpps->isMine = true;
  fpps->playerId = userId;
  // The id is the same whenever the player comes back; the random part tells this avatar from his
  // earlier one.
  fpps->playerIdAndRand = userId + roomConnection::randomKey(6);
  fpps->boukenMember = CommonStatus::charaBox->boukenMember;
  RefreshMyInfo();
}

void FieldPhotonManager::RefreshMyInfo() {
  if (!fpps) return log::error("fppsなし");
  // The plain name has to be set first, as the story's name is wrapped around it: "Hero" for the
  // player "Aki" becomes "Hero" with "(Aki)" on the line below. Empty story values leave the
  // player's own in place.
  fpps->playerName = CommonStatus::getPlayerName();
  fpps->syougouName = CommonStatus::Syougou->display ? CommonStatus::Syougou->name : "";
  fpps->enoguName = CommonStatus::charaBox->getEnoguStr();
  const auto story = CommonStatus::story;
  if (story && CommonStatus::getStoryMode() == CommonStatus::StoryMode::AnotherStory) {
    if (!story->playerName.empty()) fpps->playerName = fmt::format("\n{}\n({})", story->playerName, fpps->playerName);
    if (!story->playerSyougouName.empty()) fpps->syougouName = story->playerSyougouName;
  }
  fpps->updatePlayerInfoFlg = true;
  fpps->ForceUpdatePlayerName();
  if (fieldControl) fpps->changeCharaChip(fieldControl->playerChip);
}

void FieldPhotonManager::pushChangeCharaButton() {
  if (CommonFunc::singleTouchCheck() && fpps) fpps->changeCharaChip();
}

void FieldPhotonManager::late() {
  if (!fieldControl) fieldControl = findPlayer();
  // showOneFigure() and limitNamePlates() use fieldControl unchecked. The search is repeated each
  // frame until a player is there.
  if (!fieldControl) return;
  if (myShadow) myShadow->setWorldPosition(fieldControl->object().worldPosition());
  showOneFigure();
  limitNamePlates();
}

/// The names of a whole crowd would hide each other and the field, so only the nearest are shown.
void FieldPhotonManager::limitNamePlates() const {
  constexpr size_t mostPlates = 20;
  if (RoomClient::game().players().size() < mostPlates) return;
  auto avatars = World::all<FieldPhotonPlayerScript>();
  const Vec3 player = fieldControl->object().worldPosition();
  std::ranges::sort(avatars, {}, [&](const auto& one) { return (one->object().worldPosition() - player).length(); });
  // Sorted by distance, so with 23 avatars those at 20 to 22 are marked, but not the player's own.
  for (size_t i = mostPlates; i < avatars.size(); i++) avatars[i]->skipsNamePlate = !avatars[i]->isMine;
}

/// Where the chip can be changed the avatar stands for the player, but only as long as there is one.
void FieldPhotonManager::showOneFigure() {
  const bool hides = CommonStatus::fieldCharaChangable && fpps && fpps->isRunning() && !myShadow->isDying();
  // The colour is written only when the state changes. Alpha 0 leaves the player's object active,
  // and it goes on leading the avatar; once the avatar is lost, alpha returns to 1.
  if (std::exchange(hidesPlayer_, hides) != hides) fieldControl->spriteRenderer->color = {1, 1, 1, hides ? 0.0f : 1.0f};
}

void FieldPhotonFunc::fieldExit() { RoomClient::game().leave(); }
