/*
 * Runs the HTTP client against a real server on this machine, which listens in its own thread.
 * Requests are posted from the test's thread, and their callbacks add to replies during
 * World::step(), so no test sees an answer before it has stepped a frame. Patience decides whether
 * a frame waits for answers that are still out; time-outs and latency count in game time, while
 * the server's slowness is real time.
 */
#include "engine/net/Http.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "Folder.h"
#include "engine/Engine.h"
#include "engine/net/Latency.h"

namespace {

/// Answers with what it is sent.
class HttpTest : public testing::Test {
protected:
  HttpTest() {
    server.Post("/echo", [](const auto& request, auto& response) { response.set_content(request.body, "text/plain"); });
    server.Post("/fail", [](const auto&, auto& response) { response.status = 404; });
    server.Post("/moved", [](const auto&, auto& response) { response.set_redirect("file:///etc/hostname"); });
    server.Get("/file",
               [](const auto&, auto& response) { response.set_content(std::string(5000, 'x'), "text/plain"); });
    server.Post("/slow", [](const auto&, auto& response) {
      std::this_thread::sleep_for(std::chrono::milliseconds(300));
      response.set_content("late", "text/plain");
    });
    // Closes the connection after one request, so no server thread stays behind waiting for a
    // second.
    server.set_keep_alive_max_count(1);
    // Binding comes before the thread starts, as it yields the free port that the address needs.
    address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
    World::reset();
    Time::setFps(30);
    Time::setScale(1);
    // Lets a frame wait for the server, so one step is enough to get the replies. Tests about
    // frames passing without an answer set it to 0.
    Http::setPatience(5);
  }
  ~HttpTest() override {
    Http::setPatience(0);
    // Must come before the join: the thread returns from listening only when the server is
    // stopped.
    server.stop();
    thread.join();
  }
  void post(const std::string& to, const Form& form, Owner owner = Owner::process(), double timeout = 100) {
    Http::post(
        owner, to, form, timeout, [this](const std::string& body) { replies.push_back(body); },
        [this](const Http::Error& error) { replies.push_back("failed: " + error.text); });
  }

  Folder folder;
  httplib::Server server;
  std::thread thread;
  std::string address;
  std::vector<std::string> replies;
};

TEST_F(HttpTest, SendsTheFieldsInOrderAndAnswersInTheNextFrame) {
  post(address + "/echo", {{"player_id", ""}, {"b", "しぃ&1+1=2"}, {"a", "%"}});
  post(address + "/echo", {{"n", "2"}});
  EXPECT_TRUE(replies.empty());
  World::step();
  // The order is that of the form, not of the alphabet. An empty value keeps its name, and &, +, =
  // and % are escaped so that they can't be taken for separators.
  EXPECT_EQ(replies, (std::vector<std::string>{"player_id=&b=%E3%81%97%E3%81%83%261%2B1%3D2&a=%25", "n=2"}));
  EXPECT_EQ(Http::pending(), 0u);
}

TEST_F(HttpTest, FailuresRunTheOtherCallback) {
  post(address + "/fail", {});
  // Port 1 has nobody listening, so this fails without any status.
  post("http://127.0.0.1:1/echo", {});
  post("file:///etc/hostname", {});
  // The redirect leads to a file address and must fail instead of being followed.
  post(address + "/moved", {});
  post("", {});
  World::step();
  ASSERT_EQ(replies.size(), 5u);
  EXPECT_EQ(replies[0], "failed: the service answered with status 404");
  for (const auto& reply : replies) EXPECT_EQ(reply.substr(0, 8), "failed: ");
}

TEST_F(HttpTest, LatencyKeepsRepliesBackAndPastTheTimeOutForGood) {
  for (const double seconds : {0.5, 3.0}) {
    setLatency([=] { return seconds; });
    post(address + "/echo", {{"n", "1"}}, Owner::process(), 1);
  }
  // Taken back before any frame runs, so the delay in effect at the time of posting is the one
  // that counts.
  setLatency({});
  // Half a second is 15 frames at 30 a second, so after 14 there is nothing yet.
  for (int i = 0; i < 14; i++) World::step();
  EXPECT_TRUE(replies.empty());
  for (int i = 0; i < 60; i++) World::step();
  // 74 frames are under 2.5 seconds, so the second request failed by its limit of 1 second and not
  // when its 3 seconds were over.
  EXPECT_EQ(replies, (std::vector<std::string>{"n=1", "failed: no reply in time"}));
}

TEST_F(HttpTest, ATimeOutIsAFailureAfterScaledSeconds) {
  Http::setPatience(0);
  Time::setScale(2);
  post(address + "/slow", {}, Owner::process(), 1);
  // At double speed a frame counts 2/30 of a second: 14 make 0.93 and the 15th reaches the limit
  // of 1.
  for (int i = 0; i < 14; i++) World::step();
  EXPECT_TRUE(replies.empty());
  World::step();
  EXPECT_EQ(replies, (std::vector<std::string>{"failed: no reply in time"}));
  // Outlasts the 300 ms of the server, so the late answer has arrived and must not add a second
  // reply.
  std::this_thread::sleep_for(std::chrono::milliseconds(400));
  World::step();
  EXPECT_EQ(replies.size(), 1u);
}

TEST_F(HttpTest, ThereIsNoReplyToAGoneOwner) {
  const auto object = GameObject::make("request");
  post(address + "/slow", {}, object);
  object->destroy();  // at the end of the next frame
  // Without patience this frame ends, and the object with it, while the answer is still out. The
  // next frame waits for the answer, which then finds no owner.
  Http::setPatience(0);
  World::step();
  Http::setPatience(5);
  World::step();
  EXPECT_EQ(Http::pending(), 0u);
  EXPECT_TRUE(replies.empty());
}

TEST_F(HttpTest, DownloadsAreLimited) {
  std::string error;
  size_t size = 0;
  // The limit is inclusive: a body of 5000 passes with 5000 and fails with 4999. Both callbacks
  // append, so a second call of either would show.
  for (const size_t largest : {5000, 4999})
    Http::download(
        Owner::process(), address + "/file", largest, 10, [&](const std::string& body) { size += body.size(); },
        [&](const Http::Error& failure) { error += failure.text; });
  World::step();
  EXPECT_EQ(size, 5000u);
  EXPECT_EQ(error, "the reply is too large");
}

}  // namespace
