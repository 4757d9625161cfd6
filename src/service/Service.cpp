#include "service/Service.h"

#include <openssl/crypto.h>

#include "engine/Log.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Secure.h"
#include "engine/device/Settings.h"
#include "online/Refusal.h"
#include "online/RequestSignature.h"
#include "service/Answers.h"
#include "service/Endpoint.h"
#include "service/HttpServer.h"
#include "service/Players.h"
#include "service/Recovery.h"
#include "service/Seeds.h"
#include "service/Turns.h"

namespace service {
namespace {

constexpr int64_t japan = 9 * 3600;

bool same(const std::string& a, const std::string& b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

/// The reply tells the client what to do about it.
struct BadSignature {
  std::string reply;
};
BadSignature stale() { return {std::to_string(RequestSignature::now())}; }

constexpr int64_t signatureLifetime = 300;  // seconds, either way

const Tables tables("signatures", R"sql(
  CREATE TABLE IF NOT EXISTS used_signatures(nonce TEXT PRIMARY KEY, time INTEGER NOT NULL) STRICT, WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS used_signatures_time ON used_signatures(time);
)sql");

/// In a transaction of its own: a signature is used up also when its request fails.
///
/// Where a kept connection breaks, the library of the game sends a request again by itself, with the same signature.
/// The game then signs anew, and the request's number makes it count once. Without a number it would count twice.
void useUp(Database& db, const RequestSignature& signature, bool isNumbered) {
  const int64_t now = RequestSignature::now();
  // One from a clock that is hours ahead must not count when its time comes. Later ones would stay for years.
  constexpr int64_t longestKept = 86400;
  if (signature.time < now - signatureLifetime || signature.time > now + longestKept) throw stale();
  const bool isNew = db.transaction([&] {
    db.run("DELETE FROM used_signatures WHERE time < ?1 - ?2 OR time > ?1 + ?3", now, signatureLifetime, longestKept);
    return db.run("INSERT OR IGNORE INTO used_signatures VALUES(?, ?)", signature.nonce, signature.time) == 1;
  });
  if (!isNew && !isNumbered) throw Refusal("the signature was used before");
  if (!isNew || signature.time > now + signatureLifetime) throw stale();
}

}  // namespace

struct Service::Http {
  Http(Database& db, const Service::Options& options)
      : db(db),
        options(options),
        server(
            {.address = options.address,
             .port = options.port,
             .deadline = options.deadline,
             .longest = options.longest,
             .largestBody =
                 [this](const std::string& path) {
                   const Endpoint* const endpoint = find(path);
                   return endpoint ? RequestForm::largestBody(endpoint->longFields) : 0;
                 },
             .answer = [this](const auto& request) { return request.isPost ? respond(request) : download(request); }}) {
  }
  ~Http() { turns.end(); }

  HttpReply download(const HttpRequest& request) {
    const auto content = Download::get(request.path);
    return content ? HttpReply{200, *content, "application/octet-stream"} : HttpReply{404};
  }

  HttpReply respond(const HttpRequest& request) {
    try {
      return {200, answer(request)};
    } catch (const BadSignature& error) {
      return {RequestSignature::refusedStatus, error.reply};
    } catch (const Refusal& error) {
      engine::log::info("{} refused: {}", request.path, error.what());
      return {403, error.reply};
    } catch (const BadRequest& error) {
      engine::log::info("{} failed: {}", request.path, error.what());
      return {400};
    } catch (const Turns::Refused& error) {
      engine::log::info("{} refused: {}", request.path, error.what());
      return {503};
    } catch (const std::exception& error) {
      engine::log::error("{} failed: {}", request.path, error.what());
      return {500};
    }
  }

  const Endpoint* find(const std::string& path) const {
    return path.starts_with(options.path) ? Endpoints::find(path.substr(options.path.size())) : nullptr;
  }

  /// What takes time, such as reading and printing JSON, happens outside the transaction.
  std::string answer(const HttpRequest& request) {
    const Endpoint* const endpoint = find(request.path);
    if (!endpoint) throw BadRequest("no such endpoint");
    const RequestForm form(request.body);
    if (!isAccessCode(form.text("app_code"), endpoint->code)) throw Refusal("wrong access code");
    Call call{db, form.fields(endpoint->longFields), {}, {}, engine::Clock::utc().plusSeconds(japan)};
    const auto signature = RequestSignature::read(request.authorization, request.path, request.body);
    if (!signature) throw BadSignature{std::string(refusal::notSigned)};
    call.device = signature->device;
    if (endpoint->parse) endpoint->parse(call);

    bool hasWritten = false;
    std::optional<Turn> turn(std::in_place, turns, request.address);
    useUp(db, *signature, !call.text("request_number").empty());
    const Answer answer = db.transaction([&] {
      const int before = db.changes();
      checkSender(call, endpoint->sender);
      Answer given = answerOnce(call, *endpoint);
      hasWritten = db.changes() != before;
      return given;
    });
    turn.reset();
    // The game acts on the reply: a power cut may not take back what it tells.
    if (hasWritten) db.flush();
    return answer.text();
  }

  /// Sets the call's player where he is the device's own.
  void checkSender(Call& call, Sender sender) const {
    const std::string player = call.text("player_id");
    const bool needed = sender != Sender::Anyone;
    const bool own = needed ? players::claim(db, player, call.device) : players::owns(db, player, call.device);
    if (needed && !own) throw Refusal("not this device's player", refusal::otherDevice);
    const bool isBlocked = sender != Sender::PlayerEvenIfMoved && players::hasMoved(db, player);
    if (needed && isBlocked) throw Refusal("the player has moved to another device", refusal::moved);
    if (own && !isBlocked) call.player = player;
  }

  bool isAccessCode(const std::string& sent, const std::string& name) const {
    const auto [first, last] = options.codes.equal_range(name);
    return std::any_of(first, last, [&](const auto& code) { return same(sent, code.second); });
  }

  Database& db;
  const Service::Options& options;
  Turns turns;
  HttpServer server;
};

Service::Service(Options options)
    : options_(std::move(options)), db_(checkedDatabase(options_.data)), roomsDb_(options_.data) {
  Endpoints::checkCodes(options_.codes);
  Tables::make(db_);
  Seed::loadMissing(db_, engine::Clock::utc().plusSeconds(japan));
  if (!options_.home.empty()) db_.transaction([&] { players::moveHome(db_, options_.home); });
  listen();
}

/// The rooms need the same port; a free one for HTTP may be taken there.
void Service::listen() {
  const auto mayEnter = [this](const std::string& device, const engine::rooms::Properties& properties) {
    return players::mayShow(roomsDb_, properties.at("userId"), device);
  };
  for (int tries = 10;; tries--) {
    http_ = std::make_unique<Http>(db_, options_);
    port_ = http_->server.port();
    try {
      rooms_ = std::make_unique<RoomServer>(RoomServer::Options{
          .address = options_.address, .port = port_, .mayEnter = mayEnter, .codes = options_.codes});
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
