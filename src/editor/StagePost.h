#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/net/Http.h"

namespace stageRequests {

using Reply = std::function<void(const std::string& res)>;

/// A request behind the processing overlay, for callers whose failure popups `ServiceCall` does not have. Neither
/// callback runs once the scene is left.
void post(const std::string& endpoint, const std::string& accessCode, const engine::Form& form, Reply success,
          engine::Http::Failure failure);

/// A request below "Stage/" whose only way on after a failure is to send it again, unless the service refuses it.
struct RepeatedCall {
  std::string endpoint, accessCode;
  engine::Form form{};
  std::map<std::string, std::function<void()>> answers;
  /// The message for a reply that has no entry in `answers`.
  std::string refusal = "登録に失敗しました(´・ω・｀)\n";
  bool treatsOfflineAsRefusal = false;
  /// The way on after a refusal. The popup closes by itself.
  std::function<void()> leave = [] {};

  void send() const;
};

}  // namespace stageRequests
