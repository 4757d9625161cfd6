#pragma once

#include <string_view>

/// The reply to a refused request, where the player can do something about it. Others are empty.
namespace refusal {

/// The player's save was moved to another device.
inline constexpr std::string_view moved = "moved";
/// The player belongs to another device's key.
inline constexpr std::string_view otherDevice = "other device";
/// The signature is missing or isn't this request's. The service's address leads there by a detour, such as a redirect.
inline constexpr std::string_view notSigned = "not signed";
/// The service couldn't do it, which may pass. Comes as an ordinary answer.
inline constexpr std::string_view declined = "error";

}  // namespace refusal
