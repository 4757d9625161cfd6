#pragma once

#include "core/OrvithMonoBehaviour.h"

/// The advert network's own part of the host object. A desktop has none, so this one only knows what it would show.
class AdfurikunUtility : public Component {
public:
  std::set<int> shownBanners;
  int shownInters = 0;

  void showBanner(int slot) { shownBanners.insert(slot); }
  void hideBanner(int slot) { shownBanners.erase(slot); }
  void showInter(int) { shownInters++; }
};

/// The adverts that screens show. There is a host only where the service wants adverts of this network.
class KoukokuAdfurikunScript : public OrvithMonoBehaviour {
public:
  enum BannerType { MainBanner };
  enum InterType { MainInter, KeijibanInter, DougaInter };

  static void _ShowBanner(BannerType bannerType);
  static void _HideBanner(BannerType bannerType);
  static void _ShowInter(InterType interType);

  /// The boards show one in a minute.
  static inline bool KeijibanInterShowable = true;

  Ref<AdfurikunUtility> adfurikunUtility;
  void showBanner(BannerType bannerType) { adfurikunUtility->showBanner(bannerType); }
  void hideBanner(BannerType bannerType) { adfurikunUtility->hideBanner(bannerType); }
  void showInter(InterType interType);

  void started() override { OrvithStart(); }
};
