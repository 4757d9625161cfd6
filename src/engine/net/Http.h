#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/Owner.h"

namespace engine {

/// Form fields in the order in which they are sent.
using Form = std::vector<std::pair<std::string, std::string>>;

/// Requests to services, http and https only.
///
/// Replies arrive between frames. Exactly one of the two callbacks runs, once; none when the owner is gone by then. A
/// status of 400 or more is a failure, and so is a reply that takes more than `timeout` seconds of engine time.
class Http {
public:
  struct Error {
    std::string text{};   // for the log
    int status = 0;       // of the answer; 0 without one
    std::string reply{};  // its body
    /// The service won't do it, however often it is sent.
    bool isRefusal() const { return status == 400 || status == 403 || status == 413; }
  };
  using Success = std::function<void(const std::string& body)>;
  using Failure = std::function<void(const Error& error)>;
  /// From 0 to 1, once a frame.
  using Progress = std::function<void(float)>;

  /// Signed by `signer`, if that is set.
  static void post(Owner owner, const std::string& address, const Form& form, double timeout, Success success,
                   Failure failure);
  /// A larger file is a failure.
  static void download(Owner owner, const std::string& address, size_t largest, double timeout, Success success,
                       Failure failure, Progress progress = {});

  /// Lets a service tell who sends.
  struct Signer {
    /// The "Authorization" header of a post.
    std::function<std::string(const std::string& path, const std::string& body)> sign;
    /// The service refused it (status 401) with this reply. True: sign and send it again, once.
    std::function<bool(const std::string& reply)> refused;
  };
  static inline Signer signer;

  /// How long, in real seconds, a frame may wait for replies that are due. 0 in the game; a tool that runs frames
  /// faster than life sets it, or they would outrun the service. It also makes requests go one by one.
  static void setPatience(double seconds);
  static double patience();
  static size_t pending();
};

}  // namespace engine
