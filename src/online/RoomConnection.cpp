/*
 * Connects the room client by the current room code and draws guest names and keys from the
 * system's random source.
 */
#include "online/RoomConnection.h"

#include <random>

#include "core/status/Version.h"
#include "engine/Engine.h"
#include "engine/net/RoomClient.h"

static int draw(int lowest, int highest) {
  static std::random_device source;
  return std::uniform_int_distribution(lowest, highest)(source);
}

std::string roomConnection::open() {
  RoomClient& client = RoomClient::game();
  client.connect(std::to_string(CommonStatus::getRoomCode()));
  // A nickname that is set already is kept, so repeated calls return the same one.
  if (client.nickname.empty()) client.nickname = fmt::format("Guest{}", draw(1, 9998));
  return client.nickname;
}

std::string roomConnection::randomKey(int length) {
  constexpr std::string_view signs = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  std::string key;
  // Both bounds can be drawn, hence the - 1: 62 signs have the indices 0 to 61.
  for (int i = 0; i < length; i++) key += signs[size_t(draw(0, int(signs.size()) - 1))];
  return key;
}
