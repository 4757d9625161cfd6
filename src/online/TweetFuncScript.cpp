#include "online/TweetFuncScript.h"

#include "engine/App.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"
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
    picture =
        device::picturesFolder() / fmt::format("image_{}_{}{}.png", now.text("yyyyMMdd"), now.hour(), now.text("mmss"));
    std::error_code none;
    std::filesystem::create_directories(picture.parent_path(), none);
    if (!App::capture(picture)) picture.clear();
  }
  co_await seconds(waitForSeconds);
  device::setClipboard(tweetMsg + "\n" + tweetUrlMsg);
  std::string notice = "シェアする文を　コピーしました( ´∀｀)\n好きなところに　はりつけてね";
  if (!picture.empty())
    notice += fmt::format("\n\n画面の写真はここ\n<size=30>{}\n{}</size>", shownPath(picture.parent_path()),
                          picture.filename().string());
  TojiruPopupScript::create(notice);
}
