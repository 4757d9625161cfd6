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

/// Presses whatever can be pressed.
void play(std::mt19937& random) {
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
  std::mt19937 random(7);
  auto names = catalogue::classNames<CharaRow>();
  std::shuffle(names.begin(), names.end(), random);
  std::vector<std::string> errors;
  const auto end = log::listen([&](log::Level level, const std::string& text) {
    if (level == log::Level::Error && text.starts_with("battle")) errors.push_back(text);
  });
  for (size_t battle = 0; battle < 30; battle++) {
    const auto party = [&](size_t first) {
      json all;
      for (size_t i = 0; i < 3; i++)
        all.push_back({{"chara", std::string(names[(first + i) % names.size()])}, {"lv", 20 + random() % 40}});
      return all;
    };
    const json description = {{"seed", battle},
                              {"weather", {{"kind", battle % 10}, {"turns", 5}}},
                              {"me", party(battle * 6)},
                              {"target", party(battle * 6 + 3)}};
    openBattle(driver, description);
    for (int frame = 0; frame < 30000 && CommonStatus::battleFlg; frame++) driver.frames(1), play(random);
    EXPECT_FALSE(CommonStatus::battleFlg) << "no end: " << description;
  }
  end();
  EXPECT_TRUE(errors.empty()) << errors.front();
}
