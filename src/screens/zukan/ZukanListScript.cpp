/*
 * Shows the dex as a board of numbered slots, inside a popup or as a scene of its own. The stored
 * lists are loaded once at creation; a redraw filters them down to the side that is shown, then
 * builds a fresh record for each slot of the page. Turning a page only redraws, while changing
 * sides first resets texts, colours and page through initBoad. The builders at the end lay out the
 * board and hand the script its parts.
 */
#include "screens/zukan/ZukanListScript.h"

#include "core/CommonFunc.h"
#include "core/status/Position.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "online/ZukanFunc.h"
#include "screens/zukan/ZukanCharaRecordScript.h"

namespace {

// At 20 slots to a page, 500 slots fill 25 pages and 100 fill 5.
constexpr int uraOffset = 10000, omoteSlots = 500, uraSlots = 100;
constexpr const char* omoteTitle = "タビロン図鑑";

// Works on its own copy, so the stored lists stay whole for the other side. Number 10000 still
// counts as normal; 10001 is the first hidden one. Creatures with equal numbers keep their stored
// order.
ZukanListScript::Charas sideOf(ZukanListScript::Charas charas, bool isUra) {
  std::erase_if(charas, [isUra](const auto& chara) { return (chara->zukanNo > uraOffset) != isUra; });
  std::ranges::stable_sort(charas, {}, &CharaBase::zukanNo);
  return charas;
}

std::shared_ptr<CharaBase> findByNumber(const ZukanListScript::Charas& charas, int zukanNo) {
  const auto found = std::ranges::find(charas, zukanNo, &CharaBase::zukanNo);
  return found == charas.end() ? nullptr : *found;
}

}  // namespace

// A last field whose name contains "_u" opens the board on the hidden side. The button for
// changing sides shows only if a hidden creature has been found; changeButton must be set before
// this runs.
void ZukanListScript::created() {
  IsUra = CommonStatus::loadLastFieldName().find("_u") != std::string::npos;
  zukanFoundCharaList_Base = ZukanFunc::getList(ZukanFunc::KEY_FOUND_CHARAS);
  zukanCollectedCharaList_Base = ZukanFunc::getList(ZukanFunc::KEY_COLLECTED_CHARAS);
  changeButton->object().setActive(!sideOf(zukanFoundCharaList_Base, true).empty());
}

void ZukanListScript::started() {
  initBoad();
  updateList();
}

// Must run before updateList, which reads the page set here. The hidden side has 10000 / 20 = 500
// pages before it, so it starts on page 501; the normal side starts on page 1.
void ZukanListScript::initBoad() {
  using CommonFunc::getFloatColorFor255;
  CharaCntBuf = IsUra ? uraOffset : 0;
  pages.zeroPageNum = CharaCntBuf / pages.pageBunkatsuNum;
  pages.pageNum = pages.zeroPageNum + 1;

  titleText->text = IsUra ? "..カルテ..録" : omoteTitle;
  setsumeiText->text =
      IsUra ? "また記録されるよ(･)∴∴.(･)　　全" : "野生で出会ったタビロンが載るよ\n倒すと名前に色がつくよ（ ・∀・）";
  setsumeiText->color = IsUra ? getFloatColorFor255(50, 0, 0) : palette::cloud;
  setsumeiText->shadowColor.a = IsUra ? 0 : 0.75f;
  toubatsuText->color = IsUra ? getFloatColorFor255(200, 200, 0) : palette::paper;
  const Color uraGround = getFloatColorFor255(200, 105, 100);
  bgImage->color = IsUra ? uraGround : Color();
  // The scene leaves popupBG unset. On the normal side the popup's ground is opaque over "Hosyu"
  // and see-through elsewhere.
  if (popupBG) popupBG->color = IsUra ? uraGround : palette::ink.withAlpha(Scenes::active() == "Hosyu" ? 1 : 0.6f);
}

void ZukanListScript::updateList() {
  // The script sits on the list itself, so this removes the old records but not the counts and the
  // pager beside it.
  CommonFunc::DestroyChildren(object());
  zukanFoundCharaList = sideOf(zukanFoundCharaList_Base, IsUra);
  zukanCollectedCharaList = sideOf(zukanCollectedCharaList_Base, IsUra);
  toubatsuText->text = fmt::format("{}：{}\n{}：{}", IsUra ? "ﾊｹｰﾝ" : "発見", zukanFoundCharaList.size(),
                                   IsUra ? "KILL" : "討伐", zukanCollectedCharaList.size());
  pages.fit(IsUra ? uraSlots : omoteSlots);
  // Page 501 gives 500 * 20 = 10000, so its slots are 10001 to 10020.
  const int before = (pages.pageNum - 1) * pages.pageBunkatsuNum;
  for (int slot = 1; slot <= pages.pageBunkatsuNum; slot++) createRecord(before + slot);
  Layout::arrangeBelow(object());
  updatePageText();
}

// A number that was never found still gets its slot, with a null chara. The collected entry is
// preferred to the found one, and its presence alone marks the slot as collected.
void ZukanListScript::createRecord(int zukanNo) {
  const auto record = CommonFunc::createPrefab(object(), "Zukan/ZukanCharaRecord")->get<ZukanCharaRecordScript>();
  const auto collected = findByNumber(zukanCollectedCharaList, zukanNo);
  record->chara = collected ? collected : findByNumber(zukanFoundCharaList, zukanNo);
  record->zls = this;
  record->show(IsUra ? fmt::format("No. {:03}", zukanNo - uraOffset) : fmt::format("No. {}", zukanNo), bool(collected),
               (zukanNo - 1) % pages.pageBunkatsuNum);
}

void ZukanListScript::updatePageText() {
  // Page 501 is shown as 1: the hidden side's pages follow a multiple of ten.
  pageText->text = IsUra ? fmt::format("..tan{}a / sinn.{}.", pages.pageNum % 10, pages.maxPageNum % 10) : pages.text();
}

void ZukanListScript::turnPage(int step) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect1();
  pages.turn(step);
  updateList();
}

void ZukanListScript::ChangeOmoteUra() {
  IsUra = !IsUra;
  initBoad();
  updateList();
  AudioScript::startSE_karuiSelect1();
}

// The board

namespace {

/// The counts, the slots and the pager, inside a window.
Ref<ZukanListScript> addBoard(const Ref<look::Plate>& window, float top) {
  constexpr int columns = 2, rows = 10;
  constexpr float gap = 6;
  const auto box = look::anchored(window, "ZukanBox", 26, top, 26, 22);
  const float half = box->size().x / 2;
  const float edge = box->size().y / 2;
  const auto head = look::group(box, "Head", {0, edge - 38, 0, 0}),
             foot = look::group(box, "Foot", {0, 50 - edge, 0, 0});
  const auto list = look::anchored(box, "List", 0, 86, 0, 110);
  const auto grid = list->add<Grid>();
  grid->columns = columns;
  grid->spacing = {gap, gap};
  // Each row of n cells has n - 1 gaps, so one gap is added before dividing and taken off again: a
  // width of 806 gives (806 + 6) / 2 - 6 = 400, and 400 + 6 + 400 fills it.
  grid->cell = {(list->size().x + gap) / columns - gap, (list->size().y + gap) / rows - gap};
  grid->fits = false;

  const auto script = list->add<ZukanListScript>();
  script->bgImage = window;
  script->setsumeiText = look::text(head, "SetsumeiText", {-half + 290, 0, 560, 76}, "", look::Type::Small);
  script->toubatsuText = look::text(head, "ToubatsuText", {half - 110, 0, 180, 76}, "", look::Type::Heading);
  script->toubatsuText->size = 28;
  const auto pager = look::pager(foot, {}, 540);
  pager.left->listen(script.get(), &ZukanListScript::pushLeftButton);
  pager.right->listen(script.get(), &ZukanListScript::pushRightButton);
  script->pageText = pager.text;
  script->pageText->wraps = false;
  script->changeButton = look::iconButton(foot, "ChangeButton", {half - 54, 0}, "element9", look::Skin::Danger);
  script->changeButton->listen(script.get(), &ZukanListScript::ChangeOmoteUra);
  return script;
}

const DefineTemplate board("Zukan/ZukanBoad", [](GameObject& root) {
  const auto window = look::popup(root, "ZukanWindow", {0, -10, 880, 1460 + tallExtra()}, omoteTitle);
  const auto script = addBoard(window, 86);
  // The title is set here because addBoard leaves it to its callers, which keep it in different
  // places.
  script->titleText = screens::textOf(window->object(), "TitlePlate/TitleText");
  script->popupBG = root.child("PopupGround")->get<Image>();
  script->closeTarget = root;
  script->closeButton = look::closeButton(window);
  screens::onTap(script->closeButton, [script] {
    AudioScript::startSE_Modoru1();
    script->closeTarget->destroy();
  });
});

class ZukanMainScript : public OrvithMonoBehaviour {};

const DefineScene scene("Zukan", [] {
  const auto screen = screens::subMenu(omoteTitle, "ruins", "MainMenu");
  screen.canvas->add<ZukanMainScript>();
  const Vec2 size = screen.body->size();
  const auto script = addBoard(look::window(screen.body, "ZukanWindow", {0, 0, size.x + 20, size.y + 10}), 26);
  script->titleText = screens::textOf(*screen.board, "Header/TitleText");
});

}  // namespace
