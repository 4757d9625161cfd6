#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/CristalStatus.h"
#include "core/StoryBase.h"
#include "core/SyougouBase.h"
#include "core/Version.h"
#include "engine/Engine.h"

class CharaBase;
class CharaBox;
class ItemBox;
class SyougouBase;
class StoryBase;
class FieldPhotonTaisenChipScript;
class BattlePhotonKansenCPUScript;
struct EventFlag;

/// The state that the whole game shares, from the start of the process to its end. Most persisted values are not kept
/// here: their accessors read the save store each time.
class CommonStatus {
public:
  // Names and numbers.

  enum class DateServerType { Tavi, TaviAsset, Pelka };
  enum class StoryMode { Unknown = -1, Bouken, AnotherStory, EventStory, FieldCustomEditor, FieldCustom };
  enum class GameOverMode { Normal, Fast };
  enum Layer { Default = 0, EffectRigid = 15 };

  static constexpr const char* KOUKOKU_MODE_ADMOB = "Admob";
  static constexpr const char* KOUKOKU_MODE_UNITY_ADS = "UnityAds";
  static constexpr const char* KOUKOKU_MODE_APPLOVIN = "Applovin";
  static constexpr const char* KOUKOKU_MODE_NEND = "Nend";

  static constexpr int FPS_30 = 30, FPS_60 = 60, DEFAULT_FPS = 30;
  static constexpr int TOUCH_ANIME_MODE_NONE = 0, TOUCH_ANIME_MODE_NOMAL = 1;

  static constexpr const char* PLATFORM_ANDROID = "Android";
  static constexpr const char* PLATFORM_IPHONE = "iPhone";
  static constexpr const char* PLATFORM_UNKNOWN = "Unknown";
  static constexpr const char* PLATFORM_EDITOR = "Editor";

  enum BattleMode {
    BATTLE_MODE_TAISEN,
    BATTLE_MODE_YASEI,
    BATTLE_MODE_FIELD_EVENT,
    BATTLE_MODE_ONLINE_TAISEN,
    BATTLE_MODE_TESTING,
    BATTLE_MODE_CRISTAL
  };
  enum Direct { DIRECT_UP, DIRECT_RIGHT, DIRECT_DOWN, DIRECT_LEFT };
  enum BanType { BAN_TYPE_NONE, BAN_TYPE_NOMAL, BAN_TYPE_STRONG };
  enum Weather {
    WEATHER_NONE,
    WEATHER_RAIN,
    WEATHER_SUNNY,
    WEATHER_SNOW,
    WEATHER_HUBUKI,
    WEATHER_JIHUBUKI,
    WEATHER_SAND,
    WEATHER_TOPPU,
    WEATHER_ARARE,
    WEATHER_NOUMU
  };
  enum Star { STAR_IS_EARTH, STAR_IS_MOON };

  static constexpr float JUMP_FORCE_EARTH_GROUND = 15.5f, JUMP_FORCE_EARTH_WATER = 5.5f;
  static constexpr float JUMP_FORCE_DEC_EARTH_GROUND = 4.0f, JUMP_FORCE_DEC_EARTH_WATER = 0.0f;
  static constexpr float JUMP_FORCE_MAX_EARTH_GROUND = 15.5f, JUMP_FORCE_MAX_EARTH_WATER = 5.0f;
  static constexpr float GRAVITY_SCALE_EARTH_GROUND = 3.0f, GRAVITY_SCALE_EARTH_WATER = 1.0f,
                         GRAVITY_SCALE_EARTH_ICE_IN_WATER = 0.0f;
  static constexpr float GRAVITY_SCALE_MOON_GROUND = 0.5f, GRAVITY_SCALE_MOON_WATER = 0.25f,
                         GRAVITY_SCALE_MOON_ICE_IN_WATER = 0.0f;

  // Server switches, read at start-up.

  static inline DateServerType _DateServerType = DateServerType::Tavi;
  static inline bool shopDisable = false, kakinDisable = false;
  static inline bool useAdmobBanner = false, useAppLovinBanner = false, useUnityAdsBanner = false,
                     useAdfuriBanner = false;
  static inline bool useAdmobRewards = false, useAppLovinRewards = false, useUnityAdsRewards = false,
                     useAdfuriRewards = false;
  static inline bool useAdmobInter = false, useAppLovinInter = false, useUnityAdsInter = false, useAdfuriInter = false;
  static inline bool useAdmobSmartBanner = false;
  static inline int admobBannerMaxCnt = 5, admobRewardsMaxCnt = 10, admobStoneMaxCnt = 15;
  static inline int koukokuTimeCheckSpanMin = 5;
  static inline std::vector<std::string> urlWhiteList;
  static inline bool newReleaseExists = false, isMaintenance = false;

  // Versions.

  static inline std::string platform;
  static inline std::string appVer_Android = appVersion;
  static inline int64_t bundleCode = appBundleCode, roomCode = 400;
  static inline int bundleVer_bgm = 380, custom_stage_version = 400, custom_stage_score_season = 266;
  static inline int requestTimeOut = 100;
  static inline bool debugMode = false;

  // Mirrors of settings.

  static inline bool weatherMode = false, growOffMode = false;
  static inline int touchAnimeMode = TOUCH_ANIME_MODE_NONE;
  static inline bool bgmMute = false, seMute = false, gakkiMute = false;
  static inline int EditorMoveValue = 10, EditorPreviewValue = -16, EditorPreviewTempo = 120, EditorVanillaNoteInst = 0;
  static inline GameOverMode gameOverMode = GameOverMode::Normal;
  static inline int memberGroupNum = 1;
  static inline bool fieldOnlineFlg = false;

  // The player's identity and possessions.

  static inline std::shared_ptr<CharaBox> charaBox;
  static inline std::shared_ptr<ItemBox> itemBox;
  static inline std::string playerId, playerName;
  static inline int64_t sureRyoku = 0;
  static inline int banType = BAN_TYPE_NONE;
  static inline std::shared_ptr<SyougouBase> Syougou = std::make_shared<SyougouBase>();
  static inline bool charaUpdateLockFlg = false, itemUpdateLockFlg = false;
  static inline bool afterSave_AutoSaveUserData = false;
  static inline bool dataBaseError = false;

  // Scene, battle and field.

  static inline Ref<GameObject> fieldCanvas, battleBox;
  static inline std::string backSceneName;
  static inline bool battleFlg = false;
  static inline int battleMode = BATTLE_MODE_TAISEN;
  static inline bool battleYaseiNigerarenai = false;
  static inline std::function<void()> eventEndAct;
  static inline bool fieldStop = false, fieldCharaChangable = false, actionModeFlg = false;
  static inline bool onlineFlg = false, kansenFlg = false;
  static inline int kansenCtrl = 0, kansenCtrlIndex = 0;
  static inline bool kansenCtrlable = false;
  static inline Ref<FieldPhotonTaisenChipScript> myFptcs, enemyFptcs;
  static inline Ref<BattlePhotonKansenCPUScript> myBpkcs;
  static inline int luckFinishSkillBounus = 100;
  static inline int weather = WEATHER_NONE;
  /// Actions until the weather ends; 0 means that it lasts.
  static inline int weatherNokoriTurn = 0;
  static inline int starIs = STAR_IS_EARTH;

  // Place and story.

  static inline float playerX = 0, playerY = 0, playerZ = 0;
  static inline int playerDirect = DIRECT_UP;
  static inline std::string lastFieldName;
  static inline StoryMode storyMode = StoryMode::Bouken;
  static inline std::shared_ptr<StoryBase> story = std::make_shared<StoryBase>();
  static inline std::optional<bool> IsZenkuri;
  static inline CristalStatus _CristalStatus;
  static inline std::optional<RestoreCristalStatus> _RestoreCristalStatus;

  // Identity, platform and version.

  /// Repaired from its backups when the first store has lost it; empty for a new player.
  static std::string getId();
  static void saveId(const std::string& id);
  /// The part of the id that other players see.
  static std::string getKaniId() { return playerId.substr(0, 7); }
  static std::string getPlayerName();
  static void setPlayerName(const std::string& name);
  static std::string getDeviceId();
  static void setPlatform(const std::string& text) { platform = text; }
  static std::string getPlatform() { return platform; }
  static bool isIphone() { return platform == PLATFORM_IPHONE; }
  static std::string getAppVer() { return appVer_Android; }
  static int64_t getBundleCode() { return bundleCode; }
  static int64_t getRoomCode() { return roomCode; }
  static std::string getAppUrl();
  static std::string getDataPath();
  static int getRequestTimeOut() { return requestTimeOut; }
  /// One of the names that see no adverts.
  static bool IsKOR();
  /// Reads the admin records and runs the action when this version may play; defined beside the requests.
  static void appUpdateCheck(const std::string& res, const std::function<void()>& okAct = {});

  // Settings. Each is read from its store at every call and written at once; `apply` puts it into effect.

  static bool getStatusBarMode();
  static void setStatusBarMode(bool b);
  static void applyStatusBarMode() {}  // a desktop has no such bars
  static bool getNaviBarMode();
  static void setNaviBarMode(bool b);
  static void applyNaviBarMode() {}
  static bool getSleepMode();
  static void setSleepMode(bool b);
  static void applySleepMode();
  static bool getWeatherMode();
  static void setWeatherMode(bool b);
  static void applyWeatherMode() { weatherMode = getWeatherMode(); }
  static bool getGrowOffMode();
  static void setGrowOffMode(bool b);
  static void applyGrowOffMode() { growOffMode = getGrowOffMode(); }
  static int getTouchAnimeMode();
  static void setTouchAnimeMode(int mode);
  static void applyTouchAnimeMode() { touchAnimeMode = getTouchAnimeMode(); }
  static GameOverMode getGameOverMode();
  static void setGameOverMode(GameOverMode mode);
  static void applyGameOverMode() { gameOverMode = getGameOverMode(); }
  /// The rate that menus run at, whatever was stored.
  static int getFPS() { return DEFAULT_FPS; }
  static void saveFPS(int value);

  // From 0 to 1, or to 100.
  static float getBgmVolumeAsFloat();
  static int getBgmVolumeAsInt();
  static void setBgmVolume(int n);
  static float getSeVolumeAsFloat();
  static int getSeVolumeAsInt();
  static void setSeVolume(int n);
  static float getGakkiVolumeAsFloat();
  static int getGakkiVolumeAsInt();
  static void setGakkiVolume(int n);
  static bool getBgmMute();
  static void setBgmMute(bool b);
  static bool getSEMute();
  static void setSeMute(bool b);
  static bool getGakkiMute();
  static void setGakkiMute(bool b);
  static void initSubData();

  static void LoadEditorMoveValue();
  static void SaveEditorMoveValue(int n);
  static void LoadEditorPreviewValue();
  static void SaveEditorPreviewValue(int n);
  static void LoadEditorPreviewTempo();
  static void SaveEditorPreviewTempo(int n);
  static void LoadEditorVanillaNoteInst();
  static void SaveEditorVanillaNoteInst(int n);

  static std::string getProfile();
  static void setProfile(const std::string& text);
  static std::string getIconId();
  static void setIconId(const std::string& text);
  static std::string getIconName();
  static void setIconName(const std::string& text);
  static std::string getIconPath();
  static void setIconPath(const std::string& text);
  static int getIconSpriteIndex();
  static void setIconSpriteIndex(int n);
  static bool getTimelineSettingFlg();
  static void setTimelineSettingFlg(bool b);
  static std::string getLastBattleErrorLog();
  /// An empty text keeps the previous log.
  static void saveLastBattleErrorLog(const std::string& error);

  static bool loadGetFieldOnlineFlg();
  static void setAndSaveFieldOnlineFlg(bool b);
  static int64_t getSureRyoku();
  static void saveSureRyoku(int64_t v);
  static void loadMemberGroupNum();
  static int getMemberGroupNum() { return memberGroupNum; }
  static void setAndSaveMemberGroupNum(int v);
  /// The prefix of the party members' save keys.
  static std::string getMemberSaveKeyPrefix() { return "BoukenMember_" + std::to_string(memberGroupNum) + "_"; }

  // Daily counters.

  static int getRewardCnt();
  static void saveRewardCnt(int n);
  static int getHPKaihukuRewardCnt();
  static void saveHPKaihukuRewardCnt(int n);
  static int getPPKaihukuRewardCnt();
  static void savePPKaihukuRewardCnt(int n);
  static int getTogijoKyokaRewardCnt();
  static void saveTogijoKyokaRewardCnt(int n);
  static int getAdmobBannerCnt();
  static void saveAdmobBannerCnt(int n);
  static int getGoikenbakoCnt();
  static void saveGoikenbakoCnt(int n);
  static void addGoikenbakoCnt() { saveGoikenbakoCnt(getGoikenbakoCnt() + 1); }
  static int getFreeKeijibanSureCnt();
  static void saveFreeKeijibanSureCnt(int n);
  static void addFreeKeijibanSureCnt() { saveFreeKeijibanSureCnt(getFreeKeijibanSureCnt() + 1); }
  static int getFreeKeijibanResuCnt();
  static void saveFreeKeijibanResuCnt(int n);
  static void addFreeKeijibanResuCnt() { saveFreeKeijibanResuCnt(getFreeKeijibanResuCnt() + 1); }
  static int getRestoreCnt();
  static void saveRestoreCnt(int n);
  static void dayReset();

  static void charaUpdateLock(bool b) { charaUpdateLockFlg = b; }
  static bool checkCharaUpdateLock() { return charaUpdateLockFlg; }
  static void itemUpdateLock(bool b) { itemUpdateLockFlg = b; }
  static bool checkItemUpdateLock() { return itemUpdateLockFlg; }
  /// Runs the real-time regeneration of HP and PP.
  static void updateTimerScript();

  // The player's position, stored separately for each story mode.

  static std::string loadLastFieldName();
  /// The last field of the main adventure.
  static std::string loadBoukenLastFieldName();
  static void saveLastFieldName(const std::string& fieldName);
  static void saveMapPosition(const std::string& fieldName);
  /// Replaces the stored field and position.
  static void setFieldAndMapPotision(const std::string& fieldName, float x, float y, float z);
  static void setFieldAndMapPosition(const StoryBase& story);
  /// Returns false and changes nothing when the stored position is in another field.
  static bool loadMapPosition(const std::string& fieldName, float defX, float defY, float defZ);
  static Vec3 loadMapPositionVector(const std::string& fieldName, float defX, float defY, float defZ);
  static int loadMapDirect();
  /// The checkpoint of a user stage.
  static void saveFieldCustomPosition(const std::string& fieldName);
  static Vec3 loadFieldCustomTyukanPositionVector(const std::string& fieldName, float defX, float defY, float defZ);
  static void resetFieldAndMapPotision();
  static void resetFieldAndMapPotisionWhereUraStart();
  static void setDebugChatFieldAndMapPotision();
  static void setTutorialFieldAndMapPotision();
  static void setCrisTowerFieldAndMapPotision();
  static std::string getNowScene() { return Scenes::active(); }

  static void releaseStory() { story = std::make_shared<StoryBase>(); }
  static std::string getStoryClassName() { return story ? story->className : ""; }
  static bool isFieldOnlineUI() { return storyMode != StoryMode::FieldCustomEditor && fieldOnlineFlg; }
  /// The saved field is in the back world or is the crystal tower's lobby.
  static bool checkUra();
  static bool checkCrisRoby();
  static void PlayMenuBGM();

  // Progress of the story.

  static void saveEventFlg(const EventFlag& ev, bool flg);
  static void loadEventCodeFlg(EventFlag& ev);
  static void eventCodeFlgAllClear();
  /// Makes sure that the next upload of the player's data is not skipped.
  static void PreparationAfterAutoSave();
  static int64_t getEventResetCnt();
  static void saveEventRestCnt(int64_t value);
  static void addEventResetCnt() { saveEventRestCnt(getEventResetCnt() + 1); }
  /// Has the player seen the last ending?
  static bool ZenkraiCheck();
  static void Zenkuri();

  static void eventItemAllDelete();
  /// Resets the items on the field's action buttons to a story's defaults.
  static void FieldMenuSelectItemResetForStory();
  /// Fills only the empty slots.
  static void FieldMenuNullSelectItemResetForStory();

  // Rewarded adverts. The last two are defined beside the server's clock.

  static std::string getKoukokuMode();
  static void setKoukokuMode(const std::string& mode);
  /// Changes to another network after a video of this one has failed.
  static void koukokuError(const std::string& mode);
  /// False, with a popup that says how long to wait, when it is too early for the next advert.
  static bool koukokuTimeCheck();
  static void saveKoukokuLastTime();

  // Used by the save layer.

  static int getBanType() { return banType; }
  static void setBanType(int value) { banType = value; }
  static std::string getSaveDataPrefix() { return "Release"; }
  static StoryMode getStoryMode() { return storyMode; }
  static void setStoryMode(StoryMode mode) { storyMode = mode; }

  // Battle: weather, shared rolls, limits and gravity.

  /// The field's permanent weather; empty when no field is loaded.
  static inline std::function<std::optional<int>()> obsWeather = [] { return std::optional<int>(); };
  /// The weather chosen for a test battle.
  static inline int testingWeather = WEATHER_NONE, testingHitBairitsu = 100;
  static inline bool testingDamageRandom = false;

  static void setWeather(int weatherVal, int turnVal);
  static int getWeather() { return weather; }
  static int getWeatherNokoriTurn() { return weatherNokoriTurn; }
  static void decWeatherNokoriTurn(int n) { weatherNokoriTurn = std::max(weatherNokoriTurn - n, 0); }
  static void addWeatherNokoriTurn(int n) { weatherNokoriTurn += n; }
  /// After each action of either side.
  static void weatherTurnCheck();
  static void resetWeather();
  static void updateWeatherText();
  static bool isKazegaTsuyoi() {
    return weather == WEATHER_TOPPU || weather == WEATHER_SAND || weather == WEATHER_HUBUKI ||
           weather == WEATHER_JIHUBUKI;
  }

  // Rolls from 1 to 100 that both devices of a versus battle share; defined in the model layer.
  static int getSkillCustomRandomPar(const CharaBase& me);
  static int getItemCustomRandomPar(const CharaBase& me);
  static int getPassiveSkillCustomRandomPar(const CharaBase& me);
  static int getHiPassiveSkillCustomRandomPar(const CharaBase& me);

  static int getBoukenMemberCostMax() { return 100; }
  static int getTaisenMemberCostMax() { return 50; }
  static int getItemCostMax(CharaBase& me);
  static int getDropParBounus();
  static bool isOnlineTaisen() { return battleMode == BATTLE_MODE_ONLINE_TAISEN; }
  static bool UsableEnogu() { return isOnlineTaisen() || battleMode == BATTLE_MODE_TESTING; }
  static float getGravityScale() { return getGravityScale(false); }
  static float getGravityScale(bool inWater);
};
