/*
 * Checks the texts shown to players: looked-up phrases with placeholders, durations, dates,
 * addresses, costs and measured widths. The phrases come from Language, which useTexts() fills
 * from a small XML document, so a test that needs them calls it first. Functions that depend on
 * the server's time or picture path take no session as an argument; they find the values of the
 * snsdata object that the test has just made.
 */
#include "core/formatting.h"

#include <gtest/gtest.h>
#include <limits>

#include "core/language.h"
#include "core/snsdata.h"
#include "support/environment.h"

namespace core {
namespace {

// The ASSERT leaves just this function when the XML is faulty; the calling test goes on. The
// document ends with the call, so Language has to hold what it needs beyond that.
void useTexts(std::string_view items) {
  std::string fault;
  const std::string text = "<main><lang>" + std::string(items) + "</lang></main>";
  const auto document = platform::XmlDocument::parse(text, fault);
  ASSERT_TRUE(document) << fault;
  Language::init(document->root());
}

TEST(LanguageTest, TextsComeWithTheirMarkupTurnedIntoThatOfTextFields) {
  useTexts(R"(<item id="a" text="first"/>
              <item id="b" text="[font color='#29af36'  size='35' font]将军[/font][/br]出征"/>
              <item id="a" text="last"/>)");
  // Of two items with the same id the later one wins.
  EXPECT_EQ(Language::getstr("a"), "last");
  // The "font]" that ends the opening tag becomes ">", and "[/br]" becomes a line break. Blanks
  // between the attributes stay.
  EXPECT_EQ(Language::L["b"], "<font color='#29af36'  size='35' >将军</font>\n出征");
  // The two ways of asking differ for an unknown id: getstr gives the word "undefined", L an empty
  // text.
  EXPECT_EQ(Language::getstr("c"), "undefined");
  EXPECT_EQ(Language::L["c"], "");
}

TEST(LanguageTest, PlaceholdersAreFilledInOnePass) {
  useTexts(R"(<item id="a" text="%name%花费%num%金币"/>)");
  // The name put in looks like a placeholder itself; a second pass would turn it into 0.
  EXPECT_EQ(Language::getstr("a", {{"name", "%num%"}, {"num", 0}}), "%num%花费0金币");
  // A percent sign that opens no known name stays, and the next one may still open a placeholder:
  // in "%other%num%" the sign after "other" belongs to "%num%".
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"提高5%，再提高%num%%", "提高5%，再提高1200000%"},
      {"%num%/%num%", "1200000/1200000"},
      {"%other%num%", "%other1200000"},
      {"%num", "%num"},
      {"", ""}};
  for (const auto& [text, filled] : cases) EXPECT_EQ(fillIn(text, {{"num", 1'200'000}}), filled);
}

TEST(LanguageTest, WhatAPlayerWroteOpensNoTagAndNoReference) {
  // The ampersand is escaped too, so a typed "&lt;" is shown as it was typed and doesn't become a
  // bracket.
  EXPECT_EQ(escapeMarkup("<b>关&lt;羽"), "&lt;b&gt;关&amp;lt;羽");
}

TEST(FormattingTest, DurationsShowWholeUnits) {
  useTexts(R"(<item id="ui_tian" text="天"/><item id="ui_xiaoshi" text="小时"/>
              <item id="ui_fenzhong" text="分钟"/>)");
  // The first form leaves whole hours out, so 7200 seconds read 00:00. 3725.9 loses its fraction
  // and is 1 hour, 2 minutes and 5 seconds. The form with units drops the hours once there is a
  // day: 90000 seconds are 25 hours and read as one day.
  const struct {
    double seconds;
    const char *minutes, *hours, *units;
  } CASES[] = {{-1, "00:00", "00:00:00", "00:00:00"}, {30, "00:30", "00:00:30", "0小时"},
               {600, "10:00", "00:10:00", "10分钟"},  {3725.9, "02:05", "01:02:05", "1小时2分钟"},
               {7200, "00:00", "02:00:00", "2小时"},  {90000, "00:00", "25:00:00", "1天 "},
               {360000, "00:00", "100:00:00", "4天 "}};
  for (const auto& [seconds, minutes, hours, units] : CASES) {
    EXPECT_EQ(timeStrfen(seconds), minutes);
    EXPECT_EQ(timeStr(seconds), hours);
    EXPECT_EQ(timeStrExJuntuan(seconds), units);
  }
}

TEST(FormattingTest, MomentsAreShownWhereTheDeviceIs) {
  const EnvironmentValue zone{"TZ", "CST-8"};
  constexpr double MOMENT = 1'767'571'743;  // 2026-01-05 00:09:03 in Greenwich
  EXPECT_EQ(getDayFromDate(MOMENT), "2026-01-05 08:09:03");
  EXPECT_EQ(getDayFromDateZZ(MOMENT), "2026年01月05日08:09:03");
  EXPECT_EQ(getDayFromDateHd(MOMENT), "2026/01/05 08:09");
  EXPECT_EQ(getDayFromDateHdEx(MOMENT), "01/05 08:09");
  platform::VirtualClock clock;
  clock.setWall(std::chrono::seconds{1'767'571'743 - 9 * 3600});  // still the day before there
  EXPECT_EQ(getToday(clock), "20260104");
  EXPECT_EQ(getTodayEx(clock), "2026-01-04 23:09:03");
  // Moments that no calendar can show must still give a text of the usual 19 characters.
  for (const double odd : {std::numeric_limits<double>::quiet_NaN(), 1e300, -1e300})
    EXPECT_EQ(getDayFromDate(odd).size(), 19U);
}

TEST(FormattingTest, WhatIsLeftGoesByTheServersTime) {
  snsdata session;
  session.ServerTime = 1'000'000;
  // Zero stands apart from a moment that has passed: it gives 0, whereas a past or present moment
  // gives 1.
  EXPECT_EQ(getLeftTime(0), 0);
  EXPECT_EQ(getLeftTime(1'000'060), 60);
  EXPECT_EQ(getLeftTime(1'000'000), 1);
  EXPECT_EQ(getLeftTime(5), 1);
  // Whole days are counted: 86399 seconds ahead are none yet, 86400 are one.
  EXPECT_EQ(getDayNum(1'086'399), "0");
  EXPECT_EQ(getDayNum(1'086'400), "1");
  EXPECT_EQ(getDayNum(5), "0");
  // A difference of 300 seconds still counts as nothing; from 301 on it is given in full.
  EXPECT_EQ(getOnlineTime(1000, 1300), 0);
  EXPECT_EQ(getOnlineTime(1000, 1301), 301);
}

TEST(FormattingTest, PortraitsLieInFoldersByTheirPlayersId) {
  snsdata session;
  session.FACE_PATH = "http://faces/";
  // The folders here fit a division rounded up. For 12345, ten thousands give 2 and thousands give
  // 13, whose last digit is 3. For 10000 they give 1 and 10, hence 1/0.
  EXPECT_EQ(getHeadUrl(12345), "http://faces/2/3/12345.png");
  EXPECT_EQ(getHeadUrl(10000), "http://faces/1/0/10000.png");
  EXPECT_EQ(getHeadUrl(1001), "http://faces/1/2/1001.png");
}

TEST(FormattingTest, RulesChangeAtTheirLevels) {
  // From 50000 at level 25 the cost grows by 1000 a level up to 35, by 2000 up to 45, by 4000 up
  // to 55 and by 6000 up to 60: 120000 + 5 * 6000 = 150000. Levels 0 and 61, on either side of
  // that range, both cost 160000.
  const struct {
    int level;
    double cost;
  } COSTS[] = {{0, 160000}, {1, 50000},  {25, 50000},  {26, 51000},  {35, 60000},  {36, 62000},
               {45, 80000}, {46, 84000}, {55, 120000}, {56, 126000}, {60, 150000}, {61, 160000}};
  for (const auto& [level, cost] : COSTS) EXPECT_EQ(getGuyongCoin(level), cost) << level;
  const struct {
    int enhancement;
    const char* frames;
  } GLOWS[] = {{0, ""}, {1, "zb00"}, {29, "zb00"}, {30, "zb01"}, {44, "zb01"}, {45, "zb02"}};
  for (const auto& [enhancement, frames] : GLOWS) EXPECT_EQ(getWearEffect(enhancement), frames);
  // Numbers just outside 0 to 20 are shown as zero.
  const struct {
    int number;
    const char* text;
  } NUMERALS[] = {{-1, "零"},   {0, "零"},    {10, "十"}, {11, "十一"},
                  {19, "十九"}, {20, "二十"}, {21, "零"}};
  for (const auto& [number, text] : NUMERALS) EXPECT_EQ(getDx(number), text) << number;
}

TEST(FormattingTest, TextsAreMeasuredAsServersDo) {
  // A Chinese character is two wide: "ab一" is 1 + 1 + 2 = 4. The emoji is also two wide without
  // counting as Chinese, and the two bytes of the broken character count one each, 1 + 2 = 3.
  const struct {
    const char* text;
    unsigned width;
    int chinese;
  } CASES[] = {{"", 0, 0}, {"ab一", 4, 1}, {"龥豈é，", 6, 2}, {"😀", 2, 0}, {"a\xE4\xB8", 3, 0}};
  for (const auto& [text, width, chinese] : CASES) {
    EXPECT_EQ(getTextCount(text), width) << text;
    EXPECT_EQ(getChineseCount(text), chinese) << text;
  }
  EXPECT_TRUE(isWhitespace("\f"));
  // Neither an empty text nor two blanks pass, so this can't be used to ask whether an input is
  // blank.
  for (const char* text : {"", "  ", "a", "\v"}) EXPECT_FALSE(isWhitespace(text)) << text;
}

}  // namespace
}  // namespace core
