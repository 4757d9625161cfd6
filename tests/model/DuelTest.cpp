#include "drive/Duel.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "drive/LoggedErrors.h"

using nlohmann::json;

// Each file in duels/ holds duels in the form of `drive`'s command `duel`. A duel has a name here, and `expect` says
// for each action what its line must hold; what it doesn't name may be anything.

namespace {

void expectHeld(const json& expected, const json& found, const std::string& where) {
  if (!expected.is_object()) {
    EXPECT_EQ(expected, found) << where;
    return;
  }
  for (const auto& [name, value] : expected.items()) {
    if (found.contains(name))
      expectHeld(value, found[name], where + "." + name);
    else
      ADD_FAILURE() << where << " lacks " << name;
  }
}

TEST(Duels, MatchTheirExpectations) {
  int played = 0;
  for (const auto& file : std::filesystem::directory_iterator("tests/model/duels")) {
    std::ifstream in(file.path());
    for (const json& description : json::parse(in)) {
      const std::string name = file.path().stem().string() + ", " + description.at("name").get<std::string>();
      const json &actions = description.at("actions"), &expected = description.at("expect");
      ASSERT_EQ(actions.size(), expected.size()) << name;
      Duel duel(description);
      for (size_t i = 0; i < actions.size(); i++)
        expectHeld(expected[i], json(duel.act(actions[i])), name + ", action " + std::to_string(i + 1));
      played++;
    }
  }
  EXPECT_GT(played, 10);
}

TEST(Duels, ReportInvalidDescriptions) {
  const ExpectedError expected("99999");
  const json good = {{"me", {{{"chara", "Chara00001"}}}}, {"target", {{{"chara", "Chara00007"}}}}};
  EXPECT_NO_THROW(Duel{good});
  for (const char* change : {R"({"me": []})", R"({"me": [{"chara": "Chara99999"}]})", R"({"rolls": {"luck": 1}})",
                             R"({"target": [{"chara": "Chara00001", "items": [{"item": "Item99999"}]}]})"}) {
    json bad = good;
    bad.merge_patch(json::parse(change));
    EXPECT_THROW(Duel{bad}, std::runtime_error) << change;
  }
}

}  // namespace
