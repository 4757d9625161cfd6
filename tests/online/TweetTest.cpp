/*
 * Checks that a share saves its screenshot at once and fills the clipboard about a second later.
 */
#include "engine/device/Device.h"
#include "online/DateFunc.h"
#include "online/TweetFuncScript.h"
#include "screens/MenuTest.h"

using Tweet = MenuTest;

TEST_F(Tweet, SharesAfterASecondWithAScreenshotNamedByTheServerTime) {
  DateFunc::Now = DateTime(2026, 12, 20, 9, 5, 7);
  GameObject::make("TweetButton")->add<TweetFuncScript>()->Share("text", "link", 0, false);
  // The hour has no leading zero: 9:05:07 becomes 90507.
  EXPECT_TRUE(std::filesystem::exists(device::picturesFolder() / "image_20261220_90507.png"));
  device::setClipboard("before");
  // After 25 frames the text isn't there yet, after 35 it is, so the wait ends in between.
  driver.frames(25);
  EXPECT_EQ(device::clipboard(), "before");
  driver.frames(10);
  EXPECT_EQ(device::clipboard(), "text\nlink");
  EXPECT_NE(texts("TojiruPopupText").find("image_20261220_90507.png"), std::string::npos);

  // The next one of that time keeps the first.
  DateFunc::Now = DateTime(2026, 12, 20, 9, 5, 7);
  World::find("TweetButton")->get<TweetFuncScript>()->Share("text", "link", 0, false);
  EXPECT_TRUE(std::filesystem::exists(device::picturesFolder() / "image_20261220_90507_2.png"));
}
