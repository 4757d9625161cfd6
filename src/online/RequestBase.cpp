/*
 * Builds a form POST field by field, sends it and passes on the outcome. CommonFunc::createRequest
 * makes the object and fills in the address and the common fields; the caller adds its own fields
 * and callbacks and then calls post. ServicePost reports back to succeed or fail, which give up
 * the object before they run the caller's callback.
 */
#include "online/RequestBase.h"

#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "engine/device/Settings.h"
#include "online/DateFunc.h"
#include "online/Refusal.h"
#include "online/ServicePost.h"

static const DefineTemplate requestTemplate("Server/Request", [](GameObject& root) { root.add<RequestBase>(); });

void RequestBase::init() {
  dic.clear();
  timeoutsec = CommonStatus::getRequestTimeOut();
}

void RequestBase::setUrl(const std::string& target) {
  // The parts are joined without a separator, so for a path such as "User/SelectUserData.php" the
  // settings must bring the slash before it.
  const bool isWhole = target.find("://") != std::string::npos;
  url = isWhole ? target : Settings::text("service.address") + Settings::text("service.path") + target;
}

namespace {

auto findField(auto& form, const std::string& key) {
  return std::find_if(form.begin(), form.end(), [&](const auto& field) { return field.first == key; });
}

}  // namespace

void RequestBase::setData(const std::string& key, const std::string& value) {
  // createRequest has already set the common fields, so a caller who wants another value for one
  // of them needs repData.
  if (findField(dic, key) != dic.end()) throw std::invalid_argument("the request has the field " + key + " already");
  dic.emplace_back(key, value);
}

void RequestBase::repData(const std::string& key, const std::string& value) {
  const auto found = findField(dic, key);
  if (found == dic.end())
    dic.emplace_back(key, value);
  else
    found->second = value;
}

void RequestBase::removeData(const std::string& key) {
  if (const auto found = findField(dic, key); found != dic.end()) dic.erase(found);
}

std::string RequestBase::getData(const std::string& key) const {
  const auto found = findField(dic, key);
  return found == dic.end() ? "" : found->second;
}

void RequestBase::post() {
  ServicePost{*this, url, dic, timeoutsec, newId}.send([this](const std::string& body) { succeed(body); },
                                                       [this](const Http::Error& error) { fail(error); });
}

void RequestBase::succeed(const std::string& body) {
  // The whole body must match; a longer text that contains the word counts as a success.
  if (body == refusal::declined) return fail({.reply = body});
  object().destroy();
  // Runs after destroy, so the component has to live until this call returns. If the action throws
  // BrokenReply, fail follows on the same object.
  if (successAction) successAction(body);
}

void RequestBase::fail(const Http::Error& error) {
  log::warning("{}: {}", url, error.text);
  object().destroy();
  if (errorAction) errorAction(error);
}

// The factory

Ref<RequestBase> CommonFunc::createRequest(const std::string& url, const std::string& code) {
  const auto request = createPrefab("Server/Request")->get<RequestBase>();
  request->setUrl(url);
  setCommonData(*request);
  if (!code.empty()) request->setData("app_code", Settings::accessCode(code));
  return request;
}

void CommonFunc::setCommonData(RequestBase& request) {
  request.setData("device_id", CommonStatus::getDeviceId());
  request.setData("platform", CommonStatus::getPlatform());
  request.setData("app_ver", CommonStatus::getAppVer());
  request.setData("player_id", CommonStatus::playerId.empty() ? CommonStatus::getId() : CommonStatus::playerId);
  request.setData("player_name", CommonStatus::playerName);
  // The time at which the request is made; one that is posted later still carries it.
  request.setData("create_dt", DateFunc::getNow().text());
}
