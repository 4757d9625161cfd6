/*
 * Runs the buttons that give a reward for a watched advert. A tap passes the touch, limit and
 * pause checks, the advert is shown, and only a result that is neither failed nor skipped reaches
 * housyu, where each subclass gives its own reward. Fragments turn into a moon stone through a
 * wallet request: a receipt is saved first, sent with the request, and cleared together with the
 * fragments, so that started can take up an unfinished exchange. The recoveries at the end don't
 * depend on an advert and are also called directly by the room.
 */
#include "screens/rewards/KoukokuButtons.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/status/Counters.h"
#include "core/status/Koukoku.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/device/Secure.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "screens/party/PartySlots.h"

namespace {

constexpr const char* placement = "rewardedVideo";
constexpr const char* fragmentClass = "Item00003";

/// Set from the fifth fragment until the stone is credited and the fragments are taken.
const SavedValue<std::string> exchangeReceipt{"KoukokuStoneReceipt", "", SG_ITEM};

void fail(const std::string& message) {
  TojiruPopupScript::create(message);
  CommonStatus::koukokuError(CommonStatus::KOUKOKU_MODE_UNITY_ADS);
}

/// Who comes from a side story's field is healed there. In the menus the list in memory may still be the lent one.
CharaList adventureParty() {
  if (CommonStatus::getStoryMode() != CommonStatus::StoryMode::Bouken) return *CommonStatus::charaBox->boukenMember;
  CharaList party;
  for (int slot = 0; slot < PartySlots::count; slot++)
    if (const auto member = PartySlots::adventure().load(slot)) party.push_back(member);
  return party;
}

// Runs as the follow-up of the request in creditStone. With 7 fragments, 5 are taken and 2 stay.
// With fewer than 5 nothing is taken, but the receipt is still cleared, which ends the exchange.
void takeFragments() {
  constexpr int price = MoonStoneKoukokuScript_UnityAds::fragmentsPerStone;
  std::vector<ItemBox::Change> taken;
  if (MoonStoneKoukokuScript_UnityAds::ownedFragments() >= price) taken.push_back({fragmentClass, -price});
  CommonStatus::itemBox->exchange(taken, {exchangeReceipt.key, ""});
  // The copy that the wallet has just uploaded still has them.
  CommonStatus::PreparationAfterAutoSave();
}

// Needs a saved receipt. It is loaded here and not made anew, so a resumed exchange sends the same
// one as the attempt that was cut off.
void creditStone() {
  CommonStatus::itemBox->loadIshiNumForShopTypeKakin(1, takeFragments, {"KoukokuReceipt", exchangeReceipt.load()});
}

}  // namespace

bool KoukokuButtonScript::isNetworkInUse() {
  return CommonStatus::useUnityAdsRewards && CommonStatus::getKoukokuMode() == CommonStatus::KOUKOKU_MODE_UNITY_ADS;
}

void KoukokuButtonScript::created() {
  if (!isNetworkInUse()) object().destroy();
}

void KoukokuButtonScript::push() {
  if (!CommonFunc::singleTouchCheck() || !checkDailyLimit()) return;
  if (!keepsPause() || CommonStatus::koukokuTimeCheck()) ShowRewardedAd();
}

void KoukokuButtonScript::ShowRewardedAd() {
  if (!RewardedAdvert::isReady(placement)) return fail("動画の広告がまだ読み込まれてないか、在庫切れです");
  // The button may be gone by the time the advert ends, so the result is dropped if the reference
  // no longer holds.
  RewardedAdvert::show(placement, [self = Ref(this)](RewardedAdvert::Result result) {
    if (self) self->HandleShowResult(result);
  });
}

void KoukokuButtonScript::HandleShowResult(RewardedAdvert::Result result) {
  if (result == RewardedAdvert::Result::Failed)
    return fail("広告のロードに失敗しました\nこの画面を開きなおしてください\n電波の良いところで遊んでね");
  // A skipped advert gives nothing and doesn't start the pause either, since the time is saved
  // only after housyu.
  if (result == RewardedAdvert::Result::Skipped) return;
  housyu();
  if (keepsPause()) CommonStatus::saveKoukokuLastTime();
}

// Moon stones

int64_t MoonStoneKoukokuScript_UnityAds::ownedFragments() {
  const auto fragments = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName(fragmentClass) : nullptr;
  return fragments ? fragments->num : 0;
}

void MoonStoneKoukokuScript_UnityAds::started() {
  if (CommonStatus::itemBox && !exchangeReceipt.load().empty()) creditStone();
}

bool MoonStoneKoukokuScript_UnityAds::checkDailyLimit() {
  // With 15 counted adverts another one may start; with 16 the popup appears and the tap ends
  // here.
  if (CommonStatus::getRewardCnt() < dailyLimit) return true;
  TojiruPopupScript::create("本日の視聴回数は16回を超えました！\nまた明日見てね！");
  return false;
}

void MoonStoneKoukokuScript_UnityAds::housyu() {
  // Counted once it is given, so that a kill in between costs the player nothing.
  CommonStatus::itemBox->addItem(*ItemBase::create(fragmentClass, 1));
  CommonStatus::saveRewardCnt(CommonStatus::getRewardCnt() + 1);
  AudioScript::startSE_OkaneCharin();
  // The new fragment is already in the count: 3 owned before show as 4 here, while 4 owned before
  // make 5 and start the exchange.
  if (ownedFragments() < fragmentsPerStone) {
    TojiruPopupScript::create("ムーンストーンの欠片をＧＥＴした！\n現在の個数：" + std::to_string(ownedFragments()));
    return;
  }
  TojiruPopupScript::create("ムーンストーンの欠片が5個集まった！\nムーンストーン1個をGET！");
  // Must be saved before the request goes out, because started recognises an unfinished exchange
  // by this value alone.
  exchangeReceipt.save(secure::text(16));
  creditStone();
}

// Recovery

void HPKaihukuKoukokuScript_UnityAds::housyu() {
  kaihuku::restoreHp();
  CommonStatus::saveHPKaihukuRewardCnt(CommonStatus::getHPKaihukuRewardCnt() + 1);
}

void PPKaihukuKoukokuScript_UnityAds::housyu() {
  kaihuku::restorePp();
  CommonStatus::savePPKaihukuRewardCnt(CommonStatus::getPPKaihukuRewardCnt() + 1);
}

void kaihuku::restoreHp() {
  if (!CommonStatus::charaBox) return;
  CharaBox::hpZenkaihukuAndSave(adventureParty());
  TojiruPopupScript::create("冒険メンバーのHPが全回復した！");
  AudioScript::startSE_Zenkaihuku();
}

void kaihuku::restorePp() {
  // The item box is needed as well, because the PP of the equipment is restored through it.
  if (!CommonStatus::charaBox || !CommonStatus::itemBox) return;
  CharaBox::ppZenkaihukuAndSave(adventureParty());
  CommonStatus::itemBox->zenkaihukuPP();
  TojiruPopupScript::create("冒険メンバーと装備のPPが全回復した！");
  AudioScript::startSE_Zenkaihuku();
}
