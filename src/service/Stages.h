#pragma once

#include "service/Endpoint.h"

/// What the stage endpoints share with each other and with the boards.
namespace service::stages {

/// The board whose threads are the comments on stages; a thread's id is its stage's.
constexpr int64_t commentBoard = 6;

struct Author {
  std::string id, name;
};
Author senderOf(const Call& call);

/// Stores the fields of a save request, or of a record with the same keys. False when the id, or its public part, is
/// another player's, or when the stage is published.
bool save(Database& db, const Author& author, const std::map<std::string, std::string>& fields, engine::DateTime now);
void publish(Database& db, const std::string& stageId, engine::DateTime now);
bool isPublished(Database& db, const std::string& stageId);
/// Moves the stage to the top of the order by last comment.
void lift(Database& db, const std::string& stageId);
/// Counts its favourites, ratings and clears anew. The lists filter and sort by the stored counts.
void recount(Database& db, const std::string& stageId);

struct Run {
  int64_t ticks = 0, hp = 0, coins = 0;
  bool hasAllCoins = false;
};
/// Keeps the player's best of each figure.
void addScore(Database& db, const std::string& stageId, const Author& player, const Run& run, engine::DateTime now);
/// True for the player's first rating of the stage.
bool rate(Database& db, const std::string& stageId, const std::string& player, bool isGood, engine::DateTime now);

/// Adds one entry of assets/seeds/stages.json, with its record.
void addSeed(Database& db, const json& entry, const json& record, engine::DateTime now);

// Defined with the boards.

/// Makes the thread of a published stage, with the head post in its author's name.
int64_t openComments(Database& db, const std::string& stageId, engine::DateTime now);
void addComment(Database& db, const std::string& stageId, const Author& writer, const std::string& text,
                engine::DateTime now);
void deleteComments(Database& db, const std::string& stageId);

}  // namespace service::stages
