/*
 * Takes a prize from payment to the item box, with a single saved note that bridges the time
 * between. start writes the note and then pays; resume reads it and sends the same receipt again,
 * so a payment that was already booked is recognised. A purchase that the service reports as
 * unpaid clears the note.
 */
#include "events/tower/PrizeExchange.h"

#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/tower/CrisFloorMainScript.h"
#include "menu/TojiruPopupScript.h"
#include "online/OwedItem.h"
#include "online/ServicePost.h"

namespace PrizeExchange {
namespace {

constexpr OwedItem::Note pending{"PendingPrize", "", SG_ITEM};

void clear() { pending.save(""); }

void handOver(const OwedItem& prize) {
  prize.handOver(*CommonStatus::itemBox, pending);
  CommonStatus::PreparationAfterAutoSave();
}

/// The first main menu after a start finishes what the last run left pending.
class InterruptedExchange : public Component {
public:
  void started() override {
    static bool isFirst = true;
    // The item box is tested first, so a menu without one doesn't use up the single turn.
    if (CommonStatus::itemBox && std::exchange(isFirst, false)) resume([] {});
  }
};

const DefineTemplate interruptedExchange("Cris/InterruptedExchange",
                                         [](GameObject& root) { root.add<InterruptedExchange>(); });

}  // namespace

void start(const std::string& itemClassName, int num, int price, Done done) {
  const OwedItem prize{CrisFloorMainScript::newReceipt(), itemClassName, num, price};
  // Saved before the payment is sent; otherwise a game that ends in between would have paid
  // without a trace.
  prize.save(pending);
  const auto paid = [prize, done] {
    handOver(prize);
    done();
  };
  CrisFloorMainScript::BuyCrisItem(prize.receipt, price, paid, clear, [] {
    // If the request may have arrived, the note stays, and resume finds out later.
    if (!ServicePost::mayHaveArrived("Cris/BuyCrisItem.php")) clear();
  });
}

bool isPending() { return OwedItem::load(pending).has_value(); }

void resume(Done then) {
  const auto prize = OwedItem::load(pending);
  if (!prize) return then();
  const auto tell = [then, name = prize->name()] {
    TojiruPopupScript::create("中断されていた景品交換で\n" + name + "を入手しました！", then);
  };
  const auto paid = [prize, tell] {
    handOver(*prize);
    // The points are those from before the payment if it had not arrived.
    CommonStatus::_CristalStatus.IsDataLoaded ? CrisFloorMainScript::LoadCrisMyData(tell) : tell();
  };
  const auto unpaid = [then] {
    clear();
    then();
  };
  // When the request is given up, then runs without clear, so the exchange stays pending.
  CrisFloorMainScript::FinishPurchase(prize->receipt, prize->price, paid, unpaid, then);
}

}  // namespace PrizeExchange
