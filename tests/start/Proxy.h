/*
 * Stands between the game and a service on a local port of its own and makes chosen requests fail.
 * Each post is checked first against the fixed answers, then against the blocked texts, and only
 * then passed on. Tests change both maps while the server's threads read them, so every access
 * takes the mutex.
 */
#pragma once

#include <httplib.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>

/// Passes posts on to a service, and fails those whose path contains a blocked text. A refusal is its own; of a reply
/// it can also lose only the text.
class Proxy {
public:
  enum class Loss { Request, Reply, Refusal, Text };

  explicit Proxy(const std::string& service) : service_(service) {
    // With one request per connection, no idle connection keeps a server thread busy.
    server_.set_keep_alive_max_count(1);
    server_.Post(".*", [this](const auto& request, auto& response) {
      if (answers(request.path, response.body)) return;
      // The status is set before each check, so that a bare return already carries the right
      // failure: 403 for a refusal, 500 for anything lost.
      response.status = 403;
      if (loses(request.path, Loss::Refusal)) return;
      response.status = 500;
      if (loses(request.path, Loss::Request)) return;
      httplib::Client client(service_);
      const auto reply = client.Post(request.path, {{"Authorization", request.get_header_value("Authorization")}},
                                     request.body, "application/x-www-form-urlencoded");
      // By now the service has done its work; only the game doesn't hear of it.
      if (!reply || loses(request.path, Loss::Reply)) return;
      response.status = reply->status;
      // Keeps the service's status but breaks the JSON off, so the failure shows only when the
      // text is parsed.
      response.body = loses(request.path, Loss::Text) ? "[{" : reply->body;
    });
    // Binding before the thread starts makes the port known and lets url() be used right after
    // construction.
    port_ = server_.bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { server_.listen_after_bind(); });
    while (!server_.is_running()) std::this_thread::yield();
  }
  ~Proxy() {
    server_.stop();
    thread_.join();
  }

  std::string url() const { return "http://127.0.0.1:" + std::to_string(port_); }
  void block(const std::string& part, Loss loss = Loss::Request) {
    std::lock_guard lock(mutex_);
    // Holds one kind of loss per text, so a second call replaces the first.
    blocked_[part] = loss;
  }
  void unblock(const std::string& part) {
    std::lock_guard lock(mutex_);
    blocked_.erase(part);
  }
  /// In place of the service.
  void answer(const std::string& part, const std::string& word) {
    std::lock_guard lock(mutex_);
    words_[part] = word;
  }

private:
  bool answers(const std::string& path, std::string& reply) {
    std::lock_guard lock(mutex_);
    // If several texts occur in the path, the first in alphabetical order answers.
    const auto found =
        std::ranges::find_if(words_, [&](const auto& entry) { return path.find(entry.first) != path.npos; });
    if (found != words_.end()) reply = found->second;
    return found != words_.end();
  }
  bool loses(const std::string& path, Loss loss) {
    std::lock_guard lock(mutex_);
    return std::ranges::any_of(
        blocked_, [&](const auto& entry) { return entry.second == loss && path.find(entry.first) != path.npos; });
  }

  std::string service_;
  std::mutex mutex_;
  std::map<std::string, Loss> blocked_;
  std::map<std::string, std::string> words_;
  httplib::Server server_;
  std::thread thread_;
  int port_ = 0;
};
