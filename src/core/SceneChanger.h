#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// Every change of the scene. Leaving a field keeps the player's place in it.
namespace SceneChanger {

void goScene(const std::string& sceneName);
/// Runs the action in the first frame of the new scene.
void goScene(const std::string& sceneName, std::function<void()> changedAct);
/// `backScene` leads back here, or to the given scene.
void goSceneAsBackable(const std::string& sceneName);
void goSceneAsBackable(const std::string& sceneName, const std::string& backSceneName);
void backScene();
inline void backDungeonEntrance() { backScene(); }
void goSceneNoPositionSave(const std::string& sceneName);

/// The player walks into another field, or stands elsewhere in the same.
void nextField(const std::string& nextFieldSceneName, float nextX, float nextY, int direct);
void warpSameField(float nextX, float nextY, int direct);

/// The field in which the player was saved. Where the game has none of that name, he is put back to its start.
std::string savedField();

/// What all of them end with.
void loadScene(const std::string& sceneName);
void reloadSence();

void addScene(const std::string& sceneName);
inline void addSceneAsync(const std::string& sceneName) { addScene(sceneName); }
void unloadSceneAsync(const std::string& sceneName);

}  // namespace SceneChanger

/// For buttons that change the scene.
class SceneChangeScript : public OrvithMonoBehaviour {
public:
  std::string nextScene;

  void goNextScene() { SceneChanger::goScene(nextScene); }
  void goNextSceneAsBackable() { SceneChanger::goSceneAsBackable(nextScene); }
  void goBackScene() { SceneChanger::backScene(); }

  void started() override { OrvithStart(); }
  static void describe(Description& d);
};

/// Its object lives on through scene changes.
class DontDestroyScript : public OrvithMonoBehaviour {
public:
  bool only = true;               // of two copies one goes:
  bool alreadyObjDelete = false;  // the newer one, or the older one

  void started() override;
  static void describe(Description& d);
};
