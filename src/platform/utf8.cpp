/*
 * Converts between UTF-8 and code points, counts UTF-16 units, and recodes other character sets
 * through iconv. `nextCharacter` does the decoding: `fromUtf8` and `utf16Prefix` walk a text with
 * it, so both treat damaged bytes alike. After a fault it has moved on by one byte only, and
 * decoding resumes at the next.
 */
#include "platform/utf8.h"

#include <algorithm>
#include <cerrno>
#include <iconv.h>

namespace platform {

char32_t nextCharacter(std::string_view utf8, std::size_t& at) {
  const auto byte = [&](std::size_t i) {
    // Past the end it reads 0, which is no continuation byte, so a cut-off character fails the
    // check below.
    return i < utf8.size() ? static_cast<unsigned char>(utf8[i]) : 0u;
  };
  const unsigned first = byte(at++);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  // 80 to BF only continue a character, C0 and C1 could only begin overlong forms, and F5 and
  // above would exceed 10FFFF.
  if (first < 0xC2 || first > 0xF4) return REPLACEMENT;
  // For E2 82 AC `more` is 2, the mask 0F leaves 2, and the loop makes 82, then 20AC, all in
  // hexadecimal.
  char32_t character = first & (0x3Fu >> more);
  for (int i = 0; i < more; ++i) {
    const unsigned next = byte(at + i);
    if ((next & 0xC0) != 0x80) return REPLACEMENT;
    character = character << 6 | (next & 0x3F);
  }
  constexpr char32_t LEAST[] = {0, 0x80, 0x800, 0x10000};
  const bool surrogate = character >= 0xD800 && character < 0xE000;
  if (character < LEAST[more] || character > 0x10FFFF || surrogate) return REPLACEMENT;
  at += more;
  return character;
}

std::u32string fromUtf8(std::string_view utf8) {
  std::u32string text;
  for (std::size_t at = 0; at < utf8.size();) text += nextCharacter(utf8, at);
  return text;
}

void appendUtf8(std::string& text, char32_t c) {
  const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
  if (c < 0x80) return add(c);
  if (c < 0x800) {
    add(0xC0 | c >> 6);
  } else if (c < 0x10000) {
    add(0xE0 | c >> 12);
    add(0x80 | (c >> 6 & 0x3F));
  } else {
    add(0xF0 | c >> 18);
    add(0x80 | (c >> 12 & 0x3F));
    add(0x80 | (c >> 6 & 0x3F));
  }
  add(0x80 | (c & 0x3F));
}

std::string toUtf8(std::u32string_view text) {
  std::string utf8;
  for (const char32_t character : text) appendUtf8(utf8, character);
  return utf8;
}

std::size_t utf16Length(std::u32string_view text) {
  return text.size() + std::ranges::count_if(text, [](char32_t c) { return c > 0xFFFF; });
}

std::string_view utf16Prefix(std::string_view utf8, std::size_t units) {
  for (std::size_t at = 0, taken = 0; at < utf8.size();) {
    const std::size_t begin = at;
    const char32_t character = nextCharacter(utf8, at);
    // A character above FFFF takes two units: with 2 allowed, a letter and U+1F600 make 3, and
    // only the letter is kept.
    taken += utf16Length({&character, 1});
    if (taken > units) return utf8.substr(0, begin);
  }
  return utf8;
}

std::string recode(std::string_view text, const std::string& from, const std::string& to) {
  const iconv_t conversion = ::iconv_open(to.c_str(), from.c_str());
  if (conversion == reinterpret_cast<iconv_t>(-1)) return std::string(text);
  std::string result;
  char* next = const_cast<char*>(text.data());  // only read, whatever its type says
  for (std::size_t left = text.size(); left > 0;) {
    char piece[256];
    char* end = piece;
    std::size_t room = sizeof piece;
    const std::size_t done = ::iconv(conversion, &next, &left, &end, &room);
    result.append(piece, end);
    // A full piece gives E2BIG and just goes round again; any other error skips one input byte.
    if (done == static_cast<std::size_t>(-1) && errno != E2BIG) {
      ++next;
      --left;
    }
  }
  ::iconv_close(conversion);
  return result;
}

}  // namespace platform
