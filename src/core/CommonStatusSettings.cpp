/*
 * Defines the player's settings as saved values with a key, a default and a save group, and gives
 * the game accessors to them. Plain settings are read from the store at every call. Others also
 * have a mirror in `CommonStatus`, which a load or init function fills and a setter keeps in step
 * with the store. Some settings need a further call to take effect on the device or the engine.
 */
#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/SavedValue.h"
#include "engine/device/Device.h"

namespace {

// The second value is what a player gets who has never saved the setting. The key is the only link
// to a stored choice, so under a new key every player starts from the default again.
constexpr SavedValue<bool> statusBar{"StatusBarMode_v2", false, SG_SETTING};
constexpr SavedValue<bool> naviBar{"NaviBarMode_v2", false, SG_SETTING};
constexpr SavedValue<bool> sleepMode{"SleepMode", false, SG_SETTING};
constexpr SavedValue<bool> weatherShown{"WeatherMode", true, SG_SETTING};
constexpr SavedValue<bool> growOff{"GrowOffMode", false, SG_SETTING};
constexpr SavedValue<int> touchAnime{"TouchAnimeMode", CommonStatus::TOUCH_ANIME_MODE_NOMAL, SG_SETTING};
// Enums are stored as `int`, because `SavedValue` has no branch for them and would treat them as
// `float`.
constexpr SavedValue<int> gameOver{"GameOverMode", int(CommonStatus::GameOverMode::Normal), SG_SETTING};
constexpr SavedValue<int> fps{"FPS", CommonStatus::DEFAULT_FPS, SG_SETTING};

// Volumes are stored as fractions, whereas the integer accessors count in hundredths: 0.5 here is
// 50 there.
constexpr SavedValue<float> bgmVolume{"BGM_Volume", 0.5f, SG_SETTING};
constexpr SavedValue<float> seVolume{"SE_Volume", 0.5f, SG_SETTING};
constexpr SavedValue<float> gakkiVolume{"Gakki_Volume", 0.8f, SG_SETTING};
// The mute flags lie in another group than the volumes, so muting leaves the chosen volume as it
// was.
constexpr SavedValue<bool> savedBgmMute{"BGM_Mute", false, SG_SUB_DATA};
constexpr SavedValue<bool> savedSeMute{"SE_Mute", false, SG_SUB_DATA};
constexpr SavedValue<bool> savedGakkiMute{"Gakki_Mute", false, SG_SUB_DATA};

constexpr SavedValue<int> moveValue{"EditorMoveValue", 10, SG_SETTING};
constexpr SavedValue<int> previewValue{"EditorPreviewValue", -16, SG_SETTING};
constexpr SavedValue<int> previewTempo{"EditorPreviewTempo", 120, SG_SETTING};
constexpr SavedValue<int> vanillaNoteInst{"EditorVanillaNoteInst", 0, SG_SETTING};

constexpr SavedValue<std::string> profile{"Profile", "", SG_SETTING};
// The four parts of the icon are stored one by one, each with a setter of its own. Nothing here
// keeps them in step, so whoever changes the icon sets them all.
constexpr SavedValue<std::string> iconId{"timelineIconId", "10000", SG_SETTING};
constexpr SavedValue<std::string> iconName{"timelineIconName", "タビー", SG_SETTING};
constexpr SavedValue<std::string> iconPath{"timelineIconPath", "CharaChip/タビーチップ", SG_SETTING};
constexpr SavedValue<int> iconSpriteIndex{"timelineIconSpriteIndex", 7, SG_SETTING};
constexpr SavedValue<bool> timelineSetting{"TimelineSettingFlg", false, SG_SETTING};
constexpr SavedValue<std::string> lastBattleError{"LastBattleErrorLog", "", SG_SETTING};

constexpr SavedValue<bool> fieldOnline{"fieldOnlineFlg", true, SG_SUB_DATA};
constexpr SavedValue<int64_t> savedSureRyoku{"sureRyoku", 3, SG_COMMON};
constexpr SavedValue<int> memberGroup{"BoukenMemberGroupNum", 1, SG_MEMBER};

/// Rounds half to even.
int inHundredths(float volume) { return int(std::nearbyint(volume * 100)); }

// Sets the mirror and the store together, so that code reading either sees the same value. Mirror,
// saved value and argument must share one type, or `T` can't be deduced.
template <class T>
void change(T& mirror, const SavedValue<T>& kept, T value) {
  mirror = value;
  kept.save(value);
}

}  // namespace

bool CommonStatus::getStatusBarMode() { return statusBar.load(); }
// A setter like this one writes its group out at once, so several in a row cause several writes.
void CommonStatus::setStatusBarMode(bool b) { statusBar.save(b); }
bool CommonStatus::getNaviBarMode() { return naviBar.load(); }
void CommonStatus::setNaviBarMode(bool b) { naviBar.save(b); }
bool CommonStatus::getSleepMode() { return sleepMode.load(); }
void CommonStatus::setSleepMode(bool b) { sleepMode.save(b); }
// `setSleepMode` only stores the choice. This passes the stored one to the device, so it has to
// follow a change that should take effect now.
void CommonStatus::applySleepMode() { device::mayScreenSleep(getSleepMode()); }
bool CommonStatus::getWeatherMode() { return weatherShown.load(); }
void CommonStatus::setWeatherMode(bool b) { weatherShown.save(b); }
bool CommonStatus::getGrowOffMode() { return growOff.load(); }
void CommonStatus::setGrowOffMode(bool b) { growOff.save(b); }
int CommonStatus::getTouchAnimeMode() { return touchAnime.load(); }
void CommonStatus::setTouchAnimeMode(int mode) { touchAnime.save(mode); }
// The stored number is cast without a range check, so a value added to the enum must not renumber
// the old ones.
CommonStatus::GameOverMode CommonStatus::getGameOverMode() { return GameOverMode(gameOver.load()); }
void CommonStatus::setGameOverMode(GameOverMode mode) { gameOver.save(int(mode)); }

// Unlike the sleep mode, a new frame rate is stored and applied in one call.
void CommonStatus::saveFPS(int value) {
  fps.save(value);
  CommonFunc::setFPS(value);
}

float CommonStatus::getBgmVolumeAsFloat() { return bgmVolume.load(); }
// Rounding to the nearest whole number lets a volume survive the way through a fraction: 35 is
// stored as about 0.35 and read back as 35, even if the float lies slightly below.
int CommonStatus::getBgmVolumeAsInt() { return inHundredths(bgmVolume.load()); }
// The cast comes before the division, since 50 / 100 in integers would be 0.
void CommonStatus::setBgmVolume(int n) { bgmVolume.save(float(n) / 100); }
float CommonStatus::getSeVolumeAsFloat() { return seVolume.load(); }
int CommonStatus::getSeVolumeAsInt() { return inHundredths(seVolume.load()); }
void CommonStatus::setSeVolume(int n) { seVolume.save(float(n) / 100); }
float CommonStatus::getGakkiVolumeAsFloat() { return gakkiVolume.load(); }
int CommonStatus::getGakkiVolumeAsInt() { return inHundredths(gakkiVolume.load()); }
void CommonStatus::setGakkiVolume(int n) { gakkiVolume.save(float(n) / 100); }

// Reads the store and leaves the mirror `bgmMute` alone; `initSubData` and the setter write that.
bool CommonStatus::getBgmMute() { return savedBgmMute.load(); }
void CommonStatus::setBgmMute(bool b) { change(bgmMute, savedBgmMute, b); }
bool CommonStatus::getSEMute() { return savedSeMute.load(); }
void CommonStatus::setSeMute(bool b) { change(seMute, savedSeMute, b); }
bool CommonStatus::getGakkiMute() { return savedGakkiMute.load(); }
void CommonStatus::setGakkiMute(bool b) { change(gakkiMute, savedGakkiMute, b); }

// Fills the mute mirrors from the store. It must run before code relies on them, because the
// getters don't fill them.
void CommonStatus::initSubData() {
  bgmMute = getBgmMute();
  seMute = getSEMute();
  gakkiMute = getGakkiMute();
}

// The editor's values are used through their mirrors: the load functions return nothing and only
// refresh the mirror, and the save functions write both.
void CommonStatus::LoadEditorMoveValue() { EditorMoveValue = moveValue.load(); }
void CommonStatus::SaveEditorMoveValue(int n) { change(EditorMoveValue, moveValue, n); }
void CommonStatus::LoadEditorPreviewValue() { EditorPreviewValue = previewValue.load(); }
void CommonStatus::SaveEditorPreviewValue(int n) { change(EditorPreviewValue, previewValue, n); }
void CommonStatus::LoadEditorPreviewTempo() { EditorPreviewTempo = previewTempo.load(); }
void CommonStatus::SaveEditorPreviewTempo(int n) { change(EditorPreviewTempo, previewTempo, n); }
void CommonStatus::LoadEditorVanillaNoteInst() { EditorVanillaNoteInst = vanillaNoteInst.load(); }
void CommonStatus::SaveEditorVanillaNoteInst(int n) { change(EditorVanillaNoteInst, vanillaNoteInst, n); }

std::string CommonStatus::getProfile() { return profile.load(); }
void CommonStatus::setProfile(const std::string& text) { profile.save(text); }
std::string CommonStatus::getIconId() { return iconId.load(); }
void CommonStatus::setIconId(const std::string& text) { iconId.save(text); }
std::string CommonStatus::getIconName() { return iconName.load(); }
void CommonStatus::setIconName(const std::string& text) { iconName.save(text); }
std::string CommonStatus::getIconPath() { return iconPath.load(); }
void CommonStatus::setIconPath(const std::string& text) { iconPath.save(text); }
int CommonStatus::getIconSpriteIndex() { return iconSpriteIndex.load(); }
void CommonStatus::setIconSpriteIndex(int n) { iconSpriteIndex.save(n); }
bool CommonStatus::getTimelineSettingFlg() { return timelineSetting.load(); }
void CommonStatus::setTimelineSettingFlg(bool b) { timelineSetting.save(b); }
std::string CommonStatus::getLastBattleErrorLog() { return lastBattleError.load(); }
void CommonStatus::saveLastBattleErrorLog(const std::string& error) {
  // An empty error is ignored, so the last real one stays stored and can't be cleared through this
  // function.
  if (!error.empty()) lastBattleError.save(error);
}

// Refreshes the mirror as well as returning the value, unlike the mute getters.
bool CommonStatus::loadGetFieldOnlineFlg() { return fieldOnlineFlg = fieldOnline.load(); }
void CommonStatus::setAndSaveFieldOnlineFlg(bool b) { change(fieldOnlineFlg, fieldOnline, b); }

// Reads the store only; the mirror `sureRyoku` changes when a value is saved.
int64_t CommonStatus::getSureRyoku() { return savedSureRyoku.load(); }
void CommonStatus::saveSureRyoku(int64_t v) {
  savedSureRyoku.save(v);
  sureRyoku = v;
}

// The result arrives in `memberGroupNum`, which is 1 for a player who has never saved a group.
void CommonStatus::loadMemberGroupNum() { memberGroupNum = memberGroup.load(); }
void CommonStatus::setAndSaveMemberGroupNum(int v) { change(memberGroupNum, memberGroup, v); }
