/*
 * Runs web requests through one curl multi handle, so that frames go on while they are under way.
 * Http::post and Http::download build a Request, and start() hands it to curl and to the shared
 * list that owns it. Once a frame poll() lets curl work, takes finished and overdue requests off
 * the list, detaches them from curl and only then runs their callbacks; reportProgress() follows
 * for the rest. Curl keeps pointers into a Request, so it must not move in memory meanwhile.
 */
#include "engine/net/Http.h"

#include <curl/curl.h>

#include "engine/Guard.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/net/Latency.h"

namespace engine {
namespace {

constexpr size_t largestReply = 64 << 20;

struct Request {
  Request(Owner owner, double timeout, size_t largest, Http::Success success, Http::Failure failure)
      : owner(std::move(owner)),
        success(std::move(success)),
        failure(std::move(failure)),
        end(Time::now() + timeout - 1e-6),  // so that 1 s at 30 frames per second are 30 frames
        largest(largest) {}
  // The handle goes first, since it refers to the headers. It must have left the multi handle by
  // then, which poll() sees to.
  ~Request() {
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
  Request(const Request&) = delete;

  Owner owner;
  Http::Success success;
  Http::Failure failure;
  Http::Progress progress;
  double end;
  double notBefore = 0;
  size_t largest;
  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;
  // Curl doesn't copy the posted bytes, so `sent` must stay unchanged until the transfer is over.
  std::string sent, body;
  std::string signedPath;  // empty for a download
  bool signedAgain = false;
  std::optional<Http::Error> error;  // set when it is over; its text is empty after a success
  bool waitedFor = false;
};

using Requests = std::vector<std::unique_ptr<Request>>;

double patienceSeconds = 0;
std::function<double()> latency;

/// In the order in which they were made. Never destroyed: some may still be under way when the process ends.
Requests& requests() {
  static Requests& r = *new Requests;
  return r;
}

CURLM* multi() {
  static CURLM* const m = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
  return m;
}

// Curl takes a returned count other than `size` as a failed write and ends the transfer with
// CURLE_WRITE_ERROR, which errorOf() reports as too large. A reply of exactly `largest` bytes
// still passes.
size_t receive(char* data, size_t, size_t size, void* into) {
  auto& request = *static_cast<Request*>(into);
  if (request.body.size() + size > request.largest) return 0;
  request.body.append(data, size);
  return size;
}

std::string encoded(const Form& form) {
  std::string result;
  const auto add = [&](const std::string& text) {
    char* const escaped = curl_easy_escape(nullptr, text.data(), int(text.size()));
    if (escaped) result += escaped;
    curl_free(escaped);
  };
  for (const auto& [name, value] : form) {
    if (!result.empty()) result += '&';
    add(name);
    result += '=';
    if (!value.empty()) add(value);  // a length of 0 would ask for the length
  }
  return result;
}

/// The path of an address, as the service sees it.
std::string pathOf(const std::string& address) {
  const auto host = address.find("://");
  const auto path = host == std::string::npos ? host : address.find('/', host + 3);
  return path == std::string::npos ? "/" : address.substr(path, address.find('?', path) - path);
}

// Needs `signedPath` and `sent` to be final, as the signature covers both. The empty "Expect:"
// keeps curl from announcing larger bodies and waiting for the server's go-ahead.
void sign(Request& request) {
  curl_slist_free_all(request.headers);
  request.headers = curl_slist_append(nullptr, "Expect:");
  if (Http::signer.sign) {
    const std::string signature = Http::signer.sign(request.signedPath, request.sent);
    request.headers = curl_slist_append(request.headers, ("Authorization: " + signature).c_str());
  }
  curl_easy_setopt(request.handle, CURLOPT_HTTPHEADER, request.headers);
}

int statusOf(const Request& request) {
  long status = 0;
  curl_easy_getinfo(request.handle, CURLINFO_RESPONSE_CODE, &status);
  return int(status);
}

// Returns true when the request is under way again, so it must not be counted as over. Its
// time-out runs on from the first attempt.
bool signAgainIfRefused(Request& request) {
  constexpr int unauthorized = 401;
  if (statusOf(request) != unauthorized || request.signedPath.empty() || request.signedAgain) return false;
  if (!Http::signer.refused || !Http::signer.refused(request.body)) return false;
  request.signedAgain = true;
  // Otherwise the second reply would be appended to the refusal.
  request.body.clear();
  // Curl starts a finished handle again only when it is taken out and added anew.
  curl_multi_remove_handle(multi(), request.handle);
  sign(request);
  curl_multi_add_handle(multi(), request.handle);
  return true;
}

void start(std::unique_ptr<Request> request, const std::string& address) {
  if (latency) request->notBefore = Time::now() + latency();
  CURL* const handle = request->handle;
  curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
  // Without this, curl turns a post into a GET on a redirect with status 301, 302 or 303.
  curl_easy_setopt(handle, CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL));
  curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
  curl_easy_setopt(handle, CURLOPT_WRITEDATA, request.get());
  curl_easy_setopt(handle, CURLOPT_PRIVATE, request.get());
  curl_multi_add_handle(multi(), handle);
  requests().push_back(std::move(request));
  int running = 0;
  curl_multi_perform(multi(), &running);
}

// Curl counts a status of 400 or more as a finished transfer, so it is checked here.
Http::Error errorOf(const Request& request, CURLcode result) {
  if (result == CURLE_WRITE_ERROR) return {"the reply is too large"};
  if (result != CURLE_OK) return {curl_easy_strerror(result)};
  const int status = statusOf(request);
  if (status < 400) return {};
  return {fmt::format("the service answered with status {}", status), status, request.body};
}

void collect() {
  int running = 0, left = 0;
  curl_multi_perform(multi(), &running);
  while (const CURLMsg* message = curl_multi_info_read(multi(), &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    Request* request = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
    // Copied first: the message is no longer valid once signAgainIfRefused() has removed the
    // handle.
    const CURLcode result = message->data.result;
    if (!signAgainIfRefused(*request)) request->error = errorOf(*request, result);
  }
}

/// Waits for each request once.
void waitPatiently() {
  const auto due = [](const auto& r) { return !r->error && !r->waitedFor; };
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(patienceSeconds);
  while (std::any_of(requests().begin(), requests().end(), due) && std::chrono::steady_clock::now() < end) {
    curl_multi_poll(multi(), nullptr, 0, 10, nullptr);
    collect();
  }
  // Also after the time ran out, so that a slow request holds up one frame and not each one until
  // it answers.
  for (const auto& request : requests()) request->waitedFor = true;
}

void answer(Request& request) {
  if (request.owner.isGone()) return;
  guarded(request.owner.name(), "reply", [&] {
    if (!request.error->text.empty()) {
      if (request.failure) request.failure(*request.error);
    } else if (request.success) {
      request.success(request.body);
    }
  });
}

void poll() {
  if (requests().empty()) return;
  collect();
  if (patienceSeconds > 0) waitPatiently();

  // Callbacks may add requests to the list, so the finished ones are moved out before any of them
  // runs.
  Requests over;
  for (auto& request : requests()) {
    // A reply that came after 0.1 s but is held back for 8 s meets a time-out of 5 s first: at 5 s
    // its result is replaced by the error.
    const bool isHeldBack = Time::now() < request->notBefore;
    if ((!request->error || isHeldBack) && Time::now() >= request->end)
      request->error = {"no reply in time"};
    else if (!request->error || isHeldBack)
      continue;
    over.push_back(std::move(request));
  }
  std::erase(requests(), nullptr);
  // Curl wants a handle removed before it is cleaned up, which happens when `over` ends.
  for (const auto& request : over) curl_multi_remove_handle(multi(), request->handle);
  for (const auto& request : over) answer(*request);
}

void reportProgress() {
  // A callback may make further requests.
  for (size_t i = 0; i < requests().size(); i++) {
    Request& request = *requests()[i];
    if (!request.progress || request.owner.isGone()) continue;
    curl_off_t whole = 0;
    // Gives -1 when the server named no length; the progress then stays at 0.
    curl_easy_getinfo(request.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
    const float part = whole > 0 ? float(double(request.body.size()) / double(whole)) : 0;
    guarded(request.owner.name(), "progress", [&] { request.progress(part); });
  }
}

const bool polled = (World::at(Phase::Replies, [] { poll(), reportProgress(); }), true);

}  // namespace

void Http::post(Owner owner, const std::string& address, const Form& form, double timeout, Success success,
                Failure failure) {
  auto request =
      std::make_unique<Request>(std::move(owner), timeout, largestReply, std::move(success), std::move(failure));
  request->sent = encoded(form);
  request->signedPath = pathOf(address);
  sign(*request);
  curl_easy_setopt(request->handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request->sent.size()));
  curl_easy_setopt(request->handle, CURLOPT_POSTFIELDS, request->sent.data());
  start(std::move(request), address);
}

void Http::download(Owner owner, const std::string& address, size_t largest, double timeout, Success success,
                    Failure failure, Progress progress) {
  auto request = std::make_unique<Request>(std::move(owner), timeout, largest, std::move(success), std::move(failure));
  request->progress = std::move(progress);
  start(std::move(request), address);
}

void Http::setPatience(double seconds) {
  patienceSeconds = seconds;
  // With one connection per host, further requests to it queue in curl; 0 lifts the limit.
  curl_multi_setopt(multi(), CURLMOPT_MAX_HOST_CONNECTIONS, seconds > 0 ? 1L : 0L);
}

void setLatency(std::function<double()> seconds) { latency = std::move(seconds); }

double Http::patience() { return patienceSeconds; }
size_t Http::pending() { return requests().size(); }

}  // namespace engine
