#pragma once

#include <chrono>
#include <optional>
#include <string>

#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Identity.h"
#include "engine/device/Secure.h"

/// The "Authorization" header of a post: "Device TIME NONCE SIGNATURE". The service accepts a nonce once, and only
/// while its time is recent. To any other it answers `refusedStatus` with its own time as the body, and the client
/// signs again by that.
struct RequestSignature {
  static constexpr int refusedStatus = 401;

  std::string device, nonce;
  int64_t time = 0;

  /// The machine's real time in seconds, also where tests have set the game's clock.
  static int64_t now() { return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now()); }

  static std::string make(const engine::Identity& sender, int64_t time, const std::string& path,
                          const std::string& body) {
    const std::string head =
        fmt::format("Device {} {}", time, engine::secure::toHex(engine::secure::bytes(nonceLength / 2)));
    return head + " " + sender.sign(signedText(head, path, body));
  }

  /// Nothing unless the header is a valid signature of this request.
  static std::optional<RequestSignature> read(const std::string& header, const std::string& path,
                                              const std::string& body) {
    const auto words = engine::text::split(header, ' ');
    if (words.size() != 4 || words[0] != "Device" || words[2].size() != nonceLength) return {};
    const auto time = engine::numbers::readLong(words[1]);
    const auto device = engine::Identity::signer(words[3], signedText(header.substr(0, header.rfind(' ')), path, body));
    if (!time || !device) return {};
    return RequestSignature{*device, words[2], *time};
  }

private:
  static constexpr size_t nonceLength = 24;
  static std::string signedText(const std::string& head, const std::string& path, const std::string& body) {
    return head + "\n" + path + "\n" + body;
  }
};
