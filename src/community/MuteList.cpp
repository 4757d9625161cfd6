/*
 * Keeps the muted ids in the local save and copies them to and from the web service. The local
 * functions and both transfers go through `CollectFunc` with the same key and save group, so they
 * work on one list.
 */
#include "community/MuteList.h"

#include "online/CommonRecords.h"
#include "online/ServiceCall.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"

namespace MuteList {

// Players' saved lists are stored under this key; with another one they would no longer be found.
static constexpr const char* KEY = "MutePlayerId";

std::vector<std::string> ids() { return CollectFunc::getList(KEY, SG_MUTE_DATA); }
void add(const std::string& id) { CollectFunc::write(id, KEY, SG_MUTE_DATA); }
void remove(const std::string& id) { CollectFunc::remove(id, KEY, SG_MUTE_DATA); }

// The action is also passed as `giveUp`, so the caller's flow continues when the player ignores a
// failure.
void SaveServerMuteData(std::function<void()> successAction) {
  const ServiceCall call{.path = "Mute/CreateMuteData.php",
                         .accessCode = "muteUpload",
                         .form = {{"mute_player_ids", CollectFunc::getAllStr(KEY, SG_MUTE_DATA)}},
                         .message = "ミュートデータの保存に失敗しました(´・ω・｀)",
                         .onFailure = ServiceCall::OnFailure::RetryOrIgnore,
                         .giveUp = successAction};
  call.write(successAction);
}

void RestoreServerMuteData(std::function<void()> successAction) {
  const ServiceCall call{.path = "Mute/SelectMuteData.php",
                         .accessCode = "muteRead",
                         .message = "ミュートデータの取得に失敗しました(´・ω・｀)",
                         .brokenReplyMessage = "サーバエラー(Code:RSMD)…(´・ω・｀)",
                         .onFailure = ServiceCall::OnFailure::RetryOrIgnore,
                         .giveUp = successAction};
  call.read<MuteDataTable>([successAction](const auto& rows) {
    // The last row counts. Without a row, or with its ids unset, the local list stays untouched,
    // and the action still runs.
    if (!rows.empty() && rows.back().mute_player_ids)
      CollectFunc::writeAll(*rows.back().mute_player_ids, KEY, SG_MUTE_DATA);
    successAction();
  });
}

}  // namespace MuteList
