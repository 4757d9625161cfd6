#include <gtest/gtest.h>

#include "drive/Kit.h"
#include "engine/Folder.h"
#include "service/Database.h"

namespace {

void untilMenu(Kit& kit) {
  kit.untilScene("AudioInit");
  kit.press("YesNoPopupYesButton");
  kit.untilScene("MainMenu");
}

TEST(Refused, WhoMayNotPlayStaysAndReadsWhy) {
  const struct {
    const char *rows, *says, *scene;
  } cases[] = {
      {"UPDATE admin SET value_1 = '5.00' WHERE record_key = 'android_version'", "アプリの最新版があります",
       "RezodeInit"},
      {"UPDATE admin SET value_1 = '405' WHERE record_key = 'android_maintenance_bundle_code'",
       "タビロンはメンテナンス中です", "RezodeInit"},
      {"INSERT INTO ban(device_id, type) SELECT device, 'strong' FROM players", "アプリの使用が制限されています。",
       "Init"},
  };
  for (const auto& [rows, says, scene] : cases) {
    SCOPED_TRACE(says);
    const Folder folder;
    {
      Kit kit({.data = folder.root});
      untilMenu(kit);
    }
    {
      service::Database db(folder.root / "service.db");
      db.transaction([&] { db.script(rows); });
    }
    Kit kit({.data = folder.root});
    kit.untilText(says, 300);
    kit.frames(60);
    EXPECT_EQ(Scenes::active(), scene);
  }
}

TEST(Refused, ADamagedBundleIsFetchedAnew) {
  const Folder folder;
  const auto bundle = folder.root / "bundle" / "bgm_20210116.380";
  {
    Kit kit({.data = folder.root});
    untilMenu(kit);
  }
  const auto size = std::filesystem::file_size(bundle);
  std::filesystem::resize_file(bundle, size / 2);
  Kit kit({.data = folder.root});
  kit.untilScene("MainMenu", 300);
  EXPECT_EQ(std::filesystem::file_size(bundle), size);
}

}  // namespace
