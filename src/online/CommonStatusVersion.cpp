/*
 * Turns the admin records into one verdict, reading each under its own guard, and runs okAct only
 * if the version is allowed; the maintenance popup can follow either outcome.
 */
#include "core/status/Version.h"
#include "engine/Engine.h"
#include "online/JsonHelper.h"
#include "online/VersionRule.h"

void CommonStatus::appUpdateCheck(const std::string& res, const std::function<void()>& okAct) {
  VersionRule rule;
  for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(res))
    guarded(record.record_key, "admin record", [&] { rule.read(record); });
  rule.apply();
  if (!rule.allowed)
    VersionRule::showUpdate("ストアで");
  else if (okAct)
    okAct();
  if (isMaintenance) VersionRule::showMaintenance();
}
