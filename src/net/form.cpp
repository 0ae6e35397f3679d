#include "net/form.h"

namespace net {

std::string formEncoded(std::string_view text) {
  constexpr std::string_view DIGITS = "0123456789ABCDEF";
  constexpr std::string_view PLAIN =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._,";
  std::string encoded;
  for (const char letter : text) {
    const auto byte = static_cast<unsigned char>(letter);
    if (PLAIN.find(letter) != PLAIN.npos)
      encoded += letter;
    else
      encoded += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
  }
  return encoded;
}

std::string formBody(const Form& members) {
  std::string body;
  for (const auto& [name, value] : members) {
    if (!body.empty()) body += '&';
    body += formEncoded(name) + "=" + formEncoded(value);
  }
  return body;
}

}  // namespace net
