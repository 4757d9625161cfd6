/*
 * Sends form requests behind a processing overlay, which either outcome takes down before its
 * callback runs. RepeatedCall builds on post(): it looks the reply up among its known answers and
 * otherwise offers to send the same call again.
 */
#include "editor/StagePost.h"

#include "core/CommonFunc.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"

void stageRequests::post(const std::string& endpoint, const std::string& accessCode, const engine::Form& form,
                         Reply success, Http::Failure failure) {
  CommonFunc::syorityuCreate();
  const auto request = CommonFunc::createRequest(endpoint, accessCode);
  for (const auto& [key, value] : form) request->setData(key, value);
  request->successAction = [success = std::move(success)](const std::string& res) {
    CommonFunc::syorityuDestory();
    success(res);
  };
  request->errorAction = [failure = std::move(failure)](const Http::Error& error) {
    CommonFunc::syorityuDestory();
    failure(error);
  };
  request->post();
}

void stageRequests::RepeatedCall::send() const {
  // The popup keeps a copy of the whole call, because send() returns long before the player
  // decides and the call may have been a temporary.
  const auto offerRetry = [call = *this](const Http::Error& error, bool isRefused) {
    failedRequest::offerRetry(
        error, isRefused ? call.refusal : "通信に失敗しました(´・ω・｀)\n電波の良いところで遊んでね",
        [call] { call.send(); }, isRefused ? "再送信" : "再接続", call.leave);
  };
  const auto answered = [known = answers, offerRetry](const std::string& reply) {
    const auto answer = known.find(reply);
    // An unknown reply comes without an Http::Error, so an empty one goes along and the refusal
    // text is shown.
    answer != known.end() ? answer->second() : offerRetry({}, true);
  };
  post("Stage/" + endpoint, accessCode, form, answered,
       [offerRetry, isRefused = treatsOfflineAsRefusal](const Http::Error& error) { offerRetry(error, isRefused); });
}
