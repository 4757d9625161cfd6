#pragma once

#include "engine/Engine.h"
#include "engine/net/Http.h"

/// One form POST. Made by CommonFunc::createRequest; it is destroyed after its reply, or with its scene, and then no
/// callback runs.
class RequestBase : public Component {
public:
  using Callback = std::function<void(const std::string& text)>;
  using Failure = Http::Failure;

  std::string url;
  double timeoutsec = 0;
  Form dic;
  /// One of them runs, once. The body "error", an unreachable service and a reply that takes too long are failures, and
  /// so is a reply that `successAction` can't read: where it throws BrokenReply, `errorAction` follows.
  Callback successAction;
  Failure errorAction;
  /// See ServicePost.
  std::string newId;
  /// For debugging: every reply counts as a failure.
  static inline bool failsAll = false;

  void init();
  /// A whole address, or the path of an endpoint below the service's own.
  void setUrl(const std::string& url);
  /// Throws when the field is there already.
  void setData(const std::string& key, const std::string& value);
  void repData(const std::string& key, const std::string& value);
  void removeData(const std::string& key);
  /// Empty when the field is missing.
  std::string getData(const std::string& key) const;
  void post();

  void created() override { init(); }

private:
  void succeed(const std::string& body);
  void fail(const Http::Error& error);
};
