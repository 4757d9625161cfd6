/*
 * Decides at the start of a field whether the player goes online, and builds the room manager and
 * chat if he does. The ban type in CommonStatus steers this: it either settles the matter at once
 * or leads through a request whose reply sets it. Both ways end in createFieldPhotons, which does
 * nothing where a manager exists.
 */
#include "versus/live/FieldOnlineScript.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "field/FieldControl.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "menu/TojiruPopupScript.h"
#include "online/CommonRecords.h"
#include "online/FailedRequest.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"
#include "versus/live/AvatarLabels.h"
#include "versus/live/FieldPhotonManager.h"
#include "versus/live/FieldPhotonMessageLogScript.h"

static const Register<FieldOnlineScript> registered;

void FieldOnlineScript::created() {
  // Enemies read it too, so it must not depend on the online setting.
  const auto player = FieldControl::find();
  CommonStatus::actionModeFlg = actionModeFlg || (player && player->isSideView());
  if (isOffline || !CommonStatus::isFieldOnlineUI()) return setEnabled(false);
  avatarLabels::board();
}

void FieldOnlineScript::started() {
  // joined() and RefreshMyInfo() of the manager use the charaBox unchecked, so no room may be
  // entered without one.
  if (!CommonStatus::charaBox) return;
  changableChara();
  if (!CommonStatus::loadGetFieldOnlineFlg()) return;
  if (const auto box = World::find("OBJBox"))
    for (const auto& lever : box->getAllBelow<FieldTrapBasicSwitchScript>())
      if (lever->judgePhoton) lever->object().layer = FieldPhotonPlayerScript::sensorLayer;

  // A NOMAL ban still goes online, but nameOfRoom() puts the player's id into the room name. The
  // other ban stays without a room.
  if (CommonStatus::getBanType() == CommonStatus::BAN_TYPE_NOMAL) return createFieldPhotons();
  if (CommonStatus::getBanType() != CommonStatus::BAN_TYPE_NONE) return;
  if (banCheck) return youFindBanList();
  log::info("BANチェックをスキップ");
  createFieldPhotons();
}

void FieldOnlineScript::destroyed() { CommonStatus::actionModeFlg = false; }

void FieldOnlineScript::changableChara() {
  const std::string scene = CommonStatus::getNowScene();
  CommonStatus::fieldCharaChangable = scene == "Field10001" || scene == "Field10001d";
}

void FieldOnlineScript::youFindBanList() {
  const auto request = CommonFunc::createRequest("Common/Ban/YouFindBanList_v2.php", "ownBan");
  // The reply can come after the scene has gone, so the component is held by a Ref and tested.
  request->successAction = [self = Ref(this)](const std::string& res) {
    if (self) self->selectBanListSuccess(res);
  };
  request->errorAction = selectBanListError;
  request->post();
}

// Only the first entry counts: an empty list gives NONE, a first type "strong" gives STRONG and no
// room, anything else NOMAL.
void FieldOnlineScript::selectBanListSuccess(const std::string& res) {
  const auto bans = JsonHelper::ListFromJson<BanData>(res);
  banCheck = false;
  if (!bans.empty() && bans.front().type == "strong") return CommonStatus::setBanType(CommonStatus::BAN_TYPE_STRONG);
  CommonStatus::setBanType(bans.empty() ? CommonStatus::BAN_TYPE_NONE : CommonStatus::BAN_TYPE_NOMAL);
  createFieldPhotons();
}

// banCheck stays true and no room is created, so the next field asks again.
void FieldOnlineScript::selectBanListError(const Http::Error& error) {
  TojiruPopupScript::create(
      failedRequest::textOf(error, "通信エラーが発生しました。\n電波の良いところで再度お試しください。"));
}

void FieldOnlineScript::createFieldPhotons() {
  if (FieldPhotonManager::find()) return;
  // The manager comes first, because the chat looks it up just once, in its created().
  const auto manager = Templates::create("FieldPhoton/FieldPhotonManager")->get<FieldPhotonManager>();
  const auto board = Templates::create("FieldPhoton/FieldChatCanvas")->child("FieldChatBoad");
  const auto chat = Templates::create("FieldPhoton/FieldPhotonMessageLog", board)->get<FieldPhotonMessageLogScript>();
  chat->changeCharaButton->listen(manager.get(), &FieldPhotonManager::pushChangeCharaButton);
}

void FieldOnlineScript::describe(Description& d) {
  d.field("actionModeFlg", &FieldOnlineScript::actionModeFlg);
  d.field("isOffline", &FieldOnlineScript::isOffline);
}
