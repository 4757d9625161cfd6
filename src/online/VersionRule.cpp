/*
 * Decides from the admin records whether this version may go on. `appUpdateCheck` feeds them to
 * `read` in the order of the reply, and only then lets `apply` compare the collected codes with
 * the game's own. After that it runs the caller's action or shows the refusal, and the maintenance
 * popup comes last in both cases.
 */
#include "online/VersionRule.h"

#include "core/CoreHooks.h"
#include "core/status/Version.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "online/JsonHelper.h"

namespace {

int64_t codeOf(const AdminData& record) {
  const auto code = numbers::readLong(text::trimmed(record.value_1));
  if (!code) throw std::invalid_argument(record.record_key + " is no number: " + record.value_1);
  return *code;
}

// Compares whole texts, so "4.5" in the list doesn't allow "4.05".
bool lists(const AdminData& record, const std::string& version) {
  const auto values = record.values();
  return std::find(values.begin(), values.end(), version) != values.end();
}

/// "4.05" as 4 and 5.
std::vector<int> partsOf(const std::string& version) {
  // A part that is no number counts as 0.
  std::vector<int> parts;
  for (const std::string& part : text::split(version, '.')) parts.push_back(numbers::readInt(part).value_or(0));
  return parts;
}

}  // namespace

void VersionRule::read(const AdminData& record) {
  // Vectors compare part by part: 4.10 is above 4.9, which as text would be the other way round.
  if (record.record_key == "android_version" || record.record_key == "android_version_2")
    for (const auto version : record.values()) newest_ = std::max(newest_, partsOf(std::string(version)));
  if (record.record_key == "android_last_bundle_code")
    lastBundleCode = codeOf(record);
  else if (record.record_key == "android_maintenance_bundle_code")
    maintenanceBundleCode = codeOf(record);
  else if (record.record_key == "android_version")
    allowed = lists(record, CommonStatus::getAppVer());
  else if (record.record_key == "android_version_2")
    allowed = allowed || lists(record, CommonStatus::getAppVer());
}

void VersionRule::apply() const {
  // With the game's code 120, a last code of 121 means a new release, and a maintenance code of
  // 120 already means maintenance.
  CommonStatus::newReleaseExists = lastBundleCode > CommonStatus::getBundleCode();
  CommonStatus::isMaintenance = maintenanceBundleCode >= CommonStatus::getBundleCode();
}

void VersionRule::showRefusal(const std::string& place) const {
  // The value of an empty version text. Unless `newest_` is above it, the service has named no
  // usable version and can't be called outdated.
  const std::vector<int> none = partsOf("");
  // For game 4.05, a newest version of 4.04 blames the service; 4.05 or 4.06 leads to the update
  // popup.
  if (newest_ > none && newest_ < partsOf(CommonStatus::getAppVer()))
    coreHooks.lockedPopup(
        "接続先のサービスが、このタビロンより\n古いバージョンです(´・ω・｀)\n"
        "サービスを動かしている人に\n更新をお願いして、そのあとで\n起動しなおしてください");
  else
    coreHooks.updatePopup("アプリの最新版があります\nタビロンを最新版にアップデートしてください\n※" + place +
                          "更新ボタンが表示されない場合、ストアに更新版が反映されるまでお待ちください"
                          "（画面を開きなおすと更新ボタンが出ることもあります）");
}

void VersionRule::showMaintenance() {
  coreHooks.lockedPopup("タビロンはメンテナンス中です\nしばらくしてから起動しなおしてください");
}

void CommonStatus::appUpdateCheck(const std::string& res, const std::function<void()>& okAct) {
  VersionRule rule;
  for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(res))
    guarded(record.record_key, "admin record", [&] { rule.read(record); });
  rule.apply();
  if (!rule.allowed)
    rule.showRefusal("ストアで");
  else if (okAct)
    okAct();
  if (isMaintenance) VersionRule::showMaintenance();
}
