#pragma once

#include "core/look/Look.h"
#include "editor/edit/StageEditor.h"

/// The objects under the cursor, each with its buttons for settings, repositioning and deleting. The rows hang from
/// the position of this object.
class FocusList : public Component {
public:
  void begin(StageEditor& editor);
  /// Once a frame at most: a range operation changes thousands of objects.
  void late() override;

private:
  struct Line {
    Ref<GameObject> root;
    Ref<Button> settings;
  };
  void addLine(size_t index);
  void refreshFocusDetail();

  Ref<StageEditor> editor_;
  std::vector<Line> lines_;
  std::vector<StageEditor::Cell> focusCustomCells;
  bool isStale_ = true;
};
