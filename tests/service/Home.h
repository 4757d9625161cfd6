/*
 * Gives each test a fresh device with a running service and sends it the same signed requests as
 * the game. Everything goes through post(), which waits for the reply and returns it as text; the
 * helpers for saving and reading a player build on it.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/Folder.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "online/RequestSigner.h"
#include "service/Service.h"

/// A device with the service that the game starts.
class Home {
public:
  // The folder is declared before the service, so it exists before the service starts and is
  // removed only after the service has stopped.
  Home() : service(service::Service::embed()) {
    signRequests();
    World::reset();
    Time::setFps(30);
    Time::setScale(1);
    Http::setPatience(5);
  }
  ~Home() { Http::setPatience(0); }

  /// The reply, or "failed: ".
  std::string post(const std::string& endpoint, const std::string& code, const std::string& player, Form own = {}) {
    Form form{{"device_id", Identity::device().id()}, {"player_id", player}, {"app_code", Settings::accessCode(code)}};
    // The test's own fields follow the three that every request carries.
    form.insert(form.end(), own.begin(), own.end());
    std::string reply;
    Http::post(
        Owner::process(), Settings::text("service.address") + Settings::text("service.path") + endpoint, form, 100,
        [&](const std::string& body) { reply = body; },
        [&](const Http::Error& error) { reply = "failed: " + error.text; });
    // Both callbacks write to a local variable, so one of them has to run in this step, before the
    // function returns. If neither did, the reply would be empty.
    World::step();
    return reply;
  }
  std::string save(const std::string& player, const std::string& name, const std::string& stones = "0",
                   const std::string& flags = "") {
    return post("User/InsertUserData_v2.php", "userUpload", player,
                {{"player_name", name}, {"sure_ryoku", "3"}, {"ishi_num", stones}, {"event_flg", flags}});
  }
  std::string nameOf(const std::string& player) { return savedOf(player, "player_name"); }
  std::string savedOf(const std::string& player, const char* field) {
    // Parsing without exceptions turns a "failed: " reply into a value that is no array, so the
    // result is "" just as for a player without a row.
    const auto rows = nlohmann::json::parse(post("User/SelectUserData.php", "userRead", player), nullptr, false);
    return rows.is_array() && !rows.empty() ? rows[0].value(field, "") : "";
  }

  Folder folder;
  std::unique_ptr<service::Service> service;
};
