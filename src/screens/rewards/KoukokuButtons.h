#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "menu/RewardedAdvert.h"

/// A button that grants something for a finished advert. It removes itself unless its network is the one in use.
class KoukokuButtonScript : public OrvithMonoBehaviour {
public:
  static bool isNetworkInUse();

  void push();
  void created() override;

protected:
  /// Tells the player when the day's limit is reached.
  virtual bool checkDailyLimit() { return true; }
  /// Whether the pause between two adverts holds for this one.
  virtual bool keepsPause() const { return true; }
  virtual void housyu() = 0;

private:
  void ShowRewardedAd();
  void HandleShowResult(RewardedAdvert::Result result);
};

/// One moon stone fragment; five become a stone.
class MoonStoneKoukokuScript_UnityAds : public KoukokuButtonScript {
public:
  static constexpr int dailyLimit = 16, fragmentsPerStone = 5;
  static int64_t ownedFragments();

  /// Finishes an exchange that was running when the game ended.
  void started() override;

private:
  bool checkDailyLimit() override;
  void housyu() override;
};

class HPKaihukuKoukokuScript_UnityAds : public KoukokuButtonScript {
  void housyu() override;
};

class PPKaihukuKoukokuScript_UnityAds : public KoukokuButtonScript {
  void housyu() override;
};

/// The full recoveries of the adventure party, with their popup and sound.
namespace kaihuku {
void restoreHp();
void restorePp();
}  // namespace kaihuku
