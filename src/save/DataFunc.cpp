/*
 * Turns texts into Base64 cipher text and back. Both directions share `run`, which takes its key
 * from the settings at the first use and keeps it, so later changes of these settings have no
 * effect until a restart. Decryption checks the Base64 form before it deciphers, and both steps
 * report bad input as DamagedText.
 */
#include "save/DataFunc.h"

#include <openssl/evp.h>

#include <memory>
#include <vector>

#include "engine/device/Settings.h"

namespace DataFunc::Enc {
namespace {

// One derivation fills key and vector together. Another password, salt, round count or split would
// make existing saves unreadable.
struct Key {
  unsigned char bytes[48];  // 32 of the key, 16 of the initialisation vector
  Key() {
    const std::string password = engine::Settings::text("save.password"), salt = engine::Settings::text("save.salt");
    if (PKCS5_PBKDF2_HMAC_SHA1(password.data(), int(password.size()),
                               reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()), 1000,
                               sizeof bytes, bytes) != 1)
      throw std::runtime_error("the save cipher has no key");
  }
};

std::vector<unsigned char> run(const std::string& from, bool encrypt) {
  static const Key key;
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes, so 16 bytes of text become 32; the extra room covers that.
  std::vector<unsigned char> to(from.size() + 32);
  int length = 0, rest = 0;
  if (EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key.bytes, key.bytes + 32, encrypt) != 1 ||
      EVP_CipherUpdate(cipher.get(), to.data(), &length, reinterpret_cast<const unsigned char*>(from.data()),
                       int(from.size())) != 1 ||
      EVP_CipherFinal_ex(cipher.get(), to.data() + length, &rest) != 1)
    throw DamagedText("a stored text can't be decrypted");
  to.resize(size_t(length + rest));
  return to;
}

}  // namespace

std::string EncryptString(const std::string& source) {
  const auto bytes = run(source, true);
  // Four characters for every three bytes begun, and one for the closing zero that OpenSSL writes:
  // 16 bytes need 24 + 1. The resize drops the zero.
  std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
  text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), int(bytes.size()))));
  return text;
}

std::string DecryptString(const std::string& source) {
  std::string bytes(source.size(), '\0');
  const int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(source.data()), int(source.size()));
  // The decoder counts padding as bytes: 24 characters ending in "==" give 18, of which 16 are
  // real.
  const size_t padding = source.ends_with("==") ? 2 : source.ends_with("=") ? 1 : 0;
  // Also catches the decoder's -1, before `length` is used as a size. One cipher block of 16 bytes
  // is the least.
  if (source.size() % 4 || length < int(padding) + 16) throw DamagedText("a stored text is not Base64");
  bytes.resize(size_t(length) - padding);
  const auto plain = run(bytes, false);
  return {plain.begin(), plain.end()};
}

}  // namespace DataFunc::Enc
