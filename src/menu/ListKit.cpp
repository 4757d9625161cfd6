/*
 * Holds the shared parts of list screens: page numbers, the entrance of rows, bars of buttons and
 * a long list that reuses its rows. Paged lists use Pages with asPageRow() and enter(). A long
 * list is made by recycling() and filled by show(), which also keeps a scroll position for each
 * view.
 */
#include "menu/ListKit.h"

#include "core/CommonFunc.h"
#include "core/behaviours/AnimatorExtension.h"
#include "engine/ui/Region.h"

namespace lists {

void Pages::fit(size_t count) {
  // Rounds up: 21 entries at 10 a page give 30 / 10 = 3 pages. An empty list still has one page.
  maxPageNum = zeroPageNum + std::max((int(count) + pageBunkatsuNum - 1) / pageBunkatsuNum, 1);
  // A list that has shrunk may have lost the page that was open.
  pageNum = std::clamp(pageNum, zeroPageNum + 1, maxPageNum);
}

void Pages::turn(int step) {
  pageNum += step;
  // Turning past either end goes to the other, and a step larger than one lands on that end as
  // well.
  if (pageNum > maxPageNum) pageNum = zeroPageNum + 1;
  if (pageNum <= zeroPageNum) pageNum = maxPageNum;
}

std::string Pages::text() const { return fmt::format("{} / {}", pageNum, maxPageNum); }

void asPageRow(GameObject& root, Vec2 size) {
  root.add<Tint>();  // before the plate, so that it fades too
  look::asPlate(root, size);
}

void enter(GameObject& row, int place, std::function<void()> prepare) {
  constexpr float seconds = 0.12f;
  constexpr int framesApart = 4;
  const Color clear{1, 1, 1, 0};
  // The row needs its Tint already, as asPageRow() adds it. It stays invisible until its turn
  // comes.
  row.get<Tint>()->color = clear;
  const auto animator = row.add<Animator>();
  animator->add("enter", Clip(seconds).tint("", {{0, clear}, {seconds, Color()}}));
  const auto delay = row.add<AnimationControlScript>();
  delay->animtor = animator;
  // Rows appear one after another: place 0 starts at once, place 3 after the time for 12 frames.
  delay->startBuffer = CommonFunc::castTime(framesApart * place);
  // Waits one frame longer than the animation's start.
  if (prepare) afterFrames(row, delay->startBuffer + 1, std::move(prepare));
}

Ref<GameObject> sortBar(look::Parent parent, const std::string& name, look::Area area,
                        const std::vector<BarButton>& buttons, int columns) {
  constexpr float gap = 6;
  const auto bar = look::group(parent, name, area);
  // Five buttons in three columns need (5 + 2) / 3 = 2 lines. The number of columns must not be 0.
  const int lines = (int(buttons.size()) + columns - 1) / columns;
  // Adding one gap before the division makes the outer edges fit: 594 wide in three columns gives
  // steps of 200 and buttons of 194.
  const Vec2 step{(area.width + gap) / float(columns), (area.height + gap) / float(lines)};
  int index = 0;
  for (const auto& [buttonName, words, pressed] : buttons) {
    const float x = (float(index % columns) - float(columns - 1) / 2) * step.x;
    const float y = (float(lines - 1) / 2 - float(index / columns)) * step.y;
    const auto button = look::button(bar, buttonName, {x, y, step.x - gap, step.y - gap}, words);
    // Narrow buttons have no room for the usual margin.
    button->object().child("Text")->setSize({step.x - gap - 16, step.y - gap - 14});
    button->listen(pressed);
    index++;
  }
  return bar;
}

// Each child of the bar needs an Image. A name that matches none gives all of them the other
// colour.
void markChosen(const Ref<GameObject>& bar, std::string_view buttonName, Color others) {
  constexpr Color chosen{0.5f, 1, 1, 1};
  for (const auto& button : bar->children())
    button->get<Image>()->color = button->name() == buttonName ? chosen : others;
}

void RecyclingList::show(size_t count, Fill fill, int view) {
  const auto scroll = get<ScrollView>();
  // Set before the rows are shown, because their cells are filled through it.
  fill_ = std::move(fill);
  // Saved under the old view before the row count changes, which could move the scroll position.
  offsets_[view_] = scroll->offset();
  rows->show(int(count));
  // The same view keeps its position; another one gets back its own and has its rows filled anew.
  if (std::exchange(view_, view) != view) {
    scroll->setOffset(offsets_[view]);
    rows->refresh();
  }
  emptyHint->object().parent()->setActive(count == 0);
}

Ref<RecyclingList> recycling(look::Parent parent, const std::string& name, look::Area area,
                             const std::string& rowTemplate, const std::string& emptyWords) {
  const auto rows = look::longList(parent, name, area, {}, {});
  const auto list = rows->object().add<RecyclingList>();
  // The second function reads fill_ at each call, so show() can replace it without setting the
  // cells again.
  rows->setCells([rowTemplate](const Ref<GameObject>& content) { return Templates::create(rowTemplate, content); },
                 [list](GameObject& row, int index) { list->fill_(row, index); });
  list->rows = rows;
  list->emptyHint = look::emptyHint(list, emptyWords);
  // Hidden until show() knows that the list is empty.
  list->emptyHint->object().parent()->setActive(false);
  return list;
}

}  // namespace lists
