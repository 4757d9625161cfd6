/*
 * Fetches the banned players' public ids and answers whether a given player's rows are to be
 * hidden. It also builds the request with the common connection error message that such calls
 * start from.
 */
#include "community/BanList.h"

#include "core/status/Player.h"
#include "engine/Engine.h"
#include "online/CommonRecords.h"

ServiceCall reportedCall(std::string path, std::string accessCode, std::string errorCode, engine::Form form) {
  return {.path = std::move(path),
          .accessCode = std::move(accessCode),
          .form = std::move(form),
          .message = "【通信エラー】\n電波の良いところでゲームを行ってください",
          .errorCode = std::move(errorCode),
          .onFailure = ServiceCall::OnFailure::Report};
}

void BanList::load(const std::string& errorCode, std::function<void(const BanList&)> loaded,
                   ServiceCall::OnFailure onFailure) {
  ServiceCall call = reportedCall("Common/Ban/SelectBanList_v2.php", "banList", errorCode);
  // Replaces the `Report` that `reportedCall` has set, so it must come before the read.
  call.onFailure = onFailure;
  call.read<BanData>([loaded = std::move(loaded)](const std::vector<BanData>& rows) {
    BanList list;
    // Rows without an id are dropped; otherwise a post with an empty id would count as banned.
    for (const BanData& row : rows)
      if (!row.kani_player_id.empty()) list.ids.push_back(row.kani_player_id);
    loaded(list);
  });
}

bool BanList::hides(const std::string& kaniPlayerId) const {
  return std::ranges::find(ids, kaniPlayerId) != ids.end() && kaniPlayerId != CommonStatus::getKaniId();
}
