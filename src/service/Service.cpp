#include "service/Service.h"

#include <httplib.h>
#include <openssl/crypto.h>

#include <charconv>

#include "engine/Log.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "service/Endpoint.h"
#include "service/Players.h"

namespace service {
namespace {

constexpr size_t largestRequest = 16 << 20;
constexpr int64_t japan = 9 * 3600;

/// Of a form: "+" is a space, "%E3" a byte.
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

/// With its log, which would be written into a new database of the name.
void keepAside(const std::filesystem::path& database) {
  for (const char* part : {"", "-wal", "-shm"}) {
    std::error_code missing;
    std::filesystem::rename(database.string() + part, database.string() + ".broken" + part, missing);
  }
}

bool same(const std::string& a, const std::string& b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

struct Refusal : BadRequest {
  using BadRequest::BadRequest;
};

}  // namespace

struct Service::Http : httplib::Server {
  Http(Database& db, const Service::Options& options) : db(db), options(options) {
    new_task_queue = [] { return new httplib::ThreadPool(8); };
    set_tcp_nodelay(true);
    set_keep_alive_max_count(1);  // a waiting connection would hold a thread
    set_payload_max_length(largestRequest);
    set_socket_options([](int socket) {
      const int on = 1;  // the default would let two services have one port
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    });
    Post(".*",
         [this](const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read) {
           std::string body;
           const bool whole = read([&](const char* data, size_t size) {
             body.append(data, size);
             return body.size() <= largestRequest;
           });
           if (whole)
             respond(request, body, response);
           else
             response.status = 400;
         });
    Get(".*", [](const httplib::Request& request, httplib::Response& response) {
      if (const auto content = Download::get(request.path))
        response.set_content(*content, "application/octet-stream");
      else
        response.status = 404;
    });
  }

  void respond(const httplib::Request& request, const std::string& body, httplib::Response& response) {
    try {
      response.set_content(answer(request, body), "text/plain; charset=utf-8");
      return;
    } catch (const Refusal& error) {
      engine::log::info("{} refused: {}", request.path, error.what());
      response.status = 403;
    } catch (const BadRequest& error) {
      engine::log::info("{} failed: {}", request.path, error.what());
      response.status = 400;
    } catch (const std::exception& error) {
      engine::log::error("{} failed: {}", request.path, error.what());
      response.status = 500;
    }
  }

  std::string answer(const httplib::Request& request, const std::string& body) {
    const std::string& path = options.path;
    const Endpoint* endpoint =
        request.path.starts_with(path) ? Endpoints::find(request.path.substr(path.size())) : nullptr;
    if (!endpoint) throw BadRequest("no such endpoint");
    Call call{db, formFields(body), {}, {}, engine::Clock::utc().plusSeconds(japan)};
    if (!same(call.text("app_code"), options.codes.at(endpoint->code))) throw Refusal("wrong access code");

    constexpr std::string_view scheme = "Device ";
    const std::string signature = request.get_header_value("Authorization");
    if (signature.starts_with(scheme))
      call.device = engine::Identity::signer(signature.substr(scheme.size()), request.path + "\n" + body).value_or("");

    return db.transaction([&] {
      const std::string player = call.text("player_id");
      const bool needed = endpoint->sender == Sender::Player;
      const bool own = needed ? players::claim(db, player, call.device) : players::owns(db, player, call.device);
      if (needed && !own) throw Refusal("not this device's player");
      if (own) call.player = player;
      return endpoint->answer(call).body;
    });
  }

  int bind() {
    const int port = options.port ? options.port : bind_to_any_port(options.address);
    if (options.port ? !bind_to_port(options.address, port) : port < 0)
      throw std::runtime_error(fmt::format("port {} of {} is not free", options.port, options.address));
    ::listen(svr_sock_, SOMAXCONN);  // more than the library's few
    return port;
  }

  Database& db;
  const Service::Options& options;
};

Service::Service(Options options) : options_(std::move(options)), db_(options_.data) {
  Tables::make(db_);
  if (!options_.home.empty()) db_.transaction([&] { players::moveHome(db_, options_.home); });
  listen();
  thread_ = std::thread([this] { http_->listen_after_bind(); });
  while (!http_->is_running()) std::this_thread::yield();  // it can't be stopped before
}

/// The rooms need the same port; a free one for HTTP may be taken there.
void Service::listen() {
  const auto mayEnter = [this](const std::string& device, const engine::rooms::Properties& properties) {
    const auto id = properties.find("userId");
    if (id == properties.end()) return true;
    return db_.transaction([&] { return players::mayShow(db_, id->second, device); });
  };
  for (int tries = 10;; tries--) {
    http_ = std::make_unique<Http>(db_, options_);
    port_ = http_->bind();
    try {
      rooms_ = std::make_unique<RoomServer>(RoomServer::Options{options_.address, port_, 100, 10, mayEnter});
      return;
    } catch (const std::exception&) {
      if (options_.port || tries == 0) throw;
    }
  }
}

Service::~Service() {
  rooms_.reset();
  http_->stop();
  thread_.join();
}

std::string Service::url() const { return fmt::format("http://{}:{}", options_.address, port_); }

std::unique_ptr<Service> Service::embed() {
  using engine::Settings;
  if (!Settings::text("service.address").empty()) return nullptr;
  const Options options{.path = Settings::text("service.path"),
                        .data = engine::DataFolder::path() / "service.db",
                        .codes = Settings::accessCodes(),
                        .home = engine::Identity::device().id()};
  std::unique_ptr<Service> service;
  try {
    service = std::make_unique<Service>(options);
  } catch (const BrokenDatabase& error) {
    engine::log::error("{}; it is kept as service.db.broken", error.what());
    keepAside(options.data);
    service = std::make_unique<Service>(options);
  }
  Settings::set("service.address", service->url());
  return service;
}

}  // namespace service
