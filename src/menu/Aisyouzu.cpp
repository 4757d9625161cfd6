/*
 * Defines a popup with a square chart of damage: the attacking element picks the row, the
 * defending one the column. Each cell asks affinity::ofElements for a percentage and looks it up
 * in the marks table, which also feeds the legend below. All positions count from the centre of
 * the parent, with y growing upwards.
 */
#include "core/CommonFunc.h"
#include "core/look/Elements.h"
#include "core/look/Look.h"
#include "model/Affinity.h"
#include "model/Codes.h"

// The chart of the elements, drawn from the table that battles use.

namespace {

// Counts on ELE_DENSETSU being the last element and on numbers that start at 0 without gaps.
constexpr int elements = ELE_DENSETSU + 1;
constexpr float cellWidth = 58, cellHeight = 66, headWidth = 116, headHeight = 100;
// The chart grows with the elements, the window doesn't: 13 columns need 116 + 13 * 58 = 870 of
// its 880 units, and a 14th would stick out.
constexpr float chartWidth = headWidth + elements * cellWidth, chartHeight = headHeight + elements * cellHeight;

struct Mark {
  int percent;
  const char *sign, *words;
  Color ground, ink;
};
// The percentages are the keys of the chart, and the order is that of the legend. A new multiplier
// in battle needs a row here, or its cells stay without a sign.
constexpr Mark marks[] = {{300, "◎", "3倍", palette::gold, palette::ink},
                          {200, "○", "2倍", palette::moss, palette::white},
                          {50, "△", "1/2", palette::blood, palette::white},
                          {25, "▲", "1/4", palette::violet, palette::white},
                          {0, "×", "無効", palette::ink, palette::cloud}};

Ref<GameObject> addCell(look::Parent parent, const std::string& name, Vec2 at, Color ground) {
  // One pixel less in each direction leaves a thin line between neighbouring cells.
  const auto cell = look::group(parent, name, {at.x, at.y, cellWidth - look::pixel, cellHeight - look::pixel});
  cell->add<Image>()->color = ground;
  return cell;
}

void addMark(look::Parent parent, const std::string& name, Vec2 at, const Mark& mark) {
  const auto cell = addCell(parent, name, at, mark.ground);
  const auto sign = look::text(cell, "Sign", {0, 0, 52, 56}, mark.sign, look::Type::Heading, Align::Center);
  sign->color = mark.ink;
  sign->outline = 0;
  sign->shadow = {};
}

void addChart(look::Parent parent, float y) {
  const auto chart = look::group(parent, "Chart", {0, y, chartWidth, chartHeight});
  const float left = -chartWidth / 2, top = chartHeight / 2;
  // The half puts the point in the middle of a cell: column 0 lies 116 + 29 = 145 from the left
  // edge, row 0 lies 100 + 33 = 133 below the top.
  const auto columnX = [&](int element) { return left + headWidth + (float(element) + 0.5f) * cellWidth; };
  const auto rowY = [&](int element) { return top - headHeight - (float(element) + 0.5f) * cellHeight; };
  look::text(chart, "Axes", {left + headWidth / 2, top - headHeight / 2, headWidth, 80}, "受け→\n攻め↓",
             look::Type::Small, Align::Center)
      ->color = palette::gold;

  for (int element = 0; element < elements; element++) {
    const std::string icon = fmt::format("element{}", element), name = look::elementName(element);
    look::icon(chart, "ColumnIcon", {columnX(element), top - 30}, icon);
    look::text(chart, "ColumnName", {columnX(element), top - 78, cellWidth, 36}, name, look::Type::Small, Align::Center)
        ->wraps = false;
    // Icon and name share the head of 116 units: the name is 58 wide around 84, so it ends at 113,
    // just before the first cell.
    look::icon(chart, "RowIcon", {left + 26, rowY(element)}, icon);
    look::text(chart, "RowName", {left + 84, rowY(element), 58, 40}, name, look::Type::Small, Align::Center)->wraps =
        false;
  }
  for (int attack = 0; attack < elements; attack++)
    for (int defender = 0; defender < elements; defender++) {
      const std::string name = fmt::format("Cell{}_{}", attack, defender);
      const Vec2 at{columnX(defender), rowY(attack)};
      // Only an exact match counts: 200 finds ○, while 100 finds nothing and leaves a bare cell, a
      // little stronger in odd rows so that the eye can follow them.
      const auto mark = std::ranges::find(marks, affinity::ofElements(attack, defender), &Mark::percent);
      if (mark != std::end(marks))
        addMark(chart, name, at, *mark);
      else
        addCell(chart, name, at, palette::slate.withAlpha(attack % 2 ? 0.5f : 0.3f));
    }
}

void addLegend(look::Parent parent, float y) {
  float x = -360;
  for (const Mark& mark : marks) {
    addMark(parent, "Legend", {x, y}, mark);
    look::text(parent, "LegendText", {x + 82, y, 90, 50}, mark.words);
    // Five marks start at -360 to 280, and the last words end at 407, inside the window's edge at
    // 440. A sixth would start on that edge.
    x += 160;
  }
}

const DefineTemplate popup("FieldEvent/Aisyouzu", [](GameObject& root) {
  const auto window = look::popup(root, "AisyouzuWindow", {0, 0, 880, 1200}, "属性の相性表");
  // The reference to root is good for as long as the button exists, since the button lies in the
  // window under root.
  look::closeButton(window)->listen([&root] {
    if (CommonFunc::singleTouchCheck()) root.destroy();
  });
  // With 13 elements the chart is 958 high and reaches down to 64 - 479 = -415; the legend's cells
  // begin at about -417. More rows would run into it.
  addChart(window, 64);
  addLegend(window, -450);
  look::text(window, "Note", {0, -530, 800, 50}, "技の属性（左）と相手の属性（上）でダメージが変わるよ",
             look::Type::Small, Align::Center);
});

}  // namespace
