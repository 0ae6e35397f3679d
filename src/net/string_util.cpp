/*
 * Tests UTF-8 texts and builds changed copies of them; nothing is kept between calls. Tests for a
 * fixed form cut a view down from the front with `take`, and hold if the right pieces came in
 * order. Bytes will do for that, because no byte of a longer UTF-8 character is below 0x80. Where
 * characters are counted or classed by code point, the text is first decoded to UTF-32.
 */
#include "net/string_util.h"

#include <algorithm>
#include <cmath>

#include "core/convert.h"
#include "platform/utf8.h"

namespace net::StringUtil {
namespace {

constexpr std::string_view BLANKS = " \t\r\n\f";
constexpr std::string_view SCHEME = "http://";

bool digit(char32_t c) {
  return c >= '0' && c <= '9';
}
bool letter(char32_t c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool word(char32_t c) {
  return letter(c) || digit(c) || c == '_';
}
bool wide(char32_t c) {
  return c > 0xFF;
}

// Gives a view into the caller's text, which has to outlive it. For " ab " the positions are 1 and
// 2, so the length is 2 + 1 - 1 = 2.
std::string_view trimmed(std::string_view text) {
  const std::size_t first = text.find_first_not_of(BLANKS);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(BLANKS) + 1 - first);
}

std::string lower(std::string_view text) {
  std::string result(text);
  for (char& c : result)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return result;
}

template <class Test>
bool wholly(std::string_view text, Test test) {
  const std::u32string characters = platform::fromUtf8(trimmed(text));
  return !characters.empty() && std::all_of(characters.begin(), characters.end(), test);
}

// Takes the characters that pass from the front, and says how many.
template <class Test>
std::size_t take(std::string_view& text, Test test) {
  const auto end = std::find_if_not(text.begin(), text.end(), test);
  const auto count = static_cast<std::size_t>(end - text.begin());
  text.remove_prefix(count);
  return count;
}

bool take(std::string_view& text, char sign) {
  if (!text.starts_with(sign)) return false;
  text.remove_prefix(1);
  return true;
}

// Takes at most one sign, so "+-5" fails: no digit follows the "+". The view may have lost its
// sign even when the result is false.
bool takeInteger(std::string_view& text) {
  if (!take(text, '+')) take(text, '-');
  return take(text, digit) > 0;
}

}  // namespace

// With the values "{1}" and "x", the pattern "{0}" becomes "{1}" and then "x". A "{0}" brought in
// by the second value stays, because its turn is over.
std::string format(std::string pattern, const std::vector<std::string>& values) {
  for (std::size_t i = 0; i < values.size(); ++i)
    pattern = replace(pattern, "{" + std::to_string(i) + "}", values[i]);
  return pattern;
}

std::string encodeCharset(std::string_view text, const std::string& charset) {
  return platform::recode(text, charset, "UTF-8");
}

std::optional<std::string> getDomainUrl(std::string_view address) {
  const std::size_t scheme = address.find(SCHEME);
  if (scheme == address.npos || address.find(SCHEME, scheme + 1) != address.npos) return {};
  const std::string_view rest = address.substr(scheme + SCHEME.size());
  return std::string(SCHEME) + std::string(rest.substr(0, rest.find('/')));
}

std::optional<std::string> getCrossDomainUrl(std::string_view address) {
  const auto domain = getDomainUrl(address);
  return domain ? *domain + "/crossdomain.xml" : domain;
}

std::string getBaseUrl(std::string_view address) {
  if (address.find(SCHEME) == address.npos) return "";
  address = address.substr(0, address.find("/[[DYNAMIC]]/"));
  return std::string(address.substr(0, address.rfind('/') + 1));
}

bool equals(std::string_view a, std::string_view b) {
  return a == b;
}
bool equalsIgnoreCase(std::string_view a, std::string_view b) {
  return lower(a) == lower(b);
}
bool beginsWith(std::string_view text, std::string_view part) {
  return text.starts_with(part);
}
bool endsWith(std::string_view text, std::string_view part) {
  return text.ends_with(part);
}

bool isEmail(std::string_view text) {
  for (std::size_t at = text.find('@'); at != text.npos; at = text.find('@', at + 1)) {
    const char before = at ? text[at - 1] : ' ';
    if (!word(before) && before != '.' && before != '-') continue;
    std::string_view host = text.substr(at + 1);
    while (take(host, [](char c) { return word(c) || c == '-'; }) && take(host, '.'))
      if (host.size() > 1 && word(host[0]) && word(host[1])) return true;
  }
  return false;
}

bool isNumber(std::string_view text) {
  return !std::isnan(core::toReal(text));
}

bool isDouble(std::string_view text) {
  text = trimmed(text);
  if (!takeInteger(text)) return false;
  return text.empty() || (take(text, '.') && take(text, digit) && text.empty());
}

bool isInteger(std::string_view text) {
  text = trimmed(text);
  return takeInteger(text) && text.empty();
}

bool isEnglish(std::string_view text) {
  return wholly(text, letter);
}
bool isChinese(std::string_view text) {
  return wholly(text, [](char32_t c) { return c >= 0x391 && c <= 0xFFE5; });
}
bool isDoubleChar(std::string_view text) {
  return wholly(text, wide);
}

bool hasChineseChar(std::string_view text) {
  const std::u32string characters = platform::fromUtf8(text);
  return std::any_of(characters.begin(), characters.end(), wide);
}

bool hasAccountChar(std::string_view text, int max) {
  text = trimmed(text);
  if (text.empty() || text.front() == '_' || text.front() == '-') return false;
  // The first character comes on top of the maximum: with 15, up to 16 pass. Whatever `take`
  // leaves over, such as a blank inside, fails the text.
  const std::size_t most = 1 + (max < 10 ? 15 : max);
  return take(text, [](char c) { return word(c) || c == '-'; }) <= most && text.empty();
}

bool isURL(std::string_view text) {
  const std::string address = lower(trimmed(text));
  std::string_view rest = address;
  const auto name = [](char c) { return letter(c) || digit(c); };
  if (!rest.starts_with(SCHEME)) return false;
  rest.remove_prefix(SCHEME.size());
  return take(rest, name) && take(rest, '.') && take(rest, name) &&
         rest.find_first_of("<>\"") == rest.npos;
}

bool isWhitespace(char letter) {
  return BLANKS.find(letter) != BLANKS.npos;
}

std::string trim(std::string_view text) {
  return std::string(trimmed(text));
}
std::string ltrim(std::string_view text) {
  return std::string(text.substr(std::min(text.find_first_not_of(BLANKS), text.size())));
}
std::string rtrim(std::string_view text) {
  // For a text of blanks only, `npos` + 1 wraps to 0, which gives an empty text.
  return std::string(text.substr(0, text.find_last_not_of(BLANKS) + 1));
}

// Goes on behind each match, so what `by` brings in isn't searched again: "aaa" with "aa" replaced
// by "b" gives "ba". An empty part would be found at 0 forever, and changes nothing.
std::string replace(std::string_view text, std::string_view part, std::string_view by) {
  std::string result;
  for (std::size_t at; !part.empty() && (at = text.find(part)) != text.npos;) {
    result.append(text.substr(0, at)).append(by);
    text.remove_prefix(at + part.size());
  }
  return result.append(text);
}

std::string remove(std::string_view text, std::string_view part) {
  return replace(text, part, "");
}

std::string addAt(std::string_view text, std::string_view insert, int position) {
  return replaceAt(text, insert, position, position);
}

// The character at `end` stays: "abc" with 1, 2 and "X" gives "aXc". Positions outside the text
// are moved to its nearer end, so that `substr` can't throw.
std::string replaceAt(std::string_view text, std::string_view insert, int start, int end) {
  const std::u32string characters = platform::fromUtf8(text);
  const int size = static_cast<int>(characters.size());
  return platform::toUtf8(characters.substr(0, std::clamp(start, 0, size))) + std::string(insert) +
         platform::toUtf8(characters.substr(std::clamp(end, 0, size)));
}

std::string removeAt(std::string_view text, int start, int end) {
  return replaceAt(text, "", start, end);
}

std::string fixNewlines(std::string_view text) {
  return replace(text, "\r\n", "\n");
}

std::string filterXML(std::string_view text) {
  std::string line;
  for (const char c : remove(remove(trimmed(text), "\r"), "\n"))
    if (!isWhitespace(c))
      line += c;
    else if (!line.ends_with(' '))
      line += ' ';
  // The "&" has to come first: later it would also hit the signs just written, and turn "&lt;"
  // into "&amp;lt;".
  constexpr std::pair<const char*, const char*> SIGNS[] = {
      {"&", "&amp;"}, {"<", "&lt;"}, {">", "&gt;"}, {"\"", "&quot;"}, {"'", "&apos;"}};
  for (const auto& [sign, written] : SIGNS) line = replace(line, sign, written);
  return line;
}

std::string substing(std::string_view start, std::string_view end, std::string_view text) {
  const std::size_t begin = text.find(start);
  if (begin == text.npos) return "";
  text.remove_prefix(begin + start.size());
  const std::size_t size = text.find(end);
  return size == text.npos ? "" : std::string(text.substr(0, size));
}

// Encodes each UTF-16 unit by itself, so the halves of a surrogate pair become three units each.
// U+4E2D gives E4 B8 AD; zero goes the two-unit way and gives C0 80.
std::u16string utf16to8(std::u16string_view text) {
  std::u16string units;
  const auto add = [&](int unit) { units += static_cast<char16_t>(unit); };
  for (const char16_t c : text) {
    if (c >= 1 && c <= 0x7F) {
      add(c);
      continue;
    }
    if (c > 0x7FF) add(0xE0 | (c >> 12 & 0x0F));
    add(c > 0x7FF ? 0x80 | (c >> 6 & 0x3F) : 0xC0 | (c >> 6 & 0x1F));
    add(0x80 | (c & 0x3F));
  }
  return units;
}

// The top four bits of a unit tell how many more belong to it. Stray continuation units, leads of
// four-byte forms and units above 0xFF are dropped; a sequence cut off by the end is filled up
// with zero bits.
std::u16string utf8to16(std::u16string_view text) {
  std::u16string result;
  std::size_t at = 0;
  const auto next = [&] { return at < text.size() ? text[at++] & 0x3F : 0; };
  while (at < text.size()) {
    const char16_t unit = text[at++];
    int c = unit;
    if (unit >> 4 == 12 || unit >> 4 == 13) {
      c = (unit & 0x1F) << 6;
      c |= next();
    } else if (unit >> 4 == 14) {
      c = (unit & 0x0F) << 12;
      // Each read is a statement of its own, because the order of two reads within one expression
      // wouldn't be fixed.
      c |= next() << 6;
      c |= next();
    } else if (unit >> 4 > 7) {
      continue;
    }
    result += static_cast<char16_t>(c);
  }
  return result;
}

std::string byteArrayToString(std::string_view bytes) {
  std::ostringstream text;
  text << std::hex;
  for (const char byte : bytes) text << int{static_cast<unsigned char>(byte)} << ' ';
  return text.str();
}

int getDwordLength(std::string_view text) {
  int length = 0;
  // "a", U+00E9, U+4E2D and U+1F600 together give 1 + 1 + 2 + 4 = 8.
  for (const char32_t c : platform::fromUtf8(text)) length += c > 0xFFFF ? 4 : wide(c) ? 2 : 1;
  return length;
}
int checkInputText(std::string_view text) {
  return getDwordLength(text);
}
int getTextByteLength(std::string_view text) {
  return static_cast<int>(text.size());
}

// A wide character is one token, and so is a word character with the one right after it. With a
// count of 2, "ab cd, ef" keeps "ab" and "cd", meets "e" as the third token and gives "abcd..". A
// text that fits comes back unchanged, and so does any text for a count of 0 or less.
std::string truncateToFit(std::string_view text, int count) {
  const std::u32string characters = platform::fromUtf8(text);
  std::string kept;
  int tokens = 0;
  for (std::size_t i = 0; i < characters.size(); ++i) {
    if (!wide(characters[i]) && !word(characters[i])) continue;
    if (++tokens > count) return count > 0 ? kept + ".." : std::string(text);
    platform::appendUtf8(kept, characters[i]);
    if (word(characters[i]) && i + 1 < characters.size() && word(characters[i + 1]))
      platform::appendUtf8(kept, characters[++i]);
  }
  return std::string(text);
}

}  // namespace net::StringUtil
