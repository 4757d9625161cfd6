#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "core/look/Look.h"
#include "editor/StageData.h"

class FreeKeijibanSureRecordScript;
class StageRankingTab;

/// "StageMakeList/StageMakeListRecordDetailPopup": one stage, and all that can be done with it. What it offers depends
/// on the list screen's mode, and on whether the stage is published.
class StageMakeListRecordDetailPopupScript : public OrvithMonoBehaviour {
public:
  /// The row that opened it, if any.
  Ref<FreeKeijibanSureRecordScript> fksrs;
  bool MyFavling = false;

  /// Builds the popup; call it once. A change of the genre is written into the record.
  void OpenInit(std::shared_ptr<StageData> stageData);

private:
  enum class TabType { Main, Ranking };
  using Action = void (StageMakeListRecordDetailPopupScript::*)();

  bool isPublished() const { return _StageData->toukou_flg == 1; }
  void addGenreLine();
  /// False for another player's stage, which shows no id.
  bool addStageId();
  void addDescription(bool hasStageId);
  void addButtons();
  void switchTab(TabType tab);

  void pushPlayButton();
  void pushEditButton();
  void pushCopyButton();
  void pushDeleteButton();
  void pushToukouButton();
  void pushToukouCancelButton();
  void pushRankingButton();
  void profileSearch();
  void showSureViewPopup();
  void updateFav();
  void updateFavButton();
  void askGenre(int kind);

  void requestToukouCheck();
  void toukouCancel();
  void requestDeleteStage();
  void requestUpdateKind(int afterKind);
  /// Closing the message closes this popup and reloads the list.
  void finishWith(const std::string& message);
  /// An action for a reply or a popup, which may come when this popup is gone.
  std::function<void()> later(Action action);

  std::shared_ptr<StageData> _StageData;
  Ref<GameObject> mainTab;
  Ref<StageRankingTab> rankingTab;
  Ref<Button> favButton, closeButton;
};
