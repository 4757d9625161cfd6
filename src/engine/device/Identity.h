#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A device's identity: a key pair made at the first start. The private key signs requests and never leaves the device;
/// the id is a digest of the public key. It is stored outside the data folder, since it must outlive lost saves.
class Identity {
public:
  /// This machine's.
  static const Identity& device();
  /// Where this machine keeps it.
  static std::filesystem::path place();
  /// For tests and tools: keep this machine's in another file. An empty path is the platform's place again.
  static void use(const std::filesystem::path& file);

  /// Reads the file, or makes it.
  explicit Identity(const std::filesystem::path& file);

  /// 32 characters.
  const std::string& id() const { return id_; }
  /// The public key and a signature of the text.
  std::string sign(std::string_view text) const;
  /// The id of the device that signed the text; nothing when the signature is not good for it.
  static std::optional<std::string> signer(std::string_view signature, std::string_view text);

private:
  std::string privateKey_, publicKey_, id_;
};

}  // namespace engine
