#pragma once

#include <memory>
#include <optional>

#include "action/menu/FieldMenuPopupScript.h"
#include "editor/StageData.h"
#include "field/CharaChip.h"

struct CellItem;
class CellItemSyousai;

enum class CustomMapMode {
  None,
  Edit,
  TestPlay,           // from the start object
  Play,               // a stored stage
  TestPlayCursorPos,  // from the editor's cursor, without the countdown
};

/// The values are stored in stages.
enum class BGType {
  White,
  Black,
  Yozora,
  Planet1,
  Yuyake,
  ZeroOne,
  Sky_1,
  Beju,
  Planet2,
  Doukutsu1,
  Tower1,
  IceDoukutsu1,
  Doukutsu2,
  Kaityu1,
  Kaityu2,
  KaityuYuyake1,
  KaityuYuyake2,
  Doukutsu3,
  Doukutsu4,
  Yama1,
  Kawa1,
  Mizuiro,
  Orange,
  Green,
  Mizuiro2,
};

using SoubiType = FieldMenuPopupScript::SoubiType;

/// One placed object.
struct CustomCell {
  /// Spawned anew in every scene. A binder may move it off `Position`.
  Ref<GameObject> CellObj;
  /// Its grid cell: whole numbers, with z 0.
  Vec3 Position;
  std::shared_ptr<CellItem> cellItem;
  /// Its own copy of the row's options; empty for a row without any.
  std::shared_ptr<CellItemSyousai> ClonedSyousai;
};

/// The stage in memory. It is all that one stage scene hands to the next.
struct CustomMapDetail {
  explicit CustomMapDetail(CustomMapMode mode) : _CustomMapMode(mode) {}

  /// The record it was loaded from; an empty record for a new stage, and none until then.
  std::optional<::StageData> StageData;
  std::string StageID, StageName = "新しいステージ", StageSetsumei = "説明なし";
  PlayerChipType _PlayerChipType = PlayerChipType::TAVI;
  ::SoubiType SoubiType = ::SoubiType::OriginalAtk_Jump;
  ::BGType BGType = ::BGType::White;
  StageKind Kind = StageKind::NoneKind;
  int Life = 3, LifeMax = 10;
  int StageBgmType = 12;
  float CameraDistance = -15;
  int EditBgm = 12;
  CustomMapMode _CustomMapMode;

  /// In placing order.
  std::vector<std::shared_ptr<CustomCell>> CustomCellList;
  Vec2 CursolPos, cursorMinPos{-999, -999}, cursorMaxPos{999, 999};
  /// The budget limits only what the editor puts.
  int totalCostMax = 1000, totalCost = 0;

  bool isEditing() const { return _CustomMapMode == CustomMapMode::None || _CustomMapMode == CustomMapMode::Edit; }
  bool isTestPlay() const {
    return _CustomMapMode == CustomMapMode::TestPlay || _CustomMapMode == CustomMapMode::TestPlayCursorPos;
  }
  /// The first placed object of a row; null when there is none.
  const CustomCell* findCell(std::string_view dataID) const;
  /// Records an object with a copy of `syousai`, and adds its cost. It spawns nothing.
  std::shared_ptr<CustomCell> addCell(const std::shared_ptr<CellItem>& row,
                                      const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position);
};
