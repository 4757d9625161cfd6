/*
 * Rolls the results of a draw, puts them into the player's boxes and makes sure that an
 * interrupted draw can be finished later. The draw is kept as text in one save slot. Delivering it
 * stores the rolled results there first, then changes the boxes, and empties the slot last. A
 * component looks into that slot when it starts: a draw with results is delivered again, and one
 * without is checked against its receipt first. Failures other than a failed save are reported to
 * the server.
 */
#include "gacha/Draw.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "engine/Strings.h"
#include "engine/device/Device.h"
#include "gacha/GachaLotScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/ServiceCall.h"
#include "save/SaveDataBase.h"

namespace gacha {
namespace {

// Holds a single draw, so saving another replaces it.
constexpr SavedValue<std::string> pendingDraw{"PendingGacha", "", SG_SUB_DATA};

/// Keeps the regeneration of each minute away from a box.
class UpdateLock {
public:
  explicit UpdateLock(void (*set)(bool)) : set_(set) { set_(true); }
  // Unlocks even when adding throws. Locks on the same flag must not be nested, as the inner one
  // would unlock for the outer one too.
  ~UpdateLock() { set_(false); }
  UpdateLock(const UpdateLock&) = delete;

private:
  void (*set_)(bool);
};

void addToCharaBox(const std::shared_ptr<CharaBase>& chara) {
  const UpdateLock lock(CommonStatus::charaUpdateLock);
  CommonStatus::charaBox->addCharaData(chara);
}

void addToItemBox(const std::shared_ptr<ItemBase>& item) {
  const UpdateLock lock(CommonStatus::itemUpdateLock);
  CommonStatus::itemBox->addItem(*item);
}

/// Every further one of a class raises its count or its bonus.
struct Holding {
  int64_t count = 0, hosei = 0;
  int64_t total() const { return count + hosei; }
};

// Gives one number that grows with each further copy: an item with num 3 and hosei 2 totals 5, a
// character with hosei 4 also totals 5, and a class not owned totals 0.
Holding holdingOf(Kind kind, const std::string& className) {
  if (kind.isItem()) {
    const auto item = CommonStatus::itemBox->fiindItemForClassName(className);
    return item ? Holding{item->num, item->hosei} : Holding{};
  }
  for (const auto& chara : CommonStatus::charaBox->charas)
    if (chara->className == className) return {1, chara->hosei};
  return {};
}

std::vector<Draw::Result> drawResults(const Draw& draw) {
  std::vector<Draw::Result> results;
  for (int i = 0; i < draw.gachaNum; i++) {
    // The index 9 is the tenth roll, which only a draw of ten reaches.
    const std::string& className = rareLot(draw.kind.pool(), i == 9 ? Lot::Tenth : Lot::Ordinary).className;
    // The boxes don't change while rolling, so earlier hits of the same class have to be counted
    // here. With a total of 3 held, a class rolled twice gets 4 and then 5.
    const auto earlier = std::ranges::count(results, className, &Draw::Result::className);
    results.push_back({className, holdingOf(draw.kind, className).total() + earlier + 1});
  }
  return results;
}

/// A class that comes twice is one record, so both of its results show the raised bonus.
template <class Record>
std::vector<std::shared_ptr<Record>> addResults(const Draw& draw, void (*addToBox)(const std::shared_ptr<Record>&)) {
  std::vector<std::shared_ptr<Record>> shown;
  std::map<std::string, std::shared_ptr<Record>> records;
  for (const auto& [className, held] : draw.results) {
    auto& record = records[className];
    if (!record) record = Record::create(className, 1);
    if (!record) throw std::runtime_error("the catalogue has no " + className);
    // The stored total says what the box must hold after this result, which makes a repeat
    // harmless. If 4 is stored and the box has 3, the record is added; if it already has 4, only
    // the bonus is copied for display.
    if (const Holding now = holdingOf(draw.kind, className); now.total() < held)
      addToBox(record);
    else
      record->hosei = decltype(record->hosei)(now.hosei);
    shown.push_back(record);
  }
  return shown;
}

void sendGachaErorrLog(const std::string& exception, int cost) {
  const ServiceCall call{.path = "Common/ErrorLog/Insert_ErrorLog.php",
                         .accessCode = "errorLog",
                         .form = {{"title", "ガチャ結果反映エラー"},
                                  {"cls", "GachaScript"},
                                  {"method", "sendGachaErorrLog"},
                                  {"exsptn", exception},
                                  {"value_1", std::to_string(cost)},
                                  {"value_2", ""},
                                  {"value_3", ""}},
                         .message = "エラーログの送信に失敗しました(´・ω・｀)\nもう一回送ります"};
  call.post([] {
    // Cleared in the callback and not before the post, so a game closed in between still finds the
    // draw at its next start.
    guarded("pending draw", "clear", Draw::clear);
    TojiruPopupScript::create(
        "エラーログを送信しました。\n"
        "ムーンストーンの補填は早ければ1日以内に製作者の手作業で行われます\n"
        "アプリの安全のため申し訳ございませんが、アプリを再起動してください(´・ω・｀)",
        device::quit);
  });
}

void reportLoss(const std::string& exception, int cost) {
  log::error("the results of a draw were not stored: {}", exception);
  TojiruPopupScript::create("エラーが発生しました(´・ω・｀)\nエラーログを製作者に送信します",
                            [=] { sendGachaErorrLog(exception, cost); });
}

/// Settles the draw that an earlier run left in the save.
class InterruptedDraw : public Component {
public:
  void started() override {
    draw_ = Draw::load();
    if (!draw_ || !CommonStatus::itemBox || !CommonStatus::charaBox) return;
    // Only deliver fills in results, so a draw that has them counts as paid and the receipt isn't
    // asked for again.
    if (!draw_->results.empty()) return settle(true);
    // Saves of older builds don't hold the results.
    if (draw_->isBeingAdded) return reportLoss("the game ended while the results were added", draw_->cost());
    // The answer may come after this component is gone, hence the checked reference.
    CommonStatus::itemBox->checkGachaReceipt(draw_->receipt, [self = Ref(this)](bool isPaid) {
      if (self) self->settle(isPaid);
    });
  }

private:
  void settle(bool isPaid) {
    if (!isPaid) return Draw::clear();
    // The cost is booked only after the delivery succeeded. If it fails, deliver has already dealt
    // with the error.
    if (!draw_->deliver()) return;
    ItemBox::SaveServerIshiData(0, 0, draw_->cost());
    TojiruPopupScript::create("中断されていたガチャの\n結果が届きました！", "結果を見る",
                              [scene = draw_->resultScene()] { SceneChanger::goScene(scene); });
  }

  std::optional<Draw> draw_;
};

const DefineTemplate interruptedDraw("Gacha/InterruptedDraw", [](GameObject& root) { root.add<InterruptedDraw>(); });

}  // namespace

// Ten items give "GachaLot10RenForItem", a single character gives "GachaLot". The names must match
// those of the scenes.
std::string Draw::resultScene() const {
  return fmt::format("GachaLot{}{}", gachaNum == 10 ? "10Ren" : "", kind.isItem() ? "ForItem" : "");
}

// Writes five fields and then a class name and total for each result, so two results make nine
// fields. The order must match load, and neither the receipt nor a class name may contain a comma.
void Draw::save() const {
  std::string text = fmt::format("{},{},{},{},{}", receipt, int(kind.gachaType), int(kind.charaGachaType), gachaNum,
                                 int(isBeingAdded));
  for (const auto& [className, held] : results) text += fmt::format(",{},{}", className, held);
  pendingDraw.save(text);
}

std::optional<Draw> Draw::load() {
  const auto fields = text::split(pendingDraw.load(), ',');
  if (fields.size() < 5) return {};
  // A field that can't be read as a number counts as 0.
  const auto number = [&](size_t index) { return numbers::readInt(fields[index]).value_or(0); };
  Draw draw{.kind = {number(1) ? GACHA_TYPE_ITEM : GACHA_TYPE_CHARA, CharaGachaType(number(2))},
            .gachaNum = number(3) == 10 ? 10 : 1,
            .receipt = fields[0],
            .isBeingAdded = number(4) != 0};
  // Pairs start at index 5, and a class name without its total at the end is dropped: of eight
  // fields, 5 and 6 are read and 7 is left out.
  for (size_t i = 5; i + 1 < fields.size(); i += 2) draw.results.push_back({fields[i], number(i + 1)});
  return draw;
}

void Draw::clear() { pendingDraw.save(""); }

bool Draw::deliver() {
  try {
    // Rolled only once. A repeated delivery finds the stored results and keeps them, so starting
    // again can't change the outcome.
    if (results.empty()) results = drawResults(*this);
    isBeingAdded = true;
    // Must come before the boxes change, because the stored totals are what tells a later run
    // which results were already added.
    save();
    SaveDataBase::SaveTogether([&] {
      if (kind.isItem()) {
        // The result scenes take what they show from these static members, so they are filled
        // before the scene is opened.
        GachaLotForItemScript::lotItems = addResults(*this, addToItemBox);
      } else {
        GachaLotScript::charaGachaType = kind.charaGachaType;
        GachaLotScript::lotCharas = addResults(*this, addToCharaBox);
      }
    });
    // Comes after the boxes are saved. Emptying the slot earlier would lose the results if the
    // game ended in between.
    clear();
    return true;
  } catch (const SaveException&) {
    return false;  // the player has been asked to start again, which finishes the draw
  } catch (const std::exception& error) {
    reportLoss(error.what(), cost());
    return false;
  }
}

}  // namespace gacha
