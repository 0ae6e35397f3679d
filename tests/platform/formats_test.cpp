/*
 * Checks the formats the client packs and reads: compressed data, MD5 digests, JSON and XML. Most
 * tests pair input that must be accepted with near misses that must be refused, such as one byte
 * too few or one level too deep. Refusal is an empty result, and for XML also a reason, which the
 * fixture keeps in fault.
 */
#include <gtest/gtest.h>
#include <random>

#include "platform/compress.h"
#include "platform/digest.h"
#include "platform/json.h"
#include "platform/xml.h"

namespace platform {
namespace {

TEST(CompressTest, UnpacksWhatWasPackedUpToALimit) {
  // The fixed seed gives the same noise in every run. Noise hardly shrinks when packed, so the
  // byte damaged further down, at 50'000, lies well inside the packed data.
  std::mt19937 random(3);
  std::string noise(100'000, '\0');
  for (char& byte : noise) byte = static_cast<char>(random());
  for (const auto& bytes :
       {std::string(), std::string("one"), std::string(1'000'000, 'a'), noise}) {
    const auto packed = pack(bytes);
    EXPECT_TRUE(unpack(packed, bytes.size()) == bytes) << bytes.size();
    // Without its last byte the stream is unfinished, and what was unpacked so far must not be
    // passed off as the whole.
    EXPECT_FALSE(unpack(packed.substr(0, packed.size() - 1), 2'000'000)) << bytes.size();
    // The limit is the largest size allowed: exactly bytes.size() passes and one less fails. An
    // empty text has no smaller limit to try.
    if (!bytes.empty()) {
      EXPECT_FALSE(unpack(packed, bytes.size() - 1)) << bytes.size();
    }
  }
  auto damaged = pack(noise);
  damaged[50'000] ^= 1;
  EXPECT_FALSE(unpack(damaged, 2'000'000));
  EXPECT_FALSE(unpack("", 100));
  EXPECT_FALSE(unpack("no stream at all", 100));
}

TEST(DigestTest, Md5) {
  EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5("三国"), "5434236d4ce93f31cb1a41d403eb0f56");
}

TEST(JsonTest, ReadsOnlyWholeValuesOfAReasonableDepth) {
  // Wraps one string in the given number of lists: nested(2) is [["]]\"[["]]. The brackets inside
  // the string, even those after the escaped quote, must not count, so 64 levels pass and 65 fail.
  const auto nested = [](int depth) {
    return std::string(depth, '[') + "\"]]\\\"[[\"" + std::string(depth, ']');
  };
  for (const std::string& text :
       {std::string(R"({"ret":0,"name":"\u5f20\u98de","list":[1,2.5,null]})"),
        std::string("\xEF\xBB\xBF 7 "), nested(64)})
    EXPECT_TRUE(parseJson(text)) << text;
  // Among these are a number too large for a double, a byte that isn't UTF-8, a zero byte after a
  // complete value, and two million open brackets, which would exhaust the stack of a parser that
  // recursed without a limit.
  for (const std::string& text :
       {std::string(), std::string("{\"ret\":0"), std::string("{} {}"), std::string("{'a':1}"),
        std::string("1e999"), std::string("\"\xFF\""), std::string("[1]\0", 4), nested(65),
        std::string(2'000'000, '['), std::string("\"\\")})
    EXPECT_FALSE(parseJson(text)) << text.substr(0, 100);
}

TEST(JsonTest, MembersKeepTheirOrderAndBrokenTextIsWritten) {
  // Sorting by number would put "9" before "10", and sorting by letter would put "b" before "z",
  // so an unchanged text shows that the order was kept.
  const std::string text = R"({"10":-1,"9":[[],{}],"a":[{"z":true,"b":"张飞"},null],"c":2.5})";
  EXPECT_EQ(writeJson(parseJson(text).value()), text);
  // The two bytes after "a" begin a character of three. The broken piece becomes a single U+FFFD,
  // not one for each byte.
  EXPECT_EQ(writeJson(Json{"a\xE5\xBC"}), "[\"a\xEF\xBF\xBD\"]");
}

struct XmlTest : testing::Test {
  std::string fault;
  std::optional<XmlDocument> parse(std::string_view text) {
    return XmlDocument::parse(text, fault);
  }
};

constexpr std::string_view LAYOUT = R"(<?xml version='1.0' encoding='UTF-8' standalone='yes'?>
<main ver="2"><!-- a window -->
  <cover id='cover' color='0x0'display='stretch'/>
  <panel id="rootWin"><textarea text="一 &lt; 二&#xA;>"/><button/></panel>
  <panel id="second"><textarea/></panel>
  <key> 七 </key>
</main>
)";

TEST_F(XmlTest, ReadsADocument) {
  for (const std::string mark : {"", "\xEF\xBB\xBF"}) {
    const auto document = parse(mark + std::string(LAYOUT));
    ASSERT_TRUE(document) << fault;
    const auto root = document->root();
    EXPECT_EQ(root.name(), "main");
    EXPECT_EQ(root.attribute("ver"), "2");
    EXPECT_FALSE(root.attribute("version"));
    std::string names;
    for (const auto child : root.children()) names.append(child.name()) += ' ';
    EXPECT_EQ(names, "cover panel panel key ");
    EXPECT_EQ(root.first("cover")->attribute("color"), "0x0");
    EXPECT_EQ(root.first("cover")->attribute("display"), "stretch") << "no blank before it";
    EXPECT_EQ(root.first("panel/textarea")->attribute("text"), "一 < 二\n>");
    // A path is followed through every panel, so this finds one textarea in each of the two.
    EXPECT_EQ(root.all("panel/textarea").size(), 2u);
    EXPECT_EQ(root.all("panel")[1].attribute("id"), "second");
    EXPECT_EQ(root.first("key")->text(), " 七 ");
    EXPECT_EQ(root.first("cover")->text(), "");
    // A path starts at the children of the element asked; key is a child of the root, not of a
    // panel.
    EXPECT_FALSE(root.first("panel/key"));
    EXPECT_TRUE(root.all("").empty());
  }
}

TEST_F(XmlTest, DamagedTextGivesNoneWithAReason) {
  const auto end = LAYOUT.rfind('>');
  // Cuts the text at each length up to the one that lacks just the final '>'. The line break after
  // it isn't needed for a whole document, so the loop stops there.
  for (std::size_t length = 0; length <= end; ++length) {
    // Emptied each time, or the reason from the previous length would pass for this one.
    fault.clear();
    EXPECT_FALSE(parse(LAYOUT.substr(0, length))) << LAYOUT.substr(0, length);
    EXPECT_FALSE(fault.empty());
  }
  for (const auto text : {"<a/><b/>", "<a></b>", "<a b></a>", "text", "<!-- only -->"})
    EXPECT_FALSE(parse(text)) << text;
  // Nesting this deep must end in a refusal, not in an exhausted stack.
  std::string deep;
  for (int i = 0; i < 100'000; ++i) deep += "<a>";
  EXPECT_FALSE(parse(deep));
}

}  // namespace
}  // namespace platform
