#include "core/KoukokuAdfurikunScript.h"

#include "core/CommonStatus.h"

static const DefineTemplate host("KoukokuInit/AdfurikunUtility", [](GameObject& root) {
  root.surviveScenes();
  root.add<KoukokuAdfurikunScript>()->adfurikunUtility = root.add<AdfurikunUtility>();
});

void KoukokuAdfurikunScript::_ShowBanner(BannerType bannerType) {
  if (!CommonStatus::useAdfuriBanner || CommonStatus::IsKOR()) return;
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->showBanner(bannerType);
}

void KoukokuAdfurikunScript::_HideBanner(BannerType bannerType) {
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->hideBanner(bannerType);
}

void KoukokuAdfurikunScript::_ShowInter(InterType interType) {
  if (!CommonStatus::useAdfuriInter || CommonStatus::IsKOR()) return;
  if (const auto host = World::any<KoukokuAdfurikunScript>()) host->showInter(interType);
}

void KoukokuAdfurikunScript::showInter(InterType interType) {
  if (interType == KeijibanInter && !std::exchange(KeijibanInterShowable, false)) return;
  adfurikunUtility->showInter(interType);
}
