#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/net/Http.h"
#include "online/JsonHelper.h"

/// A request of a screen to the web service: it shows the processing overlay, posts, reads the reply, and reports a
/// failure in a popup whose button "再通信" sends the same form again.
///
///   ServiceCall{.path = "Common/Admin/SelectAdminData.php", .accessCode = "adminRead", .errorCode = "SAD-1"}
///       .read<AdminData>([self = Ref(this)](const auto& rows) { if (self) self->show(rows); });
///
/// No callback runs once the scene is left, but the caller's own object may be gone before that: capture a Ref.
struct ServiceCall {
  using Action = std::function<void()>;
  enum class OnFailure {
    Retry,          // the only way on; after a refusal or an "error", `giveUp` is a way back, or else the main menu
    RetryOrIgnore,  // "無視" runs `giveUp`
    Report,         // `giveUp` runs at once, and the popup only closes
    ReportFirst,    // `giveUp` runs when the popup is closed
  };

  /// The endpoint below the service's path, and the name of its access code in the settings.
  std::string path{}, accessCode{};
  /// The endpoint's own fields.
  engine::Form form{};
  /// See ServicePost.
  std::string newId{};

  std::string message = "【通信エラー】\n電波の良いところでゲームを行ってください。";
  /// Shown below the message, such as "SAD-1".
  std::string errorCode{};
  /// In place of `message` for a reply that can't be read.
  std::string brokenReplyMessage{};
  OnFailure onFailure = OnFailure::Retry;
  Action giveUp{};
  bool showsOverlay = true;
  /// An overlay of its own stays when another request ends.
  std::string overlayName = "Syorityu";

  /// Any reply but "success" is a failure.
  void write(Action done) const;
  /// Any reply will do.
  void post(Action done) const {
    send([done](const std::string&) { return done; });
  }
  /// The reply is a JSON list of records.
  template <class Record>
  void read(std::function<void(const std::vector<Record>& rows)> done) const {
    send([done](const std::string& reply) -> Action {
      return [done, rows = JsonHelper::ListFromJson<Record>(reply)] { done(rows); };
    });
  }

  /// Turns a reply into the next step. It returns nothing for a refusal, and throws where the reply can't be read.
  using Parser = std::function<Action(const std::string& reply)>;
  void send(const Parser& parse) const;

private:
  void fail(const engine::Http::Error& error, const std::string& text, const Parser& parse) const;
};
