/*
 * Lists up to 500 old threads and opens one in a popup when its row is tapped. The ban list is
 * loaded before the threads, since it decides which of them get a row. Each row keeps the full
 * text of its thread, so opening it needs no further request. Records that are hidden or can't be
 * read leave no gap in the numbering.
 */
#include "community/BanList.h"
#include "community/boards/Boards.h"
#include "core/CommonFunc.h"
#include "core/OrvithMonoBehaviour.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "online/BackendRecord.h"
#include "online/DateFunc.h"
#include "online/FailedRequest.h"

// The scene "SureList": the old threads of the backend table "SureData", which can only be read.

namespace {

class SureRecordScript : public OrvithMonoBehaviour {
public:
  Ref<Text> noText, titleText;
  Ref<Image> kengen;
  std::string title, naiyou, playerId, playerName, createDateTimeStr, beforeDateStr;
  int recordIndex = 0;
  bool adminFlg = false;

  // Reads fields that addRow() fills in after it has created the row, so it depends on running
  // later than that.
  void started() override {
    noText->text = fmt::format("{}:", recordIndex);
    titleText->text = fmt::format("{} ({}日前)", title, beforeDateStr);
    kengen->object().setActive(adminFlg);
  }

  void pushButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    const auto popup = screens::openPopup("SureList/SureViewPopup");
    // Finds a text of the popup by name. The names must match those in the template below, because
    // front() needs at least one hit.
    const auto write = [&](const char* name, const std::string& words) {
      CommonFunc::GetChildren(popup, name).front()->get<Text>()->text = words;
    };
    write("SureViewPopupTitleText", title);
    write("SureViewPopupNameText", fmt::format("1 名前：<color=\"#008800\">{}</color> {} ID:{}", playerName,
                                               createDateTimeStr, boards::maskedId(playerId)));
    write("SureViewPopupNaiyouText", naiyou);
  }
};

const DefineTemplate record("SureList/SureRecord", [](GameObject& root) {
  look::asPlate(root, {830, 104});
  const auto script = root.add<SureRecordScript>();
  root.add<Button>()->listen(script.get(), &SureRecordScript::pushButton);
  script->noText = look::text(root, "NoText", {-360, 0, 80, 60}, "", look::Type::Heading, Align::Right);
  script->noText->wraps = false;
  script->titleText = look::text(root, "TitleText", {-5, 0, 590, 80}, "");
  script->titleText->size = 30;
  script->kengen = boards::adminBadge(root);
});

const DefineTemplate viewPopup("SureList/SureViewPopup", [](GameObject& root) {
  const auto window = look::popup(root, "SureViewPopupWindow", {0, 0, 880, 900});
  look::text(window, "SureViewPopupTitleText", {-35, 370, 730, 90}, "", look::Type::Heading)->color = palette::butter;
  const auto sheet = look::plate(window, "Sheet", {0, -50, 820, 730}, look::Skin::Board);
  look::text(sheet, "SureViewPopupNameText", {0, 320, 770, 40}, "", look::Type::Art)->size = 24;
  look::paragraph(look::list(sheet, "NaiyouList", {0, -25, 770, 630}), "SureViewPopupNaiyouText", {0, 0, 770, 0}, "",
                  look::Type::Art);
  screens::onTap(look::closeButton(window), [popup = Ref(root)] { popup->destroy(); });
});

/// A missing flag, or one of another type, is false.
bool isAdmin(const BackendRecord& thread) {
  try {
    return thread.get<bool>("AdminFlg");
  } catch (const std::exception&) {
    return false;
  }
}

/// Hours are on the 12-hour clock, without a mark for the half of the day.
std::string timeText(DateTime time) {
  // The formula maps 0 to 12, 12 to 12 and 13 to 1, so 15:04:05 is shown as 03:04:05.
  return fmt::format("{} {:02}:{}", time.text("yyyy/MM/dd"), (time.hour() + 11) % 12 + 1, time.text("mm:ss"));
}

// Shifts a UTC time by the device's offset, taken as the difference of its two clocks. Rounding to
// whole minutes removes the small reading error: 32399 seconds become 540 minutes, exactly nine
// hours. Offsets with a half hour survive, which rounding to hours would spoil.
DateTime deviceTime(DateTime utc) {
  // The two clocks are read a moment apart.
  const int64_t minutes = std::llround(double(Clock::now() - Clock::utc()) / 60);
  return utc.plusSeconds(minutes * 60);
}

class SureListScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> emptyHint;

  void started() override {
    BanList::load("SBLE-1", [this](const BanList& loaded) {
      banList = loaded;
      selectKeijibanData();
    });
  }

private:
  void selectKeijibanData() {
    // Each way out has to undo this: show() does so at its end, the error handler at its start.
    CommonFunc::syorityuCreate();
    BackendRecord::find(
        this, {.table = "SureData", .column = "", .value = "", .newest = "created", .limit = 500},
        [this](const std::vector<BackendRecord>& threads) { show(threads); },
        [](const Http::Error& error) {
          CommonFunc::syorityuDestory();
          TojiruPopupScript::createDBError(failedRequest::textOf(
              error, "【通信エラー】\n電波の良いところでゲームを行ってください。\nタイトルに戻ります。"));
        });
  }

  // Each record has its own try block, so a damaged one is logged and skipped while the others
  // still appear. The hint also shows when there were threads but none of them got a row.
  void show(const std::vector<BackendRecord>& threads) {
    for (const BackendRecord& thread : threads) {
      try {
        addRow(thread);
      } catch (const std::exception& error) {
        boards::logSkippedRecord(error);
      }
    }
    emptyHint->setActive(rows_ == 0);
    CommonFunc::syorityuDestory();
  }

  // All fields that can throw are read before the row is created. A record that lacks one
  // therefore leaves no half-filled row behind and uses up no number.
  void addRow(const BackendRecord& thread) {
    const auto playerId = thread.get<std::string>("PlayerID"), playerName = thread.get<std::string>("PlayerName");
    // The name is judged together with the admin flag, and a missing flag counts as not being an
    // admin.
    if (banList.hides(playerId) || boards::isImpostor(playerName, isAdmin(thread))) return;
    const auto title = thread.get<std::string>("Title"), naiyou = thread.get<std::string>("Naiyou");
    const DateTime created = deviceTime(thread.created());
    const auto row = CommonFunc::createPrefab(object(), "SureList/SureRecord")->get<SureRecordScript>();
    row->title = title;
    row->naiyou = naiyou;
    row->playerId = playerId;
    row->playerName = playerName;
    row->adminFlg = isAdmin(thread);
    // Counts the rows shown, not the records received, so the numbers run 1, 2, 3 without holes.
    row->recordIndex = ++rows_;
    // Whole days, rounded down: a thread 47 hours old counts as 1 day, one of 23 hours as 0.
    row->beforeDateStr = std::to_string((DateFunc::Now - created) / (24 * 3600));
    row->createDateTimeStr = timeText(created);
  }

  BanList banList;
  int rows_ = 0;
};

const DefineScene scene("SureList", [] {
  const auto area = boards::tallWindow(screens::subMenu("過去ログ倉庫", "ruins", "KeijibanMenu").body);
  const auto script = look::list(area, "SureDataList", {}, 8)->add<SureListScript>();
  script->emptyHint = look::emptyHint(area, "倉庫はからっぽだよ")->object().parent();
  // Hidden until show() has counted the rows, so that the store isn't called empty while it is
  // still loading.
  script->emptyHint->setActive(false);
});

}  // namespace
