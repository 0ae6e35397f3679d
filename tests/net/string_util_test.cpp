/*
 * Pins down the text helpers with tables of input and expected output, odd cases included, so a
 * change in any of these habits shows up as a failure. Positions and lengths count characters, not
 * bytes. The last test covers the conversion of a web page's markup to what a text field can show.
 */
#include "net/string_util.h"

#include <gtest/gtest.h>

#include "net/html_util.h"

namespace net::StringUtil {
namespace {

// The tests differ in what they forgive: isNumber accepts an empty text where isDouble and
// isInteger refuse it, and isEmail is content with an address somewhere inside a longer text.
TEST(StringUtilTest, TestsOfTexts) {
  const struct {
    bool (*test)(std::string_view);
    std::vector<const char*> yes, no;
  } CASES[] = {
      {isEmail,
       {"a@b.cn", "write to liu-bei@a.b-c.com!", "@ x@y.z.com"},
       {"", "@b.cn", "a@b", "a@b.c", "a b.cn", "a@.cn"}},
      {isNumber, {"", "-1.5", " 7 "}, {"7x"}},
      {isDouble, {"+1.25", " 3 "}, {"", "1.", ".5", "1.2.3", "+-1"}},
      {isInteger, {"-12", " 3 "}, {"", "+", "1.0"}},
      {isEnglish, {" Liu "}, {"", "Liu Bei", "é"}},
      {isChinese, {"刘备"}, {"", "刘a", "刘 备"}},
      {isDoubleChar, {"刘备"}, {"", "é"}},
      {hasChineseChar, {"a刘"}, {"", "é"}},
      {isURL, {"HTTP://a1.b/c?d"}, {"https://a.b", "http://a", "http://a.b/\"", "http://a-b.c"}},
      {[](std::string_view text) { return hasAccountChar(text, 5); },
       {"a", " a_-3 ", "a234567890123456"},
       {"", "_a", "a 1", "a2345678901234567"}},
  };
  for (const auto& [test, yes, no] : CASES) {
    for (const char* text : yes) EXPECT_TRUE(test(text)) << text;
    for (const char* text : no) EXPECT_FALSE(test(text)) << text;
  }
}

// Values are put into a format one after the other, so the {1} that comes in with the first value
// is filled by the second, and {2} stays for want of a value. Positions out of range are drawn to
// the nearest end: 9 appends, -1 means the start.
TEST(StringUtilTest, EditsOfTexts) {
  const std::pair<std::string, std::string> CASES[] = {
      {format("{0} {1} {0} {2}", {"a{1}", "b"}), "ab b ab {2}"},
      {encodeCharset("刘备", "utf-8"), "刘备"},
      {encodeCharset("é", "iso-8859-1"), "Ã©"},
      {getDomainUrl("http://a:81/b/c").value_or("none"), "http://a:81"},
      {getDomainUrl("http://a").value_or("none"), "http://a"},
      {getDomainUrl("https://a/b").value_or("none"), "none"},
      {getDomainUrl("http://a/http://b").value_or("none"), "none"},
      {getCrossDomainUrl("http://a:81/b").value_or("none"), "http://a:81/crossdomain.xml"},
      {getBaseUrl("http://a/b/c.swf/[[DYNAMIC]]/1"), "http://a/b/"},
      {getBaseUrl("/a/b"), ""},
      {"|" + trim("\t a b\r\n") + "|" + ltrim(" a ") + "|" + rtrim(" a ") + "|" + trim(" ") + "|",
       "|a b|a | a||"},
      {replaceAt("刘备字玄德", "-", 2, 3) + addAt("刘", "备", 9) + removeAt("abc", -1, 1),
       "刘备-玄德刘备bc"},
      {filterXML(" a\r\n  <b>&\t'\""), "a &lt;b&gt;&amp; &apos;&quot;"},
      {substing("<", ">", "a>b<c>d"), "c"},
      {byteArrayToString("\x0A\xE5"), "a e5 "},
      {truncateToFit("刘备字玄德", 3), "刘备字.."},
      {truncateToFit("Liu Bei, 玄德", 5), "LiuBei玄.."},
      {truncateToFit("Liu Bei", 4), "Liu Bei"},
  };
  for (const auto& [made, expected] : CASES) EXPECT_EQ(made, expected);
  // A Chinese character counts double, é doesn't: 1 + 2 + 1.
  EXPECT_EQ(getDwordLength("a刘é"), 4);
  // Each UTF-8 byte becomes a UTF-16 unit of its own, so é turns into C3 and A9.
  EXPECT_EQ(utf16to8(u"aé刘"), u"a\u00C3\u00A9\u00E5\u0088\u0098");
  EXPECT_EQ(utf8to16(utf16to8(u"aé刘")), u"aé刘");
  // The two missing bytes count as zero: the low four bits of E5, moved up by 12, give 5000.
  EXPECT_EQ(utf8to16(u"\u00E5"), u"\u5000") << "cut off";
}

// Sizes are scaled and cut to whole numbers: 100.5 at 0.5 is 50.25 and becomes 50, while a height
// that is no number stays as it is.
TEST(HTMLUtilTest, AWebPagesTextFitsATextField) {
  const std::pair<std::string, std::string> CASES[] = {
      {"<div class='x'>a\r\nb\nc</div> 1 < 2", "a b c 1 < 2"},
      {"<p class=\"x\" id=1>a</p>", "<p id=1>a</p>"},
      {"<SPAN lang=en style=\"color: #ff0000; font-size:12px;font-family: Sans, Serif; "
       "x\">a</SPAN>",
       "<font color=\"#ff0000\" size=\"12\" face=\"Sans\">a</font>"},
      {"<img src = 'a b' width=\"100.5px\" height=x>", "<img src='a b' width=50 height=x>"},
      {"<span", "<span"},
      {"", ""},
  };
  for (const auto& [page, field] : CASES)
    EXPECT_EQ(HTMLUtil::convertUselessTag(page, true, 0.5), field);
  EXPECT_EQ(HTMLUtil::convertUselessTag("<img class=a width=9>", false), "<img class=a width=9>");
}

}  // namespace
}  // namespace net::StringUtil
