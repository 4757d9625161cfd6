/*
 * Turns a failed request into a text and a popup for the player. The service's reply and status
 * choose the text, falling back to the caller's message; offerRetry then decides which buttons go
 * with it: quit, send again, a way back, or the last two together through ask. That choice depends
 * on whether the service refused, whether the game is still starting and whether the caller gave a
 * way back.
 */
#include "online/FailedRequest.h"

#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "engine/device/Identity.h"
#include "menu/YesNoPopupScript.h"
#include "online/Refusal.h"

namespace {

/// The last lines of some messages name a code, by which the makers find the request.
std::string codeLine(const std::string& message) {
  // The code line runs to the next line break or, without one, to the end of the message, since
  // substr cuts an oversized length. A message ending in "エラーコード：LIN-1" gives that line with a
  // break before it.
  const auto start = message.find("エラーコード：");
  return start == std::string::npos ? "" : "\n" + message.substr(start, message.find('\n', start) - start);
}

/// The player is known, but not on this device: no request of his will succeed.
bool concernsPlayer(const Http::Error& error) {
  return error.reply == refusal::moved || error.reply == refusal::otherDevice;
}

/// Something else is at that address, or it leads to the service by a detour that no signature survives.
bool isWrongAddress(const Http::Error& error) {
  constexpr int badRequest = 400, notFound = 404, notAllowed = 405;
  const bool isPage = error.reply.starts_with('<');
  return error.status == notFound || error.status == notAllowed || (error.status == badRequest && isPage) ||
         error.reply == refusal::notSigned;
}

}  // namespace

std::string failedRequest::textOf(const Http::Error& error, const std::string& message) {
  if (error.reply == refusal::moved)
    return "このデータは別の端末へ引っ越しました( ´∀｀)ノシ\nつづきは新しい端末で遊んでね";
  if (error.reply == refusal::otherDevice)
    return "このデータの鍵が見つかりません(´・ω・｀)\n前の端末から、このファイルもコピーしてね\n<size=30>" +
           shownPath(Identity::place()) + "</size>";
  // Tested before the general refusal, so that the player is pointed to the settings file even if
  // the status counts as a refusal too.
  if (isWrongAddress(error))
    return "サーバーが見つかりません(´・ω・｀)\nこのファイルの address を見なおしてね\n<size=30>" +
           shownPath(DataFolder::path() / "settings.json") + "</size>";
  if (!error.isRefusal()) return message;
  return "サーバーに断られてしまいました(´・ω・｀)\nくり返すときは、サーバーの管理人に伝えてね" + codeLine(message);
}

void failedRequest::offerRetry(const Http::Error& error, const std::string& message, Action retry,
                               const std::string& label, Action back) {
  const std::string text = textOf(error, message);
  const bool isStarting = !World::withTag("Starting").empty();
  const auto lead = [&](const std::string& way, Action out) {
    if (error.isRefusal())
      coreHooks.popup(text, way, std::move(out));
    else
      ask(text, label.empty() ? "再通信" : label, retry, way, std::move(out));
  };
  // The order of the cases matters. Quitting comes first, then a plain failure with a single retry
  // button; what is left is a refusal or the reply refusal::declined, and those need a way out.
  if (concernsPlayer(error) || (isWrongAddress(error) && isStarting))
    coreHooks.popup(text, "アプリ終了", device::quit);
  else if (!error.isRefusal() && (error.reply != refusal::declined || (isStarting && !back)))
    coreHooks.popup(text, label, std::move(retry));
  else if (back)
    lead("戻る", std::move(back));
  else if (isStarting)
    lead("アプリ終了", device::quit);
  else if (Scenes::active() == "MainMenu")
    lead("とじる", {});
  else
    lead("メニューへ", [] { SceneChanger::goScene("MainMenu"); });
}

void failedRequest::ask(const std::string& text, const std::string& label, Action retry, const std::string& way,
                        Action out) {
  // The buttons' actions must destroy a popup that is created from these very actions, so they
  // share a holder that is filled when create returns.
  const auto popup = std::make_shared<Ref<GameObject>>();
  const auto closeAnd = [popup](Action action) {
    return [popup, action = std::move(action)] {
      (*popup)->destroy();
      // Empty for a button that just closes the popup, such as "とじる".
      if (action) action();
    };
  };
  *popup = YesNoPopupScript::create(text, label, way, closeAnd(std::move(retry)), closeAnd(std::move(out)));
}
