#pragma once

#include "core/look/Look.h"
#include "editor/edit/RangeTool.h"

class ActionFieldPlayLineScript;

/// The stage scene's interface in edit mode: a tool bar above the stage, and below it a panel with the palette and the
/// buttons for both thumbs.
class EditScreen : public Component {
public:
  static void initEditUI(FieldCustomMainScript& stage);

private:
  void build(FieldCustomMainScript& stage);
  void addToolBar();
  void addViewButtons();
  void addInfo(const Ref<GameObject>& panel);
  void addCursorButtons(const Ref<GameObject>& panel);
  void addPutButtons(const Ref<GameObject>& panel);
  void addRangeButtons(const Ref<GameObject>& panel);
  void addRePositionButtons(const Ref<GameObject>& panel);

  void placeCamera();
  void showCursor();
  /// Shows the buttons and the words of what the player is doing: putting, repositioning or selecting a range.
  void refresh();
  void refreshRangeButtons();
  void setCellNameText(const std::string& name, const std::string& setsumei);

  void pushTileSettingButton();
  void findNextCoin();
  void togglePreview();

  Ref<StageEditor> editor_;
  Ref<RangeTool> range_;
  Ref<CellFrame> cursor_, grabMarker_;
  Ref<GameObject> focusList_, putBoard_, rangeSelectBoad, rePositionBoad;
  Ref<Text> positionText, cellNameText, cellSetsumeiText;
  Ref<Image> RedButtonItemImage;
  Ref<Button> tileSettingButton, previewButton, rangeButton;
  Ref<Button> rangeSelectDecideButton, rangeSelectCancelButton, rangeSelectCopyButton, rangeSelectDeleteButton;
  Ref<ActionFieldPlayLineScript> previewLine_;
  size_t seachingPuttedCoinIndex = 0;
};
