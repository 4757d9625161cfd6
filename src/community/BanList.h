#pragma once

#include <functional>
#include <string>
#include <vector>

#include "online/ServiceCall.h"

/// A request whose failure is only reported, with its error code; the screen stays as it is.
ServiceCall reportedCall(std::string path, std::string accessCode, std::string errorCode, engine::Form form = {});

/// The players whose rows the boards and rankings leave out.
struct BanList {
  /// Public ids.
  std::vector<std::string> ids;

  /// Fetches it behind the overlay. After a failure, which is reported with the code, `loaded` doesn't run
  /// unless a retry succeeds.
  static void load(const std::string& errorCode, std::function<void(const BanList&)> loaded,
                   ServiceCall::OnFailure onFailure = ServiceCall::OnFailure::Report);
  /// A banned player still sees his own rows.
  bool hides(const std::string& kaniPlayerId) const;
};
