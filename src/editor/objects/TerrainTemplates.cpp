// What stands still: plain blocks, slopes, grounds, shapes and decoration.
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "editor/objects/CellMarkers.h"

using namespace gimmickParts;
using blockParts::icon;
using blockParts::picture;
using blockParts::solid;

namespace {

using Dimension = ActionFieldUnitScript::DimationableType;

// Negative, so that flipping the sign, as binders::decoration does for a picture in front, gives
// 30.
constexpr int decorationOrder = -30;

std::string part(const std::string& name) { return "CustomMap/Parts/" + name; }

// The root's name picks the picture, so one builder serves all the plain block rows.
void buildBlock(GameObject& root) { blockParts::block(root, icon(root.name())); }

// The picture is repeated over the size, not stretched, and the collider gets the same size, so
// what is seen and what is solid agree.
void buildTiled(GameObject& object, const std::string& name, Vec2 size) {
  const auto image = picture(object, name);
  image->size = size;
  image->fill = Fill::Tiled;
  solid(object, size);
}

/// On the root, since black holes spare grounds by their name.
void buildGround(GameObject& root) {
  buildTiled(root, icon(root.name()), {5, 5});
  blockParts::unit(root).Dimationable = Dimension::Ground;
}

// A right triangle filling half a cell. The corner is measured from the cell's center, and
// boundType is handed to the jumpable script.
struct Slope {
  const char* name;
  Vec2 corner;  // the right angle
  int boundType;
};

constexpr Slope slopes[] = {{"遺跡ブロック→／", {0.5f, -0.5f}, FieldBeamScript::BOUND_TYPE_LEFT_UP},
                            {"遺跡ブロック→＼", {0.5f, 0.5f}, FieldBeamScript::BOUND_TYPE_DOWN_LEFT},
                            {"遺跡ブロック／←", {-0.5f, 0.5f}, FieldBeamScript::BOUND_TYPE_RIGHT_DOWN},
                            {"遺跡ブロック＼←", {-0.5f, -0.5f}, FieldBeamScript::BOUND_TYPE_UP_RIGHT}};

void buildSlope(GameObject& root, const Slope& slope) {
  picture(root, icon(root.name()));
  const Vec2 corner = slope.corner;
  // The other two points each flip one coordinate of the corner. For ／ with its corner at (0.5,
  // -0.5) they are (-0.5, -0.5) and (0.5, 0.5), which leaves the upper left half open.
  root.add<PolygonCollider>()->points = {{-corner.x, corner.y}, corner, {corner.x, -corner.y}};
  markSolid(root);
  // The script has to be on the root by now, so this stays after markSolid.
  root.get<ActionFieldJumpableScript>()->boundType = slope.boundType;
  blockParts::status(root).beamStop = true;
}

void defineBlocks() {
  for (const char* row : {"Dungeon/ダンジョンブロック", "Planet/宇宙ブロック", "Cave/洞窟ブロック", "Cave/土ブロック",
                          "Snow/氷洞窟ブロック", "Remains/遺跡ブロック", "Desert/砂漠ブロックA", "Desert/砂漠ブロックB",
                          "Desert/砂漠ブロックC", "Desert/砂漠ブロックD", "Special/アダマンタイト"})
    defineCell(row, buildBlock);
  for (const char* side : {"左上", "上", "右上", "左", "中", "右", "左下", "下", "右下"})
    defineCell(std::string("Planet/雲_") + side, buildBlock);
  // Capturing by reference works because slopes lives as long as the program; a local array would
  // be gone by the time a cell is built.
  for (const Slope& slope : slopes)
    defineCell(std::string("Remains/") + slope.name, [&slope](GameObject& root) { buildSlope(root, slope); });

  // In a stage these two can't be told from the real block; the editor marks them.
  for (const auto& [name, order] :
       {std::pair{"遺跡ブロック判定なし", blockParts::behind}, {"遺跡ブロック目隠し", beforeFigures}})
    defineCell(std::string("Remains/") + name, [order](GameObject& root) {
      // Both show the picture of the real block, while the one named after the cell goes to
      // iconSprite. Neither calls solid, so they get no collider here.
      picture(root, icon("遺跡ブロック"), order);
      root.add<FieldCustomCellInfoScript>()->iconSprite = sprites::get(icon(root.name()));
    });

  defineCell("Dungeon/ダンジョン柱",
             [](GameObject& root) { buildTiled(*child(root, "Body"), icon(root.name()), {1, 1}); });
  for (const char* row :
       {"Dungeon/ダンジョングラウンド", "Planet/宇宙グラウンド", "Cave/洞窟グラウンド", "Cave/土グラウンド",
        "Snow/氷洞窟グラウンド", "Desert/砂漠グラウンドA", "Desert/砂漠グラウンドB", "Desert/砂漠グラウンドC",
        "Desert/砂漠グラウンドD", "Remains/遺跡グラウンド"})
    defineCell(row, buildGround);
}

enum class Touch { Solid, Passable, OneWay };

// Passable stops after the picture. Solid adds a collider, and OneWay adds the platform on top of
// that and lets beams through, unlike the slopes, which stop them.
void buildShape(GameObject& object, Vec2 size, Touch touch) {
  const auto image = picture(object, part("plain"), touch == Touch::Passable ? blockParts::behind : blockParts::level);
  image->size = size;
  image->color = Color::rgb(0x050505);
  if (touch == Touch::Passable) return;
  solid(object, size);
  if (touch != Touch::OneWay) return;
  object.add<OneWayPlatform>();
  blockParts::status(object).beamStop = false;
}

void defineShapes() {
  struct Bar {
    std::string name;
    float thickness;
    Touch touch;
  };
  // Each kind is defined twice, as _黒 and _色, from the same near-black template, so the two differ
  // only in name here. The shape sits on a child called Body, which layOutThickBar looks up to
  // resize and turn it without touching the root.
  for (const Bar& bar :
       {Bar{"棒", 0.125f, Touch::Solid}, Bar{"厚棒", 0.04f, Touch::Solid}, Bar{"線", 0.0625f, Touch::Passable},
        Bar{"厚線", 0.04f, Touch::Passable}, Bar{"ステップ", 0.04f, Touch::OneWay}})
    for (const char* paint : {"_黒", "_色"})
      defineCell("Simple/" + bar.name + paint,
                 [bar](GameObject& root) { buildShape(*child(root, "Body"), {2, bar.thickness}, bar.touch); });

  for (const Touch touch : {Touch::Solid, Touch::Passable}) {
    const std::string ending = touch == Touch::Passable ? "_判定なし" : "";
    defineCell("Simple/シンプルブロック" + ending, [touch](GameObject& root) { buildShape(root, {1, 1}, touch); });
    defineCell("Simple/シンプルグラウンド" + ending, [touch](GameObject& root) {
      buildShape(root, {5, 5}, touch);
      // Only the solid version counts as ground; the one without a collider keeps the unit
      // untouched.
      if (touch == Touch::Solid) blockParts::unit(root).Dimationable = Dimension::Ground;
    });
  }
}

/// A plant stands on the lower edge of its cell.
void defineDecoration() {
  for (const char* name : {"背景雲", "楕円雲", "滝", "砂滝"})
    defineCell(std::string("BGObj/") + name,
               [](GameObject& root) { picture(*child(root, "Image"), icon(root.name()), decorationOrder); });
  for (const char* name : {"しげみ", "マッチ木"})
    defineCell(std::string("BGObj/") + name, [](GameObject& root) {
      const auto image = picture(*child(root, "Image"), icon(root.name()), decorationOrder);
      // Raises the picture by half its height less half a cell: one 2 high moves up 0.5 and spans
      // -0.5 to 1.5.
      image->object().setPosition({0, image->sprite.size().y / 2 - 0.5f});
    });
}

// The initializer runs the three functions during static initialization, so the cells are defined
// without anyone calling in. Whatever defineCell relies on must be usable that early.
const bool defined = [] {
  defineBlocks();
  defineShapes();
  defineDecoration();
  return true;
}();

}  // namespace
