#pragma once

#include <iosfwd>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

class CharaBox;

/// The parties of a description, before a battle has begun. The description may also set the random numbers.
std::shared_ptr<CharaBox> duelParties(const nlohmann::json& description);
/// What a description says of the creatures' state and of the weather. The start of a battle resets both.
void setBattleState(const nlohmann::json& description);

/// A battle run by the rules alone, described in JSON: the parties, the weather, the rolls and each side's actions.
/// Each action is one side's half of a turn, as in the battle scene.
class Duel {
public:
  /// Throws std::runtime_error when the description can't be played.
  explicit Duel(const nlohmann::json& description);
  ~Duel();
  /// The outcome for both sides.
  nlohmann::ordered_json act(const nlohmann::json& action);

private:
  struct State;
  std::unique_ptr<State> state_;
};

/// Plays the actions of a file, one line for each. A list of duels is played one after the other.
void playDuel(const std::string& file, std::ostream& out);
