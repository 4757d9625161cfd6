#include "events/tower/PrizeExchange.h"

#include "core/SavedValue.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "events/tower/CrisFloorMainScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBox.h"
#include "online/ServicePost.h"

namespace PrizeExchange {
namespace {

struct Exchange {
  std::string receipt, itemClassName;
  int num = 0, price = 0;

  static constexpr SavedValue<std::string> pending{"PendingPrize", "", SG_ITEM};

  void save() const { pending.save(fmt::format("{},{},{},{}", receipt, itemClassName, num, price)); }
  static void clear() { pending.save(""); }

  static std::optional<Exchange> load() {
    const auto fields = text::split(pending.load(), ',');
    if (fields.size() != 4) return {};
    const auto num = numbers::readInt(fields[2]), price = numbers::readInt(fields[3]);
    if (!num || !price || !ItemBase::create(fields[1], 1)) return {};
    return Exchange{fields[0], fields[1], *num, *price};
  }

  void handOver() const {
    CommonStatus::itemBox->exchange({{itemClassName, num}}, {pending.key, ""});
    CommonStatus::PreparationAfterAutoSave();
  }
};

/// The first main menu after a start finishes what the last run left pending.
class InterruptedExchange : public Component {
public:
  void started() override {
    static bool isFirst = true;
    if (CommonStatus::itemBox && std::exchange(isFirst, false)) resume([] {});
  }
};

const DefineTemplate interruptedExchange("Cris/InterruptedExchange",
                                         [](GameObject& root) { root.add<InterruptedExchange>(); });

}  // namespace

void start(const std::string& itemClassName, int num, int price, Done done) {
  const Exchange exchange{CrisFloorMainScript::newReceipt(), itemClassName, num, price};
  exchange.save();
  const auto paid = [exchange, done] {
    exchange.handOver();
    done();
  };
  CrisFloorMainScript::BuyCrisItem(exchange.receipt, price, paid, Exchange::clear, [] {
    if (!ServicePost::mayHaveArrived("Cris/BuyCrisItem.php")) Exchange::clear();
  });
}

bool isPending() { return Exchange::load().has_value(); }

void resume(Done then) {
  const auto exchange = Exchange::load();
  if (!exchange) return then();
  const auto tell = [then, name = std::string(ItemBase::create(exchange->itemClassName, 1)->name)] {
    TojiruPopupScript::create("中断されていた景品交換で\n" + name + "を入手しました！", then);
  };
  const auto paid = [exchange, tell] {
    exchange->handOver();
    // The points are those from before the payment if it had not arrived.
    CommonStatus::_CristalStatus.IsDataLoaded ? CrisFloorMainScript::LoadCrisMyData(tell) : tell();
  };
  const auto unpaid = [then] {
    Exchange::clear();
    then();
  };
  CrisFloorMainScript::FinishPurchase(exchange->receipt, exchange->price, paid, unpaid, then);
}

}  // namespace PrizeExchange
