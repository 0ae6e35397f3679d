/*
 * Checks how readPage turns HTML into paragraphs, written here as one line of text so that a whole
 * page fits a table row.
 */
#include "features/town/web_view.h"

#include <gtest/gtest.h>

namespace {

std::string linesOf(std::string_view html) {
  std::string lines;
  for (const ui::Paragraph& paragraph : town::readPage(html))
    lines += (paragraph.heading ? "# " : "") + paragraph.markup + "|";
  return lines;
}

TEST(WebPageTest, IsReadAsPlainParagraphs) {
  // Scripts, heads and comments vanish and tags match in any case. A bare less-than sign comes out
  // escaped, while existing entities stay as they are.
  const std::pair<std::string_view, std::string_view> pages[] = {
      {"just words", "just words|"},
      {"<h1>Spring  fair</h1><p>Come\n and <b>eat</b>.</p>tea", "# Spring fair|Come and eat.|tea|"},
      {"<ul><li>one</li><li>two<br/>three</ul>", "one|two|three|"},
      {"<HEAD><title>x</title></HEAD><Script>if (a<b) run('</p>')</sCript >seen", "seen|"},
      {"a<!-- <p>unseen</p> -->b <a href='http://x/'>link</a>", "ab link|"},
      {"2 < 3 &amp; 4&lt;5", "2 &lt; 3 &amp; 4&lt;5|"},
      {"<p>cut off <i", "cut off|"},
      {"<script>never ends", ""},
      {"", ""},
  };
  for (const auto& [html, lines] : pages) EXPECT_EQ(linesOf(html), lines) << html;
}

TEST(WebPageTest, OnlyTheBeginningOfAnEndlessPageIsRead) {
  // Five million letters must come back as fewer than 100'000.
  EXPECT_LT(linesOf(std::string(5'000'000, 'x')).size(), 100'000u);
}

}  // namespace
