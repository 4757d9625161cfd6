#pragma once

#include <stdexcept>
#include <string>

namespace DataFunc {

/// The cipher of the save files: AES-256-CBC with a key derived from the settings "save.password" and "save.salt".
/// One text always gives the same cipher text, since stored values are found by their encrypted key.
namespace Enc {

struct DamagedText : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// To Base64.
std::string EncryptString(const std::string& source);
/// Throws DamagedText when the text is not one of ours.
std::string DecryptString(const std::string& source);

}  // namespace Enc
}  // namespace DataFunc
