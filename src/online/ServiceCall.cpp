/*
 * Sends a screen's form and routes whatever comes back. `send` posts it, and the parser turns the
 * reply into a next step, which runs once the overlay is gone. A reply without a next step is
 * thrown as BrokenReply and so counts as a failure. `fail` then picks the popup, and its retry
 * calls `send` again with the same copy and parser.
 */
#include "online/ServiceCall.h"

#include "core/CommonFunc.h"
#include "menu/TojiruPopupScript.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"

void ServiceCall::write(Action done) const {
  send([done](const std::string& reply) -> Action {
    if (reply != "success") return {};
    // An empty step would count as a failure, so a missing `done` becomes one that does nothing.
    return done ? done : [] {};
  });
}

void ServiceCall::send(const Parser& parse) const {
  if (showsOverlay) CommonFunc::syorityuCreate(overlayName);
  const auto request = CommonFunc::createRequest(path, accessCode);
  for (const auto& [key, value] : form) request->setData(key, value);
  request->newId = newId;
  // Shared by both callbacks: the first may replace the text that the second shows.
  const auto failure = std::make_shared<std::string>(message);
  // Holds a copy, since the ServiceCall is often a temporary that is gone before the reply.
  request->successAction = [call = *this, parse, failure](const std::string& reply) {
    Action next;
    const bool isReadable = guarded(call.path, "read", [&] { next = parse(reply); });
    if (!isReadable && !call.brokenReplyMessage.empty()) *failure = call.brokenReplyMessage;
    if (!next) throw engine::records::BrokenReply("unexpected reply: " + reply.substr(0, 40));
    // Not reached when the reply is thrown out; `errorAction` removes the overlay then.
    if (call.showsOverlay) CommonFunc::syorityuDestory(call.overlayName);
    next();
  };
  request->errorAction = [call = *this, parse, failure](const Http::Error& error) {
    if (call.showsOverlay) CommonFunc::syorityuDestory(call.overlayName);
    call.fail(error, *failure, parse);
  };
  request->post();
}

void ServiceCall::fail(const Http::Error& error, const std::string& text, const Parser& parse) const {
  const std::string message = errorCode.empty() ? text : text + "\nエラーコード：" + errorCode;
  const std::string shown = failedRequest::textOf(error, message);
  const auto retry = [call = *this, parse] { call.send(parse); };
  switch (onFailure) {
    case OnFailure::Retry:
      failedRequest::offerRetry(error, message, retry, "再通信", giveUp);
      break;
    case OnFailure::RetryOrIgnore:
      if (error.isRefusal())
        TojiruPopupScript::create(shown, giveUp);
      else
        failedRequest::ask(shown, "再通信", retry, "無視", giveUp);
      break;
    case OnFailure::Report:
      TojiruPopupScript::create(shown);
      if (giveUp) giveUp();
      break;
    case OnFailure::ReportFirst:
      TojiruPopupScript::create(shown, giveUp);
      break;
  }
}
