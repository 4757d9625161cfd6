#pragma once

#include <iosfwd>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

/// A battle by the rules alone, told as JSON: who meets whom, the weather, the rolls, and what each side does. Each
/// action is a whole turn half, as the battle scene runs it.
class Duel {
public:
  /// Raises std::runtime_error where the description can't be played.
  explicit Duel(const nlohmann::json& description);
  ~Duel();
  /// What came of it, for both sides.
  nlohmann::ordered_json act(const nlohmann::json& action);

private:
  struct State;
  std::unique_ptr<State> state_;
};

/// Plays the actions of a file, one line for each. A list of duels is played one after the other.
void playDuel(const std::string& file, std::ostream& out);
