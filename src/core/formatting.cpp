/*
 * Words times, numbers, colours and texts for display. Durations and moments are doubles in
 * seconds, which number cuts to whole ones. Dates are written in the device's zone, while the time
 * left until a moment is reckoned from the server's time in snsdata. The text functions replace
 * marks in order or walk over UTF-8 by whole characters.
 */
#include "core/formatting.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ctime>

#include "core/convert.h"
#include "core/game.h"
#include "core/language.h"
#include "core/snsdata.h"
#include "platform/utf8.h"

namespace core {
namespace {

constexpr double MINUTE = 60;
constexpr double HOUR = 60 * MINUTE;
constexpr double DAY = 24 * HOUR;

std::string number(double value) {
  return toText(std::trunc(value));
}

// The value is compared before it is cut, so 9.9 gives "09". Callers sort out negative values
// first.
std::string twoDigits(double value) {
  return (value < 10 ? "0" : "") + number(value);
}

std::string date(const char* format, double moment) {
  constexpr double LAST = 253'402'214'400;  // the last day of the year 9999
  // A moment of 0 or less, or not-a-number, becomes 0, the start of 1970.
  const auto seconds = static_cast<std::time_t>(moment > 0 ? std::min(moment, LAST) : 0);
  std::array<char, 64> text;
  return {text.data(), std::strftime(text.data(), text.size(), format, std::localtime(&seconds))};
}

double now(const platform::Clock& clock) {
  return std::chrono::duration<double>(clock.wall()).count();
}

void replaceAll(std::string& text, std::string_view pattern, std::string_view by) {
  // The search goes on behind the inserted text; otherwise replacing "&" by "&amp;" would never
  // end. The pattern must not be empty, for the same reason.
  for (std::size_t at = 0; (at = text.find(pattern, at)) != std::string::npos; at += by.size())
    text.replace(at, pattern.size(), by);
}

bool isChinese(char32_t c) {
  return (c >= 0x4E00 && c <= 0x9FA5) || (c >= 0xF900 && c <= 0xFA2D);
}

}  // namespace

std::string timeStrfen(double seconds) {
  if (seconds < 0) return "00:00";
  // Whole hours are dropped: 3725 leaves 125 after the first fmod and gives "02:05". timeStr puts
  // the hours before that, "01:02:05", and lets them grow past two digits.
  return twoDigits(std::fmod(seconds, HOUR) / MINUTE) + ":" + twoDigits(std::fmod(seconds, MINUTE));
}

std::string timeStr(double seconds) {
  if (seconds < 0) return "00:00:00";
  return twoDigits(seconds / HOUR) + ":" + timeStrfen(seconds);
}

std::string timeStrExJuntuan(double seconds) {
  if (seconds < 0) return "00:00:00";
  // From one day on only the whole days are shown, so 90000 seconds read as 1 day.
  if (seconds >= DAY) return number(seconds / DAY) + Language::L["ui_tian"] + " ";
  const double minutes = std::fmod(seconds, HOUR) / MINUTE;
  std::string text;
  // The hours also stand in when there is no full minute, so that the text isn't empty: 30 seconds
  // give 0 hours, 1500 seconds give 25 minutes alone, and 3725 give 1 hour and 2 minutes.
  if (seconds >= HOUR || minutes < 1) text = number(seconds / HOUR) + Language::L["ui_xiaoshi"];
  if (minutes >= 1) text += number(minutes) + Language::L["ui_fenzhong"];
  return text;
}

std::string getToday(const platform::Clock& clock) {
  return date("%Y%m%d", now(clock));
}

std::string getTodayEx(const platform::Clock& clock) {
  return getDayFromDate(now(clock));
}

std::string getDayFromDate(double moment) {
  return date("%Y-%m-%d %H:%M:%S", moment);
}

std::string getDayFromDateZZ(double moment) {
  return date("%Y年%m月%d日%H:%M:%S", moment);
}

std::string getDayFromDateHd(double moment) {
  return date("%Y/%m/%d %H:%M", moment);
}

std::string getDayFromDateHdEx(double moment) {
  return date("%m/%d %H:%M", moment);
}

double getLeftTime(double end) {
  if (end == 0) return 0;
  const double left = end - snsdata::getInstance().ServerTime;
  // A moment that has passed gives 1, because 0 is the answer for an end that isn't set.
  return left > 0 ? left : 1;
}

std::string getDayNum(double moment) {
  const double left = moment - snsdata::getInstance().ServerTime;
  // Only full days count: 36 hours ahead give "1", and a past moment gives "0".
  return moment > 0 ? number(std::max(0.0, left / DAY)) : "0";
}

double getOnlineTime(double lastSeen, double moment) {
  // An absence of up to five minutes, 300 seconds included, counts as 0.
  return moment - lastSeen > 5 * MINUTE ? moment - lastSeen : 0;
}

double juli(std::int32_t x1, std::int32_t y1, std::int32_t x2, std::int32_t y2) {
  // The conversion comes before the subtraction, which could overflow in 32 bits.
  return std::hypot(double(x1) - x2, double(y1) - y2);
}

std::string getHeadUrl(double player) {
  // Player 12345 is found under "2/3/12345.png": 1.2345 and 2.345 are both rounded up. A multiple
  // of 10000 gets 0 as its second folder.
  return snsdata::getInstance().FACE_PATH + toText(std::ceil(player / 10000)) + "/" +
         toText(std::ceil(std::fmod(player, 10000) / 1000)) + "/" + number(player) + ".png";
}

std::uint32_t getPinzhiColor(std::int32_t quality) {
  switch (quality) {
    case 2:
      return 0x1DCE2A;
    case 3:
      return 0x2DB9F9;
    case 4:
      return 0x6F32FD;
    case 5:
    case 6:
      return 0xFB6C27;
    default:
      return 0xFFFFFF;
  }
}

std::uint32_t qualityInk(std::int32_t quality) {
  constexpr std::uint32_t INKS[] = {0x4A2F1A, 0x1F6B32, 0x1F5A9E, 0x6A2FA6, 0xA04600};
  // Qualities outside 1 to 5 take the nearest ink, so 6 looks like 5.
  return INKS[std::clamp(quality, 1, 5) - 1];
}

std::string getWearEffect(std::int32_t enhancement) {
  if (enhancement <= 0) return "";
  return enhancement < 30 ? "zb00" : enhancement < 45 ? "zb01" : "zb02";
}

double getGuyongCoin(std::int32_t level) {
  // Levels below 1 get this highest price too, not the lowest.
  if (level < 1 || level > 60) return 160000;
  if (level <= 25) return 50000;
  // Each step starts from the sum that the one before reaches: level 35 gives 60000, level 45
  // gives 80000 and level 55 gives 120000.
  if (level <= 35) return 50000 + 1000 * (level - 25);
  if (level <= 45) return 60000 + 2000 * (level - 35);
  if (level <= 55) return 80000 + 4000 * (level - 45);
  return 120000 + 6000 * (level - 55);
}

std::string getDx(std::int32_t value) {
  static constexpr std::array<std::string_view, 11> NUMERALS = {"零", "一", "二", "三", "四", "五",
                                                                "六", "七", "八", "九", "十"};
  if (value < 0 || value > 20) return "零";
  if (value <= 10) return std::string(NUMERALS[value]);
  // From 11 to 19 the sign for ten comes before the unit, so 17 is "十七".
  return value == 20 ? "二十" : "十" + std::string(NUMERALS[value - 10]);
}

// Servers count in units of UTF-16, where a rare character takes two.
std::uint32_t getTextCount(std::string_view text) {
  std::uint32_t width = 0;
  for (std::size_t at = 0; at < text.size();) {
    // The call moves `at` past the character it returns; the loop has no step of its own.
    const char32_t character = platform::nextCharacter(text, at);
    // "中a" has a width of 3. A Chinese character counts 2 although it is a single unit of UTF-16.
    width += isChinese(character) || character > 0xFFFF ? 2 : 1;
  }
  return width;
}

std::int32_t getChineseCount(std::string_view text) {
  std::int32_t count = 0;
  for (std::size_t at = 0; at < text.size();) count += isChinese(platform::nextCharacter(text, at));
  return count;
}

bool isWhitespace(std::string_view text) {
  // True for a single blank character; an empty text or two spaces give false.
  return text.size() == 1 && std::string_view(" \t\r\n\f").find(text[0]) != std::string_view::npos;
}

// "[/font]" is replaced first, because it ends in "font]", which also closes an opening tag.
std::string changeHtmlText(std::string text) {
  replaceAll(text, "[/font]", "</font>");
  replaceAll(text, "[font", "<font");
  replaceAll(text, "font]", ">");
  replaceAll(text, "[/br]", "\n");
  return text;
}

// Only text fields read references: whatever else a notice passes through leaves them as they are.
std::string escapeMarkup(std::string_view plain) {
  std::string text(plain);
  // The ampersand must go first, or those of the references made below would be escaped again.
  replaceAll(text, "&", "&amp;");
  replaceAll(text, "<", "&lt;");
  replaceAll(text, ">", "&gt;");
  replaceAll(text, "[", "&#x5B;");
  replaceAll(text, "]", "&#x5D;");
  replaceAll(text, "|", "&#x7C;");
  return text;
}

Filling::Filling(std::string_view name, double number) : Filling(name, toText(number)) {}

std::string fillIn(std::string_view text, std::initializer_list<Filling> fillings) {
  std::string filled;
  // With n filled by 3, "50% of %n%" becomes "50% of 3". The first sign is followed by " of ",
  // which is no known name, so the sign alone is copied and the search resumes right behind it.
  // Inserted values aren't searched for names.
  for (std::size_t sign; (sign = text.find('%')) != std::string_view::npos;) {
    filled += text.substr(0, sign);
    text.remove_prefix(sign + 1);
    const std::size_t end = text.find('%');
    const auto* filling = std::ranges::find(fillings, text.substr(0, end), &Filling::name);
    if (end == std::string_view::npos || filling == fillings.end()) {
      filled += '%';
    } else {
      filled += filling->value;
      text.remove_prefix(end + 1);
    }
  }
  return filled += text;
}

std::string getGameFont() {
  constexpr int IOS = 3;
  return Game::getInstance().osIndex == IOS ? "Heiti SC" : "Sans";
}

}  // namespace core
