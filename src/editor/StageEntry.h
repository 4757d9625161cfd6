#pragma once

#include <functional>
#include <string>

#include "core/OrvithMonoBehaviour.h"
#include "editor/CustomMapDetail.h"

class FieldCustomMainScript;

/// The ways into the stage scene. Each sets the story mode and changes the scene.
namespace stageEntry {

void createNew();
void edit(const std::string& stageId);
/// Edits the stage under a new id.
void copy(const std::string& stageId);
/// Set `FieldCustomMainScript::_GoodBad` first, and `IsToukouPlay` for a run that publishes.
void play(const std::string& stageId);
/// A record that is at hand, without asking the service.
void open(const StageData& record, CustomMapMode mode);

}  // namespace stageEntry

/// Where the stage scene returns to.
namespace stageHome {

enum class StageHomeType { Menu, NewFavList };
/// The browser's home screen; a setting, loaded with the save.
inline StageHomeType _StageHomeType = StageHomeType::NewFavList;
/// The stage was opened from "StageMakeList", not from a home screen.
inline bool makeListIn = false;

void loadStageHomeType();

}  // namespace stageHome

/// The only script of the scene "FieldCustom" itself.
class FieldCustomStarterScript : public OrvithMonoBehaviour {
public:
  /// Builds the stage once the scene is loaded.
  static inline std::function<void()> LoadedSceneAct;

  /// Changes to the scene, creates the stage box there and hands its script to `openIt`.
  static void load(std::function<void(FieldCustomMainScript&)> openIt);

  void started() override;
};
