#include <gtest/gtest.h>
#include <sys/time.h>

#include <list>

#include "Home.h"
#include "drive/LoggedErrors.h"
#include "drive/RoomPeer.h"
#include "engine/Numbers.h"
#include "engine/device/DataFolder.h"
#include "engine/net/Enet.h"
#include "engine/net/RoomClient.h"
#include "service/Players.h"

static std::atomic<int> clockSetForward = 0;  // seconds

/// Stands in for the system's, by which ENet measures time.
extern "C" int gettimeofday(timeval* time, void*) noexcept {
  timespec now{};
  clock_gettime(CLOCK_REALTIME, &now);
  *time = {now.tv_sec + clockSetForward, now.tv_nsec / 1000};
  return 0;
}

namespace {

/// Shares a text and a number, and writes down the calls.
class Shouter : public Component, public RoomScript {
public:
  std::string text;
  int32_t count = 0;
  bool silent = false;
  std::vector<std::string> heard;

  void writeState(ValueList& list) override {
    if (!silent) list.write(text, ++count);
  }
  void readState(ValueList& list) override { list.read(text, count); }
  void called(const std::string& name, ValueList& arguments, const rooms::PlayerInfo& sender) override {
    std::string line;
    arguments.read(line);
    heard.push_back(sender.nickname + " " + name + " " + line);
  }
};

const DefineTemplate shouter("Test/Shouter", [](GameObject& root) {
  root.add<NetworkObject>()->sharesPosition = true;
  root.add<Shouter>();
});
const DefineTemplate ordinary("Test/Ordinary", [](GameObject& root) { root.add<Shouter>(); });

ENetPeer* connect(ENetHost* host) {
  const std::string service = Settings::text("service.address");
  ENetAddress address{};
  address.port = uint16_t(numbers::readInt(service.substr(service.rfind(':') + 1)).value());
  enet_address_set_host_ip(&address, "127.0.0.1");
  return enet_host_connect(host, &address, rooms::channels, 0);
}

/// A raw connection to the rooms, for messages that the client would never send.
class Stranger {
public:
  ~Stranger() {
    enet_peer_disconnect_now(server_, 0);
    enet_host_destroy(host_);
  }
  template <class Message>
  void send(const Message& message) {
    rooms::sendTo(*server_, rooms::pack(message));
  }
  void login(const std::string& version = "400", const std::string& code = Settings::accessCode(rooms::codeName)) {
    if (challenge_.empty()) challenge_ = receive<rooms::Hello>().challenge;
    send(rooms::Login{.signature = Identity::device().sign(rooms::signedText(challenge_)),
                      .version = version,
                      .proof = rooms::proof(challenge_, code)});
  }
  uint32_t connection() const { return server_->connectID; }
  /// As anyone could send it in this one's name who knows, or guesses, the connection's number.
  void sayGoodbye(uint32_t connection) {
    PacketWriter datagram;
    datagram.write(htons(uint16_t(server_->outgoingPeerID | server_->outgoingSessionID << 12)));
    datagram.write(connection);
    datagram.write(uint8_t(int(ENET_PROTOCOL_COMMAND_DISCONNECT) | int(ENET_PROTOCOL_COMMAND_FLAG_UNSEQUENCED)));
    std::string& bytes = datagram.bytes;
    bytes += "\xff" + std::string(6, '\0');
    ENetBuffer buffer{bytes.data(), bytes.size()};
    const enet_uint32 checksum = enet_crc32(&buffer, 1);
    std::memcpy(&bytes[2], &checksum, sizeof checksum);
    enet_socket_send(host_->socket, &server_->address, &buffer, 1);
  }
  void serve() {
    for (ENetEvent event; enet_host_service(host_, &event, 0) > 0;)
      if (event.packet) enet_packet_destroy(event.packet);
  }
  /// The next message of its kind.
  template <class Message>
  Message receive() {
    ENetEvent event;
    while (enet_host_service(host_, &event, 5000) > 0) {
      if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
      const std::string packet(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
      enet_packet_destroy(event.packet);
      if (uint8_t(packet[0]) == Message::kind) return rooms::unpack<Message>(packet);
    }
    throw std::runtime_error("the rooms are silent");
  }

private:
  ENetHost* host_ = RoomPeer::openHost();
  ENetPeer* server_ = connect(host_);
  std::string challenge_;
};

const rooms::Properties someone{{"userId", "someone"}, {"userName", "だれか"}};

class RoomTest : public testing::Test {
protected:
  void SetUp() override {
    a.nickname = "A";
    b.nickname = "B";
    a.properties = {{"userId", "A"}, {"userName", "A"}};
    b.properties = {{"userId", "B"}, {"userName", "B"}};
  }
  void enter(RoomClient& client, const std::string& room = "Field00003", rooms::RoomOptions options = {}) {
    client.connect("400");
    EXPECT_TRUE(until([&] { return client.state() == RoomClient::State::Lobby; }));
    client.enter(room, rooms::Entry::Either, options);
    until([&] { return client.state() != RoomClient::State::Entering; });
  }
  /// Messages take real time, which frames outrun.
  static bool until(const std::function<bool()>& condition) {
    for (int i = 0; i < 2000; i++) {
      if (condition()) return true;
      World::step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
  }
  /// The copy, at the other client, of an object that both have here.
  static Ref<Shouter> copyOf(const Ref<Shouter>& original) {
    Ref<Shouter> copy;
    until([&] {
      for (const auto& one : World::all<Shouter>())
        if (one != original) copy = one;
      return bool(copy);
    });
    return copy;
  }

  /// The last to go: the clock may turn back once nobody is connected.
  struct ClockRestored {
    ~ClockRestored() { clockSetForward = 0; }
  } clockRestored;
  Home home;
  RoomClient a, b;
};

TEST_F(RoomTest, EachSeesWhatTheOtherShares) {
  enter(a);
  const auto mine = a.create("Test/Shouter", {3, 4, 0})->get<Shouter>();
  mine->text = "しぃ";
  EXPECT_TRUE(until([&] { return mine->count > 1; }));
  mine->silent = true;

  enter(b);
  ASSERT_EQ(b.players().size(), 2u);
  EXPECT_EQ(b.players()[0].nickname, "A");
  EXPECT_TRUE(a.isHost());
  EXPECT_FALSE(b.isHost());
  const auto copy = copyOf(mine);
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->object().worldPosition(), Vec3(3, 4, 0));
  EXPECT_TRUE(until([&] { return copy->text == "しぃ"; }));  // shared before B came
  EXPECT_TRUE(mine->get<NetworkObject>()->isMine());
  EXPECT_FALSE(copy->get<NetworkObject>()->isMine());

  mine->object().setPosition({4, 4, 0});
  EXPECT_TRUE(until([&] { return copy->object().worldPosition() == Vec3(4, 4, 0); }));
  copy->get<NetworkObject>()->callAll("Chat", std::string("やあ"));
  EXPECT_TRUE(until([&] { return mine->heard.size() == 1 && copy->heard.size() == 1; }));
  EXPECT_EQ(mine->heard, copy->heard);
  EXPECT_EQ(mine->heard[0], "B Chat やあ");

  a.destroy(mine->object());
  EXPECT_TRUE(until([&] { return !copy; }));
}

TEST_F(RoomTest, SharesTwentyTimesASecondWhateverTheFrameRate) {
  enter(a);
  const auto mine = a.create("Test/Shouter", {})->get<Shouter>();
  for (const int fps : {30, 60}) {
    Time::setFps(fps);
    World::step();
    const int before = mine->count;
    for (int i = 0; i < fps * 3; i++) World::step();
    EXPECT_NEAR(mine->count - before, 60, 1) << fps;
  }
}

TEST_F(RoomTest, OwnershipIsPassedOnWhenAPlayerLeaves) {
  enter(a);
  enter(b);
  // A tile of the scene, as each of the two devices has it.
  const auto tile = [](RoomClient& client) {
    const auto object = GameObject::make("tile");
    object->add<Shouter>();
    const auto shared = object->add<NetworkObject>();
    shared->sceneId = 7;
    client.add(*shared);
    return shared;
  };
  const auto created = b.create("Test/Shouter", {})->get<Shouter>();
  const auto copy = copyOf(created);
  const auto tileB = tile(b);
  EXPECT_FALSE(tileB->isMine());  // but the host's
  tileB->takeOver();
  tileB->get<Shouter>()->text = "B was here";
  int frames = 30;
  until([&] { return frames-- == 0; });
  const auto tileA = tile(a);  // its scene stands later
  EXPECT_TRUE(until([&] { return tileA->get<Shouter>()->text == "B was here"; }));
  EXPECT_FALSE(tileA->isMine());

  b.leave();
  EXPECT_TRUE(until([&] { return tileA->isMine() && a.players().size() == 1; }));
  EXPECT_TRUE(until([&] { return b.state() == RoomClient::State::Lobby; }));
  EXPECT_EQ(World::find("Shouter"), nullptr);  // what B had created is gone at both
}

TEST_F(RoomTest, NobodyCanTakeAnothersObjectOrCallInHisName) {
  enter(a);
  const auto mine = a.create("Test/Shouter", {3, 4, 0})->get<Shouter>();
  ASSERT_TRUE(until([&] { return mine->count > 1; }));
  Stranger thief;
  thief.login();
  thief.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "Thief", someone}});
  const int64_t id = thief.receive<rooms::Create>().object.id;

  ValueList line;
  line.write(std::string("やあ"));
  thief.send(rooms::TakeOver{id, 0});
  thief.send(rooms::Move{id, {9, 9, 0}});
  thief.send(rooms::Destroy{id});
  thief.send(rooms::Call{id, "Chat", line, a.number()});
  thief.receive<rooms::Call>();
  ASSERT_TRUE(until([&] { return !mine || !mine->heard.empty(); }));
  ASSERT_TRUE(mine);
  EXPECT_EQ(mine->heard[0], "Thief Chat やあ");
  EXPECT_TRUE(mine->get<NetworkObject>()->isMine());
  enter(b);
  EXPECT_EQ(copyOf(mine)->object().worldPosition(), Vec3(3, 4, 0));
}

TEST_F(RoomTest, RoomsAreListedWithThePropertiesThatTheyShow) {
  std::vector<rooms::RoomInfo> list;
  b.onRooms.listen(Owner::process(), [&](const auto& rooms) { list = rooms; });
  enter(a, "Field10001", {.properties = {{"userName", "A"}, {"secret", "x"}}, .shown = {"userName"}});
  b.connect("400");
  ASSERT_TRUE(until([&] { return list.size() == 1 && list[0].players == 1; }));
  EXPECT_EQ(list[0].properties, (rooms::Properties{{"userName", "A"}}));
  enter(b, "Field10001");
  EXPECT_EQ(b.players().size(), 2u);
}

TEST_F(RoomTest, AFullRoomAndANamelessPlayerAreRefused) {
  const int port = home.service->port();
  home.service.reset();
  const service::RoomServer server({.port = port, .limit = 1, .mayEnter = {}});
  std::string refused;
  b.onRefused.listen(Owner::process(), [&](const std::string& reason) { refused = reason; });
  enter(a);
  enter(b);
  EXPECT_EQ(refused, "the room is full");
  b.properties.erase("userName");
  b.enter("Field10001", rooms::Entry::Either);
  until([&] { return b.state() != RoomClient::State::Entering; });
  EXPECT_EQ(refused, "the player has no name");
}

TEST_F(RoomTest, NobodyEntersAsAnotherDevicesPlayer) {
  EXPECT_EQ(home.save("AbCdEfGhIjKlMnOp", "しぃ"), "success");
  Identity::use(home.folder.root / "other");
  std::string refused;
  b.onRefused.listen(Owner::process(), [&](const std::string& reason) { refused = reason; });
  b.properties["userId"] = "AbCdEfG";
  enter(b);
  EXPECT_EQ(refused, "moved");
}

TEST_F(RoomTest, APlayerWhoHasMovedCantEnter) {
  EXPECT_EQ(home.save("AbCdEfGhIjKlMnOp", "しぃ"), "success");
  service::Database db(DataFolder::path() / "service.db");
  service::players::markMoved(db, "AbCdEfGhIjKlMnOp");
  std::string refused;
  b.onRefused.listen(Owner::process(), [&](const std::string& reason) { refused = reason; });
  b.properties["userId"] = "AbCdEfG";
  enter(b);
  EXPECT_EQ(refused, "moved");
}

TEST_F(RoomTest, AStrangerToTheServiceStaysOutside) {
  Stranger stranger;
  stranger.login("400", "guessed");
  EXPECT_THROW(stranger.receive<rooms::InLobby>(), std::runtime_error);
}

TEST_F(RoomTest, ASecondLoginChangesNothing) {
  enter(a, "Field00003");
  Stranger stranger;
  stranger.login("other");
  stranger.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", someone}});
  stranger.receive<rooms::Entered>();
  stranger.login();
  stranger.send(rooms::Leave());
  stranger.receive<rooms::InLobby>();
  enter(b, "Field00003");
  EXPECT_EQ(b.players().size(), 2u);
}

TEST_F(RoomTest, NobodyCanMakeTheListOfRoomsTooLargeToSend) {
  const auto openRoom = [](Stranger& stranger, const std::string& name, size_t bytes) {
    stranger.login();
    stranger.send(rooms::Enter{.name = name,
                               .options = {.properties = {{"a", std::string(bytes, 'x')}}, .shown = {"a"}},
                               .player = {0, "", {{"userId", name}, {"userName", "だれか"}}}});
  };
  enter(a, "Field00003");
  enter(b, "Field00003");
  Stranger greedy;
  openRoom(greedy, "huge", 200'000);
  EXPECT_EQ(greedy.receive<rooms::Refused>().reason, "the properties are too large");
  std::list<Stranger> many;
  for (int i = 0; i < 150; i++) {
    openRoom(many.emplace_back(), std::to_string(i), 1900);
    many.back().receive<rooms::Entered>();
  }
  Stranger visitor;
  openRoom(visitor, "refused, so it stays in the lobby", 5000);
  EXPECT_EQ(visitor.receive<rooms::RoomList>().rooms.at(0).name, "Field00003");
}

TEST_F(RoomTest, NobodyCanMakeARoomTooLargeToEnter) {
  enter(a);
  Stranger greedy;
  greedy.login();
  greedy.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", someone}});
  const int32_t number = greedy.receive<rooms::Entered>().me;
  const auto stateOf = [](size_t bytes) {
    ValueList list;
    list.write(std::string(bytes, 'x'), 1);
    return list;
  };
  for (int64_t id = number * rooms::firstCreated; id < number * rooms::firstCreated + 20; id++) {
    greedy.send(rooms::Create{{id, number, number, "Test/Shouter", {}, {stateOf(id % 2 ? 8000 : 10)}}});
    // Piece by piece.
    for (size_t script = 0; script < 5; script++) {
      std::vector<ValueList> state(script + 1);
      state.back() = stateOf(3000);
      greedy.send(rooms::State{id, state});
    }
  }
  for (int64_t id = 1; id < 150; id++) greedy.send(rooms::State{id, {stateOf(3000)}});
  greedy.send(rooms::Call{1, "last", {}});
  greedy.receive<rooms::Call>();

  enter(b);
  EXPECT_EQ(b.players().size(), 3u);
  // The first ten that aren't too long, at A and at B.
  EXPECT_TRUE(until([] { return World::all<Shouter>().size() == 2 * 10; })) << World::all<Shouter>().size();
}

TEST_F(RoomTest, WhoFillsTheOthersLinesIsDropped) {
  enter(a);
  Stranger noisy;
  noisy.login();
  noisy.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", someone}});
  ASSERT_TRUE(until([&] { return noisy.serve(), a.players().size() == 2; }));
  ValueList noise;
  noise.write(std::string(3000, 'x'));
  const auto isGone = [&] {
    for (int i = 0; i < 100; i++) noisy.send(rooms::Call{1, "noise", noise});
    return noisy.serve(), a.players().size() == 1;
  };
  EXPECT_TRUE(until(isGone));
}

TEST_F(RoomTest, AStrangerUsesUpNothingOfWhatOthersOfHisAddressMaySend) {
  Stranger player;
  player.login();
  player.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", someone}});
  ValueList noise;
  noise.write(std::string(200'000, 'x'));
  std::list<Stranger> strangers;
  for (int i = 0; i < 15; i++) {
    strangers.emplace_back().receive<rooms::Hello>();
    strangers.back().send(rooms::Call{1, "noise", noise});
  }
  for (int i = 0; i < 100; i++) {
    for (Stranger& stranger : strangers) stranger.serve();
    player.send(rooms::Call{1, "talk", {}});
    player.receive<rooms::Call>();
  }
}

TEST_F(RoomTest, WhoFetchesNothingIsDropped) {
  const int port = home.service->port();
  home.service.reset();
  const service::RoomServer server({.port = port, .mayEnter = {}, .mostWaiting = 100'000});
  enter(a);
  Stranger silent, noisy;
  for (const auto& [one, id] : {std::pair(&silent, "silent"), {&noisy, "noisy"}}) {
    one->login();
    one->send(
        rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", {{"userId", id}, {"userName", "だれか"}}}});
    one->receive<rooms::Entered>();
  }
  ASSERT_TRUE(until([&] { return noisy.serve(), a.players().size() == 3; }));
  ValueList noise;
  noise.write(std::string(3000, 'x'));
  // One by one, so that the others keep up.
  ASSERT_TRUE(until([&, messages = 70]() mutable {
    if (messages-- > 0) noisy.send(rooms::Call{1, "noise", noise});
    return noisy.serve(), a.players().size() == 2;
  }));
  noisy.send(rooms::Call{1, "still here", {}});
  noisy.receive<rooms::Call>();
}

TEST_F(RoomTest, WhoNeverLogsInTakesNobodysPlace) {
  const int port = home.service->port();
  home.service.reset();
  const service::RoomServer server({.port = port, .mayEnter = {}, .loginTime = 4.5});
  std::vector<ENetHost*> silent;
  for (int i = 0; i < 60; i++) {
    silent.push_back(RoomPeer::openHost(20));
    for (int k = 0; k < 20; k++) connect(silent.back());
  }
  int connected = 0;
  const auto pump = [&] {
    for (ENetHost* host : silent)
      for (ENetEvent event; enet_host_service(host, &event, 0) > 0;) {
        connected += event.type == ENET_EVENT_TYPE_CONNECT;
        if (event.packet) enet_packet_destroy(event.packet);
      }
    return connected >= 1000;
  };
  EXPECT_TRUE(until(pump));
  a.patience = 3;
  enter(a);
  EXPECT_EQ(a.state(), RoomClient::State::InRoom);
  std::ranges::for_each(silent, enet_host_destroy);
}

TEST_F(RoomTest, OneAddressCantFillARoom) {
  const int port = home.service->port();
  home.service.reset();
  const service::RoomServer server({.port = port, .mayEnter = {}, .limitOfAddress = 1});
  enter(a);
  b.patience = 0.5;
  b.connect("400");
  until([&] { return b.state() != RoomClient::State::Connecting; });
  EXPECT_EQ(b.state(), RoomClient::State::Offline);
  EXPECT_EQ(a.state(), RoomClient::State::InRoom);
}

TEST_F(RoomTest, NobodyElseCanEndAConnection) {
  enter(a);
  Stranger player;
  player.login();
  player.send(rooms::Enter{.name = "Field00003", .options = {}, .player = {0, "", someone}});
  player.receive<rooms::Entered>();
  player.sayGoodbye(player.connection() + 1);
  player.send(rooms::Call{1, "still here", {}});
  player.receive<rooms::Call>();
  player.sayGoodbye(player.connection());
  EXPECT_TRUE(until([&] { return a.players().size() == 1; }));
}

TEST_F(RoomTest, AClockThatIsSetForwardEndsNoConnection) {
  int lost = 0;
  for (RoomClient* client : {&a, &b}) {
    client->onDisconnected.listen(Owner::process(), [&] { lost++; });
    enter(*client);
  }
  a.create("Test/Shouter", {});
  for (int step = 0; step < 10; step++) {
    clockSetForward += 20;
    int frames = 50;
    until([&] { return frames-- == 0; });
  }
  EXPECT_EQ(lost, 0);
}

TEST_F(RoomTest, TheOtherSideVanishes) {
  int lost = 0, failed = 0;
  a.onDisconnected.listen(Owner::process(), [&] { lost++; });
  a.onConnectFailed.listen(Owner::process(), [&] { failed++; });
  enter(a);
  const auto mine = a.create("Test/Shouter", {});
  const std::string address = Settings::text("service.address").substr(7);
  home.service.reset();
  EXPECT_TRUE(until([&] { return a.state() == RoomClient::State::Offline; }));
  EXPECT_EQ(lost, 1);
  EXPECT_TRUE(until([&] { return !mine; }));
  EXPECT_EQ(a.create("Test/Shouter", {}), nullptr);

  a.patience = 0.2;
  a.connect("400", address);
  EXPECT_TRUE(until([&] { return a.state() == RoomClient::State::Offline; }));
  EXPECT_EQ(failed, 1);
  EXPECT_EQ(lost, 1);
}

TEST_F(RoomTest, OthersCreateOnlyWhatIsMadeForRooms) {
  const ExpectedError expected("is no template for rooms");
  enter(a);
  EXPECT_EQ(a.create("Test/Ordinary", {}), nullptr);
  EXPECT_EQ(a.create("Test/None", {}), nullptr);
}

}  // namespace
