/*
 * Passes requests for adverts to the one host object that holds the network's component. The
 * static functions check the settings and find the host; its members then do the work. Without a
 * host, a request does nothing.
 */
#include "core/KoukokuAdfurikunScript.h"

#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "engine/Log.h"

static const DefineTemplate host("KoukokuInit/AdfurikunUtility", [](GameObject& root) {
  root.surviveScenes();
  root.add<KoukokuAdfurikunScript>()->adfurikunUtility = root.add<AdfurikunUtility>();
});

void KoukokuAdfurikunScript::_ShowBanner(BannerType bannerType) {
  log::info("バナー呼び出し処理");
  if (!CommonStatus::useAdfuriBanner || CommonStatus::IsKOR()) return;
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->showBanner(bannerType);
}

void KoukokuAdfurikunScript::_HideBanner(BannerType bannerType) {
  // Hiding skips the checks made for showing, so a banner already on screen can go even after a
  // setting has changed.
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->hideBanner(bannerType);
}

void KoukokuAdfurikunScript::_ShowInter(InterType interType) {
  log::info("インタースティシャル呼び出し処理");
  if (!CommonStatus::useAdfuriInter || CommonStatus::IsKOR()) return;
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->showInter(interType);
}

void KoukokuAdfurikunScript::showBanner(BannerType bannerType) {
  log::info("バナー表示");
  adfurikunUtility->showBanner(bannerType);
}

void KoukokuAdfurikunScript::hideBanner(BannerType bannerType) {
  log::info("バナー非表示");
  adfurikunUtility->hideBanner(bannerType);
}

void KoukokuAdfurikunScript::showInter(InterType interType) {
  // A board's advert uses up the flag: the first request shows it, and later ones return here
  // until the flag is set again. Other types don't touch it.
  if (interType == KeijibanInter && !std::exchange(KeijibanInterShowable, false)) return;
  log::info("インタースティシャル表示");
  adfurikunUtility->showInter(interType);
}
