/*
 * Plays thirty battles between random parties of three and fails if one does not end or if an
 * error starting with "battle" is logged. Each battle has its own generator, seeded with the
 * battle's number, which feeds both the choice of parties and the buttons pressed afterwards. The
 * test opens the battle from a JSON description, then alternates one frame with one press until
 * the battle flag falls.
 */
#include <gtest/gtest.h>

#include <random>

#include "catalogue/Catalogue.h"
#include "core/status/Battle.h"
#include "drive/BattleFile.h"
#include "drive/GameDriver.h"
#include "engine/ui/Button.h"

using nlohmann::json;

namespace {

bool tap(const std::string& name) {
  for (const auto& found : World::findAll(name))
    if (const auto button = found->get<Button>(); button->interactable) return button->click(), true;
  return false;
}

/// By a number, so that a new creature changes only the parties that draw it.
std::string anyCreature(std::mt19937& random) {
  while (true) {
    const auto drawn = random() % 550;
    // Draws 0 to 499 become Chara00001 to Chara00500, and 500 to 549 become Chara10001 to
    // Chara10050. A number without a row in the catalogue is drawn again.
    const std::string name = fmt::format("Chara{:05}", drawn < 500 ? drawn + 1 : drawn - 500 + 10001);
    if (catalogue::findRow<CharaRow>(name)) return name;
  }
}

/// Presses whatever can be pressed.
void play(std::mt19937& random) {
  // The order matters when several of these are open: the list for swapping creatures wins over
  // the moves, and the moves over the main menu.
  if (World::find("IrekaeList"))
    tap("IrekaeCharaButton");
  else if (World::find("WazaMenu"))
    tap("Waza" + std::to_string(random() % 4));
  else if (World::find("Menu"))
    tap("TatakauButton");
}

}  // namespace

TEST(ManyBattles, EndWithoutErrorsForRandomParties) {
  GameDriver driver({.firstScene = "TestRoom"});
  std::vector<std::string> errors;
  const auto end = log::listen([&](log::Level level, const std::string& text) {
    if (level == log::Level::Error && text.starts_with("battle")) errors.push_back(text);
  });
  for (unsigned battle = 0; battle < 30; battle++) {
    std::mt19937 random(battle);
    const auto party = [&] {
      json all;
      for (size_t i = 0; i < 3; i++) all.push_back({{"chara", anyCreature(random)}, {"lv", 20 + random() % 40}});
      return all;
    };
    const json description = {
        {"seed", battle}, {"weather", {{"kind", battle % 10}, {"turns", 5}}}, {"me", party()}, {"target", party()}};
    openBattle(driver, description);
    // The frame limit turns a battle that hangs into a failed expectation instead of an endless
    // test.
    for (int frame = 0; frame < 30000 && CommonStatus::battleFlg; frame++) driver.frames(1), play(random);
    EXPECT_FALSE(CommonStatus::battleFlg) << "no end: " << description;
  }
  end();
  EXPECT_TRUE(errors.empty()) << errors.front();
}
