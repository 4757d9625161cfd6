/*
 * Drives the settings pages and their popups and checks what reaches the save files. Most tests
 * press a button, call SaveManager::forgetStores and load the key again, so that a value held only
 * in memory does not pass. The page to open is a static number that must be set before the scene
 * opens. Later tests cover the chooser for the controls, the chart of elements and the age popup.
 */
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/status/Position.h"
#include "core/status/Version.h"
#include "menu/NenreiPopupScript.h"
#include "menu/SettingButtonsScript.h"
#include "menu/SettingInputBoxScript.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"

namespace {

using Setting = MenuTest;

TEST_F(Setting, ANewPlayerHasTheDefaults) {
  SettingButtonsScript::pageNum = 1;
  open("Setting");
  // Joined texts check several labels at once: "505080" is 50, 50 and 80.
  EXPECT_EQ(texts("WeatherModeText") + texts("GrowOffModeText") + texts("GameOverModeText"), "表示ONメッセージあり");
  EXPECT_EQ(texts("BgmText") + texts("SeText") + texts("GakkiText"), "505080");
  driver.press("LeftButton");
  EXPECT_EQ(texts("SleepModeText") + texts("StatusBarModeText") + texts("NaviBarModeText"), "しない非表示非表示");
  EXPECT_FALSE(World::find("DebugButton"));
  EXPECT_EQ(faults(), "");
}

TEST_F(Setting, TheGlowSwitchHidesTheLightsOfAField) {
  SettingButtonsScript::pageNum = 1;
  // The switch starts at ON, so the first press hides the lights and the second, in the next pass,
  // brings them back.
  for (const bool isLit : {false, true}) {
    open("Setting");
    driver.press("GrowOffModeButton");
    for (const char* field : {"Field00004", "Field00014"}) {
      open(field);
      EXPECT_EQ(bool(World::find("光")), isLit) << field;
    }
  }
}

TEST_F(Setting, TheMaintenanceButtonsActOnlyAfterTheirQuestions) {
  SettingButtonsScript::pageNum = 2;
  // Gives the player a stored field other than the one the reset sets, so that No and Yes can be
  // told apart.
  CommonStatus::setTutorialFieldAndMapPotision();
  open("Setting");
  for (const auto& [answer, field] :
       {std::pair("YesNoPopupNoButton", "Field10002"), std::pair("YesNoPopupYesButton", "Field00003")}) {
    driver.press("MapPositionResetButton");
    driver.press(answer);
    SaveManager::forgetStores();
    EXPECT_EQ(CommonStatus::loadLastFieldName(), field);
  }

  driver.press("ChacheDeleteButton");
  driver.press("YesNoPopupYesButton");
  // Deleting the cache asks twice; after the first yes nothing may be stored yet.
  EXPECT_FALSE(SaveManager::secureLoadBool("bundleCacheReset", false, SG_SUB_DATA));
  driver.press("YesNoPopupYesButton");
  SaveManager::forgetStores();
  EXPECT_TRUE(SaveManager::secureLoadBool("bundleCacheReset", false, SG_SUB_DATA));
  EXPECT_EQ(SaveManager::secureLoadInt("bgmBundleVer", -1, SG_SUB_DATA), 0);
}

TEST_F(Setting, TheDebugButtonForgetsTheLoginBonus) {
  SaveManager::secureSave("lastDate_Present", "2026/01/31", SG_TIME_MEMORY);
  // Without this the date would exist only in memory, and forgetStores would clear it even if the
  // button did nothing.
  SaveManager::saveExec(SG_TIME_MEMORY);
  SettingButtonsScript::pageNum = 2;
  CommonStatus::debugMode = true;
  open("Setting");
  // The flag is needed only while the page is built. Clearing it here also keeps it from later
  // tests.
  CommonStatus::debugMode = false;
  driver.press("DebugButton");
  SaveManager::forgetStores();
  EXPECT_EQ(SaveManager::secureLoadString("lastDate_Present", SG_TIME_MEMORY), "");
}

TEST_F(Setting, AnInputBoxStoresOnlyWhatPassesItsCheck) {
  using Box = SettingInputBoxScript;
  open("Sonota");
  const auto board = World::find("Boad");
  const auto field = look::input(board, "Input", {100, 200, 500, 100}, "");
  const auto box = field->object().add<Box>();
  // The fields are set before the first frame, in which the box fills the input with the saved or
  // default value.
  box->inputField = field;
  box->saveKey = "key";
  box->defaultValue = "7";
  driver.frames(1);
  EXPECT_EQ(field->text(), "7");

  const struct {
    int checkType;
    std::string input, rejection;
  } cases[] = {{Box::CHECK_TYPE_INT_ONLY, "0123456789", ""},
               {Box::CHECK_TYPE_INT_ONLY, "12a4", "数値を入力してください"},
               {Box::CHECK_TYPE_INT_ONLY, "0123456789a", "10文字以内にしてください"},
               {Box::CHECK_TYPE_INT_ONLY, "", ""},
               {Box::CHECK_TYPE_NONE, "あいうえおかきくけこ", ""},
               {Box::CHECK_TYPE_NONE, "", "何も入力されていません"}};
  std::string stored;
  for (const auto& [checkType, input, rejection] : cases) {
    box->checkType = checkType;
    driver.type("Input", input);
    EXPECT_EQ(World::find("CheckError") ? driver.text("CheckError") : "", rejection) << input;
    EXPECT_EQ(faults(), "");
    // After a rejection the save must still hold the last accepted input.
    if (rejection.empty()) stored = input;
    SaveManager::forgetStores();
    EXPECT_EQ(SaveManager::secureLoadString("key", "?", SG_COMMON), stored);
    // The message must go first, or the next case would find it and take it for its own.
    driver.untilGone("CheckError", 90);
  }

  const auto label = board->add<SettingLabelScript>();
  label->label = look::text(board, "Label", {0, 0, 500, 60}, "");
  label->saveKey = "key";
  driver.frames(1);
  EXPECT_EQ(texts("Label"), stored);
}

/// Notes what the chooser has left of the old controls when it asks for new ones.
struct Player : Component {
  std::vector<std::string> calls;
  void initJujiKey() {
    calls.push_back(fmt::format("{} {}", SettingButtonsScript::moveSettingType, bool(World::find("KeyButtons"))));
  }
  // Makes the method callable by its name, which is how the chooser reaches the object called
  // Player.
  static void describe(Description& d) { d.operation("initJujiKey", &Player::initJujiKey); }
};

TEST_F(Setting, TheChooserStoresTheSchemeAndRebuildsTheControls) {
  open("Sonota");
  const auto player = GameObject::make("Player")->add<Player>();
  // The button of the scheme a new player has. From then on the button pressed last must be the
  // highlighted one when the popup opens again.
  std::string marked = "StickRightButton";
  int mode = 0;
  for (const char* button :
       {"SlideButton", "JujiRightButton", "JujiLeftButton", "StickRightButton", "StickLeftButton"}) {
    GameObject::make("KeyButtons");
    CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/SousaModePopup");
    driver.frames(10);
    EXPECT_EQ(faults(), "");
    EXPECT_EQ(World::find(marked)->get<Image>()->color, (Color{0, 1, 1, 1}));
    driver.press(button);
    EXPECT_FALSE(World::find("SousaModePopup"));
    // "0 false" means that the new scheme was already set and the old KeyButtons were gone when
    // the controls were rebuilt. The exchange empties the list for the next pass.
    EXPECT_EQ(std::exchange(player->calls, {}), std::vector{fmt::format("{} false", mode)});
    SaveManager::forgetStores();
    EXPECT_EQ(SaveManager::secureLoadInt("moveSettingType", -1, SG_SETTING), mode++);
    marked = button;
  }
}

TEST_F(Setting, TheChartHasAttacksInRowsAndDefendersInColumns) {
  open("Sonota");
  driver.press("AisyouzuButton");
  // The first index is the attack and the second the defender: thunder does nothing to ground,
  // while ground is strong against thunder.
  EXPECT_EQ(driver.text(fmt::format("Cell{}_{}", int(ELE_THUNDER), int(ELE_GROUND))), "×");
  EXPECT_EQ(driver.text(fmt::format("Cell{}_{}", int(ELE_GROUND), int(ELE_THUNDER))), "○");
  EXPECT_GT(World::find("Cell0_1")->position().x, World::find("Cell1_0")->position().x);
}

TEST_F(Setting, TheAgePopupStaysUntilItIsClosed) {
  open("Sonota");
  // The callback must not run when the popup is merely closed.
  const auto popup = NenreiPopupScript::create([] { ADD_FAILURE(); });
  driver.press("NenreiButton", 3);
  EXPECT_EQ(faults(), "");
  driver.press("CloseButton");
  EXPECT_FALSE(popup);
}

}  // namespace
