#pragma once

#include <string>

#include "engine/net/Http.h"

/// A service with 10,000 players. Each feature adds its rows and its requests from static objects:
///
///   const load::Rows mottos("INSERT INTO motto SELECT player_id, 'がんばる' || i FROM crowd");
///   const load::Request list({.name = "Mottos", .path = "Motto/Select.php", .accessCode = "mottoRead"});
///
/// Every request is timed alone as "Crowded/NAME", and all together as "Crowded/Mixed".
namespace load {

/// Statements that may use the tables `crowd(i, player_id, kani_player_id, player_name)`, with i from 0 to 9,999, and
/// `numbers(i)`, from 0 to 99,999. Requests are sent as the players 0 to 63; a request timed alone as player 0.
struct Rows {
  explicit Rows(const char* sql);
};

struct Request {
  struct Options {
    std::string name{}, path{}, accessCode{};
    engine::Form form{};
    /// Its share of the mixed requests.
    int weight = 1;
  };
  /// An empty list or "error" as the reply fails the benchmark.
  explicit Request(Options options);
};

}  // namespace load
