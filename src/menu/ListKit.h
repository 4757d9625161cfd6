#pragma once

#include "core/look/Look.h"

/// What list screens share: pages, a bar of sort or filter buttons, and a scrolling list that reuses its rows.
namespace lists {

/// The page that a paged list shows. Keep it in a static and the list opens where it was left.
struct Pages {
  /// Rows on one page.
  int pageBunkatsuNum = 5;
  /// The number before that of the first page.
  int zeroPageNum = 0;
  int pageNum = 1, maxPageNum = 1;

  /// Counts the pages of so many entries, at least one, and clamps the current page.
  void fit(size_t count);
  /// One page on (1) or back (-1), wrapping at both ends.
  void turn(int step);
  /// "2 / 7"
  std::string text() const;

  /// The entries of the current page.
  template <class T>
  std::span<const T> shown(const std::vector<T>& all) const {
    const size_t first = std::min(size_t((pageNum - zeroPageNum - 1) * pageBunkatsuNum), all.size());
    return std::span(all).subspan(first, std::min(size_t(pageBunkatsuNum), all.size() - first));
  }
};

/// Makes the root of a row template a card that can enter with `enter`.
void asPageRow(GameObject& root, Vec2 size);
/// Lets the rows of a page appear one after another; `place` counts from 0. `prepare` runs just before the
/// row appears: slow work put there, such as drawing a creature, is spread over several frames.
void enter(GameObject& row, int place, std::function<void()> prepare = {});

struct BarButton {
  std::string name, words;
  std::function<void()> pressed;
};
/// Buttons of equal size in as many lines as `columns` needs; they fill the area.
Ref<GameObject> sortBar(look::Parent parent, const std::string& name, look::Area area,
                        const std::vector<BarButton>& buttons, int columns);
/// Highlights the bar's button of that name, and no other.
void markChosen(const Ref<GameObject>& bar, std::string_view buttonName, Color others = {});

/// A scrolling list of any length in which only the rows in sight exist. A row is filled again for other entries, so
/// `fill` sets all that it shows, and binds buttons with `setListener` or `screens::onTap`.
class RecyclingList : public Component {
public:
  using Fill = std::function<void(GameObject& row, int index)>;

  /// The scroll position stays. Each `view`, such as the number of a tab, keeps a position of its own.
  void show(size_t count, Fill fill, int view = 0);

  Ref<ScrollList> rows;
  /// Shown while there are no entries.
  Ref<Text> emptyHint;

private:
  friend Ref<RecyclingList> recycling(look::Parent, const std::string&, look::Area, const std::string&,
                                      const std::string&);
  Fill fill_;
  int view_ = 0;
  std::map<int, float> offsets_;
};
/// Rows come from the template. Without an area the list fills what it is on.
Ref<RecyclingList> recycling(look::Parent parent, const std::string& name, look::Area area,
                             const std::string& rowTemplate, const std::string& emptyWords);

}  // namespace lists
