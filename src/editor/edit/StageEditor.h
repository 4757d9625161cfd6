#pragma once

#include "editor/FieldCustomMainScript.h"
#include "editor/objects/CellItem.h"

/// The operations that change the stage in edit mode, and the cursor at which they work. EditScreen.h has the buttons.
class StageEditor : public Component {
public:
  using Row = std::shared_ptr<CellItem>;
  using Cell = std::shared_ptr<CustomCell>;
  enum class EditButtonType { Red, Yellow };  // put, delete

  static constexpr float CAMERA_ZOOM_MAX_Z = -5, CAMERA_ZOOM_MIN_Z = -100;
  // These last as long as the process, so that a test play returns to the same view and object.
  static inline float editCameraZoomZ = -30;
  static inline std::string SelectingRedItemDataID = "1";

  void begin(FieldCustomMainScript& stage);
  FieldCustomMainScript& stage() const { return *stage_; }
  CustomMapDetail& detail() const { return stage_->detail(); }

  // The cursor and the camera.
  Vec2 cursor() const { return detail().CursolPos; }
  void setCursorPos(Vec2 position);
  /// By `shiftValue` cells in a direction.
  void cursorMove(Vec2 direction);
  void cameraZoom(float z);
  int shiftValue = 1;
  bool isCursorLocked = false;
  /// While it is open, the cursor and the put and delete buttons do nothing.
  Ref<GameObject> tileSettingPopup;
  Signal<> onCursorMoved, onZoomed;

  // The object on the put button.
  const Row& RedButtonCellItem() const { return picked_; }
  void setRedButton(const std::string& dataID);
  Signal<> onPicked;

  // Putting and deleting.
  void pushPutButton(EditButtonType type);
  /// For a held button: acts once in each cell that the cursor enters.
  void pushNagaoshiPutButton(EditButtonType type);
  /// Places an object with a copy of `syousai`. Tells the player why not, except where the cell is taken.
  bool putCell(const Row& putCellItem, const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position);
  bool putLayerCheck(const CellItem& putCellItem, Vec2 position) const;
  static bool checkLayer(CellItem::Layer putedLayer, CellItem::Layer putLayer);
  /// Tells the player when the cost does not fit.
  bool putCheckCost(int cost) const;
  void deleteCell(Cell targetCell);
  bool moveCell(CustomCell& customCell, Vec2 position);
  /// Spawns the object anew, after its settings have changed.
  void replaceCell(CustomCell& targetCell, int plusCost);
  /// In placing order.
  std::vector<Cell> cellsAt(Vec2 position) const;
  Signal<> onCellsChanged;

  // Repositioning one object: it stays where it is until the new place is decided.
  const Cell& grabingCell() const { return grabbed_; }
  bool rePositionCell(const Cell& targetCell);
  bool rePositionDecide();
  void rePositionEnd();
  Signal<> onGrabChanged;

private:
  /// These tell the player what is too many.
  bool checkRoom(const CellItem& row, Vec2 position) const;
  bool checkCounts(const CellItem& row) const;
  void place(const Row& row, const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position);

  Ref<FieldCustomMainScript> stage_;
  Row picked_;
  Cell grabbed_;
  /// A put or delete was tried since the cursor last moved.
  bool putted = false;
};
