#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "platform/clock.h"

namespace core {

// How screens write what they show, and a few rules of the game that many of them need. Moments
// are seconds since 1970 and are shown in the device's time zone; of every duration only whole
// units count.

std::string timeStrfen(double seconds);        // 02:05, without the hours
std::string timeStr(double seconds);           // 100:00:00
std::string timeStrExJuntuan(double seconds);  // 3小时20分钟; from a day on only the days

// Always empty: the windows of the nation war call these, but show no such times.
inline std::string timeStrfenAll(std::int32_t) {
  return "";
}
inline std::string getTyTimeFromDate(double) {
  return "";
}

std::string getToday(const platform::Clock& clock);    // 20260105
std::string getTodayEx(const platform::Clock& clock);  // 2026-01-05 08:09:03
std::string getDayFromDate(double moment);             // 2026-01-05 08:09:03
std::string getDayFromDateZZ(double moment);           // 2026年01月05日08:09:03
std::string getDayFromDateHd(double moment);           // 2026/01/05 08:09
std::string getDayFromDateHdEx(double moment);         // 01/05 08:09

// These count from the server's time.
double getLeftTime(double end);  // seconds until `end`, or 1 once it is past; 0 if `end` is 0
std::string getDayNum(double moment);
double getOnlineTime(double lastSeen, double now);  // seconds away; up to five minutes are none

// The distance of two points, and where a player's portrait lies.
double juli(std::int32_t x1, std::int32_t y1, std::int32_t x2, std::int32_t y2);
std::string getHeadUrl(double player);

std::uint32_t getPinzhiColor(std::int32_t quality = 1);
std::uint32_t qualityInk(std::int32_t quality);       // for paper: darker than `getPinzhiColor`
std::string getWearEffect(std::int32_t enhancement);  // the prefix of the gear's glow frames
double getGuyongCoin(std::int32_t level = 1);         // the cost of hiring
std::string getDx(std::int32_t number = 0);           // 十二; 零 beyond 20

std::uint32_t getTextCount(std::string_view text);  // counts Chinese characters twice
std::int32_t getChineseCount(std::string_view text);
bool isWhitespace(std::string_view text);      // true for one blank, of any kind
std::string changeHtmlText(std::string text);  // turns brackets into the markup of text fields

// What a player wrote, so that it shows as it stands inside a text with markup. That holds for
// notices, too, whose brackets become markup on all players' screens, and which end at a bar.
std::string escapeMarkup(std::string_view plain);

// What takes the place of "%name%" in a text.
struct Filling {
  Filling(std::string_view name, std::string value) : name(name), value(std::move(value)) {}
  Filling(std::string_view name, double number);
  Filling(std::string_view name, std::integral auto number)
      : Filling(name, std::to_string(number)) {}

  std::string_view name;
  std::string value;
};
// In one pass: a value that looks like a placeholder stays as it is, as does any other "%".
std::string fillIn(std::string_view text, std::initializer_list<Filling> fillings);

std::string getGameFont();

}  // namespace core
