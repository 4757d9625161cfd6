#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"

/// All scene changes go through here. Leaving a field saves the player's position.
namespace SceneChanger {

void goScene(const std::string& sceneName);
/// Runs the action in the first frame of the new scene.
void goScene(const std::string& sceneName, std::function<void()> changedAct);
/// Remembers this scene, or the given one, for `backScene`.
void goSceneAsBackable(const std::string& sceneName);
void goSceneAsBackable(const std::string& sceneName, const std::string& backSceneName);
void backScene();
inline void backDungeonEntrance() { backScene(); }
void goSceneNoPositionSave(const std::string& sceneName);

/// Moves the player to another field, or to another position in this one.
void nextField(const std::string& nextFieldSceneName, float nextX, float nextY, int direct);
void warpSameField(float nextX, float nextY, int direct);

/// The field in which the player was saved. Where the game has none of that name, he is put back to its start.
std::string savedField();

/// The last step of every scene change.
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

  static void describe(Description& d);
};

/// Keeps its object alive across scene changes.
class DontDestroyScript : public OrvithMonoBehaviour {
public:
  bool only = true;               // a duplicate is destroyed:
  bool alreadyObjDelete = false;  // the newer one, or the older one

  void started() override;
  static void describe(Description& d);
};
