#pragma once

#include "action/ActionStage.h"
#include "core/OrvithMonoBehaviour.h"
#include "editor/CustomMapDetail.h"
#include "engine/Signal.h"

class ActionFieldPlayerScript;
class FieldHeartsScript;
class FieldMainScript;

/// The stage scene "FieldCustom", which both edits and plays a user stage; on the template "CustomMap/FieldCustomBox".
///
/// Every change of mode and every retry loads the scene anew: only `_CustomMapDetail` and the statics survive. This
/// class spawns the stage and talks to the service. A run is play/StagePlay.h, the editor is in edit/, and
/// StageEntry.h opens the scene.
class FieldCustomMainScript : public OrvithMonoBehaviour, public ActionStage {
public:
  enum class GoodBad { None, Good, Bad };

  /// This run is the author's, and publishes the stage when he clears it.
  static inline bool IsToukouPlay = false;
  /// The player's rating of the stage.
  static inline GoodBad _GoodBad = GoodBad::None;
  static inline int TimeNum = 0;  // physics ticks
  static inline int CoinMaxNum = 0;
  /// Deaths since the last clean start.
  static inline int GameOverCnt = 0;
  static inline bool isSkipCountDown = false;

  static constexpr int stageIdLength = 20;

  /// Empty outside the stage scene.
  static Ref<FieldCustomMainScript> find();

  std::shared_ptr<CustomMapDetail> _CustomMapDetail;
  /// The stage being loaded becomes a new one, under a new id.
  bool IsCopyCreateStage = false;
  /// The hearts at the goal.
  int hpScore = 0, maxHpScore = 0;

  /// The parent of the spawned objects, at the origin.
  Ref<GameObject> cellBox;
  Ref<GameObject> bgBox, bgSpriteBox;
  /// "Boad", for the interface of the mode and for popups.
  Ref<GameObject> board;
  Ref<GameObject> nowLoading;
  /// The player's own buttons.
  Ref<GameObject> actionKeyButtons;
  /// The one camera. In edit mode it follows nobody, and the editor moves it.
  Ref<GameObject> PlayingCamera;
  /// Inactive in edit mode.
  Ref<ActionFieldPlayerScript> player;
  Ref<FieldHeartsScript> fieldHeartsScript;
  Ref<FieldMainScript> fieldMainScript;

  CustomMapDetail& detail() const { return *_CustomMapDetail; }
  CustomMapMode mode() const { return detail()._CustomMapMode; }

  // Opening and reloading.
  /// `None` keeps the detail's mode. A detail without a record waits for `RequestLoadStageData`.
  void Constract(std::shared_ptr<CustomMapDetail> customMapDetail, CustomMapMode changeMapMode);
  void CreateNewStage();
  void reloadScene(CustomMapMode customMapMode);
  /// Also forgets the checkpoint and the deaths.
  void CleanReload(CustomMapMode customMapMode);
  void DeathReload() { reloadScene(mode()); }
  void RestartReload() { reloadScene(mode()); }
  void SkipCountDownReload();

  // Leaving.
  /// From a test play to the editor, otherwise to the browser.
  void EndPlay(bool showYesNoPopup);
  /// Forgets the checkpoint and the deaths.
  static void forgetRun();
  /// The same, and ends a publishing run.
  static void endReset();
  static void goStageMakeList();

  // Placed objects.
  /// Spawns and records an object with a copy of `syousai`, and adds its cost. No rule of the editor is checked.
  std::shared_ptr<CustomCell> createCell(const std::shared_ptr<CellItem>& putCellItem,
                                         const std::shared_ptr<CellItemSyousai>& syousai, Vec2 pos);
  /// Only the scene object.
  Ref<GameObject> createCell(const std::string& prefabPath, Vec2 pos);
  /// Makes `cell` the object's `CellObj` and runs its binder; in edit mode it is then frozen and marked.
  void applySyousai(CustomCell& customCell, const Ref<GameObject>& cell);
  void addCost(int cost);
  Signal<> onCostChanged;

  void updateBG(BGType bgType);

  // The record and the service; in StageRequests.cpp.
  /// Tells the player why not.
  bool isSaveable() const;
  void SaveStageData();
  void RequestLoadStageData(const std::string& stage_id);
  /// Opens a record as if the service had sent it.
  void loadStageData(StageData record);
  /// `then` runs when the service has answered.
  void saveScore(const std::function<void()>& then);
  void requestToukou();
  /// Nothing happens for the rating already held. `onRated` runs when the service has accepted it.
  void SendGoodBad(bool isGood, std::function<void()> onRated);

  void created() override;
  void destroyed() override;

private:
  void Init();
  void createCellFromCutomCellList();
  void requestSaveStageData(const StageData& stageData);
  void showFailure(const std::string& message);
};

/// What the stage scene asks of the editor; edit/Install.cpp fills it.
struct StageHooks {
  /// Builds the edit screen on `stage.board`, once the objects are spawned.
  std::function<void(FieldCustomMainScript& stage)> initEditUI = [](FieldCustomMainScript&) {};
};
inline StageHooks stageHooks;
