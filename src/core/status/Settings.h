#pragma once

#include <string>

/// What the player chooses. Each setting is read from its store at every call and written at once; `apply` puts it into
/// effect.
namespace CommonStatus {

enum class GameOverMode { Normal, Fast };
inline constexpr int FPS_30 = 30, FPS_60 = 60, DEFAULT_FPS = 30;
inline constexpr int TOUCH_ANIME_MODE_NONE = 0, TOUCH_ANIME_MODE_NOMAL = 1;

// Mirrors of the stored values.
inline bool weatherMode = false, growOffMode = false;
inline int touchAnimeMode = TOUCH_ANIME_MODE_NONE;
inline bool bgmMute = false, seMute = false, gakkiMute = false;
inline int EditorMoveValue = 10, EditorPreviewValue = -16, EditorPreviewTempo = 120, EditorVanillaNoteInst = 0;
inline GameOverMode gameOverMode = GameOverMode::Normal;

bool getStatusBarMode();
void setStatusBarMode(bool b);
inline void applyStatusBarMode() {}  // a desktop has no such bars
bool getNaviBarMode();
void setNaviBarMode(bool b);
inline void applyNaviBarMode() {}
bool getSleepMode();
void setSleepMode(bool b);
void applySleepMode();
bool getWeatherMode();
void setWeatherMode(bool b);
inline void applyWeatherMode() { weatherMode = getWeatherMode(); }
bool getGrowOffMode();
void setGrowOffMode(bool b);
inline void applyGrowOffMode() { growOffMode = getGrowOffMode(); }
int getTouchAnimeMode();
void setTouchAnimeMode(int mode);
inline void applyTouchAnimeMode() { touchAnimeMode = getTouchAnimeMode(); }
GameOverMode getGameOverMode();
void setGameOverMode(GameOverMode mode);
inline void applyGameOverMode() { gameOverMode = getGameOverMode(); }
/// The rate that menus run at, whatever was stored.
inline int getFPS() { return DEFAULT_FPS; }
void saveFPS(int value);

// From 0 to 1, or to 100.
float getBgmVolumeAsFloat();
int getBgmVolumeAsInt();
void setBgmVolume(int n);
float getSeVolumeAsFloat();
int getSeVolumeAsInt();
void setSeVolume(int n);
float getGakkiVolumeAsFloat();
int getGakkiVolumeAsInt();
void setGakkiVolume(int n);
bool getBgmMute();
void setBgmMute(bool b);
bool getSEMute();
void setSeMute(bool b);
bool getGakkiMute();
void setGakkiMute(bool b);
void initSubData();

/// Does he meet others on the fields?
inline bool fieldOnlineFlg = false;
bool loadGetFieldOnlineFlg();
void setAndSaveFieldOnlineFlg(bool b);
/// And may he in the story that is played?
bool isFieldOnlineUI();

void LoadEditorMoveValue();
void SaveEditorMoveValue(int n);
void LoadEditorPreviewValue();
void SaveEditorPreviewValue(int n);
void LoadEditorPreviewTempo();
void SaveEditorPreviewTempo(int n);
void LoadEditorVanillaNoteInst();
void SaveEditorVanillaNoteInst(int n);

}  // namespace CommonStatus
