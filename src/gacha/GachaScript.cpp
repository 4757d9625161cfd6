/*
 * Carries a draw from the tap to the result scene. The steps follow each other through callbacks:
 * confirmation, save check, user log, then payment. The wallet reports success by `paid`, which
 * only sets static fields; `frame` notices them and delivers the draw.
 */
#include "gacha/GachaScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "engine/device/Device.h"
#include "engine/device/Secure.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ItemBox.h"
#include "online/ServerCopy.h"
#include "online/ServiceCall.h"
#include "save/SaveManager.h"

void GachaScript::started() {
  CommonStatus::onlineFlg = false;
  // The result scenes change both.
  CommonFunc::setFPS(CommonStatus::getFPS());
  if (AudioScript::currentBGM() == "ThinkingBGM") AudioScript::startBGM_BossaTavi();
}

void GachaScript::paid() {
  dbSuccess = true;
  // Keeps the pass as it is at payment, for `frame` to compare with the current one.
  gachaPass = ItemBox::gachaPass();
}

void GachaScript::clearPayment() {
  dbSuccess = false;
  gachaPass.clear();
}

void GachaScript::pushGacha(gacha::Kind kind, int gachaNum) {
  if (!CommonFunc::singleTouchCheck() || !screens::checkCharaBox()) return;
  draw_ = {.kind = kind, .gachaNum = gachaNum};
  YesNoPopupScript::create(fmt::format("ムーンストーンを {}個 消費して\nガチャをしますか？", draw_.cost()),
                           [this] { gachaExec(); });
}

void GachaScript::gachaExec() {
  if (!SaveManager::checkSaveData()) {
    TojiruPopupScript::create("セーブデータが読み込めませんでした(´・ω・｀)\n安全のためアプリの再起動をお願いします",
                              "アプリ終了", device::quit);
    return;
  }
  // Reset for each draw, or the second one would never get past the log.
  userLogSuccessed = false;
  sendUserLog();
}

void GachaScript::sendUserLog() {
  const ServiceCall call{.path = "Common/Log/Insert_UserLog.php",
                         .accessCode = "userLog",
                         .form = ServerCopy::userLogFields("GachaExecBefore"),
                         .message = "通信エラーです(´・ω・｀)"};
  call.write([this] {
    // The exchange lets only the first answer through, so a log call that reports twice doesn't
    // pay twice.
    if (!std::exchange(userLogSuccessed, true)) ishiCheckAndUpdate();
  });
}

void GachaScript::ishiCheckAndUpdate() {
  // Drops any earlier payment, so that `frame` can't take it for this one.
  clearPayment();
  draw_.receipt = secure::text(16);
  // The draw and its new receipt must be in the save before the wallet is asked, or a game killed
  // during payment couldn't finish the draw.
  draw_.save();
  CommonStatus::itemBox->loadIshiNumForGacha(draw_.cost(), draw_.receipt, paid);
}

void GachaScript::frame() {
  if (!dbSuccess || gachaPass != ItemBox::gachaPass()) return;
  AudioScript::startSE_Submit1();
  // Cleared before delivery, so the next frame doesn't deliver the same payment again.
  clearPayment();
  gachaAddExec();
}

void GachaScript::gachaAddExec() {
  // After a failure the player stays in this scene.
  if (draw_.deliver()) SceneChanger::goScene(draw_.resultScene());
}
