#pragma once

#include "editor/objects/CellItemSyousai.h"
#include "engine/draw/Sprite.h"

/// The palette's groups. `All` is the choice of every group; no row has it.
enum class ScrollItemType {
  All = 0,
  Dungeon = 100,
  Cave = 101,
  Desert = 102,
  Snow = 103,
  Planet = 104,
  Remains = 105,
  Sound = 201,
  Switch = 202,
  Move = 203,
  Water = 204,
  Special = 205,
  Pipe = 206,
  Key = 207,
  Electric = 208,
  Metal = 209,
  Dai = 300,
  Hari = 301,
  Obj = 302,
  Taru = 303,
  Coin = 400,
  Soubi = 401,
  Enemy = 402,
  Item = 403,
  Trap = 404,
  Word = 405,
  Point = 500,
  Event = 501,
  BGObj = 502,
  Warp = 503,
  Simple = 504,
};
/// The member's name, which is also the folder of its rows' templates.
std::string nameOf(ScrollItemType type);

/// One kind of object that a stage can hold: a row of the object catalogue.
struct CellItem {
  /// Decides which objects may share a cell.
  enum class Layer {
    OnlyCellOne = 10,
    Sen = 19,
    Dai = 20,
    Taru = 21,
    Element = 25,
    Item = 30,
    HiddenItemBlock = 50,
    Pipe = 150,
    Water = 200,
    WaterObj = 210,
    Note = 500,
    Senhu = 501,
    SaiseiSen = 502,
    LoopNote = 503,
    TempoNote = 504,
    LineControl = 505,
    BGObj = 1000,
  };

  /// What stages store for an object of this row.
  std::string dataID;
  /// The name of the template, and the one that the editor shows.
  std::string prerabName;
  ScrollItemType scrollItemType = ScrollItemType::All;
  int cost = 1;
  bool costIsTextLength = false;
  Layer layer = Layer::OnlyCellOne;
  /// -1 is no limit. Nothing checks the minimum.
  int minPutableNum = -1, maxPutableNum = -1;
  int coinNum = 0;
  /// Left out of the palette; stages may still hold it.
  bool isScrollHide = false;
  Color iconColor = {};
  Vec3 iconRotate = {}, iconScale = {1, 1, 1};
  /// The icon, where it isn't the template's own picture.
  std::string OverrideSpritePath = {};
  /// The settings for the next object put from the palette, shared with other rows. Null without settings.
  std::shared_ptr<CellItemSyousai> Syousai = {};
  /// The description; may be empty.
  std::string setsumei = {};
  mutable Sprite iconSprite = {};
  struct Motion {
    bool isLoose = false, turns = false;
  };
  mutable std::optional<Motion> knownMotion = {};

  std::string getPrefabFolderName() const { return nameOf(scrollItemType); }
  /// For `Templates::create`.
  std::string getPrefabPath() const;
  /// `syousai` is the set that the object is placed from, or its own copy; null for a row without one.
  int Cost(const CellItemSyousai* syousai) const;
  bool IsOnlyObject() const { return maxPutableNum == 1; }
  /// Whether a cell may hold several of a layer.
  static bool stacks(Layer layer) { return layer == Layer::Note || layer == Layer::LineControl; }
  /// How many the editor puts there, which is two notes of every instrument. Stored stages and moved ranges may hold
  /// more.
  static constexpr int mostStacked = 64;
  /// Heavy objects are counted together.
  bool isHeavy() const { return scrollItemType == ScrollItemType::Obj || scrollItemType == ScrollItemType::Enemy; }
  static constexpr int mostHeavy = 50;
  /// So are those that fall or can be pushed.
  bool isLoose() const { return motion().isLoose; }
  static constexpr int mostLoose = 250;
  /// And those with a motor: the longest rods and largest screws reach each other all over a stage.
  bool turns() const { return motion().turns; }
  static constexpr int mostTurning = 100;
  /// Of its template.
  const Motion& motion() const;
  Sprite GetIconSprite() const;
};
std::string nameOf(CellItem::Layer layer);

/// The rows in palette order; empty before the first `InitCellItemList`.
const std::vector<std::shared_ptr<CellItem>>& CellItemList();
/// Builds the list if there is none. `isListClear` builds it anew, with every setting at its default; whoever holds an
/// old row may go on using it.
void InitCellItemList(bool isListClear);
/// Null for an id that no row has. Builds the list if there is none.
std::shared_ptr<CellItem> findCellItem(const std::string& dataID);
