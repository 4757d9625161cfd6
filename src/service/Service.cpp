#include "service/Service.h"

#include <openssl/crypto.h>

#include <charconv>

#include "engine/Log.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Secure.h"
#include "engine/device/Settings.h"
#include "online/RequestSignature.h"
#include "service/Endpoint.h"
#include "service/HttpServer.h"
#include "service/Players.h"
#include "service/Recovery.h"
#include "service/Seeds.h"

namespace service {
namespace {

constexpr int64_t japan = 9 * 3600;

/// Form decoding: "+" is a space, "%E3" a byte.
std::string decoded(std::string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); i++) {
    unsigned byte = 0;
    if (text[i] == '+') {
      result += ' ';
    } else if (text[i] == '%' && i + 2 < text.size() &&
               std::from_chars(&text[i + 1], &text[i + 1] + 2, byte, 16).ptr == &text[i + 1] + 2) {
      result += char(byte);
      i += 2;
    } else {
      result += text[i];
    }
  }
  return result;
}

std::map<std::string, std::string> formFields(std::string_view body) {
  std::map<std::string, std::string> fields;
  while (!body.empty()) {
    const auto field = body.substr(0, body.find('&'));
    body.remove_prefix(std::min(field.size() + 1, body.size()));
    const auto equals = field.find('=');
    if (equals != std::string_view::npos)
      fields.emplace(decoded(field.substr(0, equals)), decoded(field.substr(equals + 1)));
  }
  return fields;
}

/// Others see these in lists, as one line each. An endless one would hold up everyone who opens the list.
void shortenLabels(std::map<std::string, std::string>& fields) {
  constexpr int name = 30, title = 100;
  constexpr std::pair<const char*, int> labels[] = {{"player_name", name},  {"platform", name},
                                                    {"app_ver", name},      {"title", title},
                                                    {"member_name", title}, {"stage_name", title}};
  for (const auto& [field, longest] : labels) {
    const auto found = fields.find(field);
    if (found == fields.end()) continue;
    std::string& text = found->second;
    if (!engine::text::isUtf8(text)) throw BadRequest(std::string(field) + " is no text");
    std::erase_if(text, [](char c) { return c == '\n' || c == '\r'; });
    text = engine::text::first(text, longest);
  }
}

bool same(const std::string& a, const std::string& b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

struct Refusal : BadRequest {
  using BadRequest::BadRequest;
};
struct StaleSignature {};

constexpr int64_t signatureLifetime = 300;  // seconds, either way

const Tables tables("signatures", R"sql(
  CREATE TABLE IF NOT EXISTS used_signatures(nonce TEXT PRIMARY KEY, time INTEGER NOT NULL) STRICT, WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS used_signatures_time ON used_signatures(time);
)sql");

/// In a transaction of its own: a signature is used up also when its request fails.
void useUp(Database& db, const RequestSignature& signature) {
  const int64_t now = RequestSignature::now();
  const bool isNew = db.transaction([&] {
    db.run("DELETE FROM used_signatures WHERE time < ?", now - signatureLifetime);
    return db.run("INSERT OR IGNORE INTO used_signatures VALUES(?, ?)", signature.nonce, signature.time) == 1;
  });
  if (signature.time < now - signatureLifetime || signature.time > now + signatureLifetime) throw StaleSignature();
  if (!isNew) throw Refusal("the signature was used before");
}

}  // namespace

struct Service::Http {
  Http(Database& db, const Service::Options& options)
      : db(db), options(options), server(options.address, options.port, options.deadline, [this](const auto& request) {
          return request.isPost ? respond(request) : download(request);
        }) {}

  HttpReply download(const HttpRequest& request) {
    const auto content = Download::get(request.path);
    return content ? HttpReply{200, *content, "application/octet-stream"} : HttpReply{404};
  }

  HttpReply respond(const HttpRequest& request) {
    try {
      return {200, answer(request, request.body)};
    } catch (const StaleSignature&) {
      return {RequestSignature::staleStatus, std::to_string(RequestSignature::now())};
    } catch (const Refusal& error) {
      engine::log::info("{} refused: {}", request.path, error.what());
      return {403};
    } catch (const BadRequest& error) {
      engine::log::info("{} failed: {}", request.path, error.what());
      return {400};
    } catch (const std::exception& error) {
      engine::log::error("{} failed: {}", request.path, error.what());
      return {500};
    }
  }

  std::string answer(const HttpRequest& request, const std::string& body) {
    const std::string& path = options.path;
    const Endpoint* endpoint =
        request.path.starts_with(path) ? Endpoints::find(request.path.substr(path.size())) : nullptr;
    if (!endpoint) throw BadRequest("no such endpoint");
    Call call{db, formFields(body), {}, {}, engine::Clock::utc().plusSeconds(japan)};
    shortenLabels(call.fields);
    if (!isAccessCode(call.text("app_code"), endpoint->code)) throw Refusal("wrong access code");

    if (const auto signature = RequestSignature::read(request.authorization, request.path, body)) {
      useUp(db, *signature);
      call.device = signature->device;
    }

    bool hasWritten = false;
    const std::string reply = db.transaction([&] {
      const int before = db.changes();
      const std::string player = call.text("player_id");
      const bool needed = endpoint->sender != Sender::Anyone;
      const bool own = needed ? players::claim(db, player, call.device) : players::owns(db, player, call.device);
      if (needed && !own) throw Refusal("not this device's player");
      const bool isBlocked = endpoint->sender != Sender::PlayerEvenIfMoved && players::hasMoved(db, player);
      if (needed && isBlocked) throw Refusal("the player has moved to another device");
      if (own && !isBlocked) call.player = player;
      std::string body = endpoint->answer(call).body;
      hasWritten = db.changes() != before;
      return body;
    });
    // The game acts on the reply: a power cut may not take back what it tells.
    if (hasWritten) db.flush();
    return reply;
  }

  bool isAccessCode(const std::string& sent, const std::string& name) const {
    const auto [first, last] = options.codes.equal_range(name);
    return std::any_of(first, last, [&](const auto& code) { return same(sent, code.second); });
  }

  Database& db;
  const Service::Options& options;
  HttpServer server;
};

Service::Service(Options options) : options_(std::move(options)), db_(checkedDatabase(options_.data)) {
  Endpoints::checkCodes(options_.codes);
  Tables::make(db_);
  Seed::loadMissing(db_, engine::Clock::utc().plusSeconds(japan));
  if (!options_.home.empty()) db_.transaction([&] { players::moveHome(db_, options_.home); });
  listen();
}

/// The rooms need the same port; a free one for HTTP may be taken there.
void Service::listen() {
  const auto mayEnter = [this](const std::string& device, const engine::rooms::Properties& properties) {
    return db_.transaction([&] { return players::mayShow(db_, properties.at("userId"), device); });
  };
  for (int tries = 10;; tries--) {
    http_ = std::make_unique<Http>(db_, options_);
    port_ = http_->server.port();
    try {
      rooms_ = std::make_unique<RoomServer>(RoomServer::Options{options_.address, port_, 100, 10, mayEnter});
      return;
    } catch (const std::exception&) {
      if (options_.port || tries == 0) throw;
    }
  }
}

Service::~Service() = default;

std::string Service::url() const { return fmt::format("http://{}:{}", options_.address, port_); }

std::unique_ptr<Service> Service::embed() {
  using engine::Settings;
  if (!Settings::text("service.address").empty()) return nullptr;
  // Not saved: nobody else needs it, and a friend's service may know the player by older codes in the file.
  if (Settings::text("service.secret").empty()) Settings::set("service.secret", engine::secure::text(32));
  const Options options{.path = Settings::text("service.path"),
                        .data = engine::DataFolder::path() / "service.db",
                        .codes = Settings::accessCodes(),
                        .home = engine::Identity::device().id()};
  auto service = std::make_unique<Service>(options);
  Settings::set("service.address", service->url());
  return service;
}

}  // namespace service
