/*
 * Percent-encodes texts byte by byte and joins pairs into a form body. The two public encoders
 * differ only in the signs that they leave plain.
 */
#include "net/form.h"

namespace net {
namespace {

std::string encode(std::string_view text, std::string_view plainSigns) {
  constexpr std::string_view DIGITS = "0123456789ABCDEF";
  constexpr std::string_view PLAIN =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string encoded;
  for (const char letter : text) {
    // Without the cast, a byte above 127 could be negative and give a wrong index. The bytes C3 A9
    // become "%C3%A9", and a space becomes "%20", not "+".
    const auto byte = static_cast<unsigned char>(letter);
    if (PLAIN.find(letter) != PLAIN.npos || plainSigns.find(letter) != plainSigns.npos)
      encoded += letter;
    else
      encoded += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
  }
  return encoded;
}

}  // namespace

std::string formEncoded(std::string_view text) {
  return encode(text, "-._,");
}

std::string uriComponent(std::string_view text) {
  return encode(text, "-._!~*'()");
}

std::string formBody(const Form& members) {
  std::string body;
  for (const auto& [name, value] : members) {
    // Even a pair of empty texts leaves "=" in the body, so each later pair gets its "&".
    if (!body.empty()) body += '&';
    body += formEncoded(name) + "=" + formEncoded(value);
  }
  return body;
}

}  // namespace net
