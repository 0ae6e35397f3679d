/*
 * Hashes with OpenSSL and writes each byte as two digits, high half first, so 0x3F gives "3f"; a
 * failed hash gives an empty string.
 */
#include "platform/digest.h"

#include <openssl/evp.h>

namespace platform {

std::string md5(std::string_view text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr)) size = 0;
  std::string digits;
  for (unsigned i = 0; i < size; ++i) {
    digits += "0123456789abcdef"[digest[i] >> 4];
    digits += "0123456789abcdef"[digest[i] & 15];
  }
  return digits;
}

}  // namespace platform
