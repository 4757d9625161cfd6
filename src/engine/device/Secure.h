#pragma once

#include <string>
#include <string_view>

/// The system's secure random source, for identities, receipts and passwords. Rolls of the game use engine::random.
namespace engine::secure {

inline constexpr std::string_view letters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

std::string bytes(size_t count);
/// Each character drawn evenly from the alphabet.
std::string text(size_t length, std::string_view alphabet = letters);
/// Letters that follow from a secret and a name, and tell nothing of the secret; at most 32.
std::string derivedText(std::string_view secret, std::string_view name, size_t length);

std::string toHex(std::string_view bytes);
/// Empty when the text is not hexadecimal.
std::string fromHex(std::string_view text);

}  // namespace engine::secure
