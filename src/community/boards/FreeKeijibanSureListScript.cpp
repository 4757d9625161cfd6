#include "community/boards/FreeKeijibanSureListScript.h"

#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanHeaderButtonsScript.h"
#include "community/boards/FreeKeijibanSureRecordScript.h"
#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/status/Counters.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"

namespace {

constexpr SavedValue<bool> checkedKeijibanRule{"checkedKeijibanRule", false, SG_SETTING};

const DefineScene scene("FreeKeijiban", [] {
  const auto screen = screens::subMenu("掲示板", "night", "KeijibanMenu");
  FreeKeijibanSureListScript::build(boards::tallWindow(screen.body),
                                    screens::textOf(*screen.board, "Header/TitleText"));
});

class FreeKeijibanPopupScript : public OrvithMonoBehaviour {
public:
  void pushModoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Modoru1();
    object().destroy();
  }
};

const DefineTemplate popup("FreeKeijiban/FreeKeijibanPopup", [](GameObject& root) {
  const auto [head, body] = look::strips(boards::tallPopup(root, "FreeKeijibanWindow"), {90, 0});
  const auto back = look::iconButton(head, "ModoruButton", {-367, 0}, "arrow-left", look::Skin::Quiet);
  back->takesBackKey = true;
  back->listen(root.add<FreeKeijibanPopupScript>().get(), &FreeKeijibanPopupScript::pushModoru);
  FreeKeijibanSureListScript::build(
      body, look::text(head, "TitleText", {0, 0, 600, 80}, "", look::Type::Title, Align::Center));
});

}  // namespace

void FreeKeijibanSureListScript::build(look::Parent parent, const Ref<Text>& headerTitle) {
  using Script = FreeKeijibanSureListScript;
  const auto [head, tools, rows, foot] = look::strips(parent, {100, 96, 0, 130});
  const auto script = look::list(rows, "List", {}, 8)->add<Script>();
  script->emptyHint = look::emptyHint(rows, "");

  script->searchField = look::search(tools, "SearchInput", {-216, 0, 402, 96}, "スレタイ検索");
  script->searchField->limit = boards::longestTitle;
  script->searchField->onEnd.listen(script, [script](const std::string&) { script->releaseSearchHolder(); });
  script->sortDrop = look::dropdown(tools, "SortDrop", {151, 0, 312, 96}, {"更新順", "新着順", "レス数順", "人気順"});
  script->sortDrop->onChanged.listen(script, [script](int) { script->updateList(); });
  script->favModeButton = look::iconButton(tools, "FavModeButton", {367, 0}, "star");
  script->favModeButton->listen(script.get(), &Script::pushFavModeButton);

  script->pager = look::pager(foot, {-187, 18}, 460);
  script->pager.left->listen(script.get(), &Script::pushLeftButton);
  script->pager.right->listen(script.get(), &Script::pushRightButton);
  script->pager.text->wraps = false;
  script->nokori = look::text(foot, "NokoriText", {237, -52, 360, 34}, "", look::Type::Small, Align::Center);
  script->nokori->wraps = false;

  const auto header = head->add<FreeKeijibanHeaderButtonsScript>();
  header->fksls = script;
  header->headerTitle = headerTitle;
  const auto notice = look::plate(head, "Message", {-90, 0, 654, 100}, look::Skin::Parchment);
  header->headerMessage = look::text(notice, "MessageText", {0, 0, 604, 72}, "", look::Type::Small);
  header->showBoard();
  look::button(head, "RuleButton", {332, 0, 170, 100}, "ルール")
      ->listen(header.get(), &FreeKeijibanHeaderButtonsScript::pushRuleButton);
  look::button(foot, "SuretateButton", {237, 18, 360, 100}, "スレ立て", look::Skin::Primary, "pencil")
      ->listen(header.get(), &FreeKeijibanHeaderButtonsScript::pushSuretateButton);
}

void FreeKeijibanSureListScript::started() {
  updateList();
  if (checkedKeijibanRule.load()) return;
  screens::openPopup("FreeKeijiban/FreeKaijibanRulePopup");
  checkedKeijibanRule.save(true);
}

void FreeKeijibanSureListScript::updateList() {
  boards::tintFavButton(*favModeButton, favMode);
  nokori->text = fmt::format("本日の回数　スレ立て {}/{} ", CommonStatus::getFreeKeijibanSureCnt(),
                             FreeKeijibanHeaderButtonsScript::SURE_MAX);
  CommonFunc::DestroyChildren(object());
  emptyHint->object().parent()->setActive(false);
  sureMorePage = false;
  updatePager();
  BanList::load("SBLS-1", [self = Ref(this), load = ++loads_](const BanList& loaded) {
    if (!self || load != self->loads_) return;
    self->banList = loaded;
    self->selectKeijibanData();
  });
}

void FreeKeijibanSureListScript::selectKeijibanData() {
  searched_ = searchField->text();
  reportedCall(favMode ? "FreeKeijiban/SelectSureListWithFav_v4.php" : "FreeKeijiban/SelectSureListWithBan_v4.php",
               favMode ? "sureFavList" : "sureList", "SSLE-1",
               {{"resu_no", "1"},
                {"skip", std::to_string(sureSkipNum)},
                {"sort_type", std::to_string(sortDrop->value())},
                {"search_text", searched_},
                boards::kindField()})
      .send([self = Ref(this), load = loads_](const std::string& reply) {
        return [self, load, threads = FreeKeijibanData::readList(reply)] {
          if (self && load == self->loads_) self->selectSureListSuccess(threads);
        };
      });
}

void FreeKeijibanSureListScript::selectSureListSuccess(const FreeKeijibanData::List& threads) {
  sureMorePage = threads.size() > pageSize;
  bool isEmpty = true;
  for (size_t i = 0; i < std::min<size_t>(threads.size(), pageSize); i++) {
    const auto& thread = threads[i];
    if (!thread || banList.hides(thread->kani_player_id)) continue;
    if (boards::isImpostor(thread->player_name, thread->admin_flg == 1)) continue;
    addRow(*thread, sureSkipNum + int(i) + 1);
    isEmpty = false;
  }
  emptyHint->text = favMode ? "お気に入りのスレはないよ\nスレの★を押すとここに並ぶよ" : "スレが見つからないよ(´・ω・`)";
  emptyHint->object().parent()->setActive(isEmpty);
  updatePager();
  Layout::arrangeBelow(object());
  object().getUpwards<ScrollView>()->setOffset(0);
}

void FreeKeijibanSureListScript::addRow(const FreeKeijibanData& thread, int number) {
  const auto row =
      CommonFunc::createPrefab(object(), "FreeKeijiban/FreeKeijibanSureRecord")->get<FreeKeijibanSureRecordScript>();
  row->playerId = thread.kani_player_id;
  row->sureId = thread.sure_id;
  row->title = thread.title;
  row->naiyou = thread.naiyou;
  row->playerName = thread.player_name;
  row->adminFlg = thread.admin_flg == 1;
  row->recordIndex = number;
  row->createDateTimeStr = thread.create_dt;
  row->kakikomiNum = thread.kakikomi_num;
  row->favNum = thread.fav_num;
  row->banList = banList;
}

void FreeKeijibanSureListScript::updatePager() {
  pager.text->text = fmt::format("{}ページ", sureSkipNum / pageSize + 1);
  pager.left->interactable = sureSkipNum != 0;
  pager.right->interactable = sureMorePage;
}

void FreeKeijibanSureListScript::pushRightButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect2();
  sureSkipNum += pageSize;
  updateList();
}

void FreeKeijibanSureListScript::pushLeftButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect2();
  sureSkipNum -= pageSize;
  updateList();
}

void FreeKeijibanSureListScript::pushFavModeButton() {
  sureSkipNum = 0;
  favMode = !favMode;
  updateList();
}

void FreeKeijibanSureListScript::releaseSearchHolder() {
  // A tap on a row ends the input too, and must still find its row.
  if (searchField->text() == searched_) return;
  sureSkipNum = 0;
  updateList();
}
