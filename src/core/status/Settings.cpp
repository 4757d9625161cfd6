/*
 * Stores the player's choices, one save key each, and keeps some of them in memory too. Options
 * such as weather are only stored by their setter, and their copy follows when the matching apply
 * call reads them back. Mutes, editor values and the online flag go through change, which updates
 * memory and store together, but they need initSubData or their own load call first to pick up
 * what was saved.
 */
#include "core/status/Settings.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/status/Story.h"
#include "engine/device/Device.h"

namespace {

constexpr SavedValue<bool> statusBar{"StatusBarMode_v2", false, SG_SETTING};
constexpr SavedValue<bool> naviBar{"NaviBarMode_v2", false, SG_SETTING};
constexpr SavedValue<bool> sleepMode{"SleepMode", false, SG_SETTING};
// Shown by default, though the copy weatherMode starts false and stays so until applyWeatherMode
// runs.
constexpr SavedValue<bool> weatherShown{"WeatherMode", true, SG_SETTING};
constexpr SavedValue<bool> growOff{"GrowOffMode", false, SG_SETTING};
constexpr SavedValue<int> touchAnime{"TouchAnimeMode", CommonStatus::TOUCH_ANIME_MODE_NOMAL, SG_SETTING};
constexpr SavedValue<int> gameOver{"GameOverMode", int(CommonStatus::GameOverMode::Normal), SG_SETTING};
constexpr SavedValue<int> fps{"FPS", CommonStatus::DEFAULT_FPS, SG_SETTING};

constexpr SavedValue<float> bgmVolume{"BGM_Volume", 0.5f, SG_SETTING};
constexpr SavedValue<float> seVolume{"SE_Volume", 0.5f, SG_SETTING};
constexpr SavedValue<float> gakkiVolume{"Gakki_Volume", 0.8f, SG_SETTING};
// The mutes share SG_SUB_DATA with the daily counters; dayReset leaves them alone because it names
// its keys one by one.
constexpr SavedValue<bool> savedBgmMute{"BGM_Mute", false, SG_SUB_DATA};
constexpr SavedValue<bool> savedSeMute{"SE_Mute", false, SG_SUB_DATA};
constexpr SavedValue<bool> savedGakkiMute{"Gakki_Mute", false, SG_SUB_DATA};

// These defaults equal the starting values in the header, so an unsaved setting reads the same
// before and after its load call.
constexpr SavedValue<int> moveValue{"EditorMoveValue", 10, SG_SETTING};
constexpr SavedValue<int> previewValue{"EditorPreviewValue", -16, SG_SETTING};
constexpr SavedValue<int> previewTempo{"EditorPreviewTempo", 120, SG_SETTING};
constexpr SavedValue<int> vanillaNoteInst{"EditorVanillaNoteInst", 0, SG_SETTING};

constexpr SavedValue<bool> fieldOnline{"fieldOnlineFlg", true, SG_SUB_DATA};

/// Rounds half to even.
int inHundredths(float volume) { return int(std::nearbyint(volume * 100)); }

// The mirror, the stored value and the new one must agree on T, or the call won't compile.
template <class T>
void change(T& mirror, const SavedValue<T>& kept, T value) {
  mirror = value;
  kept.save(value);
}

}  // namespace

bool CommonStatus::getStatusBarMode() { return statusBar.load(); }
void CommonStatus::setStatusBarMode(bool b) { statusBar.save(b); }
bool CommonStatus::getNaviBarMode() { return naviBar.load(); }
void CommonStatus::setNaviBarMode(bool b) { naviBar.save(b); }
bool CommonStatus::getSleepMode() { return sleepMode.load(); }
void CommonStatus::setSleepMode(bool b) { sleepMode.save(b); }
// setSleepMode only stores the choice; this call hands it to the device.
void CommonStatus::applySleepMode() { device::mayScreenSleep(getSleepMode()); }
bool CommonStatus::getWeatherMode() { return weatherShown.load(); }
void CommonStatus::setWeatherMode(bool b) { weatherShown.save(b); }
bool CommonStatus::getGrowOffMode() { return growOff.load(); }
void CommonStatus::setGrowOffMode(bool b) { growOff.save(b); }
int CommonStatus::getTouchAnimeMode() { return touchAnime.load(); }
void CommonStatus::setTouchAnimeMode(int mode) { touchAnime.save(mode); }
// Saved as an int, so reordering the enum would change what existing saves mean.
CommonStatus::GameOverMode CommonStatus::getGameOverMode() { return GameOverMode(gameOver.load()); }
void CommonStatus::setGameOverMode(GameOverMode mode) { gameOver.save(int(mode)); }

void CommonStatus::saveFPS(int value) {
  fps.save(value);
  // Passed on at once, so no apply call is needed; getFPS doesn't return it.
  CommonFunc::setFPS(value);
}

float CommonStatus::getBgmVolumeAsFloat() { return bgmVolume.load(); }
int CommonStatus::getBgmVolumeAsInt() { return inHundredths(bgmVolume.load()); }
// 55 is stored as 0.55 and comes back as 55, because the integer getter rounds instead of cutting
// off. Nothing here clamps n, so it has to be within 0 to 100 already.
void CommonStatus::setBgmVolume(int n) { bgmVolume.save(float(n) / 100); }
float CommonStatus::getSeVolumeAsFloat() { return seVolume.load(); }
int CommonStatus::getSeVolumeAsInt() { return inHundredths(seVolume.load()); }
void CommonStatus::setSeVolume(int n) { seVolume.save(float(n) / 100); }
float CommonStatus::getGakkiVolumeAsFloat() { return gakkiVolume.load(); }
int CommonStatus::getGakkiVolumeAsInt() { return inHundredths(gakkiVolume.load()); }
void CommonStatus::setGakkiVolume(int n) { gakkiVolume.save(float(n) / 100); }

bool CommonStatus::getBgmMute() { return savedBgmMute.load(); }
void CommonStatus::setBgmMute(bool b) { change(bgmMute, savedBgmMute, b); }
bool CommonStatus::getSEMute() { return savedSeMute.load(); }
void CommonStatus::setSeMute(bool b) { change(seMute, savedSeMute, b); }
bool CommonStatus::getGakkiMute() { return savedGakkiMute.load(); }
void CommonStatus::setGakkiMute(bool b) { change(gakkiMute, savedGakkiMute, b); }

// Until this runs or a setter is called, the three mutes in memory are false, whatever was saved.
void CommonStatus::initSubData() {
  bgmMute = getBgmMute();
  seMute = getSEMute();
  gakkiMute = getGakkiMute();
}

void CommonStatus::LoadEditorMoveValue() { EditorMoveValue = moveValue.load(); }
void CommonStatus::SaveEditorMoveValue(int n) { change(EditorMoveValue, moveValue, n); }
void CommonStatus::LoadEditorPreviewValue() { EditorPreviewValue = previewValue.load(); }
void CommonStatus::SaveEditorPreviewValue(int n) { change(EditorPreviewValue, previewValue, n); }
void CommonStatus::LoadEditorPreviewTempo() { EditorPreviewTempo = previewTempo.load(); }
void CommonStatus::SaveEditorPreviewTempo(int n) { change(EditorPreviewTempo, previewTempo, n); }
void CommonStatus::LoadEditorVanillaNoteInst() { EditorVanillaNoteInst = vanillaNoteInst.load(); }
void CommonStatus::SaveEditorVanillaNoteInst(int n) { change(EditorVanillaNoteInst, vanillaNoteInst, n); }

// The store defaults to true but fieldOnlineFlg starts false, so a new player counts as offline
// until this runs.
bool CommonStatus::loadGetFieldOnlineFlg() { return fieldOnlineFlg = fieldOnline.load(); }
void CommonStatus::setAndSaveFieldOnlineFlg(bool b) { change(fieldOnlineFlg, fieldOnline, b); }

// The custom field editor counts as offline even with the flag on. The flag is the copy in memory,
// not the store.
bool CommonStatus::isFieldOnlineUI() { return getStoryMode() != StoryMode::FieldCustomEditor && fieldOnlineFlg; }
