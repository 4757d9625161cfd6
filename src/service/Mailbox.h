#pragma once

#include <string>

#include "service/Endpoint.h"

namespace service::mailbox {

/// Mails moon stones, unless the player has had the present with this key.
void grantStonesOnce(Call& call, const std::string& player, const std::string& key, const std::string& title,
                     int64_t stones);

/// Runs before any player's mails are listed: for presents that fall due with time. Registered from a static object.
struct Delivery {
  explicit Delivery(void (*deliver)(Call&));
};

}  // namespace service::mailbox
