#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/device/Clock.h"
#include "model/Name.h"

class CharaBase;
class SkillBase;

/// The rolls that both devices of a versus battle share, by their network names.
enum class Roll {
  skillRandomPar,
  skillAilRandomPar,
  skillAilMeRandomPar,
  skillFluctRandomPar,
  skillKusyoRandomPar,
  skillEleRandomPar,     // 0 to 11
  skillDamageRandomPar,  // 80 to 100
  skillCustomRandomPar,
  passiveSkillCustomRandomPar,
  hiPassiveSkillCustomRandomPar,
  charaAilCheckPar,
  itemCustomRandomPar,
};
inline constexpr Name rollNames[] = {
    "skillRandomPar",
    "skillAilRandomPar",
    "skillAilMeRandomPar",
    "skillFluctRandomPar",
    "skillKusyoRandomPar",
    "skillEleRandomPar",
    "skillDamageRandomPar",
    "skillCustomRandomPar",
    "passiveSkillCustomRandomPar",
    "hiPassiveSkillCustomRandomPar",
    "charaAilCheckPar",
    "itemCustomRandomPar",
};

/// What the rules need from higher layers. The rules also run with these hooks empty.
struct ModelHooks {
  // In battle
  /// A pop-up of a template over a creature, with a text for its labels; see BattlePopup.h. With a class name, the
  /// object's name is the template's, "_" and that.
  std::function<void(CharaBase& over, Name path, std::string_view text, Name className)> popup;
  /// By the part of its name that follows "startSE_" and "startBGM_".
  std::function<void(Name)> sound, music;
  /// Overrides a local roll, for a creature of the player's side or of the other.
  std::function<std::optional<int>(Roll, bool mikata)> roll;

  /// In a versus battle with equal speeds: does this device's player act first? Both devices must agree.
  std::function<bool()> firstOfEqual;

  /// The server's time.
  std::function<engine::DateTime()> now = engine::Clock::now;

  // On the screens
  /// A closable message. Without a caption the button keeps its own; `closed` may be empty.
  std::function<void(const std::string& message, const std::string& button, std::function<void()> closed)> message;
  std::function<void(const std::string& message, std::function<void()> yes)> question;
  std::function<void(Name className)> title;
  std::function<void()> refreshItemList;
  /// Stores the player on the servers and says when it's done; the second only on the web service, without the stones.
  std::function<void(std::function<void()> saved)> saveUserData, saveUserDataNoIshi;
};
inline ModelHooks modelHooks;

// Null-safe wrappers that the rules call.
namespace battle {

inline void popup(CharaBase& over, Name path, std::string_view text = {}, Name className = {}) {
  if (modelHooks.popup) modelHooks.popup(over, path, text, className);
}
inline void popupNumber(CharaBase& over, Name path, int64_t number) {
  if (modelHooks.popup) modelHooks.popup(over, path, std::to_string(number), {});
}
inline void sound(Name name) {
  if (modelHooks.sound) modelHooks.sound(name);
}
inline void music(Name name) {
  if (modelHooks.music) modelHooks.music(name);
}
/// The least and the most that it can be.
std::pair<int, int> rollRange(Roll kind);
int drawRoll(Roll kind);
int roll(Roll kind, const CharaBase& me);
/// A placeholder for when no move is running.
SkillBase& noSkill();

}  // namespace battle

namespace screen {

/// Without the hook, `closed` runs at once.
void message(const std::string& text, std::function<void()> closed = {}, const std::string& button = "");
void question(const std::string& text, std::function<void()> yes);
/// Without the hook, `then` runs at once.
void saved(const std::function<void(std::function<void()>)>& hook, std::function<void()> then);
inline void title(Name className) {
  if (modelHooks.title) modelHooks.title(className);
}

}  // namespace screen
