/*
 * Keeps an Ed25519 key pair for a device and uses it to sign text and to check signed text. Only
 * the private key is stored, as hex; the constructor loads or draws it and works out the public
 * key and the id from it. A signature carries the public key in front, so signer() needs no list
 * of devices: it checks the text with the key that came along and answers with that key's id.
 */
#include "engine/device/Identity.h"

#include <openssl/evp.h>

#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Secure.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

constexpr size_t keyLength = 32, signatureLength = 64;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Digest = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const unsigned char* raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

Key privateKey(std::string_view key) {
  return {EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, raw(key), key.size()), EVP_PKEY_free};
}

// The first 16 bytes of the key's SHA-256, which make 32 hex characters.
std::string idOf(std::string_view publicKey) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  EVP_Digest(publicKey.data(), publicKey.size(), digest, nullptr, EVP_sha256(), nullptr);
  return secure::toHex({reinterpret_cast<char*>(digest), 16});
}

/// The key in the file; a new one where there is none.
std::string load(const fs::path& file) {
  if (fs::exists(file)) {
    // Only the first 64 characters count, so a line break after the key does no harm. A short file
    // or a character that isn't hex gives another size, and the file counts as broken.
    const std::string key = secure::fromHex(resources::read(file).substr(0, keyLength * 2));
    if (key.size() == keyLength) return key;
    log::error("{} holds no key; it is kept as {}.broken", file.string(), file.string());
    // Moved aside rather than overwritten, so the old key isn't lost. The device goes on with a
    // new key, and so with a new id.
    fs::rename(file, file.string() + ".broken");
  }
  const std::string key = secure::bytes(keyLength);
  writePrivateFile(file, secure::toHex(key));
  return key;
}

std::unique_ptr<Identity>& current() {
  static std::unique_ptr<Identity> identity;
  return identity;
}

}  // namespace

fs::path Identity::place() { return userFolder("XDG_CONFIG_HOME", ".config") / "device"; }

const Identity& Identity::device() {
  auto& identity = current();
  if (!identity) identity = std::make_unique<Identity>(place());
  return *identity;
}

// Destroys the identity that device() has handed out, so a reference kept from before must not be
// used again. After an empty path the next device() loads from place().
void Identity::use(const fs::path& file) { current() = file.empty() ? nullptr : std::make_unique<Identity>(file); }

Identity::Identity(const fs::path& file) : privateKey_(load(file)), publicKey_(keyLength, '\0') {
  size_t length = keyLength;
  EVP_PKEY_get_raw_public_key(privateKey(privateKey_).get(), reinterpret_cast<unsigned char*>(publicKey_.data()),
                              &length);
  id_ = idOf(publicKey_);
}

std::string Identity::sign(std::string_view text) const {
  const Key key = privateKey(privateKey_);
  const Digest digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  std::string signature(signatureLength, '\0');
  size_t length = signatureLength;
  if (EVP_DigestSignInit(digest.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
      EVP_DigestSign(digest.get(), reinterpret_cast<unsigned char*>(signature.data()), &length, raw(text),
                     text.size()) != 1)
    throw std::runtime_error("signing failed");
  // 32 bytes of key and 64 of signature, so 192 hex characters.
  return secure::toHex(publicKey_ + signature);
}

std::optional<std::string> Identity::signer(std::string_view signature, std::string_view text) {
  const std::string parts = secure::fromHex(signature);
  // Text that isn't hex ends here too, since fromHex() makes it empty.
  if (parts.size() != keyLength + signatureLength) return {};
  const std::string_view publicKey = std::string_view(parts).substr(0, keyLength);
  const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, raw(publicKey), keyLength), EVP_PKEY_free);
  const Digest digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  if (!key || EVP_DigestVerifyInit(digest.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
      EVP_DigestVerify(digest.get(), raw(parts) + keyLength, signatureLength, raw(text), text.size()) != 1)
    return {};
  return idOf(publicKey);
}

}  // namespace engine
