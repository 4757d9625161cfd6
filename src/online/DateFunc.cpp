#include "online/DateFunc.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Version.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/net/Records.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"
#include "save/SaveManager.h"

namespace {

constexpr const char *objectName = "DateFuncScript", *overlay = "getTimeSyorityu";

/// The date server that the admin records chose; the game's own service if the settings don't name that one.
std::string address() {
  using Type = CommonStatus::DateServerType;
  const std::string endpoint = "Common/Date/GetNowDateWithMaintenance.php";
  const auto type = CommonStatus::_DateServerType;
  if (type == Type::Tavi) return endpoint;
  const bool isSecond = type == Type::TaviAsset;
  const std::string host = Settings::text(isSecond ? "dateServers.second" : "dateServers.third");
  if (host.empty()) return endpoint;
  return host + (isSecond ? "/DateApi/GetNowDateWithMaintenance.php" : "/app/release/service/" + endpoint);
}

bool isMaintenance(const std::string& reply) { return reply.find("Maintenance") != std::string::npos; }

/// "Maintenance:" and what the player is told.
void showMaintenance(const std::string& reply) {
  if (World::find("MaintenancePopup")) return;
  const auto parts = text::split(reply, ':');
  const auto popup = coreHooks.popup(
      parts.size() > 1 ? parts[1] : "ただいまサーバメンテナンス中です。\n申し訳ございませんがしばらくお待ち下さい…",
      "アプリ終了", device::quit);
  if (popup) popup->setName("MaintenancePopup");
}

}  // namespace

void DateFunc::created() {
  object().surviveScenes();
  getTime({});
  every(this, 60, [this] { minutePassed(); });
}

void DateFunc::getTime(Action updatedAct) {
  CommonFunc::syorityuCreate(overlay);
  const auto failed = [this, updatedAct](const Http::Error& error) {
    CommonFunc::syorityuDestory(overlay);
    failedRequest::offerRetry(
        error, "時刻が取得できませんでした。\n電波かサーバの調子が悪いかもです…（ ・∀・）。",
        [this, updatedAct] { getTime(updatedAct); }, "再通信");
  };
  const auto request = CommonFunc::createRequest(address(), "date");
  if (!updatedAct) request->object().surviveScenes();  // no callback of this scene waits for it
  request->errorAction = failed;
  request->successAction = [=, this](const std::string& reply) {
    CommonFunc::syorityuDestory(overlay);
    if (isMaintenance(reply)) return showMaintenance(reply);
    const bool done = guarded(*this, "server time", [&] {
      read(reply);
      try {
        if (updatedAct) updatedAct();
      } catch (const SaveException&) {
        // The restart popup is open. A retry can't succeed, and its popup would cover that one each time.
      }
    });
    if (!done) failed({});
  };
  request->post();
}

void DateFunc::updateDateForStatic(Action updatedAct) {
  if (const auto clock = World::find(objectName)) clock->get<DateFunc>()->getTime(std::move(updatedAct));
}

/// Nobody waits for this fetch, so it has no overlay and its failure no popup.
void DateFunc::minutePassed() {
  onMinute.fire();
  stac1Min = true;
  const auto request = CommonFunc::createRequest(address(), "date");
  request->object().surviveScenes();
  request->successAction = [this](const std::string& reply) {
    if (isMaintenance(reply)) return showMaintenance(reply);
    read(reply);
  };
  request->post();
}

void DateFunc::read(const std::string& reply) {
  const auto time = DateTime::parse(text::trimmed(reply));
  if (!time) throw records::BrokenReply("no time: " + reply);
  Now = *time;
  nowTimeLoadComplete = true;
  if (!std::exchange(stac1Min, false)) return;
  onMinuteJob.fire();
  updateKeijibanDataForStatic();
}

// The local practice threads

namespace {

constexpr int mostReplies = 1000;

/// A reply or several in about every second minute.
int grown(int replies, int64_t minutes) {
  for (; minutes > 0 && replies < mostReplies; minutes--)
    if (engine::random::range(1, 101) > 50) replies = std::min(replies + engine::random::range(1, 12), mostReplies);
  return replies;
}

void growThread(const std::string& slot) {
  const std::string data = "keijibanData" + slot, countKey = data + "_resuCount", timeKey = "lastTime_keijiban" + slot;
  const int group = SG_TIME_MEMORY;
  if (SaveManager::secureLoadString(data + "_title", group).empty()) return;
  const auto last = DateTime::parse(SaveManager::secureLoadString(timeKey, group));
  const int64_t minutes = last ? (DateFunc::Now - *last) / 60 : 0;
  if (last && minutes == 0) return;  // below 0 the clock was once ahead
  SaveManager::secureSave(countKey, last ? grown(SaveManager::secureLoadInt(countKey, 1, group), minutes) : 0, group);
  SaveManager::secureSave(timeKey, DateFunc::Now.text(), group);
  SaveManager::saveExec(group);
}

}  // namespace

void DateFunc::updateKeijibanDataForStatic() {
  guarded(std::string(objectName), "threads", [] {
    for (const char* slot : {"0", "1", "2"}) growThread(slot);
  });
}
