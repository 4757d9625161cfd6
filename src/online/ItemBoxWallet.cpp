/*
 * Keeps the player's stones in step with his row in the table "UserData" on the server. Each
 * operation reads the row first, then takes over its count or writes a new one, and changes the
 * local count for a payment or credit only after the write has succeeded. Receipts stored in the
 * row together with the count tell a later attempt whether an earlier one got through. A purchase
 * is also noted in the save before it is paid, and settled at the next load or purchase. Changes
 * of the count are reported to a separate log by SaveServerIshiData.
 */
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/device/Secure.h"
#include "menu/IshiScript.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"
#include "online/BackendRecord.h"
#include "online/FailedRequest.h"
#include "online/OwedItem.h"
#include "online/RequestBase.h"
#include "online/ServerCopy.h"

namespace {

using Action = ItemBox::Action;
using Row = std::optional<BackendRecord>;

constexpr const char* SHORT_OF_STONES = "ムーンストーンが不足しています";
/// Of the last draw and the last purchase that was paid. A later one of the other kind must not hide it.
constexpr const char *DRAW_COLUMN = "PaymentReceipt", *PURCHASE_COLUMN = "PurchaseReceipt";

BackendRecord newRow() {
  log::info("データが存在しないため、レコードを作成します");
  return BackendRecord("UserData");
}

// A count beyond the range of int is clamped to it, and a column that can't be read counts as 0
// stones.
int stonesOf(const BackendRecord& row) {
  try {
    return int(std::clamp<int64_t>(row.get<int64_t>("IshiNum"), INT32_MIN, INT32_MAX));
  } catch (const std::exception& error) {
    log::error("the player's row has no count of stones: {}", error.what());
    return 0;
  }
}

// The message must end with the line "エラーコード：", because failedRequest picks the code out by that
// word when it replaces the message with the text for a refusal.
void sayConnectionError(const Http::Error& error, const std::string& code, std::function<void()> retry) {
  log::error("{}: {}", code, error.text);
  failedRequest::offerRetry(error, "【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：" + code,
                            std::move(retry));
}

void sayRecordError(const std::string& code, std::function<void()> retry) {
  screen::message(
      "【DBエラー】\nレコードが見つかりませんでした。もう一度試してもこのメッセージが出る場合は、製作者に連絡くださ"
      "い\nエラーコード：" +
          code,
      std::move(retry));
}

// An empty receipt matches nothing, not even an empty column, so a credit without a receipt is
// never taken for one that was already made.
bool hasReceipt(const BackendRecord& row, const ItemBox::CreditReceipt& receipt) {
  return !receipt.value.empty() && row.has(receipt.column) && row.get<std::string>(receipt.column) == receipt.value;
}

constexpr OwedItem::Note pendingPurchase{"PendingPurchase", "", SG_ITEM};

/// Games up to December 2026 noted a purchase elsewhere, with the count that the player owns afterwards.
std::optional<OwedItem> settleOldPurchase(ItemBox& box, const BackendRecord& row) {
  // The key is that of pendingPurchase, but the save group differs, so the two notes don't
  // overwrite each other.
  constexpr OwedItem::Note note{"PendingPurchase", "", SG_SUB_DATA};
  auto purchase = OwedItem::load(note);
  if (!purchase) return {};
  // Turns the noted final count into the missing part: with 7 noted and 4 owned, 3 are owed. With
  // 7 owned the item has already arrived, and 0 is left.
  if (const auto owned = box.fiindItemForClassName(purchase->className)) purchase->num -= owned->num;
  const bool isOwed = purchase->num > 0 && hasReceipt(row, {DRAW_COLUMN, purchase->receipt});
  if (isOwed) box.addItem(*ItemBase::create(purchase->className, purchase->num));
  // The note is dropped whether or not something was owed, so it is looked at just once.
  note.save("");
  if (!isOwed) return {};
  ItemBox::SaveServerIshiData(0, 0, purchase->price);
  return purchase;
}

/// Returns the purchase if it was paid; the player has its item now.
std::optional<OwedItem> settleInterruptedPurchase(ItemBox& box, const BackendRecord& row) {
  if (const auto old = settleOldPurchase(box, row)) return old;
  const auto purchase = OwedItem::load(pendingPurchase);
  if (!purchase) return {};
  // Without its receipt in the row the purchase counts as unpaid: the note goes and no item is
  // given.
  if (!hasReceipt(row, {PURCHASE_COLUMN, purchase->receipt})) {
    pendingPurchase.save("");
    return {};
  }
  // The item and the emptied note go into one exchange, so that the purchase isn't handed over a
  // second time.
  purchase->handOver(box, pendingPurchase);
  ItemBox::SaveServerIshiData(0, 0, purchase->price);
  return purchase;
}

void sayFinished(const OwedItem& purchase, Action closed = {}) {
  screen::message("中断されていた購入で\n" + purchase.name() + "を入手しました！", std::move(closed));
}

// Has to be matched by one endLoad on each path. After a successful readRow the load is still
// running, and its continuation either ends it or goes on to writeRow, which does.
void startLoad(ItemBox& box) {
  box.loading = true;
  CommonFunc::startLoad();
}

void endLoad(ItemBox& box) {
  CommonFunc::endLoad();
  box.loading = false;
}

void setStones(ItemBox& box, int count) {
  box.ishiNum = count;
  IshiScript::refresh();
}

/// A new player starts with some stones; one whose row was lost does not.
int startCount(const ItemBox& box) {
  // More than 5 characters or items mark an old player: 6 items give 0 stones, 5 items and 5
  // characters give 15.
  const bool old = (CommonStatus::charaBox && CommonStatus::charaBox->charas.size() > 5) || box.items.size() > 5;
  return old ? 0 : 15;
}

// Passes the player's row to the continuation, or an empty one if the server has none. A failed
// request is not the same as a missing row: it ends the load and offers the retry, and the
// continuation doesn't run.
void readRow(ItemBox& box, const std::string& errorCode, Action retry, std::function<void(Row)> then) {
  startLoad(box);
  BackendRecord::find(
      Owner::process(), {.table = "UserData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1},
      box.alive([then](const std::vector<BackendRecord>& rows) { then(rows.empty() ? Row() : rows[0]); }),
      box.alive([&box, errorCode, retry](const Http::Error& error) {
        endLoad(box);
        sayConnectionError(error, errorCode, box.alive(retry));
      }));
}

// Writes the count as an absolute number, along with the player's current data, and creates the
// row if there was none. The retry is the caller's whole operation, which reads the row again, not
// just this save.
void writeRow(ItemBox& box, Row row, int count, const std::string& errorCode, Action retry, Action then) {
  if (!row) row = newRow();
  ServerCopy::setPlayer(*row);
  ServerCopy::setUserData(*row);
  row->set("IshiNum", int64_t(count));
  row->save(Owner::process(), box.alive([&box, then] {
    endLoad(box);
    then();
  }),
            box.alive([&box, errorCode, retry](const Http::Error& error) {
              endLoad(box);
              sayConnectionError(error, errorCode, box.alive(retry));
            }));
}

// The receipt goes into the same record as the new count, so one save stores both. A receipt found
// later therefore proves that its count was stored too.
BackendRecord withReceipt(const Row& row, const ItemBox::CreditReceipt& receipt) {
  BackendRecord record = row ? *row : newRow();
  if (!receipt.value.empty()) record.set(receipt.column, receipt.value);
  return record;
}

/// Uploads the row's new count; then sets the local one, tells the player and logs the credit.
void finishCredit(ItemBox& box, int count, int rowTotal, int localTotal, Action endAct) {
  ServerCopy::saveUserDataToRezodeDB(rowTotal, box.alive([=, &box] {
    setStones(box, localTotal);
    screen::message("ムーンストーンが" + std::to_string(count) + "個増えました");
    // Gifts are small.
    if (count > 4)
      ItemBox::SaveServerIshiData(count, 0, 0);
    else
      ItemBox::SaveServerIshiData(0, count, 0);
    // Comes last because a caller may drop its own note of the credit here, as PendingPresent
    // does; by now the stones are in the row and in the local count.
    if (endAct) endAct();
  }));
}

void addStones(ItemBox& box, int count, Action endAct, const ItemBox::CreditReceipt& receipt) {
  // Repeating is harmless to the count, because the total is built on the local value, which stays
  // as it is until the write has succeeded. With 20 stones and a credit of 5, a lost reply and its
  // retry both write 25.
  const Action retry = [=, &box] { addStones(box, count, endAct, receipt); };
  readRow(box, "SIDFSTK-1", retry, [=, &box](Row row) {
    // Added in 64 bits and capped, since the sum of two ints may not fit into one.
    const int total = int(std::min<int64_t>(int64_t(box.ishiNum) + count, INT32_MAX));
    const int rowTotal = row ? total : count;
    writeRow(box, withReceipt(row, receipt), rowTotal, row ? "SIDFSTK-2" : "SIDFSTK-3", retry,
             [=, &box] { finishCredit(box, count, rowTotal, total, endAct); });
  });
}

/// Deducts stones on the server, then locally.
void pay(ItemBox& box, int price, const std::string& errorCode, const ItemBox::CreditReceipt& receipt, Action paid) {
  // Carries the same receipt into the next attempt. With 30 stones and a price of 10, the first
  // attempt and a retry after a lost reply both write 20.
  const Action retry = [=, &box] { pay(box, price, errorCode, receipt, paid); };
  readRow(box, errorCode + "-1", retry, [=, &box](Row row) {
    const std::string writeError = errorCode + (row ? "-2" : "-3");
    // Counted from the local value, not from this row: after a lost reply the row is already reduced.
    writeRow(box, withReceipt(row, receipt), box.ishiNum - price, writeError, retry, [=, &box] {
      // The local count is still the old one here, so the price is subtracted once more. Lowering
      // it is the task of the callback `paid`, which must not do so earlier.
      ServerCopy::saveUserDataToRezodeDB(box.ishiNum - price, box.alive([=] {
        paid();
        ItemBox::SaveServerIshiData(0, 0, price);
      }));
    });
  });
}

// Sends one line to the stone log behind an overlay. A retry sends the same line with the same
// request number, while the way back closes the popup and gives the line up.
void logStones(const Form& line) {
  const auto failed = [line](const Http::Error& error) {
    CommonFunc::endLoad();
    failedRequest::offerRetry(
        error, "通信に失敗しました(´・ω・｀)", [line] { logStones(line); }, "再通信", failedRequest::stay);
  };
  CommonFunc::startLoad();
  const auto request = CommonFunc::createRequest("Shop/UpdateIshiData.php", "ishiLog");
  for (const auto& [key, value] : line) request->setData(key, value);
  request->successAction = [failed](const std::string& reply) {
    // A reply other than "success" is handled like a failed request, with an empty error since
    // there is no status to report.
    if (reply != "success") return failed({});
    CommonFunc::endLoad();
  };
  request->errorAction = failed;
  // A draw changes the scene in the frame in which its stones are logged.
  request->object().surviveScenes();
  request->post();
}

}  // namespace

// The first call makes the text, and later calls return the same one until the process ends.
const std::string& ItemBox::gachaPass() {
  static const std::string pass = secure::text(11);
  return pass;
}

// Takes the server's count as the local one and raises loadedIshiNum at the very end, after an
// interrupted purchase was settled or a missing row was created.
void ItemBox::loadIshiNum() {
  const Action retry = [this] { loadIshiNum(); };
  readRow(*this, "LIN-1", retry, [this, retry](Row row) {
    if (row) {
      setStones(*this, stonesOf(*row));
      endLoad(*this);
      // The start goes on when the player has read what he got.
      const Action loaded = alive([this] { loadedIshiNum = true; });
      std::optional<OwedItem> earlier;
      // An exception while settling must not keep the game from starting; `earlier` then stays
      // empty and the load completes without a message.
      guarded("interrupted purchase", "settle", [&] { earlier = settleInterruptedPurchase(*this, *row); });
      return earlier ? sayFinished(*earlier, loaded) : loaded();
    }
    ishiNum = startCount(*this);
    writeRow(*this, row, ishiNum, "LIN-2", retry, [this] { loadedIshiNum = true; });
  });
}

// Credits stones once per receipt, however often it is called with the same one.
void ItemBox::loadIshiNumForShopTypeKakin(int plusIshiNum, Action endAct, const CreditReceipt& receipt) {
  const Action retry = [=, this] { loadIshiNumForShopTypeKakin(plusIshiNum, endAct, receipt); };
  const Action add = [=, this] { addStones(*this, plusIshiNum, endAct, receipt); };
  readRow(*this, "LINFSTK-1", retry, [=, this](Row row) {
    if (!row) return writeRow(*this, withReceipt(row, receipt), plusIshiNum, "LINFSTK-2", retry, add);
    setStones(*this, stonesOf(*row));
    endLoad(*this);
    // The row already contains this credit, so just the steps after the write are made up for. If
    // 20 stones became 25 before the game stopped, the row now says 25 with the receipt, and 25
    // stays the total.
    if (hasReceipt(*row, receipt))
      finishCredit(*this, plusIshiNum, ishiNum, ishiNum, endAct);
    else
      add();
  });
}

void ItemBox::loadIshiNumForShopTypeIshi(std::shared_ptr<ShopItemBase> shopItem) {
  // The code below relies on both conditions: it reads the price in stones and dereferences the
  // item.
  if (shopItem->buyType != ShopItemBase::BUY_TYPE_ISHI || !shopItem->item)
    return log::error("{} isn't sold for stones", std::string_view(shopItem->name));
  const Action retry = [=, this] { loadIshiNumForShopTypeIshi(shopItem); };
  readRow(*this, "LINFSTI-1", retry, [=, this](Row row) {
    // Nothing is bought on a row that was missing. It is created first, and the player is then
    // offered to try again.
    if (!row) {
      ishiNum = startCount(*this);
      return writeRow(*this, row, ishiNum, "LINFSTI-2", retry,
                      [=, this] { sayRecordError("LINFSTI-3", alive(retry)); });
    }
    setStones(*this, stonesOf(*row));
    endLoad(*this);
    // There is room for one pending purchase, and a new one would overwrite its note. The old one
    // is therefore settled first, and the player has to start the new one again.
    if (const auto earlier = settleInterruptedPurchase(*this, *row)) return sayFinished(*earlier);
    if (ishiNum < shopItem->buyIshiNum) return screen::message(SHORT_OF_STONES);
    const OwedItem purchase{.receipt = secure::text(16),
                            .className = std::string(shopItem->item->className),
                            .num = shopItem->item->num,
                            .price = shopItem->buyIshiNum};
    // Must be saved before the payment. If the game stops after the stones were deducted, this
    // note and the receipt in the row let the next load hand over the item.
    purchase.save(pendingPurchase);
    pay(*this, purchase.price, "SIDFSTI", {PURCHASE_COLUMN, purchase.receipt}, [=, this] {
      purchase.handOver(*this, pendingPurchase);
      setStones(*this, ishiNum - purchase.price);
      screen::message("購入が完了しました");
    });
  });
}

// Pays for a draw. The caller supplies the receipt, so that it can ask checkGachaReceipt later
// whether the payment went through.
void ItemBox::loadIshiNumForGacha(int ishiNeedNum, const std::string& receipt, Action paid) {
  const Action retry = [=, this] { loadIshiNumForGacha(ishiNeedNum, receipt, paid); };
  readRow(*this, "LINFG-1", retry, [=, this](Row row) {
    if (row) setStones(*this, stonesOf(*row));
    // Compares with the row's count or, without a row, with the local one.
    if (ishiNum < ishiNeedNum) {
      endLoad(*this);
      return screen::message(SHORT_OF_STONES);
    }
    if (!row)
      return writeRow(*this, row, ishiNum, "LINFG-2", retry, [=, this] { sayRecordError("LINFG-3", alive(retry)); });
    // Ended here because pay reads the row again and starts a load of its own.
    endLoad(*this);
    pay(*this, ishiNeedNum, "SIDFG", {DRAW_COLUMN, receipt}, [=, this] {
      setStones(*this, ishiNum - ishiNeedNum);
      if (paid) paid();
    });
  });
}

// Tells whether the draw with this receipt was paid, and takes over the row's count on the way. A
// missing row means no; a failed request gives no answer until a retry succeeds.
void ItemBox::checkGachaReceipt(const std::string& receipt, std::function<void(bool)> then) {
  const Action retry = [=, this] { checkGachaReceipt(receipt, then); };
  readRow(*this, "LINFG-1", retry, [=, this](Row row) {
    if (row) setStones(*this, stonesOf(*row));
    endLoad(*this);
    then(row && hasReceipt(*row, {DRAW_COLUMN, receipt}));
  });
}

void ItemBox::SaveServerIshiData(int buyKakinIshiNum, int addFreeIshiNum, int useIshiNum) {
  // The request number is made here and not in logStones, so that it belongs to the line and stays
  // the same when the line is sent again.
  logStones({{"buy_kakin_ishi_num", std::to_string(buyKakinIshiNum)},
             {"add_free_ishi_num", std::to_string(addFreeIshiNum)},
             {"use_ishi_num", std::to_string(useIshiNum)},
             // The next present may log its stones before the player sends these again.
             {"request_number", secure::text(24)}});
}
