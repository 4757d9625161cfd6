#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Sprite.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
class RequestBase;

/// Utilities that every screen uses.
namespace CommonFunc {

using Action = std::function<void()>;

// Touch and frame rate.

/// Touch handlers call this first and return on false, so that a second finger triggers no button.
bool singleTouchCheck();

/// The rate last set. Times and speeds are written for 60 frames per second.
inline int FPS = 60;
void setFPS(int fps);
/// From frames at 60 per second to frames at the rate that was set; a single frame stays one.
int castTime(int val);
int64_t castTime(float val);
/// The same for an amount per frame.
float castSpd(float val);

// Percentages, gauges and colours.

/// Cut to a whole number before and after the division.
int64_t parApply(float targetValue, float targetPar);
int parApplyAsInt(float targetValue, float targetPar);
float parApplyAsFloat(float targetValue, float targetPar);
/// How full a gauge is, in whole hundredths.
float getValueForBar(int64_t value, int64_t maxValue);
/// Both ends included.
inline bool isRange(int min, int max, int val) { return min <= val && val <= max; }
Color getFloatColorFor255(int r, int g, int b, int a = 255);
Color getFloatColorFor255(float fR, float fG, float fB, int a);

// Objects and pictures. Names are compared in one Unicode form, so paths need no care.

/// At the parent's origin, with the template's name. Without a parent it logs an error and returns null.
Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path);
/// At a world position.
Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path, Vec3 position);
Ref<GameObject> createPrefab(const Ref<GameObject>& parent, std::string_view path, Vec3 position, Vec3 scale);
/// At the root of the scene.
Ref<GameObject> createPrefab(std::string_view path);
/// Copies a template's example or a placed object.
Ref<GameObject> createGameObject(const Ref<GameObject>& prefab);
Ref<GameObject> createGameObject(const Ref<GameObject>& parent, const Ref<GameObject>& prefab);
/// A template's example, for reading only; null if there is no such template.
Ref<GameObject> loadPrefab(std::string_view path);

Sprite getSprite(const std::string& imagePath);
Sprite getSprite(const std::string& imagePath, int index);
std::vector<Sprite> getSprites(const std::string& imagePath);
void cleanMemory();

/// True for a networked avatar, local or remote.
bool isPhoton(const GameObject& g);
/// The parent of the avatars' name labels and speech bubbles.
Ref<GameObject> FindOrCreatePhotonBoad();

/// All below the object, depth first; active or not.
std::vector<Ref<GameObject>> GetChildren(const Ref<GameObject>& obj);
std::vector<Ref<GameObject>> GetChildren(const Ref<GameObject>& obj, std::string_view gameObjName);
std::vector<Ref<GameObject>> getUnderParents(const Ref<GameObject>& obj);
void DestroyChildren(const Ref<GameObject>& obj);

void TextHeightAutoSet(engine::Text& text);
void TextWidthAndHeightAutoSet(engine::Text& text);

// Requests to the game's web service; defined beside RequestBase.

/// With the fields that every request has. `url` is a whole address or the path of an endpoint below the service's own,
/// such as "User/SelectUserData.php"; `code` names the endpoint's access code in the settings.
///
///   auto request = CommonFunc::createRequest("Common/Ban/YouFindBanList_v2.php", "ownBan");
///   request->successAction = [](const std::string& res) { ... };
///   request->errorAction = [](const Http::Error& error) { ... };
///   request->post();
Ref<RequestBase> createRequest(const std::string& url, const std::string& code = "");
void setCommonData(RequestBase& request);

// Blocking "please wait" overlays. At most one of each name exists.

void syorityuCreate(const std::string& objName = "Syorityu");
void syorityuDestory(const std::string& objName = "Syorityu");
/// In versus battles; spectators see none of them.
void tusintyuCreate(const std::string& objName = "Tusintyu");
void tusintyuDestory(const std::string& objName = "Tusintyu");
inline void doukityuCreate() {}
inline void doukityuDestory() { tusintyuDestory("Doukityu"); }
inline void startLoad() { syorityuCreate(); }
inline void endLoad() { syorityuDestory(); }

// Self-removing banners, and fades.

inline std::vector<Ref<GameObject>> ViewingMapNameNotificationList;
/// Pushes the banners before it upwards. Waits while a field opens or closes.
void ViewMapNameNotification(const std::string& mapName);
void ViewEncountFinishNotification(const std::string& message);
void ViewSyougouNotification(const std::string& syougouName);
void ViewZukanNotification(const std::string& charaName);
void ViewTyukanNotification(const std::string& text);

/// Over everything, unless a parent is given. The caller removes the fade.
Ref<GameObject> FadeIn(Action nextFrameAction = {}, Action endAction = {}, Ref<GameObject> parent = {});
Ref<GameObject> FadeOut(Action nextFrameAction = {}, Action endAction = {}, Ref<GameObject> parent = {});

/// Grants a title and shows its banner, unless the player has it already.
void GetSyoutou(const std::string& syougouClassName);

// Long presses.

struct RegistButtonOption {
  Action TapAct = {}, ReleaseAct = {};  // at the start and at the end of every press
  Action LongTapAct = {};               // again and again while it is held
  Action LongTapReleaseAct = {};
  float LongTapTime = 0;         // seconds until it counts as held
  float LongTapActTimeSpan = 0;  // from there to the first call, and between the calls
};
/// In every frame from the press on, until the finger lifts.
void RegistNagaoshi(Component& mb, Button& oet, Action nagaoshiAct, Action releaseAct);
/// In every frame while the finger is on the button.
void RegistNagaoshiEnter(Component& mb, Button& oet, Action nagaoshiAct, Action releaseAct);
void RegistNagaoshiAsEnter(Button& oet, const RegistButtonOption& rbo);
/// By the key's name; see engine::Input.
void RegistNagaoshiAsKey(Component& mb, const std::string& keyCode, const RegistButtonOption& rbo);

// Texts. Lengths count UTF-16 units, and no character is ever cut in half.

inline constexpr std::string_view RANDOM_STR_CHARS = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
inline constexpr std::string_view RANDOM_PASSWORD_STR_CHARS = "47acefhkmrxACEFHKLMPRTX";

/// Escapes the separators of stored texts as rare characters, and back.
std::string ConvertToDataBaseStr(const std::string& text);
std::string RecoverFromDataBaseStr(const std::string& text);
/// -1 is no limit.
void DeleteTextLimitNum(std::string& text, int textLimitNum);
/// The same, and without those characters.
void DeleteDataBaseStr(std::string& text, int textLimitNum);

std::string clearNGWord(const std::string& s);
std::string clearNewLine(const std::string& s);
/// Makes tags harmless.
std::string clearSpecialWord(const std::string& s);
std::string clearWordForChat(const std::string& s);
std::string clearWordForName(const std::string& s);
std::string clearWordForKeijiban(const std::string& s);

/// Ids and codes, from the secure random source.
std::string GenerateRandomStr(int length);
std::string GenerateRandomPasswordStr(int length);

std::string GetSyouryakuString(const std::string& text, int textShowNum);
std::vector<std::string> SubstringAtCount(const std::string& self, int count);
/// The characters, forwards and backwards.
std::vector<std::string> splitStrPositive(const std::string& targetStr);
std::vector<std::string> splitStrNegative(const std::string& targetStr);
std::string createLoopString(int loopTime, const std::string& loopStr);
/// With "?" for what is not ASCII.
std::string ConvertEncoding(const std::string& src);

}  // namespace CommonFunc
