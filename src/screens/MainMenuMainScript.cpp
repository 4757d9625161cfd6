/*
 * Runs the main menu scene and its small buttons. On start the script passes its gates in order:
 * maintenance, then the stored policy consent, and only with consent the store offer and the
 * banner. Without consent it opens the policy question, whose callbacks lead to a second
 * confirmation, a refusal notice or the policy text. The handlers that open popups or save data
 * ask singleTouchCheck() first and do nothing when it refuses.
 */
#include "screens/MainMenuMainScript.h"

#include "core/CommonFunc.h"
#include "core/KoukokuAdfurikunScript.h"
#include "core/status/Story.h"
#include "core/status/Version.h"
#include "menu/OutsidePage.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "online/VersionRule.h"
#include "save/SaveManager.h"

void MainMenuMainScript::created() { CommonStatus::endStory(); }

void MainMenuMainScript::started() {
  if (CommonStatus::isMaintenance) return VersionRule::showMaintenance();
  // The default of false makes a start without a stored entry ask for consent.
  if (SaveManager::secureLoadBool("policyCheck", false, SG_SUB_DATA)) {
    // There is no return after the offer, so the banner is requested as well.
    if (CommonStatus::newReleaseExists)
      YesNoPopupScript::create("新しいバージョンがリリースされました\nストアに移動しますか？( ´∀｀)",
                               [this] { goStore(); });
    return KoukokuAdfurikunScript::_ShowBanner(KoukokuAdfurikunScript::MainBanner);
  }
  // The reference is kept because policyKakuninYes() runs from the second popup and has to destroy
  // this one.
  policyPopup = YesNoPopupScript::create(
      "本アプリを使用するには、プライバシーポリシーをお読みいただき同意していただく必要がございます。",
      [this] { policyYes(); }, [this] { policyNo(); }, [this] { policySyousai(); }, "プライバシーポリシーを読む");
}

void MainMenuMainScript::pushPrivacyPolicyButton() {
  if (CommonFunc::singleTouchCheck()) CommonFunc::createPrefab(World::find("Boad"), "Sonota/PrivacyPolicyPopup");
}

void MainMenuMainScript::pushTokuteiSyouhinButton() {
  if (CommonFunc::singleTouchCheck()) CommonFunc::createPrefab(World::find("Boad"), "Sonota/TokuteiSyouhinPopup");
}

void MainMenuMainScript::goStore() {
  if (CommonFunc::singleTouchCheck()) openOutsidePage(CommonStatus::getAppUrl());
}

void MainMenuMainScript::policyYes() {
  if (CommonFunc::singleTouchCheck())
    YesNoPopupScript::create("プライバシーポリシーに同意します。よろしいですか？", [this] { policyKakuninYes(); });
}

// Two agreeing taps are needed before anything is stored. started() is not run again from here, so
// its store offer and banner wait for the script's next start.
void MainMenuMainScript::policyKakuninYes() {
  if (!CommonFunc::singleTouchCheck()) return;
  SaveManager::secureSave("policyCheck", true, SG_SUB_DATA);
  SaveManager::saveExec(SG_SUB_DATA);
  if (policyPopup) policyPopup->destroy();
}

void MainMenuMainScript::policyNo() {
  if (CommonFunc::singleTouchCheck())
    TojiruPopupScript::create("アプリで遊ぶには、プライバシーポリシーに同意して頂く必要がございます");
}

// The button's handler does the touch check itself, so it is not asked twice for one tap.
void MainMenuMainScript::policySyousai() { pushPrivacyPolicyButton(); }

// The policy callbacks are not registered by name, since the popups get them as lambdas.
void MainMenuMainScript::describe(Description& d) {
  d.operation("pushPrivacyPolicyButton", &MainMenuMainScript::pushPrivacyPolicyButton);
  d.operation("pushTokuteiSyouhinButton", &MainMenuMainScript::pushTokuteiSyouhinButton);
  d.operation("goStore", &MainMenuMainScript::goStore);
}

void MainMenuVersionTextScript::started() { get<Text>()->text = "Ver. " + CommonStatus::getAppVer(); }

void MainMenuBonusButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  TojiruPopupScript::create("【ログインボーナス】\n今日は受け取り済みです。\nまた明日受け取ってね！");
}

void MainMenuDebugButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  log::info("debug push");
  SaveManager::secureSave("lastDate_Present", "", SG_TIME_MEMORY);
  SaveManager::saveExec(SG_TIME_MEMORY);
}
