#pragma once

#include <functional>
#include <string>

/// Pays battle points for a prize. The receipt is in the save from before the payment until the prize is, so that a
/// game that was ended in between hands it over the next time.
namespace PrizeExchange {

/// Runs when the points are paid and the prize is in the item box.
using Done = std::function<void()>;

/// Only while no other is pending.
void start(const std::string& itemClassName, int num, int price, Done done);
bool isPending();
/// Finishes the exchange that is pending, if it can, and then runs the action; at once where there is none.
void resume(Done then);

}  // namespace PrizeExchange
