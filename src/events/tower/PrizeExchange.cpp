#include "events/tower/PrizeExchange.h"

#include "core/SavedValue.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "events/tower/CrisFloorMainScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"

namespace PrizeExchange {
namespace {

/// The receipt, the prize's class, the count and the price.
constexpr SavedValue<std::string> pending{"PendingPrize", "", SG_ITEM};

void pay(const std::string& receipt, const std::string& itemClassName, int num, int price, const Done& done,
         const Done& refused) {
  const auto paid = [=] {
    CommonStatus::itemBox->exchange({{itemClassName, num}}, {pending.key, ""});
    CommonStatus::PreparationAfterAutoSave();
    done();
  };
  CrisFloorMainScript::BuyCrisItem(receipt, price, paid, [refused] {
    pending.save("");
    if (refused) refused();
  });
}

}  // namespace

void start(const std::string& itemClassName, int num, int price, Done done) {
  const std::string receipt = CrisFloorMainScript::newReceipt();
  pending.save(fmt::format("{},{},{},{}", receipt, itemClassName, num, price));
  pay(receipt, itemClassName, num, price, done, {});
}

void resume(Done then) {
  const auto fields = text::split(pending.load(), ',');
  const auto num = fields.size() == 4 ? numbers::readInt(fields[2]) : std::nullopt;
  const auto price = num ? numbers::readInt(fields[3]) : std::nullopt;
  const auto prize = price ? ItemBase::create(fields[1], 1) : nullptr;
  if (!prize) return then();
  const auto done = [then, name = std::string(prize->name)] {
    // The points are those from before the payment if it had not arrived.
    CrisFloorMainScript::LoadCrisMyData(
        [=] { TojiruPopupScript::create("中断されていた景品交換で\n" + name + "を入手しました！", then); });
  };
  pay(fields[0], fields[1], *num, *price, done, then);
}

}  // namespace PrizeExchange
