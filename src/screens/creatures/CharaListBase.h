#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "menu/ListKit.h"
#include "model/CharaBase.h"

/// The owned creatures, sorted, filtered and in pages: what the owned-creature list and the picker have in common.
class CharaListBase : public OrvithMonoBehaviour {
public:
  enum SortType {
    SORT_TYPE_ZUKAN_NO = -1,
    SORT_TYPE_LV,
    SORT_TYPE_COST,
    SORT_TYPE_HIDAMAGE,
    SORT_TYPE_STRENGTH,
    SORT_TYPE_RARE,
    SORT_TYPE_FAV,
    SORT_TYPE_HP = 10,
    SORT_TYPE_MAXHP,
    SORT_TYPE_STR,
    SORT_TYPE_DEF,
    SORT_TYPE_SPD,
    SORT_TYPE_MGC,
    SORT_TYPE_MDF,
  };

  /// The elements that the filter lets through, in both lists.
  static inline std::vector<int> filterEles;
  /// Resets the whole filter: elements, name and race.
  static void initFilterEles();
  /// The last line of a row.
  static std::string getCharaStatusBySort(int sortType, const CharaBase& chara);

  /// All pages of the last refresh.
  CharaList sortCharas;
  Ref<Text> pagerText;

  /// Sorts the creature box itself, then filters and builds the rows of the page.
  void updateList();
  void pushSortButotn(int type);
  void pushRightButton() { turnPage(1); }
  void pushLeftButton() { turnPage(-1); }
  void updatePageText() { pagerText->text = pages_.text(); }
  void pushFilterButton();

  void started() override;

  /// Puts sort buttons, the list object "CharaList", the pager and the filter button on `area`.
  template <class List>
  static Ref<List> build(look::Parent area) {
    const auto [head, middle, foot] = look::strips(area, {166, 0, 100});
    const auto list = look::column(middle, "CharaList", {0, 0, middle->size().x, middle->size().y}, rowGap);
    const auto script = list->template add<List>();
    script->addControls(head, foot);
    return script;
  }
  /// Makes a row's card, picture and text; `buttonWidth` stays free at its right.
  static void buildRow(GameObject& root, float buttonWidth);

protected:
  /// Each subclass keeps its own sort type and page for the whole process.
  CharaListBase(int& sortType, lists::Pages& pages, const char* rowTemplate)
      : sortType_(sortType), pages_(pages), rowTemplate_(rowTemplate) {}

  virtual bool isOffered(const CharaBase&) const { return true; }
  /// Adds the list's own content to a row that has its text and picture.
  virtual void completeRow(GameObject& row, const std::shared_ptr<CharaBase>& chara) = 0;

private:
  static constexpr float rowGap = 10;

  void addControls(look::Parent head, look::Parent foot);
  void sortBox();
  void turnPage(int step);

  int& sortType_;
  lists::Pages& pages_;
  const char* rowTemplate_;
  std::array<Ref<GameObject>, 2> sortBars_;
  Ref<GameObject> emptyHint_;
};
