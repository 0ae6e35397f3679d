#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Tests and edits of texts. Positions and lengths count characters, whatever they take in bytes;
// wide ones are those above U+00FF.
namespace net::StringUtil {

// Puts the values in place of "{0}", "{1}" ..., one after the other: a value may hold the next.
std::string format(std::string pattern, const std::vector<std::string>& values);

// The text's bytes as if they were written in that character set.
std::string encodeCharset(std::string_view text, const std::string& charset);

// The domain of an address that begins with "http://"; none for others.
std::optional<std::string> getDomainUrl(std::string_view address);
std::optional<std::string> getCrossDomainUrl(std::string_view address);  // for its access policy
std::string getBaseUrl(std::string_view address);                        // up to the last "/"

bool equals(std::string_view a, std::string_view b);
bool equalsIgnoreCase(std::string_view a, std::string_view b);
bool beginsWith(std::string_view text, std::string_view part);
bool endsWith(std::string_view text, std::string_view part);

// White space around the text doesn't count.
bool isEmail(std::string_view text);   // true if it holds an address
bool isNumber(std::string_view text);  // true even without a digit
bool isDouble(std::string_view text);
bool isInteger(std::string_view text);
bool isEnglish(std::string_view text);
bool isChinese(std::string_view text);
bool isDoubleChar(std::string_view text);  // true if all are wide
bool hasChineseChar(std::string_view text);
bool hasAccountChar(std::string_view text, int max = 15);  // a `max` below 10 counts as 15
bool isURL(std::string_view text);
bool isWhitespace(char letter);

std::string trim(std::string_view text);
std::string ltrim(std::string_view text);
std::string rtrim(std::string_view text);
std::string replace(std::string_view text, std::string_view part, std::string_view by);
std::string remove(std::string_view text, std::string_view part);
std::string addAt(std::string_view text, std::string_view insert, int position);
std::string replaceAt(std::string_view text, std::string_view insert, int start, int end);
std::string removeAt(std::string_view text, int start, int end);
std::string fixNewlines(std::string_view text);
std::string filterXML(std::string_view text);  // joins the lines, and escapes them for XML
std::string substing(std::string_view start, std::string_view end, std::string_view text);

std::u16string utf16to8(std::u16string_view text);  // a unit for each byte of UTF-8
std::u16string utf8to16(std::u16string_view text);
std::string byteArrayToString(std::string_view bytes);  // "e5 88 9 "

// Wide characters count twice.
int getDwordLength(std::string_view text);
int checkInputText(std::string_view text);
int getTextByteLength(std::string_view text);

// The first `count` wide characters and pairs of letters, and "..": other signs are lost.
std::string truncateToFit(std::string_view text, int count);

}  // namespace net::StringUtil
