#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "editor/browser/StageBrowser.h"

/// "StageMakeList": the player's own stages, or everyone's. The filters are statics, so that the list is the same after
/// a stage.
class StageMakeListMainScript : public OrvithMonoBehaviour {
public:
  enum class StageMakeMode { Jibun, Minna };

  static inline StageMakeMode _StageMakeMode = StageMakeMode::Jibun;
  static inline int favNumInputValue = 5, goodNumInputValue = 20;
  static inline std::string searchInputFieldValue_My, searchInputFieldValue_Minna;
  /// Set by a profile's stage search.
  static inline std::string searchPlayerId, searchPlayerName_View;
  static inline int JibunSortType = 0, MinnaSortType = 1;
  static inline std::string whereDate = "過去3ヶ月";
  static inline bool favMode = false;
  static inline int sureSkipNum = 0;

  static bool isOwnList() { return _StageMakeMode == StageMakeMode::Jibun; }
  static void forgetSearchedPlayer();
  static void build();
  /// Empty on the other screens.
  static Ref<StageMakeListMainScript> find();

  /// How many stages the player may have.
  int creatableStageMaxNum = 0;

  void updateList();
  void started() override;

private:
  static constexpr int pageSize = 50;
  /// The mode to which the page and `favMode` belong.
  static inline StageMakeMode surePagingStageMakeMode = StageMakeMode::Jibun;

  void addSearchLine(look::Parent parent);
  void addFilterLine(look::Parent parent);
  void addThreshold(look::Parent parent, const std::string& name, float x, const std::string& icon, int& value,
                    int least);
  void addFoot(look::Parent parent);
  void reflesh();
  void selectListData();
  void updatePager();
  void showFirstPage();
  void pushPrevButton();
  void pushNextButton();
  void pushFavButton();
  void pushNewStageButton();

  Ref<Text> titleText, setsumeiText;
  Ref<Button> toukouButton, favButton;
  Ref<Dropdown> dateDropDown;
  Ref<stageBrowser::StageRows> stageList;
  look::Pager pager;
  bool sureMorePage = false;
};
