/*
 * Reads markup into characters, each with its code and look, and writes them back as text in which
 * a bracket announces every change of look. Comparing such strings shows both the letters and
 * their accents. One test goes through sound and damaged markup, the other feeds in random damage
 * and extreme depth.
 */
#include "display/markup.h"

#include <gtest/gtest.h>

#include "platform/utf8.h"

namespace display {
namespace {

struct MarkupTest : testing::Test {
  Fonts fonts;
  // Registers a face, so that figures is found as face 1 in the cases below.
  MarkupTest() { fonts.addPictures("figures", 10, {}); }
  std::string read(std::string_view markup) const;
};

// "[ff0000 37 b]" stands before the characters that look so, "[]" before plain ones.
std::string MarkupTest::read(std::string_view markup) const {
  std::vector<Character> characters;
  readMarkup(markup, fonts.faces(), characters);
  // Starting with the plain mark means that plain text at the beginning gets no bracket.
  std::string all, last = "[]";
  for (const auto& [code, accent] : characters) {
    std::ostringstream look;
    // Hexadecimal without leading zeros, so 00ff00 appears as ff00.
    if (accent.coloured) look << std::hex << accent.colour << std::dec << ' ';
    if (accent.size) look << accent.size << ' ';
    if (accent.bold) look << "b ";
    if (accent.faced) look << "face" << accent.face << ' ';
    std::string now = '[' + look.str();
    if (now.size() > 1) now.pop_back();
    now += ']';
    // Writes the mark only where the look differs from that of the character before.
    if (now != last) all += last = now;
    platform::appendUtf8(all, code);
  }
  return all;
}

TEST_F(MarkupTest, ReadsWhatWeWriteAndShowsTheRestAsItStands) {
  // An inner font keeps what it doesn't set itself, and a closing tag also ends what was opened
  // inside it. Sizes are held between 6 and 200. References are resolved once, so &amp;lt; ends as
  // &lt;, and those that name no valid character stay as written.
  const struct {
    const char *markup, *shown;
  } cases[] = {
      {"<font color='#fd0012'  size='37' >祝各位</font>好", "[fd0012 37]祝各位[]好"},
      {"<FONT COLOR=\"0xFF8800\" face = figures>1<font size=40>2</font>3</FONT>",
       "[ff8800 face1]1[ff8800 40 face1]2[ff8800 face1]3"},
      {"<b>a<font color='00ff00'>b</b>c", "[b]a[ff00 b]b[]c"},
      {"a<br>b<br/>c<BR />d\r\ne", "a\nb\nc\nd\r\ne"},
      {"<p align='center'>a</p><p>b</p>c", "a\nb\nc"},
      {"&lt;b&gt; &amp;lt; &quot;&apos;&nbsp;&#10;&#xA;&#x5175;", "<b> &lt; \"'\xC2\xA0\n\n兵"},
      // Damaged, unknown, or meant as it stands.
      {"1 < 2 && 3 > 2 <3 <", "1 < 2 && 3 > 2 <3 <"},
      {"<i>a</i> <fontsize=3> &copy; &; &#0; &#xD800; &#x110000; &#99999999999;",
       "<i>a</i> <fontsize=3> &copy; &; &#0; &#xD800; &#x110000; &#99999999999;"},
      {"<font color='#ff0000>a</font>", "<font color='#ff0000>a"},
      {"<font color='red' size='nan' face='?'>a", "[face0]a"},
      {"<font size='1'>a<font size='99999'>b", "[6]a[200]b"},
      {"a</font></b>b", "ab"},
      {"\xFF\xE5\x85<b>\xC0\x80</b>", "\uFFFD\uFFFD\uFFFD[b]\uFFFD\uFFFD"},
  };
  for (const auto& [markup, shown] : cases) EXPECT_EQ(read(markup), shown) << markup;
}

TEST_F(MarkupTest, SurvivesAnything) {
  const std::string sound =
      "<font color='#fd0012' size=\"37\" face=figures><b>兵</b>&amp;&#x5175;<br/></font><p>x</p>";
  // A fixed start gives the same damage in each run, so a failure can be repeated.
  std::uint32_t seed = 7;
  const auto random = [&](std::size_t below) {
    seed = seed * 1664525 + 1013904223;
    // The lowest bits of such a generator repeat after a few steps, so they are dropped.
    return (seed >> 8) % below;
  };
  for (int round = 0; round < 5000; ++round) {
    std::string damaged = sound;
    for (std::size_t changes = 1 + random(6); changes > 0; --changes) {
      const std::size_t at = random(damaged.size());
      switch (random(3)) {
        case 0:
          damaged[at] = "<>&;'\"/=# \xE5\xFF"[random(12)];
          break;
        case 1:
          damaged.erase(at, random(8));
          break;
        default:
          damaged.insert(at, sound, random(sound.size()), random(20));
          break;
      }
      // An empty string would make the next random place a division by zero.
      if (damaged.empty()) damaged = "<";
    }
    read(damaged);
  }
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "<b>";
  // Sixteen levels are accepted; the other tags stand as text of three letters each, after the one
  // mark [b].
  EXPECT_EQ(read(deep).size(), 3 + 3 * (100000 - 16));
  EXPECT_EQ(read(std::string(100000, '<')).size(), 100000u);
}

}  // namespace
}  // namespace display
