/*
 * Draws random bytes and text from OpenSSL, derives repeatable text from a secret, and turns bytes
 * into hex and back. A failing random source or derivation throws, while bad hex just gives an
 * empty result.
 */
#include "engine/device/Secure.h"

#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <stdexcept>

namespace engine::secure {

std::string bytes(size_t count) {
  std::string result(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(result.data()), int(count)) != 1)
    throw std::runtime_error("the secure random source failed");
  return result;
}

std::string text(size_t length, std::string_view alphabet) {
  // Bytes beyond the last whole multiple would favour the first characters.
  const size_t even = 256 / alphabet.size() * alphabet.size();
  // With the 62 letters `even` is 248, so bytes from 248 to 255 are dropped. A round can therefore
  // fall short, and the outer loop draws again.
  std::string result;
  while (result.size() < length)
    for (const char c : bytes(length))
      if (const auto drawn = uint8_t(c); drawn < even && result.size() < length)
        result += alphabet[drawn % alphabet.size()];
  return result;
}

std::string derivedText(std::string_view secret, std::string_view name, size_t length) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  // HMAC-SHA256 gives 32 bytes and each makes one letter, so a longer text is refused.
  if (!HMAC(EVP_sha256(), secret.data(), int(secret.size()), reinterpret_cast<const unsigned char*>(name.data()),
            name.size(), digest, &size) ||
      length > size)
    throw std::runtime_error("no text can be derived");
  std::string result;
  for (size_t i = 0; i < length; i++) result += letters[digest[i] % letters.size()];
  return result;
}

std::string toHex(std::string_view bytes) {
  std::string result;
  for (const char c : bytes) result += fmt::format("{:02x}", uint8_t(c));
  return result;
}

// Takes lower-case digits only, as toHex() writes them: "7f" is 7 * 16 + 15 = 127. Capitals and an
// odd length are refused.
std::string fromHex(std::string_view text) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string result;
  if (text.size() % 2 != 0) return {};
  for (size_t i = 0; i < text.size(); i += 2) {
    const auto high = digits.find(text[i]), low = digits.find(text[i + 1]);
    if (high == std::string_view::npos || low == std::string_view::npos) return {};
    result += char(high * 16 + low);
  }
  return result;
}

}  // namespace engine::secure
