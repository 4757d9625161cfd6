#include "online/TweetFuncScript.h"

#include "engine/App.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "online/DateFunc.h"

void TweetFuncScript::Share(const std::string& tweetMsg, const std::string& tweetUrlMsg, float waitForSeconds,
                            bool noScreenShot) {
  run(this, ShareScreenShot(tweetMsg, tweetUrlMsg, waitForSeconds == 0 ? 1 : waitForSeconds, noScreenShot));
}

Routine TweetFuncScript::ShareScreenShot(std::string tweetMsg, std::string tweetUrlMsg, float waitForSeconds,
                                         bool noScreenShot) {
  std::filesystem::path picture;
  if (!noScreenShot) {
    const DateTime now = DateFunc::getNow();
    picture = DataFolder::path() / fmt::format("image_{}_{}{}.png", now.text("yyyyMMdd"), now.hour(), now.text("mmss"));
    if (!App::capture(picture)) picture.clear();
  }
  co_await seconds(waitForSeconds);
  device::share(tweetMsg + "\n" + tweetUrlMsg, picture);
}
