/*
 * Runs sharing as a routine: it takes the picture, waits, fills the clipboard and then shows the
 * notice. The picture comes first, so the notice isn't on it. Its path also serves as the result:
 * empty means that there is no picture to mention.
 */
#include "online/TweetFuncScript.h"

#include "engine/App.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"
#include "online/DateFunc.h"

namespace {

/// Named by the service's time, which goes on only with its replies: several may share one.
std::filesystem::path freePicture() {
  const DateTime now = DateFunc::getNow();
  const std::string name = fmt::format("image_{}_{}{}", now.text("yyyyMMdd"), now.hour(), now.text("mmss"));
  std::filesystem::path picture = device::picturesFolder() / (name + ".png");
  // Builds each try from `name`, so suffixes don't pile up: after "x.png" come "x_2.png" and
  // "x_3.png".
  for (int i = 2; std::filesystem::exists(picture); i++) picture.replace_filename(fmt::format("{}_{}.png", name, i));
  return picture;
}

}  // namespace

void TweetFuncScript::Share(const std::string& tweetMsg, const std::string& tweetUrlMsg, float waitForSeconds,
                            bool noScreenShot) {
  run(this, ShareScreenShot(tweetMsg, tweetUrlMsg, waitForSeconds == 0 ? 1 : waitForSeconds, noScreenShot));
}

// Takes its texts by value, because it goes on after `Share` has returned and references could
// dangle.
Routine TweetFuncScript::ShareScreenShot(std::string tweetMsg, std::string tweetUrlMsg, float waitForSeconds,
                                         bool noScreenShot) {
  std::filesystem::path picture;
  if (!noScreenShot) {
    picture = freePicture();
    // A folder that can't be made raises nothing here. If the capture fails, the text is shared
    // without a picture.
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
