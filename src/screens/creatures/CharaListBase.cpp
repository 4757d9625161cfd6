/*
 * Sorts, filters and pages the owned creatures and builds their rows. Start, sort buttons, pager
 * and filter popup all end in updateList(), which sorts the shared creature box, collects what
 * passes both the common filter and the subclass's isOffered(), and builds one page of rows that
 * completeRow() finishes. The table of sort orders drives the buttons, the sorting and the status
 * line together. Filter values are static and shared by the lists, while sort type and page belong
 * to each subclass.
 */
#include "screens/creatures/CharaListBase.h"

#include "core/CommonFunc.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "model/CharaBox.h"
#include "screens/creatures/CharaFilterPopupScript.h"
#include "screens/creatures/Portrait.h"

namespace {

using List = CharaListBase;
using Chara = const CharaBase&;

// One sort order with its button and status text. The same key sorts the list and is printed in
// the status line, so the two agree.
struct SortOrder {
  int type;
  const char *button, *label;
  /// Stands before the key in the status line.
  const char* status;
  int64_t (*key)(Chara);
};

// An empty status means that no key is printed: the level is in the row anyway, and
// getCharaStatusBySort() handles rarity and favourites before it looks here.
constexpr SortOrder sortOrders[] = {
    {List::SORT_TYPE_ZUKAN_NO, "SortZukanNo", "No.", "No. ", [](Chara c) -> int64_t { return c.zukanNo; }},
    {List::SORT_TYPE_LV, "SortLv", "レベル", "", [](Chara c) { return c.lv; }},
    {List::SORT_TYPE_COST, "SortCost", "コスト", "コスト ", [](Chara c) -> int64_t { return c.getCost(); }},
    {List::SORT_TYPE_HIDAMAGE, "SortHidamage", "負傷", "負傷 ", [](Chara c) { return c.getHiDamage(); }},
    {List::SORT_TYPE_STRENGTH, "SortStrength", "総合値", "総合値 ", [](Chara c) { return c.getStrength(); }},
    {List::SORT_TYPE_RARE, "SortRare", "レア度", "", [](Chara c) -> int64_t { return c.rare; }},
    {List::SORT_TYPE_FAV, "SortFav", "お気に", "", [](Chara c) -> int64_t { return c.getFavIndex(); }},
    {List::SORT_TYPE_HP, "SortHp", "現在HP", "現在HP ", [](Chara c) { return c.hp; }},
    {List::SORT_TYPE_MAXHP, "SortMaxHp", "最大HP", "最大HP ", [](Chara c) { return c.maxHp; }},
    {List::SORT_TYPE_STR, "SortStr", "ちから", "ちから ", [](Chara c) { return c.str; }},
    {List::SORT_TYPE_DEF, "SortDef", "防御", "ぼうぎょ ", [](Chara c) { return c.def; }},
    {List::SORT_TYPE_SPD, "SortSpd", "はやさ", "はやさ ", [](Chara c) { return c.spd; }},
    {List::SORT_TYPE_MGC, "SortMgc", "魔力", "まりょく ", [](Chara c) { return c.mgc; }},
    {List::SORT_TYPE_MDF, "SortMdf", "魔防", "まほうぼうぎょ ", [](Chara c) { return c.mdf; }},
};

const SortOrder* findOrder(int type) {
  const auto found = std::ranges::find(sortOrders, type, &SortOrder::type);
  return found == std::end(sortOrders) ? nullptr : found;
}

bool passesFilter(Chara chara) {
  if (std::ranges::find(List::filterEles, chara.ele) == List::filterEles.end()) return false;
  // An empty name filter is found at position 0 of any name, so it lets everything pass.
  if (chara.name.find(CharaFilterPopupScript::filterName) == std::string_view::npos) return false;
  const std::string& race = CharaFilterPopupScript::filterRace;
  // These two choices are flags of a creature and not races, so they are tested before the race is
  // compared.
  if (race == "野生動物") return chara.isYaseiDoubutsu;
  if (race == "食べ物") return chara.isTabemono;
  return race.empty() || race == "全種族" || chara.race == race;
}

std::string rowText(int sortType, Chara chara) {
  const std::string bonus = chara.hosei != 0 ? fmt::format(" (+{})", chara.hosei) : "";
  // The status comes last, so the text ends with a line break when there is none. The picker's
  // completeRow() relies on this.
  return fmt::format("<color=yellow>{}</color> Lv.{}{}\nHP {} / {}\n{}", std::string_view(chara.name), chara.lv, bonus,
                     chara.hp, chara.maxHp, List::getCharaStatusBySort(sortType, chara));
}

}  // namespace

void CharaListBase::initFilterEles() {
  filterEles.clear();
  for (int element = ELE_NONE; element <= ELE_DENSETSU; element++) filterEles.push_back(element);
  CharaFilterPopupScript::filterName.clear();
  CharaFilterPopupScript::filterRace.clear();
}

std::string CharaListBase::getCharaStatusBySort(int sortType, const CharaBase& chara) {
  if (sortType == SORT_TYPE_RARE) return CommonFunc::createLoopString(chara.rare, "★");
  if (sortType == SORT_TYPE_FAV) return chara.getFavIndex() != -1 ? "お気に入り中" : "";
  const SortOrder* order = findOrder(sortType);
  // For example, SORT_TYPE_COST with a cost of 12 gives "コスト 12". An unknown type gives an empty
  // text.
  return order && *order->status ? order->status + std::to_string(order->key(chara)) : "";
}

void CharaListBase::started() {
  // Without the creature box there is nothing to show, and sortBox() and updateList() would
  // dereference a null pointer.
  if (!screens::checkCharaBox()) return;
  // Each start of a list resets the shared filter. It must happen before the refresh, since an
  // empty filterEles lets nothing through.
  initFilterEles();
  updateList();
}

void CharaListBase::sortBox() {
  const SortOrder* order = findOrder(sortType_);
  for (const auto& bar : sortBars_)
    lists::markChosen(bar, order ? order->button : "", CommonFunc::getFloatColorFor255(175, 150, 238));
  // For an unknown sort type the box keeps its present order.
  if (!order) return;
  // Book numbers rise and all other keys fall, by negation: levels 5 and 30 become -5 and -30, so
  // 30 stands first. Equal keys fall back to the class name, which keeps their order the same
  // between refreshes, as std::ranges::sort alone does not promise that.
  const int64_t sign = sortType_ == SORT_TYPE_ZUKAN_NO ? 1 : -1;
  std::ranges::sort(CommonStatus::charaBox->charas, {}, [&](const auto& chara) {
    return std::pair(sign * order->key(*chara), std::string_view(chara->className));
  });
}

void CharaListBase::updateList() {
  // The rows are children of this object, so the old ones go before new ones are added.
  CommonFunc::DestroyChildren(object());
  sortBox();
  sortCharas.clear();
  for (const auto& chara : CommonStatus::charaBox->charas)
    if (passesFilter(*chara) && isOffered(*chara)) sortCharas.push_back(chara);
  // The page has to be fitted to the filtered count before shown() picks its creatures.
  pages_.fit(sortCharas.size());

  int place = 0;
  for (const auto& chara : pages_.shown(sortCharas)) {
    const auto row = Templates::create(rowTemplate_, object());
    screens::textOf(*row, "CharaText")->text = rowText(sortType_, *chara);
    row->child("Favourite")->setActive(chara->getFavIndex() != -1);
    lists::enter(*row, place++, [row, chara] { row->getBelow<Portrait>()->showWithHealth(*chara, 0.35f); });
    // This comes after the text is set, because a subclass may append to it.
    completeRow(*row, chara);
  }
  emptyHint_->setActive(sortCharas.empty());
  updatePageText();
}

void CharaListBase::pushSortButotn(int type) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  // sortType_ refers to the subclass's own variable, so the choice outlives this list object.
  sortType_ = type;
  updateList();
}

void CharaListBase::turnPage(int step) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect1();
  pages_.turn(step);
  updateList();
}

void CharaListBase::pushFilterButton() {
  if (CommonFunc::singleTouchCheck()) screens::openPopup("Temochi/CharaFilterPopup");
}

// Layout

void CharaListBase::addControls(look::Parent head, look::Parent foot) {
  const float width = head.object->size().x;
  std::vector<lists::BarButton> buttons[2];
  for (const SortOrder& order : sortOrders)
    buttons[order.type >= SORT_TYPE_HP].push_back(
        {order.button, order.label, [this, type = order.type] { pushSortButotn(type); }});
  sortBars_ = {lists::sortBar(head, "SortButtons", {0, 43, width, 80}, buttons[0], 7),
               lists::sortBar(head, "SortButtons2", {0, -43, width, 80}, buttons[1], 7)};

  const auto pager = look::pager(foot, {width / 2 - 240, 0}, 480);
  pager.left->listen(this, &CharaListBase::pushLeftButton);
  pager.right->listen(this, &CharaListBase::pushRightButton);
  pagerText = pager.text;
  look::button(foot, "SortFilter", {160 - width / 2, 0, 320, 100}, "しぼりこみ", look::Skin::Normal, "search")
      ->listen(this, &CharaListBase::pushFilterButton);

  // The hint hangs on the list's parent, because updateList() destroys the children of the list
  // itself. The object around the text is kept, so that the whole hint is switched.
  emptyHint_ = look::emptyHint(*object().parent(), "条件に合うなかまがいません(´・ω・｀)")->object().parent();
  emptyHint_->setActive(false);
}

void CharaListBase::buildRow(GameObject& root, float buttonWidth) {
  // Five rows fill the list's area, which is higher on tall screens.
  const Vec2 room = root.parent() && root.parent()->parent() ? root.parent()->parent()->size() : Vec2{860, 1000};
  // Five rows share the height left by four gaps. A room 1000 high gives (1000 - 40) / 5 = 192,
  // and one of 1500 would give 292 but is capped at 270.
  const float width = room.x, height = std::min(std::floor((room.y - 4 * rowGap) / 5), 270.0f);
  lists::asPageRow(root, {width, height});
  // With a row of 860 by 192 and 150 for buttons, the picture's centre is at -322 and the text
  // runs from -206 to 250, around 22.
  const float pictureX = 108 - width / 2, inside = std::min(height - 20, 210.0f);
  const float left = pictureX + 116, right = width / 2 - buttonWidth - 30, middle = (left + right) / 2;
  // The health bar lies under the text, but its area counts from the picture's centre, hence the
  // subtraction: 22 + 322 = 344 in the same example.
  Portrait::build(root, {pictureX, 0, 196, inside}, "CharaImage")->barArea = {middle - pictureX, 14 - inside / 2,
                                                                              right - left, 20};
  look::icon(root, "Favourite", {pictureX + 74, inside / 2 - 24}, "heart");
  const auto text = look::text(root, "CharaText", {middle, 13, right - left, inside - 32}, "");
  text->wraps = false;
}
