/*
 * Lets the player pick the object that the put button places, from a sideways strip that can be
 * narrowed to one group. `InitScroll` builds the strip once; after that `rows_` holds the objects
 * of the current group, and cell indices refer to it. A press hands the object's id to the editor,
 * whose `onPicked` signal moves the frame in the strip. Choosing a group in the popup ends in
 * `updateScroll`, which replaces the rows and restyles the group button.
 */
#include "editor/edit/CellPalette.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"

namespace {

using enum ScrollItemType;

struct Group {
  ScrollItemType type;
  const char* label;
  Color color;
};

constexpr Color ground = palette::leaf, device = palette::sea, danger = palette::coral, pickup = palette::amber,
                other = palette::violet;

// clang-format off
constexpr Group groups[] = {
    {All, "すべて", palette::slate},
    {Point, "地点", other},         {Event, "イベント", other},     {Word, "文字", other},
    {BGObj, "背景", other},         {Sound, "サウンド", other},
    {Dungeon, "ダンジョン", ground}, {Cave, "洞窟", ground},         {Desert, "砂漠", ground},
    {Snow, "雪", ground},           {Planet, "宇宙", ground},       {Remains, "遺跡", ground},
    {Simple, "シンプル", ground},   {Pipe, "パイプ", ground},       {Metal, "鉄", ground},
    {Special, "特殊", device},      {Switch, "スイッチ", device},   {Move, "移動", device},
    {Dai, "台", device},            {Water, "水", device},          {Electric, "電気", device},
    {Obj, "オブジェ", device},      {Taru, "タル", device},         {Warp, "ワープ", device},
    {Enemy, "敵", danger},          {Hari, "針", danger},           {Trap, "トラップ", danger},
    {Coin, "コイン", pickup},       {Item, "アイテム", pickup},     {Soubi, "装備", pickup},
    {Key, "カギ", pickup},
};
// clang-format on

const Group& groupOf(ScrollItemType type) {
  // A type without a row in the table gets the first one, so the entry for All must stay in front.
  const auto found = std::ranges::find(groups, type, &Group::type);
  return found == std::end(groups) ? groups[0] : *found;
}

// `rows` is a local list, which is cut down to the group. Hidden objects are dropped even for All.
std::vector<StageEditor::Row> rowsOf(ScrollItemType group) {
  auto rows = CellItemList();
  std::erase_if(
      rows, [group](const auto& row) { return row->isScrollHide || (group != All && row->scrollItemType != group); });
  return rows;
}

// Makes an empty cell. `fillCell` later finds "Ground" and "Icon" by these names.
Ref<GameObject> makeCell(const Ref<GameObject>& parent) {
  const auto cell = look::plate(parent, "Cell", {0, 0, 110, 110}, look::Skin::Card);
  cell->object().add<Button>();
  look::group(cell, "Ground", {0, 0, 96, 96})->add<Image>();
  CellPalette::addIcon(cell, {}, 80);
  return cell->object();
}

}  // namespace

Color CellPalette::colorOf(ScrollItemType group) { return groupOf(group).color; }

Ref<Image> CellPalette::addIcon(look::Parent parent, Vec2 at, float side) {
  // Not a pixel image, which would let a picture of several cells overflow.
  const auto icon = look::group(parent, "Icon", {at.x, at.y, side, side})->add<Image>();
  icon->keepsAspect = true;
  return icon;
}

void CellPalette::showIcon(Image& icon, const CellItem& row) {
  icon.sprite = row.GetIconSprite();
  // An object without a sprite turns the image off. The same image may show another object later,
  // so it is set both ways.
  icon.setEnabled(bool(icon.sprite));
  // The tint of water is all but clear, which must not hide its picture.
  const Color tint = row.iconColor;
  // A tint with alpha 0.2 becomes an opaque colour, one fifth of the way from white to the tint.
  // From 0.5 upwards the tint is used as it is.
  icon.color = tint.a < 0.5f ? Color::mix(palette::white, tint.withAlpha(1), tint.a) : tint;
  icon.object().setRotation(Quat::euler(row.iconRotate.x, row.iconRotate.y, row.iconRotate.z));
}

// The object must have its size before this call, since the button and the list divide it up. At
// 870 units the button spans -435 to -215 and the list -205 to 435.
void CellPalette::InitScroll(StageEditor& editor) {
  // The last cell is cut off, which shows that there are more.
  constexpr float buttonWidth = 220, gap = 10;
  editor_ = &editor;
  const Vec2 size = object().size();
  changeScollItemTypeButton =
      look::button(*this, "ChangeScollItemTypeButton", {(buttonWidth - size.x) / 2, 0, buttonWidth, size.y}, "");
  const auto label = changeScollItemTypeButton->object().child("Text");
  label->setPosition({26, look::pixel});
  label->setSize({140, 80});
  look::icon(changeScollItemTypeButton, "Icon", {-72, look::pixel}, "menu");
  changeScollItemTypeButton->listen(this, &CellPalette::openGroupChooser);

  const look::Area area{(buttonWidth + gap) / 2, 0, size.x - buttonWidth - gap, size.y};
  itemScrollView = look::longList(*this, "ItemScrollView", area, makeCell,
                                  [this](GameObject& cell, int index) { fillCell(cell, index); });
  itemScrollView->spacing = 4;
  itemScrollView->get<ScrollView>()->isSideways = true;
  itemScrollView->get<ScrollView>()->content->setSize({0, size.y});
  itemScrollView->object().child("ScrollMark")->destroy();  // it is drawn for upright lists
  // The frame isn't moved here: the `onPicked` listener below does that, and so covers picks made
  // elsewhere too.
  itemScrollView->onPressed.listen(this, [this](int index) {
    editor_->setRedButton(rows_.at(size_t(index))->dataID);
    AudioScript::startSE_Tero();
  });
  updateScroll();
  editor.onPicked.listen(this, [this] { frameChosen(); });
}

void CellPalette::updateScroll() {
  // The rows must be replaced before the list is shown, because `fillCell` looks them up by index.
  // The frame comes after, as its index counts within the new rows.
  rows_ = rowsOf(nowScrollItemType);
  itemScrollView->show(int(rows_.size()));
  frameChosen();
  changeScollItemTypeButton->object().getBelow<Text>()->text = groupOf(nowScrollItemType).label;
  changeScollItemTypeButton->get<look::Plate>()->color = colorOf(nowScrollItemType);
}

void CellPalette::frameChosen() {
  const auto chosen =
      std::ranges::find(rows_, StageEditor::SelectingRedItemDataID, [](const auto& row) { return row->dataID; });
  // -1 stands for no selection, when the picked object belongs to another group.
  itemScrollView->select(chosen == rows_.end() ? -1 : int(chosen - rows_.begin()));
}

void CellPalette::fillCell(GameObject& cell, int index) const {
  const CellItem& row = *rows_.at(size_t(index));
  cell.setName("Cell " + row.prerabName);
  cell.child("Ground")->get<Image>()->color = index == itemScrollView->selected()
                                                  ? CommonFunc::getFloatColorFor255(0, 255, 255, 100)
                                                  : CommonFunc::getFloatColorFor255(255, 255, 255, 77);
  showIcon(*cell.child("Icon")->get<Image>(), row);
}

void CellPalette::openGroupChooser() {
  AudioScript::startSE_Button4();
  const auto root = look::group(editor_->stage().board, "TileGroupSettingPopup", {});
  const auto window = look::popup(root, "TileGroupSettingPopupBG", {0, 0, 860, 1320}, "グループ");
  look::closeButton(window)->listen([root] { root->destroy(); });
  // The 31 groups make 11 rows of three: 11 * 100 + 10 * 8 is 1180, the full height of this area.
  // One more row needs a taller window or smaller cells.
  const auto grid = look::group(window, "Groups", {0, -30, 800, 1180})->add<Grid>();
  grid->cell = {260, 100};
  grid->spacing = {8, 8};
  grid->columns = 3;
  for (const Group& group : groups) {
    const auto button = look::button(grid, "Group" + nameOf(group.type), {0, 0, 260, 100}, group.label);
    button->get<look::Plate>()->color = group.color;
    const auto label = button->object().child("Text");
    label->setPosition({32, look::pixel});
    label->setSize({160, 80});
    // A group is pictured by its first object. Each group in the table other than All therefore
    // needs at least one that isn't hidden, or `at(0)` throws.
    if (group.type == All)
      look::icon(button, "Icon", {-85, look::pixel}, "menu");
    else
      showIcon(*addIcon(button, {-85, look::pixel}, 16 * look::pixel), *rowsOf(group.type).at(0));
    screens::onTap(button, [this, root, type = group.type] {
      root->destroy();
      updateScrollItemType(type);
    });
  }
  grid->arrange();
}

// The group is kept in a static, so a palette built later in the same process opens with it.
void CellPalette::updateScrollItemType(ScrollItemType group) {
  nowScrollItemType = group;
  updateScroll();
  AudioScript::startSE_Button1();
  // The flag is touched only when the group is Sound. The first such choice sets it and goes on to
  // the notice; later ones return here.
  if (group != Sound || std::exchange(isSoundAlertOpened, true)) return;
  TojiruPopupScript::create(
      "【使用上の注意】\n"
      "意図的な音割れや騒音を目的としたステージを投稿した場合、"
      "ステージ削除またはBANの対象となりますのでお気をつけください\n"
      "※アプリ起動後に毎回表示されます",
      "わかった", {});
}
