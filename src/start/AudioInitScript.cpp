/*
 * Gets the music bundle ready and then opens the main menu. If the saved bundle version is the
 * current one it loads at once, otherwise it asks the player first. load hands the bundle to map,
 * which provides the tracks and saves the version. A refusal or a failed download leads to the
 * menu as well, so missing music never holds up the start.
 */
#include "start/AudioInitScript.h"

#include "core/SceneChanger.h"
#include "core/status/Version.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "save/SaveManager.h"

static const DefineScene scene("AudioInit", [] {
  const auto screen = StartScreen::build("音楽をならべています…", 0.85f);
  const auto script = screen->object().add<AudioInitScript>();
  script->loadParText = screen->percent();
  script->screen = screen;
});

static void goToMenu() { SceneChanger::goScene("MainMenu"); }

void AudioInitScript::started() {
  // map saves this version only after a bundle has arrived, so a match means that the player has
  // agreed to this one before.
  if (SaveManager::secureLoadInt("bgmBundleVer", 0, SG_SUB_DATA) == CommonStatus::bundleVer_bgm) {
    loadParText->object().setActive(false);
    return load();
  }
  // The bar begins anew, as the percentage of the download does.
  StartScreen::reset();
  screen->goUntil(0);
  confirm([this] { load(); });
}

void AudioInitScript::confirm(std::function<void()> bundleAct) {
  // The buttons' actions are made before the popup exists, so they share this holder, which is
  // filled with the result of create. The second question reuses it. "まって" there calls confirm
  // again, so the player can go round as often as they like.
  const auto question = std::make_shared<Ref<GameObject>>();
  const auto askAgain = [this, bundleAct, question] {
    (*question)->destroy();
    *question = YesNoPopupScript::create(
        "BGMが流れませんがよろしいですか？", "はい", "まって",
        [question] {
          (*question)->destroy();
          AudioScript::hasMusic = false;
          goToMenu();
        },
        [this, question, bundleAct] {
          (*question)->destroy();
          confirm(bundleAct);
        });
  };
  *question = YesNoPopupScript::create(
      "BGMデータ（約1MB～42MB）を\n追加ダウンロードします( ´∀｀)\n※すでにダウンロード済みの分はされません", "開始",
      "<size=35>また今度</size>",
      [question, bundleAct] {
        (*question)->destroy();
        bundleAct();
      },
      askAgain);
}

void AudioInitScript::load() {
  AudioScript::hasMusic = true;
  // The flag is taken back in map, not here, so a failed download leaves it set and the next try
  // clears the folder again.
  const bool isReset = SaveManager::secureLoadBool("bundleCacheReset", false, SG_SUB_DATA);
  BundleDownloader::DownloadAndCache(
      *this, CommonStatus::bundleVer_bgm, "bgm_20210116", [this](const auto& bundle) { map(bundle); },
      [](const std::string& error) {
        // The music that came with the game plays instead.
        log::error("no music bundle: {}", error);
        TojiruPopupScript::create(
            "音楽のダウンロードに失敗しました…\n製作者にこっそり教えてあげてください(´・ω・｀)\n" + error, "OK",
            goToMenu);
      },
      [this](float part) { showPercent(part); },
      isReset ? BundleDownloader::ClearCache::Yes : BundleDownloader::ClearCache::No);
}

void AudioInitScript::map(const BundleDownloader::Bundle& bundle) {
  showPercent(1);
// Builds the pairs of track and asset name from the shared list at compile time; a bundled name
// "abc" becomes "abc.asset".
#define MUSIC_TRACK(call, track, loudness, bundled) {track, bundled ".asset"},
  static constexpr const char* rows[][2] = {MUSIC_TRACKS(MUSIC_TRACK)};
#undef MUSIC_TRACK
  // A track that the bundle lacks is skipped and keeps its present source.
  for (const auto& [track, asset] : rows)
    if (const auto found = bundle.find(asset); found != bundle.end()) sound::Music::provide(track, found->second);
  SaveManager::secureSave("bgmBundleVer", CommonStatus::bundleVer_bgm, SG_SUB_DATA);
  SaveManager::secureSave("bundleCacheReset", false, SG_SUB_DATA);
  SaveManager::saveExec(SG_SUB_DATA);
  goToMenu();
}

void AudioInitScript::showPercent(float part) {
  // The fraction is cut off, not rounded: 0.427 shows as 42, and 100 appears only at the full 1.
  loadParText->text = std::to_string(int(part * 100));
  screen->goUntil(part);
}
