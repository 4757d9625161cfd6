#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Stand-in for the advert network's component. It only tracks what it would show.
class AdfurikunUtility : public Component {
public:
  std::set<int> shownBanners;
  int shownInters = 0;

  void showBanner(int slot) { shownBanners.insert(slot); }
  void hideBanner(int slot) { shownBanners.erase(slot); }
  void showInter(int) { shownInters++; }
};

/// Shows adverts. Its host object exists only when the service has enabled this network.
class KoukokuAdfurikunScript : public OrvithMonoBehaviour {
public:
  enum BannerType { MainBanner };
  enum InterType { MainInter, KeijibanInter, DougaInter };

  static void _ShowBanner(BannerType bannerType);
  static void _HideBanner(BannerType bannerType);
  static void _ShowInter(InterType interType);

  /// The boards show at most one a minute.
  static inline bool KeijibanInterShowable = true;

  Ref<AdfurikunUtility> adfurikunUtility;
  void showBanner(BannerType bannerType);
  void hideBanner(BannerType bannerType);
  void showInter(InterType interType);
};
