#include "editor/StagePost.h"

#include "core/CommonFunc.h"
#include "online/RequestBase.h"

void stageRequests::post(const std::string& endpoint, const std::string& accessCode, const engine::Form& form,
                         Reply success, std::function<void()> failure) {
  CommonFunc::syorityuCreate();
  const auto request = CommonFunc::createRequest(endpoint, accessCode);
  for (const auto& [key, value] : form) request->setData(key, value);
  request->successAction = [success = std::move(success)](const std::string& res) {
    CommonFunc::syorityuDestory();
    success(res);
  };
  request->errorAction = [failure = std::move(failure)](const std::string&) {
    CommonFunc::syorityuDestory();
    failure();
  };
  request->post();
}
