#pragma once

#include "core/look/Look.h"
#include "editor/edit/StageEditor.h"

/// The strip of objects from which the put button's is picked, and the chooser of its group.
class CellPalette : public Component {
public:
  // These last as long as the process.
  static inline ScrollItemType nowScrollItemType = ScrollItemType::All;
  static inline bool isSoundAlertOpened = false;

  /// Fills its own object.
  void InitScroll(StageEditor& editor);

  /// That of the group's button in the chooser.
  static Color colorOf(ScrollItemType group);
  /// A picture for `showIcon`.
  static Ref<Image> addIcon(look::Parent parent, Vec2 at, float side);
  static void showIcon(Image& icon, const CellItem& row);

private:
  void updateScroll();
  /// Marks the part that the button puts, if it is in this group.
  void frameChosen();
  void fillCell(GameObject& cell, int index) const;
  void openGroupChooser();
  void updateScrollItemType(ScrollItemType group);

  Ref<StageEditor> editor_;
  Ref<ScrollList> itemScrollView;
  Ref<Button> changeScollItemTypeButton;
  std::vector<StageEditor::Row> rows_;
};
