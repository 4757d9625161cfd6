/*
 * Fetches the admin data, lets CommonStatus judge the version from it and goes on to `next` only
 * if maintenance is off by then. The list is parsed once beforehand just to reject a malformed
 * reply.
 */
#include "versus/AppUpdateCheck.h"

#include "core/status/Version.h"
#include "engine/net/Records.h"
#include "online/ServiceCall.h"

void versus::appUpdateCheck(std::function<void()> next) {
  ServiceCall{.path = "Common/Admin/SelectAdminData.php", .accessCode = "adminRead", .errorCode = "AUC-1"}.send(
      [next = std::move(next)](const std::string& res) -> ServiceCall::Action {
        engine::records::parseList(res);  // throws here, where a failure is retried
        return [res, next] {
          CommonStatus::appUpdateCheck(res, [next] {
            if (!CommonStatus::isMaintenance) next();
          });
        };
      });
}
