/*
 * Runs the debug helpers and checks what they leave in the save data, the world and the screens.
 * Most tests use the menu fixture and its driver; the last one starts the game by itself from
 * another first scene.
 */
#include "core/status/Possessions.h"
#include "debug/DebugData.h"
#include "debug/DebugScripts.h"
#include "engine/draw/Renderer.h"
#include "online/DateFunc.h"
#include "online/ZukanFunc.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"

namespace {

class Debug : public MenuTest {};

TEST_F(Debug, CreatesEveryListedCreatureItemAndGate) {
  DebugData::createAllChara();
  DebugData::createAllItem();
  DebugData::completeWarpGate();
  // Drops what is held in memory, so the new CharaBox has to read what was really saved.
  SaveManager::forgetStores();
  const CharaBox reloaded;
  for (const Name name : {Name("Chara00469"), Name("Chara10029")})
    EXPECT_EQ(std::ranges::count(reloaded.charas, name, [](const auto& chara) { return chara->className; }), 1) << name;
  EXPECT_EQ(reloaded.charas.at(0)->hosei, 1) << "a starter was owned already";
  EXPECT_EQ(owned("Item00050"), 103);
  const auto gates = CollectFunc::getList("foundWarpGateIds", SG_WARP_GATE_DATA);
  EXPECT_EQ(std::ranges::count(gates, "WarpGate00001"), 1);
  // Practice gates are left out of the completed list.
  EXPECT_EQ(std::ranges::count(gates, "WarpGatePractice1"), 0);
}

TEST_F(Debug, FillsAndClearsTheDex) {
  DebugData::completeZukanData();
  EXPECT_GT(ZukanFunc::getNum(ZukanFunc::KEY_COLLECTED_CHARAS), 400);
  DebugData::clearZukanData();
  EXPECT_EQ(ZukanFunc::getNum(ZukanFunc::KEY_FOUND_CHARAS), 0);
}

TEST_F(Debug, DebugObjectsAreStrippedOutsideDebugMode) {
  const auto marker = GameObject::make("Marker"), outline = GameObject::make("Outline");
  marker->add<DebugModeScript>();
  outline->add<SpriteRenderer>();
  outline->add<DebugMeshRendererScript>();
  driver.frames(2);
  // One script removes its whole object, the other only the renderer beside it.
  EXPECT_FALSE(marker);
  EXPECT_FALSE(outline->get<SpriteRenderer>());
}

TEST_F(Debug, TheErrorSwitchFailsRequests) {
  driver.frames(30);
  // The switch is static and would fail the requests of later tests, so it is turned off at the
  // end.
  DebugManager::IsWWWError = true;
  DateFunc::updateDateForStatic([] { ADD_FAILURE() << "the fetch succeeded"; });
  driver.untilText("時刻が取得できませんでした", 30);
  DebugManager::IsWWWError = false;
}

// Not part of the fixture, since the driver must be created with InitDebug as its first scene.
TEST(DebugStart, ReachesTheMainMenuWithoutTheStartUp) {
  GameDriver driver({.firstScene = "InitDebug"});
  driver.frames(5);
  driver.press("InitDebugButton");
  driver.untilScene("MainMenu", 10);
  driver.frames(60);
  // The box is checked first, as the next line reads through it.
  ASSERT_TRUE(CommonStatus::itemBox);
  EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), 15);
}

}  // namespace
