#pragma once

#include <functional>
#include <string>

/// Pays battle points for a prize. The receipt is in the save from before the payment until the prize is, so that a
/// game that was ended in between hands it over the next time.
namespace PrizeExchange {

/// Runs when the points are paid and the prize is in the item box.
using Done = std::function<void()>;

void start(const std::string& itemClassName, int num, int price, Done done);
/// Finishes the exchange that an earlier run left, and then runs the action; at once where there is none. The player's
/// row must be loaded.
void resume(Done then);

}  // namespace PrizeExchange
