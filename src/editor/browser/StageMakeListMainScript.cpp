/*
 * Builds the "StageMakeList" screen and turns its filters into list requests. The mode, page and
 * filters are statics that outlive the screen, so build first brings them into line with the mode
 * in which it was opened. A filter control writes its static and then calls updateList or
 * showFirstPage, which clear the rows, send a request through StageRows and set the pager from the
 * size of the reply. Those calls use the script's widgets, so build has to fill them in before the
 * first request.
 */
#include "editor/browser/StageMakeListMainScript.h"

#include "community/boards/Boards.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "editor/StageEntry.h"
#include "editor/browser/StageHomeScreens.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"

namespace {

using Script = StageMakeListMainScript;
using Menu = StageMakeMenuMainScript;

const DefineScene scene("StageMakeList", Script::build);

// Returns a reference, so that callers can replace the words too. Each mode has its own, and a
// search among one's own stages does not narrow everyone's.
std::string& searchText() {
  return Script::isOwnList() ? Script::searchInputFieldValue_My : Script::searchInputFieldValue_Minna;
}

// Kept apart for the two modes, because the same index stands for a different order in each.
int& sortType() { return Script::isOwnList() ? Script::JibunSortType : Script::MinnaSortType; }

/// The months since the first stage, newest first, after the two ranges.
std::vector<std::string> dateOptions() {
  // Months are counted with January as 0, so December 2019 is 2019 * 12 + 11 = 24239. In March
  // 2020 the count is 24242, and the loop yields 2020/03, 2020/02, 2020/01 and 2019/12. The max
  // keeps at least the first month in the list if the clock is set earlier.
  constexpr int firstMonth = 2019 * 12 + 11;
  std::vector<std::string> options{"全検索(重め)", "過去3ヶ月"};
  for (int month = std::max(DateFunc::getYearInt() * 12 + DateFunc::getMonthInt() - 1, firstMonth); month >= firstMonth;
       month--)
    options.push_back(fmt::format("{}/{:02}", month / 12, month % 12 + 1));
  return options;
}

// The number held of the item adds to the free slots: 5 of them give 25, and a player without the
// item has 20.
int stageSlots() {
  constexpr int freeSlots = 20;
  const auto extension = CommonStatus::itemBox->fiindItemForClassName("Item16002");
  return freeSlots + (extension ? int(extension->num) : 0);
}

// Has the server turn the typed ID into a full one, then copies that stage. Input under 10
// characters is refused without a request, and a reply over 30 characters is not taken for an ID.
void copyByPublicId(const std::string& typed) {
  constexpr int publicIdLength = 10, longestId = 30;
  if (text::length(typed) < publicIdLength) {
    TojiruPopupScript::create("作成元となるステージIDを10文字以上で入力してください");
    return;
  }
  stageBrowser::call("FindStageIDFromKaniStageID.php", "stageFind", "通信エラー(´・ω・｀)", {{"stage_id", typed}})
      .send([](const std::string& stageId) {
        // The handler returns the action instead of running it, so the action keeps its own copy
        // of the reply.
        return [stageId] {
          if (stageId.empty())
            TojiruPopupScript::create("ステージが見つかりませんでした(´・ω・｀)");
          else if (text::length(stageId) > longestId)
            TojiruPopupScript::create("レスポンスがおかしい・・？(´・ω・｀)");
          else
            stageEntry::copy(stageId);
        };
      });
}

const DefineTemplate sinkiPopup("StageMakeList/SinkiPopup", [](GameObject& root) {
  // High on the screen, above a phone's keyboard.
  const auto window = look::popup(root, "SinkiWindow", {0, 200, 800, 700}, "新規作成");
  screens::onTap(look::button(window, "SinkiButton", {0, 205, 680, 130}, "白紙から作る", look::Skin::Primary, "pencil"),
                 stageEntry::createNew);
  const auto card = look::plate(window, "CopyCard", {0, -30, 720, 270});
  look::text(card, "CopyText", {0, 70, 660, 80}, "IDを入れると、そのステージを元に作れます", look::Type::Small);
  const auto input = look::input(card, "StageIDInput", {-125, -50, 410, 100}, "ステージID", 30);
  screens::onTap(look::button(card, "StageIDSinkiButton", {215, -50, 230, 100}, "IDで作る"),
                 [input] { copyByPublicId(input->text()); });
  screens::onTap(screens::backButton(window, "SinkiTojiruButton", {0, -255, 420, 100}, "とじる"),
                 [popup = Ref(root)] { popup->destroy(); });
});

}  // namespace

// The two belong together: the ID narrows the request, while the name changes the title and hides
// the date dropdown. Clearing just one would make the screen and its rows disagree.
void Script::forgetSearchedPlayer() {
  searchPlayerId.clear();
  searchPlayerName_View.clear();
}

Ref<Script> Script::find() {
  const auto board = World::find("Boad");
  return board ? board->get<Script>() : Ref<Script>();
}

void Script::build() {
  stageBrowser::enter(true);
  // The request sends the searched player's ID in either mode, so one left over would narrow the
  // player's own list.
  if (isOwnList()) forgetSearchedPlayer();
  // The exchange stores the new mode and yields that of the last visit. Coming back to the same
  // list thus keeps its page and favourites filter, while a change of mode drops them, as page 3
  // of one list means nothing in the other.
  if (std::exchange(surePagingStageMakeMode, _StageMakeMode) != _StageMakeMode) {
    sureSkipNum = 0;
    favMode = false;
  }
  // Has to follow the reset above, which would switch the filter off again. This kind shows no
  // star button with which to restore it.
  if (Menu::CurrentStageKind == StageKind::MyFav) favMode = true;

  const auto screen = screens::subMenu("ステージ", "night", "StageMakeTop");
  // The genre menu resets no search, so its lists would go on showing that player's stages.
  screens::buttonOf(*screen.board, "Header/BackButton")->listen(forgetSearchedPlayer);
  const auto script = screen.board->add<Script>();
  script->creatableStageMaxNum = stageSlots();
  script->titleText = screens::textOf(*screen.board, "Header/TitleText");
  const auto [head, search, filters, rows, foot] = look::strips(boards::tallWindow(screen.body), {64, 96, 96, 0, 100});
  const auto notice = look::plate(head, "Message", {0, 0, 834, 72}, look::Skin::Parchment);
  script->setsumeiText = look::text(notice, "SetsumeiText", {0, 0, 784, 48}, "", look::Type::Small);
  script->setsumeiText->tags = false;
  script->addSearchLine(search);
  script->addFilterLine(filters);
  script->stageList = stageBrowser::StageRows::build(rows);
  script->addFoot(foot);
  script->reflesh();
}

void Script::addSearchLine(look::Parent parent) {
  // Without the star button the field takes over its room. The x of width / 2 - 417 keeps the left
  // edge at -417 for both widths, so only the right edge moves, from 197 to 307.
  const bool hasFavButton = Menu::CurrentStageKind != StageKind::MyFav;
  const float width = hasFavButton ? 614 : 724;
  const auto field =
      look::search(parent, "SearchInputField", {width / 2 - 417, 0, width, 96}, "ステージ名・作者名で検索");
  field->limit = boards::longestTitle;
  field->setText(searchText());
  field->onEnd.listen(Ref(this), [this](const std::string& typed) {
    // A tap on a row ends the input too, and must still find its row.
    if (std::exchange(searchText(), typed) != typed) showFirstPage();
  });
  favButton = look::iconButton(parent, "FavModeButton", {257, 0}, "star");
  favButton->object().setActive(hasFavButton);
  screens::onTap(favButton, [this] { pushFavButton(); });
  screens::onTap(look::iconButton(parent, "ReloadButton", {367, 0}, "reload"), [this] {
    AudioScript::startSE_Submit1();
    updateList();
  });
}

void Script::addFilterLine(look::Parent parent) {
  // An entry's place is sent as sort_type, so reordering these words would change what the request
  // asks for.
  const auto orders =
      isOwnList() ? std::vector<std::string>{"更新順", "作成順"} : std::vector<std::string>{"コメ更新順", "投稿順"};
  const auto orderDropDown = look::dropdown(parent, "OrderDropDown", {-262, 0, 310, 96}, orders, sortType());
  orderDropDown->onChanged.listen(Ref(this), [this](int index) {
    sortType() = index;
    updateList();
  });
  // In everyone's list this kind is requested with a fixed order, so a sentence stands in for the
  // dropdown.
  if (Menu::CurrentStageKind == StageKind::SaikinNinki) {
    orderDropDown->object().setActive(false);
    look::text(parent, "OrderText", {0, 0, 800, 60}, "新しくて評価の高いステージから並びます", look::Type::Small,
               Align::Center);
  }

  if (Menu::NinkiSearchable()) {
    const auto box = look::group(parent, "NinkiSearchBox", {160, 0, 514, 96});
    addThreshold(box, "MoreFavNumInputField", -125, "star", favNumInputValue, 3);
    addThreshold(box, "MoreGoodNumInputField", 135, "heart", goodNumInputValue, 10);
  }

  // These returns leave dateDropDown empty, which updateList has to check for.
  if (isOwnList() || !searchPlayerName_View.empty()) return;
  // Comes before the next return, because selectListData also sends the date for kinds that show
  // no dropdown, such as SaikinNinki.
  if (whereDate.empty()) whereDate = DateFunc::getYearMonthStr();
  if (!Menu::DateSearchble()) return;
  const auto dates = dateOptions();
  const auto chosen = std::ranges::find(dates, whereDate);
  dateDropDown = look::dropdown(parent, "DateDropDown", {160, 0, 514, 96}, dates,
                                chosen == dates.end() ? 0 : int(chosen - dates.begin()));
  dateDropDown->onChanged.listen(Ref(this), [this](int index) {
    // The option's words themselves go into the request, so the labels in dateOptions are also
    // values for the server. The default of whereDate has to match one of them.
    whereDate = dateDropDown->options()[size_t(index)];
    updateList();
  });
}

void Script::addThreshold(look::Parent parent, const std::string& name, float x, const std::string& icon, int& value,
                          int least) {
  look::icon(parent, name + "Icon", {x - 95, 0}, icon);
  look::text(parent, name + "Unit", {x + 95, 0, 60, 40}, "以上", look::Type::Small);
  const auto field = look::input(parent, name, {x, 0, 120, 96}, "", 4);
  field->setText(std::to_string(value));
  // Keeps a reference to the value, so callers must pass something that outlives the field, as the
  // two statics do. Text that is no number leaves the filter alone. With a least of 3, typing 2
  // puts the old number back and explains why, and typing 4 stores it and returns to page one.
  field->onEnd.listen(Ref(this), [this, field, &value, least](const std::string& typed) {
    const auto number = numbers::readInt(typed);
    if (!number || *number == value) return;
    if (*number < least) {
      field->setText(std::to_string(value));
      TojiruPopupScript::create(fmt::format("重くなるので{}以上の値を入力してください（ ・∀・）", least));
      return;
    }
    value = *number;
    showFirstPage();
  });
}

void Script::addFoot(look::Parent parent) {
  // Moves left on the player's own list to make room for the new-stage button.
  pager = look::pager(parent, {isOwnList() ? -187.0f : 0.0f, 0});
  pager.text->wraps = false;
  screens::onTap(pager.left, [this] { pushPrevButton(); });
  screens::onTap(pager.right, [this] { pushNextButton(); });
  toukouButton = look::button(parent, "NewStageButton", {237, 0, 360, 100}, "新規作成", look::Skin::Primary, "plus");
  // Stays off until a list reply has come; selectListData switches it on.
  toukouButton->interactable = false;
  toukouButton->object().setActive(isOwnList());
  screens::onTap(toukouButton, [this] { pushNewStageButton(); });
}

// The player's own list comes first, then a searched player, then the kind. A kind that findKind
// does not know gets the general title.
void Script::reflesh() {
  if (isOwnList()) {
    titleText->text = "じぶんのステージ";
    setsumeiText->text = "じぶんのステージを作ったり遊んだりできます(ﾟ∀ﾟ)";
  } else if (searchPlayerName_View.empty()) {
    const stageBrowser::Kind* kind = stageBrowser::findKind(Menu::CurrentStageKind);
    titleText->text = kind ? kind->title : "みんなのステージ";
    setsumeiText->text = "みんなが作ったステージをプレイできますヽ|・∀・|ノ";
  } else {
    titleText->text = "ステージ一覧";
    setsumeiText->text = searchPlayerName_View + "さんのステージですヽ|・∀・|ノ";
  }
}

void Script::started() {
  CommonStatus::PlayMenuBGM();
  updateList();
  AudioScript::stopAnySE();
}

// Takes back all that rests on the last reply before asking again. With sureMorePage false the
// next button is off, so quick taps cannot run past the last page while a reply is due.
void Script::updateList() {
  toukouButton->interactable = false;
  boards::tintFavButton(*favButton, favMode);
  if (favMode && dateDropDown) dateDropDown->object().setActive(false);
  stageList->clear();
  sureMorePage = false;
  updatePager();
  selectListData();
}

void Script::selectListData() {
  Form form{stageBrowser::kindField()};
  if (Menu::NinkiSearchable()) {
    form.emplace_back("more_fav_num", std::to_string(favNumInputValue));
    form.emplace_back("more_good_num", std::to_string(goodNumInputValue));
  }
  form.emplace_back("mode", isOwnList() ? "J" : "M");
  // The Ninki list is narrowed by the two thresholds instead of a date.
  if (!isOwnList() && !Menu::NinkiSearchable()) form.emplace_back("where_date", whereDate);
  if (!searchPlayerId.empty()) form.emplace_back("search_player_id", searchPlayerId);
  form.emplace_back("fav_mode", favMode ? "1" : "0");
  form.emplace_back("skip", std::to_string(sureSkipNum));
  const bool isByRecentPopularity = !isOwnList() && Menu::CurrentStageKind == StageKind::SaikinNinki;
  // The fixed order is none of the dropdown's, whose indices are 0 and 1.
  form.emplace_back("sort_type", isByRecentPopularity ? "4" : std::to_string(sortType()));
  // One input serves both searches, so the same words go out as stage name and as author name.
  form.emplace_back("search_stage_name", searchText());
  form.emplace_back("search_player_name", searchText());

  std::string emptyWords = "ステージが見つからないよ(´・ω・`)";
  // The favourites filter is tested first, since it explains an empty list in either mode. The
  // hint to create a stage is left for an own list without search words, where the list is not
  // merely narrowed by a search.
  if (favMode)
    emptyWords = "お気に入りのステージはないよ\nステージの★を押すとここに並ぶよ";
  else if (isOwnList() && searchText().empty())
    emptyWords = "まだステージがないよ\n「新規作成」から作ってみよう！";
  // The rows stop at pageSize, but the callback gets the number of records in the reply. A 51st
  // record therefore shows that another page exists, while exactly 50 leave the next button off.
  stageList->load(form, {sureSkipNum, pageSize, emptyWords, isOwnList()}, [this](size_t sureAllCount) {
    toukouButton->interactable = true;
    sureMorePage = sureAllCount > pageSize;
    updatePager();
  });
}

// The page number follows from the skip: 100 / 50 + 1 is page 3.
void Script::updatePager() {
  pager.text->text = fmt::format("{}ページ", sureSkipNum / pageSize + 1);
  pager.left->interactable = sureSkipNum != 0;
  pager.right->interactable = sureMorePage;
}

// For changes to what the list matches, where the old skip could lie beyond the end of the new
// result.
void Script::showFirstPage() {
  sureSkipNum = 0;
  updateList();
}

void Script::pushPrevButton() {
  AudioScript::startSE_karuiSelect2();
  sureSkipNum = std::max(sureSkipNum - pageSize, 0);
  updateList();
}

// Has no upper bound of its own and relies on updatePager, which enables the button only after a
// reply with more than one page.
void Script::pushNextButton() {
  AudioScript::startSE_karuiSelect2();
  sureSkipNum += pageSize;
  updateList();
}

void Script::pushFavButton() {
  AudioScript::startSE_Submit1();
  favMode = !favMode;
  showFirstPage();
}

// The count is requested first, so the popup opens only if there is room under the limit that
// build worked out.
void Script::pushNewStageButton() {
  AudioScript::startSE_Submit1();
  stageBrowser::checkRoomForStage(creatableStageMaxNum, "[Count]通信エラー(´・ω・｀)",
                                  [] { screens::openPopup("StageMakeList/SinkiPopup"); });
}
