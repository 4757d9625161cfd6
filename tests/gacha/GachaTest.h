#pragma once

#include "core/status/Possessions.h"
#include "engine/device/DataFolder.h"
#include "engine/ui/Button.h"
#include "gacha/GachaSelectButtontScript.h"
#include "screens/MenuTest.h"
#include "service/Database.h"

/// One for each creature and each bonus point, and the same for items: a result of any draw adds one.
inline int64_t winnings() {
  int64_t count = 0;
  for (const auto& chara : CommonStatus::charaBox->charas) count += chara->hosei + 1;
  for (const auto& item : CommonStatus::itemBox->items) count += item->num + item->hosei;
  return count;
}

inline int stones() { return CommonStatus::itemBox->getIshiNum(); }

inline void addStones(GameDriver& driver, int count) {
  CommonStatus::itemBox->loadIshiNumForShopTypeKakin(count);
  driver.untilText("個増えました");
  driver.untilGone("Syorityu");
  driver.press("TojiruPopupButton");
}

/// A new player with 100 stones.
class GachaTest : public MenuTest {
protected:
  static constexpr int itemPage = 3;

  GachaTest() {
    driver.frames(20);
    addStones(driver, 100 - stones());
  }
  ~GachaTest() override {
    GachaSelectButtontScript::index = 0;
    GachaSelectButtontScript::HideGachaNames.clear();
  }

  void openPage(int page) {
    GachaSelectButtontScript::index = page;
    open("Gacha");
  }
  void draw(const std::string& button) {
    driver.press(button);
    driver.press("YesNoPopupYesButton");
  }
  /// Reads the count from the server.
  int serverStones() {
    CommonStatus::itemBox->loadIshiNum();
    driver.frames(4);
    return stones();
  }
  static service::json serviceRows(const std::string& query) {
    service::Database db(DataFolder::path() / "service.db");
    return db.rows(query);
  }
};
