/*
 * Keeps the player's stone count in step with a `UserData` row on the server, and builds credits,
 * purchases and draws on `readRow` and `writeRow`. `readRow` turns the loading state on; when it
 * succeeds, its continuation must call `endLoad` or go on to `writeRow`, which does so. Credits
 * and payments write a total worked out from the local count, which takes that total only after
 * the write, so a repeated step doesn't count twice. A receipt in the row proves that a payment or
 * credit went through. A purchase is also saved before it is paid, and `loadIshiNum` settles one
 * that was interrupted.
 */
#include "core/CommonStatus.h"
#include "core/SavedValue.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Secure.h"
#include "engine/net/BackendRecord.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "save/SaveHooks.h"

namespace {

constexpr const char* SHORT_OF_STONES = "ムーンストーンが不足しています";
/// Of the last draw or purchase that was paid.
constexpr const char* RECEIPT_COLUMN = "PaymentReceipt";

// Nothing is stored yet: the row reaches the server when `writeRow` has filled in the player's
// columns and saves it.
BackendRecord newRow() {
  log::info("データが存在しないため、レコードを作成します");
  return BackendRecord("UserData");
}

// The stored number is wider than an int, so it is clamped: 3,000,000,000 becomes 2,147,483,647
// instead of wrapping. A count that can't be read is taken as 0.
int stonesOf(const BackendRecord& row) {
  try {
    return int(std::clamp<int64_t>(row.get<int64_t>("IshiNum"), INT32_MIN, INT32_MAX));
  } catch (const std::exception& error) {
    log::error("the player's row has no count of stones: {}", error.what());
    return 0;
  }
}

void sayConnectionError(const std::string& error, const std::string& code, std::function<void()> retry) {
  log::error("{}: {}", code, error);
  screen::message("【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：" + code,
                  std::move(retry));
}

void sayRecordError(const std::string& code, std::function<void()> retry) {
  screen::message(
      "【DBエラー】\nレコードが見つかりませんでした。もう一度試してもこのメッセージが出る場合は、製作者に連絡くださ"
      "い\nエラーコード：" +
          code,
      std::move(retry));
}

// An empty receipt never matches, so a credit without one is added each time it is asked for.
bool hasReceipt(const BackendRecord& row, const ItemBox::CreditReceipt& receipt) {
  return !receipt.value.empty() && row.has(receipt.column) && row.get<std::string>(receipt.column) == receipt.value;
}

/// It is in the save from before its payment until its item is, so that the next start can finish it.
struct Purchase {
  std::string receipt, className;
  /// What the player owns afterwards, so handing it over twice adds nothing.
  int64_t total = 0;
  // In stones; kept so that the spending can still be reported after an interruption.
  int price = 0;

  static constexpr SavedValue<std::string> pending{"PendingPurchase", "", SG_SUB_DATA};

  // The order of the fields must match `load`. No field may contain a comma, or `load` finds more
  // than four and ignores the entry.
  void save() const { pending.save(fmt::format("{},{},{},{}", receipt, className, total, price)); }
  static void clear() { pending.save(""); }

  static std::optional<Purchase> load() {
    const auto fields = text::split(pending.load(), ',');
    // Anything but exactly four fields means that no purchase is pending.
    if (fields.size() != 4) return {};
    return Purchase{fields[0], fields[1], numbers::readLong(fields[2]).value_or(0),
                    numbers::readInt(fields[3]).value_or(0)};
  }

  // Sets the count instead of adding to it: with 2 owned and 3 bought, `total` is 5, and a second
  // run leaves it at 5. The entry is cleared last, so a stop or an exception before that leaves it
  // for the next start.
  void handOver(ItemBox& box) const {
    auto item = box.fiindItemForClassName(className);
    if (!item) item = ItemBase::create(className, 1);
    if (!item) throw std::runtime_error("no item " + className);
    item->isMine = true;
    item->num = total;
    box.updateItem(*item);
    clear();
  }
};

// The receipt in the row decides. Without it the row shows no such payment and the entry is
// dropped; with it the item is handed over. The stones aren't lowered here, because the row's
// count already is.
void settleInterruptedPurchase(ItemBox& box, const BackendRecord& row) {
  const auto purchase = Purchase::load();
  if (!purchase) return;
  if (!hasReceipt(row, {RECEIPT_COLUMN, purchase->receipt})) return Purchase::clear();
  purchase->handOver(box);
  ItemBox::SaveServerIshiData(0, 0, purchase->price);
}

}  // namespace

const std::string& ItemBox::gachaPass() {
  // Made by the first call and then the same for as long as the process runs.
  static const std::string pass = secure::text(11);
  return pass;
}

// The flag is set before the hook here and cleared after the hook in `endLoad`, so both hooks run
// while `loading` is true.
void ItemBox::startLoad() {
  loading = true;
  if (modelHooks.startLoad) modelHooks.startLoad();
}

void ItemBox::endLoad() {
  if (modelHooks.endLoad) modelHooks.endLoad();
  loading = false;
}

// The count is stored first, so a hook that reads it sees the new one.
void ItemBox::setStones(int count) {
  ishiNum = count;
  if (modelHooks.ishiChanged) modelHooks.ishiChanged();
}

/// A new player starts with some stones; one whose row was lost does not.
int ItemBox::startCount() const {
  // A sixth creature or a sixth item marks an old player: 5 of each still gives 15 stones, 6 of
  // either gives 0.
  const bool old = (CommonStatus::charaBox && CommonStatus::charaBox->charas.size() > 5) || items.size() > 5;
  return old ? 0 : 15;
}

// Passes on the player's row, or an empty `Row` when there is none. On success the loading state
// stays on for `then` to end; on failure it ends here and closing the message runs `retry`. The
// callbacks are wrapped in `alive` because the box may be gone when the reply comes.
void ItemBox::readRow(const std::string& errorCode, Action retry, std::function<void(Row)> then) {
  startLoad();
  BackendRecord::find(
      Owner::process(),
      {.table = "UserData", .column = "PlayerID", .value = saveHooks.playerId(), .newest = "", .limit = 1},
      alive([then](const std::vector<BackendRecord>& rows) { then(rows.empty() ? Row() : rows[0]); }),
      alive([this, errorCode, retry](const std::string& error) {
        endLoad();
        sayConnectionError(error, errorCode, alive(retry));
      }));
}

// Replaces the row's count with `count` and refreshes the player's other columns; an empty `row`
// is created first. It ends the loading state that `readRow` began, whether the save succeeds or
// fails.
void ItemBox::writeRow(Row row, int count, const std::string& errorCode, Action retry, Action then) {
  if (!row) row = newRow();
  row->set("Platform", CommonStatus::platform);
  row->set("PlayerID", saveHooks.playerId());
  row->set("PlayerName", CommonStatus::playerName);
  row->set("AppVer", CommonStatus::appVer_Android);
  row->set("IshiNum", int64_t(count));
  if (modelHooks.fillUserData) modelHooks.fillUserData(*row);
  row->save(Owner::process(), alive([this, then] {
              // Ended before `then`, which may start the next request: ending it afterwards would
              // clear the flag of that request.
              endLoad();
              then();
            }),
            alive([this, errorCode, retry](const std::string& error) {
              endLoad();
              sayConnectionError(error, errorCode, alive(retry));
            }));
}

void ItemBox::loadIshiNum() {
  const Action retry = [this] { loadIshiNum(); };
  readRow("LIN-1", retry, [this, retry](Row row) {
    if (row) {
      setStones(stonesOf(*row));
      loadedIshiNum = true;
      endLoad();
      // Needs the row for its receipt, so it runs only when one was found, and after the local
      // count has taken the row's value.
      guarded("interrupted purchase", "settle", [&] { settleInterruptedPurchase(*this, *row); });
      return;
    }
    // No row yet: one is created with the starting stones, and the count is marked as loaded only
    // once that write succeeds.
    ishiNum = startCount();
    writeRow(row, ishiNum, "LIN-2", retry, [this] { loadedIshiNum = true; });
  });
}

// Adding

namespace {

// Works on a copy of the row. Without a receipt the columns stay as they are.
BackendRecord withReceipt(const std::optional<BackendRecord>& row, const ItemBox::CreditReceipt& receipt) {
  BackendRecord record = row ? *row : newRow();
  if (!receipt.value.empty()) record.set(receipt.column, receipt.value);
  return record;
}

}  // namespace

// Reads the row first, so that the credit builds on the server's count and a receipt that is
// already there is noticed. The adding itself is left to `addStones`.
void ItemBox::loadIshiNumForShopTypeKakin(int plusIshiNum, Action endAct, const CreditReceipt& receipt) {
  const Action retry = [=, this] { loadIshiNumForShopTypeKakin(plusIshiNum, endAct, receipt); };
  const Action add = [=, this] { addStones(plusIshiNum, endAct, receipt); };
  readRow("LINFSTK-1", retry, [=, this](Row row) {
    // The new row already holds the credit and its receipt. `addStones` then writes a total over
    // it instead of adding to it: with a local count of 0 and 10 stones bought, both writes store
    // 10.
    if (!row) return writeRow(withReceipt(row, receipt), plusIshiNum, "LINFSTK-2", retry, add);
    setStones(stonesOf(*row));
    endLoad();
    // This credit was written earlier, so only its ending is run, with the count unchanged, and
    // `endAct` still gets its call.
    if (hasReceipt(*row, receipt))
      finishCredit(plusIshiNum, ishiNum, ishiNum, endAct);
    else
      add();
  });
}

void ItemBox::addStones(int count, Action endAct, const CreditReceipt& receipt) {
  // Repeats only this step, without the receipt check, which would find the receipt of its own
  // earlier write.
  const Action retry = [=, this] { addStones(count, endAct, receipt); };
  readRow("SIDFSTK-1", retry, [=, this](Row row) {
    // Starts from the local count, which is unchanged until `finishCredit`: with 10 stones and 5
    // to add, a retry after a lost reply writes 15 again, not 20. The sum is made in 64 bits and
    // capped, so it can't overflow.
    const int total = int(std::min<int64_t>(int64_t(ishiNum) + count, INT32_MAX));
    const int rowTotal = row ? total : count;
    writeRow(withReceipt(row, receipt), rowTotal, row ? "SIDFSTK-2" : "SIDFSTK-3", retry,
             [=, this] { finishCredit(count, rowTotal, total, endAct); });
  });
}

void ItemBox::finishCredit(int count, int rowTotal, int localTotal, Action endAct) {
  // Runs after the user data was reported, or at once without that hook. A credit of 5 is logged
  // as bought, one of 4 as free. `endAct` comes last, when the new count is in place.
  const Action reported = alive([=, this] {
    setStones(localTotal);
    screen::message("ムーンストーンが" + std::to_string(count) + "個増えました");
    // Gifts are small.
    if (count > 4)
      SaveServerIshiData(count, 0, 0);
    else
      SaveServerIshiData(0, count, 0);
    if (endAct) endAct();
  });
  if (modelHooks.reportUserData)
    modelHooks.reportUserData(rowTotal, reported);
  else
    reported();
}

// Spending

void ItemBox::pay(int price, const std::string& errorCode, const std::string& receipt, Action paid) {
  // A retry keeps the same receipt and price. The local count must stay as it is until `paid`
  // lowers it: with 20 stones and a price of 5, each attempt then writes 15.
  const Action retry = [=, this] { pay(price, errorCode, receipt, paid); };
  readRow(errorCode + "-1", retry, [=, this](Row row) {
    // The suffix tells the failures apart: -1 for reading, -2 for writing an existing row, -3 for
    // writing a new one.
    const std::string writeError = errorCode + (row ? "-2" : "-3");
    if (!row) row = newRow();
    if (!receipt.empty()) row->set(RECEIPT_COLUMN, receipt);
    // Counted from the local value, not from this row: after a lost reply the row is already reduced.
    writeRow(row, ishiNum - price, writeError, retry, [=, this] {
      // `paid` hands over what was bought and lowers the local count; the spending is logged after
      // that.
      const Action reported = alive([=, this] {
        paid();
        SaveServerIshiData(0, 0, price);
      });
      if (modelHooks.reportUserData)
        modelHooks.reportUserData(ishiNum - price, reported);
      else
        reported();
    });
  });
}

void ItemBox::loadIshiNumForShopTypeIshi(std::shared_ptr<ShopItemBase> shopItem) {
  if (shopItem->buyType != ShopItemBase::BUY_TYPE_ISHI || !shopItem->item)
    return log::error("{} isn't sold for stones", std::string_view(shopItem->name));
  const Action retry = [=, this] { loadIshiNumForShopTypeIshi(shopItem); };
  readRow("LINFSTI-1", retry, [=, this](Row row) {
    // Nothing is sold in this pass. The missing row is created, then the player gets a message
    // whose closing starts the purchase again.
    if (!row) {
      ishiNum = startCount();
      return writeRow(row, ishiNum, "LINFSTI-2", retry, [=, this] { sayRecordError("LINFSTI-3", alive(retry)); });
    }
    setStones(stonesOf(*row));
    endLoad();
    if (ishiNum < shopItem->buyIshiNum) return screen::message(SHORT_OF_STONES);
    // The final count is fixed before paying: 2 owned and 3 bought give a `total` of 5. A kind
    // that isn't known yet counts as 0.
    const auto owned = fiindItemForClassName(shopItem->item->className);
    const Purchase purchase{.receipt = secure::text(16),
                            .className = std::string(shopItem->item->className),
                            .total = (owned ? owned->num : 0) + shopItem->item->num,
                            .price = shopItem->buyIshiNum};
    // Must come before the payment: if the game stops between paying and handing over, this entry
    // is what the next start finishes.
    purchase.save();
    pay(purchase.price, "SIDFSTI", purchase.receipt, [=, this] {
      purchase.handOver(*this);
      setStones(ishiNum - purchase.price);
      screen::message("購入が完了しました");
    });
  });
}

void ItemBox::loadIshiNumForGacha(int ishiNeedNum, const std::string& receipt) {
  const Action retry = [=, this] { loadIshiNumForGacha(ishiNeedNum, receipt); };
  readRow("LINFG-1", retry, [=, this](Row row) {
    // Without a row the local count is what the price is checked against, and what the new row
    // below is created with.
    if (row) setStones(stonesOf(*row));
    if (ishiNum < ishiNeedNum) {
      endLoad();
      return screen::message(SHORT_OF_STONES);
    }
    if (!row) return writeRow(row, ishiNum, "LINFG-2", retry, [=, this] { sayRecordError("LINFG-3", alive(retry)); });
    endLoad();
    pay(ishiNeedNum, "SIDFG", receipt, [=, this] {
      // Lowered before the hook, so the draw starts with the new count.
      setStones(ishiNum - ishiNeedNum);
      if (modelHooks.gachaPaid) modelHooks.gachaPaid(gachaPass());
    });
  });
}

void ItemBox::checkGachaReceipt(const std::string& receipt, std::function<void(bool)> then) {
  const Action retry = [=, this] { checkGachaReceipt(receipt, then); };
  readRow("LINFG-1", retry, [=, this](Row row) {
    endLoad();
    // Purchases use the same column, so ask before another payment replaces the receipt. A missing
    // row or an empty receipt gives false.
    then(row && hasReceipt(*row, {RECEIPT_COLUMN, receipt}));
  });
}

// Sends amounts for the server's log and leaves the box and its count alone. Being static, it
// calls the loading hooks directly and doesn't touch `loading`.
void ItemBox::SaveServerIshiData(int buyKakinIshiNum, int addFreeIshiNum, int useIshiNum) {
  if (!modelHooks.post) return;
  if (modelHooks.startLoad) modelHooks.startLoad();
  const Action failure = [=] {
    if (modelHooks.endLoad) modelHooks.endLoad();
    screen::message(
        "通信に失敗しました(´・ω・｀)", [=] { SaveServerIshiData(buyKakinIshiNum, addFreeIshiNum, useIshiNum); },
        "再通信");
  };
  modelHooks.post(
      "Shop/UpdateIshiData.php", "ishiLog",
      {{"buy_kakin_ishi_num", std::to_string(buyKakinIshiNum)},
       {"add_free_ishi_num", std::to_string(addFreeIshiNum)},
       {"use_ishi_num", std::to_string(useIshiNum)}},
      [failure](const std::string& reply) {
        // A reply with any other text is handled like a lost connection: the player is told and
        // the same amounts are sent again.
        if (reply != "success") return failure();
        if (modelHooks.endLoad) modelHooks.endLoad();
      },
      failure);
}
