#pragma once

#include <functional>
#include <string>

#include "engine/Engine.h"

/// The field that is open, and how he stands in it.
namespace CommonStatus {

enum Layer { Default = 0, EffectRigid = 15 };
enum Direct { DIRECT_UP, DIRECT_RIGHT, DIRECT_DOWN, DIRECT_LEFT };

inline Ref<GameObject> fieldCanvas;
inline std::string backSceneName;
inline std::function<void()> eventEndAct;
inline bool fieldStop = false, fieldCharaChangable = false, actionModeFlg = false;
inline float playerX = 0, playerY = 0, playerZ = 0;
inline int playerDirect = DIRECT_UP;

inline std::string getNowScene() { return Scenes::active(); }

}  // namespace CommonStatus
